#pragma once

#include "XGUI/Core/XAction.h"
#include "engine/ui/ui_animation.h"

namespace nightlatch {

using XAnimationType = UiAnimation::Type;

/// Which elements an animation moves: the one it is played on, and others.
struct XAnimationTargets
{
    bool targetSelf = true;
    std::vector<Ref<Object>> additionalTargets;

    void describe(Description& d) { d.authored(NAMED(targetSelf, additionalTargets)); }
};

/// How an element comes, goes or draws attention, and what is to happen when that starts and when it is over. In
/// content it names a preset of ui/animations.json, or tells its own parts:
///
///     "showAnimation": { "presetCategory": "Slide", "presetName": "FromBottom" }
///     "showAnimation": { "uiAnimation": { "fade": { "isEnabled": true, "from": 0, "duration": 1 } } }
///
/// Elements move relative to where they were before their first animation.
class XAnimation : public Owner
{
public:
    explicit XAnimation(XAnimationType type = XAnimationType::Undefined, std::string presetCategory = "Uncategorized",
                        std::string presetName = "Default");

    /// The preset counts only while this has no parts of its own.
    UiAnimation uiAnimation;
    std::string presetCategory, presetName;
    XAnimationTargets moveTargets, rotateTargets, scaleTargets, fadeTargets;

    XAction onAnimationStart;
    /// Once all targets are done; inside of Play() if it is instant or there is nothing to play.
    XAction onAnimationFinish;

    /// Does nothing while it is playing.
    void Play(Object& element, bool instant = false);
    bool isPlaying() const { return _isPlaying; }
    /// Leaves the targets where they are. The finish does not follow.
    void Cancel();
    /// Undoes what it has changed, so that another animation finds the targets as they were.
    void PutBack(Object& element);

    void describe(Description& d);

private:
    void VisitParts(Object& element, Callback<UiAnimation::Part, Object&> visit) const;
    void OnPartEnded(int play);

    bool _isPlaying = false;
    int _play = 0; // counts them, as parts of an earlier one may still end
    int _partsLeft = 0;
    std::vector<Tween> _tweens;
};

} // namespace nightlatch
