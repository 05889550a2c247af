/*
 * Runs the enabled parts of an animation as tweens on their targets and reports the start and the
 * finish. Play() starts one tween for each pair of part and target and counts them; OnPartEnded()
 * counts down and raises the finish at zero. The looks from before the first animation are kept in
 * StartStates, which all animations share: Play() starts from them and PutBack() returns to them.
 */
#include "XGUI/Core/XAnimation.h"

#include "engine/core/runtime.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

namespace {

/// What elements were like before they were first animated.
class StartStates
{
public:
    UiState Of(const Object& element)
    {
        // Entries of destroyed elements are dropped only when the map reaches a limit that grows
        // with it. If 10 of 64 entries live on, the next cleaning comes at 84.
        if (_states.size() >= _nextCleaning) {
            std::erase_if(_states, [](const auto& state) { return !state.second.lasts; });
            _nextCleaning = 2 * _states.size() + 64;
        }
        const RectTransform* const rect = element.find<RectTransform>();
        StartState& start = _states[&element];
        // True for a new entry, and for a new object at the address of a destroyed one, which must
        // not inherit its state.
        if (!start.lasts)
            start = {element.life(), stateOf(element), rect ? rect->anchoredPosition() : Vec2()};
        UiState state = start.state;
        if (rect) { // its anchors may have moved
            // With anchored x 0 at the start, and now 30 at local x 130, moved is -30 and the
            // start lies at local x 100.
            const Vec2 moved = start.anchored - rect->anchoredPosition();
            state.position.x = element.localPosition().x + moved.x;
            state.position.y = element.localPosition().y + moved.y;
        }
        return state;
    }

private:
    struct StartState
    {
        Life lasts;
        UiState state;
        Vec2 anchored;
    };
    std::unordered_map<const Object*, StartState> _states;
    std::size_t _nextCleaning = 64;
};

} // namespace

XAnimation::XAnimation(XAnimationType type, std::string presetCategory, std::string presetName)
    : presetCategory(std::move(presetCategory)), presetName(std::move(presetName))
{
    uiAnimation.type = type;
}

void XAnimation::describe(Description& d)
{
    d.authored(NAMED(uiAnimation, presetCategory, presetName, moveTargets, rotateTargets, scaleTargets, fadeTargets,
                     onAnimationStart, onAnimationFinish));
}

void XAnimation::VisitParts(Object& element, Callback<UiAnimation::Part, Object&> visit) const
{
    const struct
    {
        bool isEnabled;
        UiAnimation::Part part;
        const XAnimationTargets& targets;
    } parts[] = {
        {uiAnimation.move.isEnabled, UiAnimation::Part::Move, moveTargets},
        {uiAnimation.rotate.isEnabled, UiAnimation::Part::Rotate, rotateTargets},
        {uiAnimation.scale.isEnabled, UiAnimation::Part::Scale, scaleTargets},
        {uiAnimation.fade.isEnabled && uiAnimation.type != XAnimationType::Punch, UiAnimation::Part::Fade, fadeTargets},
    };
    for (const auto& [isEnabled, part, targets] : parts) {
        if (!isEnabled)
            continue;
        for (const Ref<Object>& target : targets.additionalTargets)
            if (target)
                visit(part, *target);
        if (targets.targetSelf)
            visit(part, element);
    }
}

void XAnimation::Play(Object& element, bool instant)
{
    if (_isPlaying)
        return;
    // The preset is copied, so once one with parts was found, later plays and PutBack() use that
    // copy and the names no longer matter.
    if (!uiAnimation.isEnabled())
        if (const UiAnimation* const preset =
                the<UiAnimationPresets>().find(uiAnimation.type, presetCategory, presetName))
            uiAnimation = *preset;

    _isPlaying = true;
    _partsLeft = 1; // the start itself, so that the finish always follows it
    _tweens.clear();
    const int play = ++_play;
    VisitParts(element, [&](UiAnimation::Part part, Object& target) {
        // Counted before the tween starts, as an instant one may end inside the call. Two of those
        // take the count through 2, 1, 2, 1, and the start itself then brings it to 0.
        ++_partsLeft;
        _tweens.push_back(engine::play(*this, target, uiAnimation, part, the<StartStates>().Of(target), instant,
                                       [this, play] { OnPartEnded(play); }));
    });
    const Life lasts = life();
    onAnimationStart.Invoke();
    if (lasts)
        OnPartEnded(play);
}

void XAnimation::OnPartEnded(int play)
{
    // The count is lowered last in this test, so a late end from a cancelled or earlier play
    // leaves it alone.
    if (!_isPlaying || play != _play || --_partsLeft > 0)
        return;
    // Cleared before the finish is raised, so that a listener can call Play() again.
    _isPlaying = false;
    onAnimationFinish.Invoke();
}

void XAnimation::PutBack(Object& element)
{
    // Before the first play nothing has changed, and asking for start states would record the
    // present look as the first one.
    if (_play > 0)
        VisitParts(element, [](UiAnimation::Part part, Object& target) {
            const UiState start = the<StartStates>().Of(target);
            switch (part) {
            case UiAnimation::Part::Move:
                return target.setLocalPosition(start.position);
            case UiAnimation::Part::Rotate:
                return target.setLocalRotation(Quat::euler(start.rotation));
            case UiAnimation::Part::Scale:
                return target.setLocalScale(start.scale);
            case UiAnimation::Part::Fade:
                if (CanvasGroup* const group = target.find<CanvasGroup>())
                    group->alpha = start.alpha;
            }
        });
}

void XAnimation::Cancel()
{
    if (!std::exchange(_isPlaying, false))
        return;
    for (Tween& tween : std::exchange(_tweens, {}))
        tween.kill();
}

} // namespace nightlatch
