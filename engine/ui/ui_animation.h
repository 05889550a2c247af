#pragma once

#include "engine/tween/tween.h"
#include "engine/ui/rect_transform.h"

namespace engine {

/// How an element of the interface comes, goes, or draws attention: up to four of its values change together, each
/// counted from the state that the element starts from. In content:
///
///     { "move": { "isEnabled": true, "from": [0, -80, 0], "ease": "OutBack" } }
struct UiAnimation
{
    enum class Type : std::uint8_t {
        Undefined,
        Show,  // from `from` to `to`
        Hide,  // the same
        Loop,  // between both, until it is stopped
        Punch, // swings to `to` and back, less and less; without the fade
        State, // from what it is to `to`
    };
    enum class Part : std::uint8_t { Move, Rotate, Scale, Fade };

    template <class T>
    struct Change
    {
        bool isEnabled = false;
        T from{}, to{};
        float duration = 0.2f, delay = 0;
        Ease ease = Ease::Default;
        void describe(Description& d) { d.authored(NAMED(isEnabled, from, to, duration, delay, ease)); }
    };

    Type type = Type::Undefined;
    Change<Vec3> move{}, rotate{};                          // are added to the start, in units and degrees
    Change<Vec3> scale{.from = Vec3::one, .to = Vec3::one}; // is multiplied with it
    Change<float> fade{.from = 1, .to = 1};                 // is the alpha of the canvas group itself

    /// Whether there is anything to play.
    bool isEnabled() const;
    void describe(Description& d);
};

/// What an element is like while nothing is played.
struct UiState
{
    Vec3 position, rotation, scale = Vec3::one; // local; rotation in degrees
    float alpha = 1;
};
UiState stateOf(const Object& element);

/// Plays one part. A play of the same type and part that still runs on the element is completed first. Follows real
/// time. `ended` is called once, unless the owner has ended: when it is over or killed, or the element is gone; inside
/// this call if it is instant.
Tween play(const Owner& owner, Object& element, const UiAnimation& animation, UiAnimation::Part part,
           const UiState& start, bool isInstant, std::function<void()> ended = {});

/// The animations that content/ui/animations.json names by type, category and name.
class UiAnimationPresets
{
public:
    UiAnimationPresets();
    /// None when there is none.
    const UiAnimation* find(UiAnimation::Type type, const std::string& category, const std::string& name) const;

private:
    std::map<UiAnimation::Type, std::map<std::string, std::map<std::string, UiAnimation>>> presets;
};

} // namespace engine
