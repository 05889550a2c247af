/*
 * Takes the player from the world into a minigame and back again. Launch freezes the world and
 * spawns the controller, FadeIn covers the view with a blurred picture, and ShowMinigame switches
 * cameras behind that cover and hands the minigame to the caller. Exit destroys the controller and
 * FadeOut plays the change backwards. The global player state stays at Minigame from Launch to the
 * end of FadeOut, which keeps a second launch out. LetWorldGoOn and onDestroyed undo the global
 * changes when this path is cut short.
 */
#include "Game/Managers/Interactions/MinigameManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Blur/BackgroundBlurImage.h"
#include "Blur/BlurBridge.h"
#include "Configurations/MinigameConfiguration.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Utility/TimeUtility.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "XGUI/Names/XCanvasNames.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/XCanvas.h"
#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "engine/ui/interface.h"
#include "engine/ui/motions.h"

#include <cmath>

namespace nightlatch {

namespace {

constexpr float besideClip = 0.01f; // metres that the blurred picture keeps from where the view begins and ends

// May return null; callers then switch the canvas without fading it.
CanvasGroup* GroupOf(const XCanvas& canvas)
{
    return canvas.object().find<CanvasGroup>();
}

} // namespace

void MinigameManager::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(virtualCamera, blurCanvas, blurImage, darkenImage, controllerAnchor));
    d.runtime(NAMED(MinigameCanvas));
    d.operation<&MinigameManager::Exit>();
    d.computed<&MinigameManager::ActiveController>();
}

void MinigameManager::onStarted()
{
    MinigameCanvas = &XCanvas::Get(XCanvasNames::MinigameCanvas);
    // The authored angle is kept because onLateUpdate overwrites the lens each frame; computing
    // from the lens itself would pile one scaling on the next.
    _fieldOfView = virtualCamera->lens.fieldOfView;
    ShowWorld();
    the<BlurBridge>().StopRendering();
}

// In a narrow window the interface is smaller, and so is the lock that its keys and arrows stand around.
void MinigameManager::onLateUpdate()
{
    // The height of the view in interface units, relative to 720. With 1080 pixels at 1.5 pixels
    // per unit this is 1 and the authored angle stays. At 1 pixel per unit it is 1.5, and 60
    // degrees become about 82, so the lock looks smaller along with the interface.
    const float height = float(the<Camera>().pixelSize().y) / Interface::pixelsPerUnit() / 720;
    virtualCamera->lens.fieldOfView = 2 * toDegrees(std::atan(std::tan(toRadians(_fieldOfView) / 2) * height));
}

void MinigameManager::Launch(Minigame minigame, const Owner& owner, std::function<void(IOpenableMinigame&)> onReady)
{
    if (Global().PlayerState.get() == PlayerState::Minigame)
        throw std::logic_error("An minigame is already active!");
    // Both checks come before any state is changed, so a launch that throws leaves the world
    // running.
    const auto prefab = minigameConfiguration->Prefabs.find(minigame);
    if (prefab == minigameConfiguration->Prefabs.end() || !prefab->second.isSet())
        throw std::runtime_error("Cannot find prefab for minigame " + textOf(minigame));

    // Has to be set before UpdateInteractionInfo below, which reads this state to decide that the
    // prompt must go.
    Global().PlayerState.set(PlayerState::Minigame);
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled));
    interactionManager->UpdateInteractionInfo();
    TimeUtility::PushFreeze();
    // Remembers that one PushFreeze is still open, so that whichever way the minigame ends, it is
    // popped exactly once.
    _isFrozen = true;
    HoldBackButton();
    // Stored for ShowMinigame, which runs it after the fade. It holds the owner's life and not the
    // owner: if that has ended by then, the minigame still runs but onReady is not called.
    // _isRunning is set first, so onReady may already call Exit.
    _onReady = [this, minigame, life = owner.life(), onReady = std::move(onReady)] {
        _isRunning = true;
        Global().ActiveMinigame.set(minigame);
        if (IOpenableMinigame* const game = _controller ? _controller->findBelow<IOpenableMinigame>() : nullptr;
            game && life && onReady)
            onReady(*game);
    };
    // The controller's arrival starts the fade; the last callback gives the world back without
    // one.
    prefabSpawner->Spawn(
        *this, prefab->second.guid,
        [this](Object& controller) {
            _controller = &controller;
            FadeIn();
        },
        controllerAnchor.get(), [this] { LetWorldGoOn(); });
}

/// Whoever presses it while the minigame is still coming leaves that as soon as it is there.
void MinigameManager::HoldBackButton()
{
    // Cleared at each launch, so that a press from an earlier one does not end this minigame.
    _isLeft = false;
    BackButtonBridge::Instance().AddListener(
        *this, [this] { return _isLeft = true; }, BackButtonBridge::HIGH);
}

Minigame MinigameManager::FindMinigame(const std::string& controller) const
{
    return minigameConfiguration->FindMinigame(controller);
}

// The world runs again at once, but the player state changes only when FadeOut is finished, so a
// Launch in between still throws.
void MinigameManager::Exit()
{
    if (!_isRunning)
        throw std::logic_error("There is no minigame active!");
    _isRunning = false;
    Global().ActiveMinigame.set(Minigame::None);
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    TimeUtility::PopFreeze();
    _isFrozen = false;
    if (_controller)
        _controller->destroy();
    _controller = nullptr;
    FadeOut();
}

// ------------------------------------------------------------------------------------------------------ the picture

