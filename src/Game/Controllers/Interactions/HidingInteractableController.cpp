/*
 * Lets the player hide in something and come out again. A tap or a key reaches OnInteract(), which
 * locks the interactor and starts Enter() or Exit(); both run Animate() for the moving part and a
 * timer beside it. Going in is finished by Settle(), which waits until motion and timer are both
 * over, coming out by Release(), which hands the player back. The four flags tie these steps
 * together, and opened changes only when a motion has ended.
 */
#include "Game/Controllers/Interactions/HidingInteractableController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/Signal/SignalBus.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Interactions/HidingSpotCameraController.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/navigation/agent.h"
#include "engine/render/camera.h"
#include "engine/scene/motions.h"

#include <limits>

namespace nightlatch {

void HidingInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(openPosition, openRotation, closedPosition, closedRotation, transitionTime, timeToOpen, translate,
                     hidingCamera, hidingCameraController, playerExitPosition));
    d.authored(NAMED(onOpen, onClose, onBreak, openSound, closeSound));
    d.computed<&HidingInteractableController::IsOpened>();
    d.operation<&HidingInteractableController::SetOpen>();
    d.operation<&HidingInteractableController::SetClose>();
    // Settle() answers Enabled by firing Hold. If this ran earlier, the keeper of the state could
    // take in Enabled after Hold, and the player could use things from inside.
    d.on<&HidingInteractableController::OnInteractorStateChange>(
        std::numeric_limits<int>::max()); // after whoever keeps that state
}

void HidingInteractableController::onStarted()
{
    InteractableController::onStarted();
    if (!hidingCamera)
        throw std::logic_error("Hiding camera not assigned in: " + object().name);
    hidingCamera->object().setActive(false);
    // The key only lets him out: without the check of opened it would send him in from anywhere.
    // It does nothing while time stands still, and OnInteract() still turns it down during a
    // motion.
    if (InputPlayer* const player = _input ? _input->player() : nullptr)
        player->onPressed(InputConsts::Action::Default::ExitHidingSpot, *this, [this] {
            if (opened && the<Frame>().timeScale > 0)
                OnInteract();
        });
}

void HidingInteractableController::onDestroyed()
{
    // Must come before the base class, whose UnlockInteractor() would fire Enabled while
    // _holdsPlayer is still set; Settle() could then add this object to the manager it has just
    // left.
    Release();
    InteractableController::onDestroyed();
}

InteractionInfo HidingInteractableController::GetInteractionInfo()
{
    if (isDuringAnimation)
        return {};
    return opened ? InteractionInfo::Enabled(InteractionIcon::GetOut, InteractionName::TapToGetOut)
                  : InteractionInfo::Enabled(InteractionIcon::Hide, InteractionName::TapToHide);
}

void HidingInteractableController::OnInteract()
{
    // A tap too early would take him in twice, or leave him inside for ever.
    if (isDuringAnimation || !_isTransitionOver || (opened && (!hidingCamera || !hidingCamera->isActiveAndEnabled())))
        return;
    // Holds for the whole stay, not just for the motion: only Release() or the end of the object
    // unlocks. On the way out, Disabled replaces the Hold from Settle().
    LockInteractor();
    if (opened)
        Exit();
    else
        Enter();
}

void HidingInteractableController::Enter()
{
    if (interactionManager)
        interactionManager->Clear();
    _isTransitionOver = false;
    // Runs beside the motion, and whichever ends last gets through the checks in Settle(). With
    // the defaults the timer takes 2 * 0.45 = 0.9 s and the motion 1 s, so OnAnimated() settles
    // him; with a timeToOpen of 0.5 the timer does.
    the<Frame>().after(2 * transitionTime, *this, [this] {
        _isTransitionOver = true;
        Settle();
    });
    Global().PlayerState.set(PlayerState::Hiding);
    _holdsPlayer = true;
    SetInTheWay(false);
    if (_firstPersonController)
        _firstPersonController->PushDisable();
    if (_firstPersonHandsController)
        _firstPersonHandsController->HideCompletely();
    Animate();
    SendInteractionSignal(HidingSpotInteractionContext(HidingSpotInteractionType::Enter));
    SendAnalytics(EnviroInteractionEvent::HideSpotEnter);
}

