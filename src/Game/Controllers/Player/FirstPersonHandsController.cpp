/*
 * Moves the first-person hands and the held tool, and picks their poses. The motions work apart:
 * the sway rewrites buoyancyParent's local position each frame, so nothing else may move that
 * object; Slide() moves the parent of the hands or of the tools; and the controller's own object
 * sinks and shrinks when all must go. Interaction signals lead to a lasting pose, to a one-shot
 * laid over it, or to a tool being taken up or put away. ApplyAnimation() passes the resulting
 * poses to the animators.
 */
#include "Game/Controllers/Player/FirstPersonHandsController.h"

#include "Architecture/States/Binding.h"
#include "Data/Items/Item.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Utility/LayerHelper.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "engine/animation/animator.h"
#include "engine/core/runtime.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/motions.h"

#include <algorithm>
#include <cmath>

namespace nightlatch {

namespace {

// Seconds. Slides, one-shot poses and the wait in HideTool() share it; that wait must not be
// shorter than the slide, or the tool would vanish before it is down.
constexpr float TRANSITION_DURATION = 0.2f;
// Slide() uses this as the whole local position, so mainParent and mainToolsParent must rest at
// local zero; for the controller's own object it is added to _position.
constexpr Vec3 outOfSight{0, -0.5f, 0};
constexpr char animationIndex[] = "animationIndex";

void EnableColliders(const Object& tool, bool areEnabled)
{
    for (Collider* const collider : tool.allBelow<Collider>())
        collider->setEnabled(areEnabled);
}

} // namespace

// ----------------------------------------------------------------------------------------------------------- swaying

void BuoyancyValue::describe(Description& d)
{
    d.authored(NAMED(frequency, phase, amplitudeSlow, amplitudeFast, offsetSlow, offsetFast, abs));
}

// Blends offset and amplitude by speed, then adds a sine in radians: a frequency of 0.5 takes
// about 12.6 seconds for a full swing. With the default amplitudes, a ratio of 0.5 swings 0.025 to
// either side of the offset.
float BuoyancyValue::At(double time, float speedRatio) const
{
    const float share = clamp(speedRatio, 0.f, 1.f);
    float swing = float(std::sin(frequency * time + phase));
    // Maps -1..1 to 0..1, so the offset becomes one end of the swing instead of its middle.
    if (abs)
        swing = swing * 0.5f + 0.5f;
    return lerp(offsetSlow, offsetFast, share) + lerp(amplitudeSlow, amplitudeFast, share) * swing;
}

void IdleMotion::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(way, duration));
}

// The swing starts from wherever the object is now, so call this when it is at its resting place;
// halfway, that point would become the new rest. Slide() therefore waits for its tween to
// complete.
void IdleMotion::Restart()
{
    _motion.kill();
    _motion = tween(*this, toLocalPosition(object(), object().localPosition() + way), duration,
                    {.ease = Ease::InOutSine, .loops = endless, .isBackAndForth = true});
}

void FirstPersonHandsController::onUpdate()
{
    const double time = the<Frame>().time();
    const float ratio = playerController->GetCurrentMoveSpeedRatio();
    buoyancyParent->setLocalPosition({buoyancyX.At(time, ratio), buoyancyY.At(time, ratio), buoyancyZ.At(time, ratio)});
}

// --------------------------------------------------------------------------------------------------- coming and going

void FirstPersonHandsController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(mainParent, mainToolsParent, leftHand, rightHand, toolAnimator, toolParents));
    d.authored(NAMED(buoyancyParent, buoyancyX, buoyancyY, buoyancyZ));
    d.runtime(NAMED(currentAnimation, currentToolAnimation));
    d.on<&FirstPersonHandsController::OnInteractionSignal>();
    d.operation<&FirstPersonHandsController::Show, &FirstPersonHandsController::Hide,
                &FirstPersonHandsController::ShowCompletely, &FirstPersonHandsController::HideCompletely>();
    d.operation<method<void(HandAnimation)>(&FirstPersonHandsController::SetAnimation),
                method<void(ToolAnimation)>(&FirstPersonHandsController::SetAnimation),
                method<void(HandAnimation)>(&FirstPersonHandsController::PlayOneShotAnimation),
                method<void(ToolAnimation)>(&FirstPersonHandsController::PlayOneShotAnimation)>();
}

