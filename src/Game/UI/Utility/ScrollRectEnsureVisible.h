#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

namespace engine {
class RectTransform;
}

namespace nightlatch {

/// Brings something into view: a shelf of the shop, an offer. It stands beside the ScrollView.
class ScrollRectEnsureVisible final : public Component
{
public:
    /// Into the middle, or to the beginning of the view with a little of what is before it.
    void MoveTo(RectTransform& target, bool center, std::function<void(RectTransform&)> onComplete = {});
    void FinishZoomInstant() { _currentTween.complete(); }
    /// Until it is there, or a finger stops it.
    bool IsMoving() const { return _currentTween.isRunning(); }

    /// Where the view stands when the target is at its beginning, from 0 to 1.
    float PositionOf(const RectTransform& target) const;

    void describe(Description& d);

private:
    float prePositionOPffset = 50; // half of this is what is left of it
    float smoothTime = 0.4f;       // real seconds
    Tween _currentTween;
};

/// The same for a target that content names.
class ScrollZoomerHelper final : public Component
{
public:
    void MoveTo() { scrollRectEnsureVisible->MoveTo(*target, false); }
    void Center() { scrollRectEnsureVisible->MoveTo(*target, true); }
    void describe(Description& d);

private:
    Ref<ScrollRectEnsureVisible> scrollRectEnsureVisible;
    Ref<RectTransform> target;
};

} // namespace nightlatch