/// The next tap is for the way out, wherever he looks.
void HidingInteractableController::Settle()
{
    if (!opened || isDuringAnimation || !_isTransitionOver)
        return;
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Hold));
    if (interactionManager)
        interactionManager->Add(*this);
    if (ISelectionProvider* const selection = SelectionProvider())
        selection->Deselect(); // he sees it from inside
}

/// Whatever paused the interactor meanwhile has made it forget where he is.
void HidingInteractableController::OnInteractorStateChange(const PlayerInteractorStateChange& change)
{
    if (_holdsPlayer && change.State == PlayerInteractorState::Enabled)
        Settle();
}

void HidingInteractableController::Exit()
{
    if (interactionManager)
        interactionManager->Clear();
    Animate();
    // Read before the camera goes off, so that he comes out looking the way he looked inside.
    // OnInteract() has made sure that hidingCamera is there.
    const Quat view =
        hidingCameraController ? hidingCameraController->object().rotation() : hidingCamera->object().rotation();
    hidingCamera->object().setActive(false);
    if (_firstPersonController)
        _firstPersonController->WarpTo(playerExitPosition ? playerExitPosition->position() : object().position(), view);
    SendInteractionSignal(HidingSpotInteractionContext(HidingSpotInteractionType::Exit));
    _isTransitionOver = false;
    // By default he gets control back after 0.45 s, while the part still moves for 1 s;
    // isDuringAnimation turns taps away until it has closed.
    the<Frame>().after(transitionTime, *this, [this] {
        _isTransitionOver = true;
        Release();
    });
    SendAnalytics(EnviroInteractionEvent::HideSpotExit);
}

void HidingInteractableController::Release()
{
    // Clearing the flag first makes a second call do nothing, and keeps OnInteractorStateChange()
    // from settling him again when UnlockInteractor() fires Enabled below.
    if (!std::exchange(_holdsPlayer, false))
        return;
    Global().PlayerState.set(PlayerState::Normal);
    SetInTheWay(true);
    UnlockInteractor();
    if (_firstPersonController)
        _firstPersonController->PushEnable();
    if (_firstPersonHandsController)
        _firstPersonHandsController->ShowCompletely();
}

/// His body stays before the door, but nobody walks around it.
void HidingInteractableController::SetInTheWay(bool isInTheWay) const
{
    if (auto* const agent = _firstPersonController ? _firstPersonController->object().find<NavigationAgent>() : nullptr)
        agent->setEnabled(isInTheWay);
}

// Sets only the pose: opened stays as it is, so IsOpened() doesn't follow SetOpen() or SetClose().
void HidingInteractableController::PutPose(bool open)
{
    if (translate)
        object().setLocalPosition(open ? openPosition : closedPosition);
    object().setLocalRotation(Quat::euler(open ? openRotation : closedRotation));
}

void HidingInteractableController::Animate()
{
    isDuringAnimation = true;
    const bool open = !opened;
    if (audioManager)
        audioManager->PlayOneShot(AudioChannel::SFX, (open ? openSound : closeSound).Model(), object().position());
    const Ease ease = open ? Ease::Default : Ease::InQuad; // it lets him out before it closes
    if (translate)
        tween(*this, toLocalPosition(object(), open ? openPosition : closedPosition), timeToOpen, {.ease = ease});
    tween(*this, toLocalRotation(object(), Quat::euler(open ? openRotation : closedRotation)), timeToOpen,
          {.ease = ease, .completed = [this] { OnAnimated(); }});
}

void HidingInteractableController::OnAnimated()
{
    // Both flags are up to date before the event, so that its listeners find IsOpened() right.
    isDuringAnimation = false;
    opened = !opened;
    (opened ? onOpen : onClose).invoke();
    Settle();
}

} // namespace nightlatch