// Must be taken before onDisabled() or HideCompletely() lowers and shrinks the object, as
// ComeBack() returns to these values.
void FirstPersonHandsController::onCreated()
{
    _position = object().localPosition();
    _scale = object().localScale();
}

void FirstPersonHandsController::onStarted()
{
    LayerHelper::SetRenderLayerOverride(object(), LayerHelper::FirstPersonStackLayer);
    ApplyAnimation();
    Slide(*mainToolsParent, false);
}

// Idle motion and slide both write the parent's local position, so the idle one is paused and
// earlier tweens are killed first; the last call wins and starts from wherever the parent is.
// Idling resumes after a slide into view, while a hidden parent stays still.
void FirstPersonHandsController::Slide(Object& parent, bool isShown)
{
    IdleMotion* const idle = parent.find<IdleMotion>();
    if (idle)
        idle->Pause();
    killTweens(parent);
    const Ref<IdleMotion> moving = isShown ? idle : nullptr;
    tween(*this, toLocalPosition(parent, isShown ? Vec3::zero : outOfSight), TRANSITION_DURATION,
          {.completed = [moving] {
              if (moving)
                  moving->Restart();
          }});
}

void FirstPersonHandsController::Show()
{
    SetAnimation(HandAnimation::Idle); // whatever they held is gone
    Slide(*mainParent, true);
}

// Works on the controller's own object and leaves the parents that Slide() moves alone, so
// ShowCompletely() brings back whichever of hands or tool was up.
void FirstPersonHandsController::HideCompletely()
{
    killTweens(object());
    tween(*this, toLocalPosition(object(), _position + outOfSight), TRANSITION_DURATION, {.pace = Pace::Real});
    tween(*this, toLocalScale(object(), Vec3::zero), TRANSITION_DURATION, {.ease = Ease::InExpo, .pace = Pace::Real});
}

void FirstPersonHandsController::ComeBack(float delay)
{
    killTweens(object());
    tween(*this, toLocalPosition(object(), _position), TRANSITION_DURATION, {.delay = delay, .pace = Pace::Real});
    tween(*this, toLocalScale(object(), _scale), TRANSITION_DURATION,
          {.ease = Ease::OutExpo, .delay = delay, .pace = Pace::Real});
}

/// He has got into a car. When he gets out, his body is there before his eyes.
void FirstPersonHandsController::onDisabled()
{
    // Set at once, without a tween, so that ComeBack() in onEnabled() starts from hidden.
    killTweens(object());
    object().setLocalPosition(_position + outOfSight);
    object().setLocalScale(Vec3::zero);
}

void FirstPersonHandsController::onEnabled()
{
    ArchitectureBehaviour::onEnabled();
    // Waits as long as the camera blends, so the hands rise once the view has arrived.
    ComeBack(the<Camera>().blendSeconds);
    // After a loading screen he looks through his own eyes already.
    if (const VirtualCamera* const eyes = the<Camera>().active(); eyes && object().isBelow(eyes->object()))
        completeTweens(object());
}

// -------------------------------------------------------------------------------------------------------------- poses

void FirstPersonHandsController::ApplyAnimation()
{
    // A running one-shot covers the lasting pose without changing it. The enums' numeric values go
    // to the animators as indices, so reordering them would select other poses.
    const auto hand = float(_handOneShot.value_or(currentAnimation));
    leftHand->set(animationIndex, hand);
    rightHand->set(animationIndex, hand);
    toolAnimator->set(animationIndex, float(_toolOneShot.value_or(currentToolAnimation)));
}

// Ends a one-shot early. Its timer may still fire, but then it just sets the current pose again.
void FirstPersonHandsController::SetAnimation(HandAnimation animation)
{
    currentAnimation = animation;
    _handOneShot.reset();
    ApplyAnimation();
}

void FirstPersonHandsController::SetAnimation(ToolAnimation animation)
{
    currentToolAnimation = animation;
    _toolOneShot.reset();
    ApplyAnimation();
}

// A pose that already shows is left alone, so repeating a one-shot does not lengthen it.
void FirstPersonHandsController::PlayOneShotAnimation(HandAnimation animation)
{
    if (_handOneShot.value_or(currentAnimation) == animation)
        return;
    _handOneShot = animation;
    ApplyAnimation();
    // Drops the timer of an earlier one-shot: if one began at 0 s and another at 0.15 s, the first
    // timer would end the second at 0.2 s instead of 0.35 s.
    _handOneShotEnd.clear();
    the<Frame>().after(TRANSITION_DURATION, _handOneShotEnd, [this] { SetAnimation(currentAnimation); });
}

