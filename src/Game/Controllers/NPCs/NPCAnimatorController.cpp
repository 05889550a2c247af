/*
 * Feeds an animator from two sides: each update turns the agent's speed into a locomotion blend,
 * and a change of animation state fires a trigger. The state is kept here and not read back from
 * the animator, so it can be set before one is bound and survives a change of look.
 */
#include "Game/Controllers/NPCs/NPCAnimatorController.h"

#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "engine/animation/animator.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/motions.h"

namespace nightlatch {

namespace {

// These strings have to match the animator's trigger names to the letter, "Terified" included.
const char* TriggerOf(NPCAnimationState state)
{
    switch (state) {
    case NPCAnimationState::None:
        return "Abort State Animation";
    case NPCAnimationState::LookAround:
        return "Look Around";
    case NPCAnimationState::TalkOnPhone:
        return "Talk On Phone";
    case NPCAnimationState::SitAndLay:
        return "Sit And Lay";
    case NPCAnimationState::Sit:
        return "Sit";
    case NPCAnimationState::Terified:
        return "Terified";
    case NPCAnimationState::Die:
        return "Die";
    }
    return "";
}

float MoveTowards(float value, float target, float most)
{
    // Stops at the target without overshooting: with a most of 0.1, 0.2 goes to 0.3 on its way to
    // 1, but 0.95 goes straight to 1.
    return value + clamp(target - value, -most, most);
}

} // namespace

void NPCAnimatorController::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(locomotionSmoothing));
    d.operation<&NPCAnimatorController::SetAnimationState>();
    d.operation<&NPCAnimatorController::FinishAnimationState>();
    d.operation<&NPCAnimatorController::ClearAnimationState>();
}

void NPCAnimatorController::BindAnimator(Animator* animator)
{
    _animator = animator;
    // A newly bound animator hasn't seen the earlier trigger, so it is fired again; None needs no
    // trigger.
    if (_animator && _recentAnimation != NPCAnimationState::None)
        _animator->fire(TriggerOf(_recentAnimation));
}

void NPCAnimatorController::SetAnimationState(NPCAnimationState state)
{
    // Asking for the same state again doesn't restart its animation.
    if (state == _recentAnimation)
        return;
    _recentAnimation = state;
    if (_animator)
        _animator->fire(TriggerOf(state));
}

void NPCAnimatorController::FinishAnimationState()
{
    if (_recentAnimation == NPCAnimationState::None)
        return;
    // Ends in None as ClearAnimationState does, but with another trigger. A clear that follows
    // finds None already set and fires nothing.
    _recentAnimation = NPCAnimationState::None;
    if (_animator)
        _animator->fire("Finish State Animation");
}

void NPCAnimatorController::AnchorTo(const Object& anchor, float seconds)
{
    tween(*this, toPosition(object(), anchor.position()), seconds);
    tween(*this, toRotation(object(), anchor.rotation()), seconds);
}

void NPCAnimatorController::onStarted()
{
    _agent = find<NPCNavigationController>();
}

void NPCAnimatorController::onUpdate()
{
    if (_agent && _animator)
        UpdateLocmotion(*_animator, *_agent);
}

void NPCAnimatorController::UpdateLocmotion(Animator& animator, const NPCNavigationController& agent) const
{
    const float walk = agent.walkSpeed, run = agent.runSpeed, speed = agent.CurrentSpeed();
    float target = 1, multiplier = 1; // 0 stands, 0.5 walks, 1 runs
    // With a walk of 1.5 and a run of 4, speed 0.75 gives 0.25, 2.75 gives 0.75, and 5 gives 1
    // with a multiplier of 1.25. The order of the tests keeps zero out of the divisions: a speed
    // from 0 up that is below walk means walk is above 0, and the second test is reached with run
    // above walk.
    if (speed < walk)
        target = speed / walk * 0.5f;
    else if (speed < run)
        target = 0.5f + (speed - walk) / (run - walk) * 0.5f;
    else if (run > 0)
        multiplier = speed / run;
    else
        target = 0; // he can't walk at all
    animator.set("locomotion",
                 MoveTowards(animator.get("locomotion"), target, locomotionSmoothing * the<Frame>().seconds()));
    animator.set("locomotionMultiplier", multiplier);
}

} // namespace nightlatch