void MinigameManager::FadeIn()
{
    const float time = minigameConfiguration->FadeInOutTime;
    if (firstPersonHandsController)
        firstPersonHandsController->HideCompletely();

    // Paired with releasePointer in FadeOut.
    the<Input>().freePointer(*this);

    _savedFadedCanvases.clear();
    for (const XCanvasName& name : minigameConfiguration->FadeOutCanvases) {
        XCanvas* const canvas = XCanvas::Find(name);
        if (!canvas)
            continue;
        // The state is noted before the canvas is switched off, so that one that was already
        // disabled is not enabled on the way back.
        _savedFadedCanvases.push_back({canvas, canvas->canvas().isEnabled()});
        if (CanvasGroup* const group = GroupOf(*canvas))
            tween(*this, toAlpha(*group, 0), time,
                  {.pace = Pace::Real, .completed = [canvas = Ref(canvas)] { canvas->canvas().setEnabled(false); }});
        else
            canvas->canvas().setEnabled(false);
    }

    MinigameCanvas->canvas().setEnabled(true);
    if (CanvasGroup* const group = GroupOf(*MinigameCanvas)) {
        group->alpha = 0;
        // Takes no input while it fades in; ShowMinigame turns that on.
        group->setInteractable(false);
        tween(*this, toAlpha(*group, 1), time, {.pace = Pace::Real});
    }

    darkenImage->setEnabled(false);
    blurCanvas->setEnabled(true);
    // Just behind the near plane, so the picture lies in front of the world: with a near plane at
    // 0.1 it stands at 0.11.
    blurCanvas->planeDistance = the<Camera>().lens().near + besideClip;
    // One rendering is enough, since the world behind it is frozen.
    blurImage->CallRenderOnce();
    blurImage->color = {1, 1, 1, 0};
    // The cameras are switched only when the picture is fully opaque, so the jump is not seen.
    tween(*this, toAlpha(*blurImage, 1), time, {.pace = Pace::Real, .completed = [this] { ShowMinigame(); }});
}

void MinigameManager::ShowMinigame()
{
    virtualCamera->object().setActive(true);
    the<Camera>().cut();
    blurCanvas->planeDistance = virtualCamera->lens.far - besideClip; // behind the minigame
    darkenImage->setEnabled(true);
    if (CanvasGroup* const group = GroupOf(*MinigameCanvas))
        group->setInteractable(true);
    // Emptied before the call, so it runs once and does not hold on to what it captured.
    if (const auto onReady = std::exchange(_onReady, {}))
        onReady();
    // The holding listener has to go before Execute, or the repeated press would end up with it
    // again instead of the minigame.
    BackButtonBridge::Instance().RemoveListener(*this);
    if (_isLeft)
        BackButtonBridge::Instance().Execute();
}

void MinigameManager::FadeOut()
{
    const float time = minigameConfiguration->FadeInOutTime;
    if (firstPersonHandsController)
        firstPersonHandsController->ShowCompletely();
    virtualCamera->object().setActive(false);
    the<Camera>().cut();
    the<Input>().releasePointer(*this);

    // The list is emptied as it is taken, so onDestroyed does not restore the same canvases again.
    for (const auto& [canvas, wasEnabled] : std::exchange(_savedFadedCanvases, {})) {
        if (!canvas)
            continue;
        canvas->canvas().setEnabled(wasEnabled);
        if (CanvasGroup* const group = GroupOf(*canvas))
            tween(*this, toAlpha(*group, 1), time, {.pace = Pace::Real});
    }
    // Brings the picture from behind the minigame back to the front, where it covers the world and
    // then fades away.
    blurCanvas->planeDistance = the<Camera>().lens().near + besideClip;
    darkenImage->setEnabled(false);
    if (CanvasGroup* const group = GroupOf(*MinigameCanvas)) {
        group->setInteractable(false);
        tween(*this, toAlpha(*group, 0), time, {.pace = Pace::Real});
    }
    tween(*this, toAlpha(*blurImage, 0), time, {.pace = Pace::Real, .completed = [this] {
                                                    ShowWorld();
                                                    // Only now may another minigame be launched. The
                                                    // prompt is updated after this, because it stays
                                                    // empty while the state is Minigame.
                                                    Global().PlayerState.set(PlayerState::Normal);
                                                    interactionManager->UpdateInteractionInfo();
                                                }});
}

void MinigameManager::ShowWorld()
{
    virtualCamera->object().setActive(false);
    blurCanvas->setEnabled(false);
    darkenImage->setEnabled(false);
    if (MinigameCanvas)
        MinigameCanvas->canvas().setEnabled(false);
}

// ------------------------------------------------------------------------------------------------------------- ends

void MinigameManager::LetWorldGoOn()
{
    // Drops the caller's callback along with whatever it captured.
    _onReady = {};
    BackButtonBridge::Instance().RemoveListener(*this);
    // The freeze is popped and the interactor enabled only if Launch's freeze is still open.
    if (_isFrozen) {
        TimeUtility::PopFreeze();
        _isFrozen = false;
        signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    }
    Global().PlayerState.set(PlayerState::Normal);
    interactionManager->UpdateInteractionInfo();
}

void MinigameManager::onDestroyed()
{
    // The scene may end in the middle of a minigame. The next one starts without it.
    for (const auto& [canvas, wasEnabled] : _savedFadedCanvases)
        if (canvas) {
            canvas->canvas().setEnabled(wasEnabled);
            // Set directly, since this object is going away and cannot carry a fade to its end.
            if (CanvasGroup* const group = GroupOf(*canvas))
                group->alpha = 1;
        }
    if (_isFrozen)
        TimeUtility::PopFreeze();
    if (_isRunning)
        Global().ActiveMinigame.set(Minigame::None);
    // Covers a scene that ends during FadeOut too, when the freeze is already popped but the state
    // is still Minigame. Any other state is left alone.
    if (Global().PlayerState.get() == PlayerState::Minigame)
        Global().PlayerState.set(PlayerState::Normal);
}

} // namespace nightlatch