// Has its own timer, so that hand and tool one-shots can overlap without ending each other.
void FirstPersonHandsController::PlayOneShotAnimation(ToolAnimation animation)
{
    if (_toolOneShot.value_or(currentToolAnimation) == animation)
        return;
    _toolOneShot = animation;
    ApplyAnimation();
    _toolOneShotEnd.clear();
    the<Frame>().after(TRANSITION_DURATION, _toolOneShotEnd, [this] { SetAnimation(currentToolAnimation); });
}

// ------------------------------------------------------------------------------------------------ what the player does

void FirstPersonHandsController::OnInteractionSignal(const InteractionSignal& signal)
{
    if (signal.Type == InteractionType::Openable) {
        const auto* const context = signal.Context.as<OpenableInteractionContext>();
        if (context && context->Type == OpenableInteractionType::Break)
            PlayOneShotAnimation(ToolAnimation::CowBarPunch);
        return;
    }
    if (signal.Type == InteractionType::CarTrunk) {
        if (const auto* const context = signal.Context.as<CarTrunkInteractionContext>())
            SetAnimation(context->Type == CarTrunkInteractionType::ItemTake ? HandAnimation::GrabBig
                                                                            : HandAnimation::Idle);
        return;
    }
    if (signal.Type != InteractionType::Item)
        return;
    const auto* const context = signal.Context.as<ItemInteractionContext>();
    const ModelPtr<Item> item = signal.Data.as<Item>();
    if (!context || !item)
        return;
    switch (context->Type) {
    case ItemInteractionType::PickUp:
        return SetAnimation(HandAnimation::GrabBig);
    case ItemInteractionType::Drop:
    case ItemInteractionType::ThrowThrough:
        return SetAnimation(HandAnimation::Idle);
    case ItemInteractionType::PickUpToInventory:
    case ItemInteractionType::Place:
    case ItemInteractionType::Replace:
        return PlayOneShotAnimation(HandAnimation::GrabSmall);
    case ItemInteractionType::SelectTool:
        if (IItemController* const controller = itemManager->GetController(*item))
            SelectTool(*controller);
        return;
    case ItemInteractionType::HideTool:
        if (IItemController* const controller = itemManager->GetController(*item))
            HideTool(*controller);
        return;
    case ItemInteractionType::Destroy:
        return PlayOneShotAnimation(ToolAnimation::CowBarPunch);
    case ItemInteractionType::DropFromInventory:
        return;
    }
}

// Hangs the tool on the holder authored for its type, or on mainToolsParent if there is none, then
// lowers the bare hands while the tools rise. Colliders stay off and the layer override on until
// HideTool() undoes both.
void FirstPersonHandsController::SelectTool(IItemController& controller)
{
    const auto place = std::ranges::find(toolParents, controller.Model()->toolType.get(), &ToolParent::tool);
    Object& tool = controller.object();
    tool.setParent(place != toolParents.end() ? place->transform.get() : mainToolsParent.get());
    tool.setLocalPose({});
    tool.setActive(true);
    LayerHelper::SetRenderLayerOverride(tool, LayerHelper::FirstPersonStackLayer);
    EnableColliders(tool, false);
    _toolInHand = &tool;
    Hide();
    Slide(*mainToolsParent, true);
}

// Swaps tools for hands at once, but switches the tool off only after the slide. If it is hidden
// at 0 s and selected again at 0.1 s, it equals _toolInHand at 0.2 s and stays active.
void FirstPersonHandsController::HideTool(IItemController& controller)
{
    _toolInHand = nullptr;
    Show();
    Slide(*mainToolsParent, false);
    the<Frame>().after(TRANSITION_DURATION, *this, [this, tool = Ref<Object>(&controller.object())] {
        if (!tool || tool == _toolInHand) // he may have taken it out again
            return;
        tool->setActive(false);
        EnableColliders(*tool, true); // for when he drops it
        LayerHelper::ClearRenderLayerOverride(*tool);
    });
}

} // namespace nightlatch
