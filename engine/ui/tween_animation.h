#pragma once

#include "engine/scene/component.h"
#include "engine/tween/tween.h"

namespace engine {

/// A tween that a designer set up for its object: the sway of a hand, the pulse of a sign.
///
///     "TweenAnimation": { "kind": "Scale", "to": 1.15, "duration": 0.6, "loops": -1, "isBackAndForth": true }
class TweenAnimation final : public Component
{
public:
    enum class Kind : std::uint8_t { Move, Rotate, Scale, Fade };

    Kind kind = Kind::Move;
    Vec3 by;      // how far it moves, or turns in degrees
    float to = 1; // the scale against the one at rest, or the alpha
    float seconds = 1, delay = 0;
    Ease ease = Ease::InOutSine;
    int loops = 1; // -1 without end
    bool isBackAndForth = false, isRealTime = false;
    bool playsAtOnce = true; // whenever it is enabled

    /// From the start, or from where it was paused.
    void play();
    void pause();
    /// Back to what the object was like before.
    void stop();
    void restart();
    /// Forgets what the object was like at rest: the next play starts from what it is now.
    void rebuild();
    /// Of the whole animation, in seconds; of one cycle if it has no end.
    float duration() const;

    void describe(Description& d);

protected:
    void onEnabled() override;

private:
    TweenMotion motion();
    Tween running;
};

} // namespace engine
