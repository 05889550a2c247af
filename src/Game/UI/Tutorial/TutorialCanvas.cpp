/*
 * Puts a tip, a message and a blocker on the screen for the tutorial. The tip gives way while a
 * message is open. A message takes the pointer and the controls from the player, and LetGo gives
 * them back when it closes or the canvas is destroyed. The blocker moves chosen objects into its
 * own container, keeps a placeholder where each one was, and returns them after it has faded out.
 * Message and blocker share one listener that holds the back button.
 */
#include "Game/UI/Tutorial/TutorialCanvas.h"

#include "Architecture/Input/InputConsts.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/UI/Utility/FreezesWorld.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/XIdentifier.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/ui/canvas.h"
#include "engine/ui/interface.h"
#include "engine/ui/layout.h"
#include "engine/ui/local_text.h"
#include "engine/ui/motions.h"

#include <limits>

namespace nightlatch {

namespace {

constexpr float SlideTime = 1, FadeTime = 0.25f, BlockerFadeTime = 0.2f; // seconds
// A message may have stopped the world, so these fades must not depend on game time.
const TweenOptions RealTime{.ease = Ease::Linear, .pace = Pace::Real};

} // namespace

void TutorialCanvas::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::InterfacesAndSelf));
    d.authored(NAMED(textTip, textMessage, canvasTip, dimmMessage, tapToContinue, blockerCanvasGroup));
    d.authored(NAMED(movableMessage, movablePivotOff, movablePivotOn, blockerCanvasContainer, halo));
    d.operation<&TutorialCanvas::SetTip>();
    d.operation<&TutorialCanvas::EndTip>();
    d.operation<&TutorialCanvas::SetTarget>();
    d.operation<&TutorialCanvas::ShowDialog>();
    d.operation<&TutorialCanvas::OnClickDimm>();
    d.operation<&TutorialCanvas::ShowBlocker>();
    d.operation<&TutorialCanvas::HideBlocker>();
    d.operation<&TutorialCanvas::SkipBlockerObject>();
    d.operation<&TutorialCanvas::SkipBlockerIdentifier>();
    d.operation<&TutorialCanvas::AllowBlockerBackButton, &TutorialCanvas::GetResolvedRect>();
}

void TutorialCanvas::onCreated()
{
    SetTip("");
    // These stay active and are only transparent, so the two that can catch the pointer must be
    // told not to.
    dimmMessage->alpha = tapToContinue->alpha = blockerCanvasGroup->alpha = 0;
    dimmMessage->blocksPointer = blockerCanvasGroup->blocksPointer = false;
    movableMessage->setAnchoredPosition(movablePivotOff->anchoredPosition());
    // Read before the callback below can move the tip, because OnPlayerStateChanged returns it to
    // this height.
    _placeOfTip = canvasTip->find<RectTransform>()->anchoredPosition();
    Global().PlayerState.onChange(*this, [this](PlayerState state) { OnPlayerStateChanged(state); });
}

/// A lock needs the middle of the screen, and only its own advice. There are no keys to be told below it.
void TutorialCanvas::OnPlayerStateChanged(PlayerState state)
{
    // This hides the tip that was there before the lock. One set during the minigame does show,
    // because SetTip clears the flag again.
    _isTipForWorld = state == PlayerState::Minigame;
    canvasTip->find<RectTransform>()->setAnchoredPosition({_placeOfTip.x, _isTipForWorld ? 8 : _placeOfTip.y});
    ShowTip(!_isDialogOpen);
}

void TutorialCanvas::onDestroyed()
{
    // Without this the player would stay disabled after a canvas that goes while its message is
    // open.
    if (_isDialogOpen)
        LetGo();
}

void TutorialCanvas::SetTip(const std::string& text)
{
    textTip->key = text;
    textTip->write();
    _isTipForWorld = false;
    ShowTip(!_isDialogOpen);
}

void TutorialCanvas::EndTip(const std::string& text)
{
    if (textTip->key == text)
        SetTip("");
}

void TutorialCanvas::ShowTip(bool isShown)
{
    // Callers only say whether a message leaves room for the tip. An empty key or a tip meant for
    // the world keeps it hidden regardless.
    canvasTip->object().setActive(isShown && !_isTipForWorld && !textTip->key.empty());
}

// ------------------------------------------------------------------------------------------------------------- message

void TutorialCanvas::ShowDialog(const std::string& text, bool changeTimeScale)
{
    textMessage->key = text;
    textMessage->write();
    // This comes before the test for an open message, so a later text can still stop the world.
    // Passing false does not start it again.
    if (changeTimeScale)
        find<FreezesWorld>()->setEnabled(true);
    // The player is disabled once per message, however often its text changes, so that the single
    // LetGo balances it.
    if (std::exchange(_isDialogOpen, true))
        return;
    the<Input>().freePointer(*this);
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled, "Tutorial"));
    if (firstPersonController)
        firstPersonController->PushDisable();
    ShowTip(false);
    dimmMessage->blocksPointer = true;
    tween(*this, toAlpha(*dimmMessage, 1), SlideTime, RealTime);
    tween(*this, toAnchoredPosition(*movableMessage, movablePivotOn->anchoredPosition()), SlideTime,
          {.pace = Pace::Real, .completed = [this] {
               // Only when the message has arrived, after one second, can it be closed; earlier
               // taps do nothing.
               tween(*this, toAlpha(*tapToContinue, 1), FadeTime, RealTime);
               _shouldCloseDialog = true;
           }});
    BlockBackButton();
}

void TutorialCanvas::OnClickDimm()
{
    // Taking the flag here makes a second tap during the fade harmless.
    if (!std::exchange(_shouldCloseDialog, false))
        return;
    LetGo();
    // Done whether or not this message stopped the world.
    find<FreezesWorld>()->setEnabled(false);
    _isDialogOpen = false;
    ShowTip(true);
    dimmMessage->blocksPointer = false;
    tween(*this, toAlpha(*dimmMessage, 0), FadeTime, RealTime);
    tween(*this, toAlpha(*tapToContinue, 0), FadeTime, RealTime);
    tween(*this, toAnchoredPosition(*movableMessage, movablePivotOff->anchoredPosition()), SlideTime,
          {.pace = Pace::Real});
    AllowBlockerBackButton();
}

void TutorialCanvas::onUpdate()
{
    const InputPlayer* const player = the<Actions>().player("MainPlayer");
    // The continue action closes the message by the same path as a tap, under the same condition.
    if (_shouldCloseDialog && player && player->wentDown(InputConsts::Action::UI::UIContinue))
        OnClickDimm();
    for (const Lifted& lifted : _blockerTransformCache)
        if (lifted.object && lifted.placeholder) { // its window may still slide in
            // The placeholder still moves with its old parent, so the lifted object copies its
            // position each frame. With several lifted, the halo ends up at the last one.
            lifted.object->setPosition(lifted.placeholder->position());
            if (halo)
                halo->setPosition(lifted.placeholder->position());
        }
}

void TutorialCanvas::LetGo()
{
    // Undoes step by step what ShowDialog took; call it once for each opened message.
    the<Input>().releasePointer(*this);
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled, "Tutorial"));
    if (firstPersonController)
        firstPersonController->PushEnable();
}

void TutorialCanvas::BlockBackButton()
{
    // The flag keeps a second call from adding another listener while the first one is there.
    if (!std::exchange(_blockerBlockingBackButton, true))
        BackButtonBridge::Instance().AddListener(
            *this, [] { return true; }, std::numeric_limits<int>::max());
}

void TutorialCanvas::AllowBlockerBackButton()
{
    if (std::exchange(_blockerBlockingBackButton, false))
        BackButtonBridge::Instance().RemoveListener(*this);
}

// ------------------------------------------------------------------------------------------------------------- blocker

void TutorialCanvas::ShowBlocker()
{
    if (std::exchange(_isBlockerShown, true))
        return;
    // Objects from a blocker that is still fading out go home first, so none is left over from the
    // last round.
    PutBack();
    blockerCanvasGroup->blocksPointer = true;
    _blockerFade = tween(*this, toAlpha(*blockerCanvasGroup, 1), BlockerFadeTime, RealTime);
    BlockBackButton();
}

void TutorialCanvas::HideBlocker()
{
    if (!std::exchange(_isBlockerShown, false))
        return;
    // They stay above the blocker while it fades and go back at its end. From here on onUpdate no
    // longer moves them.
    _returning = std::exchange(_blockerTransformCache, {});
    blockerCanvasGroup->blocksPointer = false;
    if (halo)
        halo->setActive(false);
    _blockerFade = tween(*this, toAlpha(*blockerCanvasGroup, 0), BlockerFadeTime,
                         {.ease = Ease::Linear, .pace = Pace::Real, .completed = [this] { PutBack(); }});
    AllowBlockerBackButton();
}

/// Each in the place that was kept for it. One whose place is gone goes too.
void TutorialCanvas::PutBack()
{
    // Emptying the list first makes a repeated call harmless, such as the one at the end of a fade
    // after ShowBlocker has already returned everything.
    const std::vector<Lifted> all = std::exchange(_returning, {});
    // Last lifted, first returned: each index was read while the earlier placeholders were in
    // place, so it fits only in reverse order.
    for (auto lifted = all.rbegin(); lifted != all.rend(); ++lifted) {
        if (!lifted->object)
            continue;
        if (!lifted->placeholder) {
            lifted->object->destroy();
            continue;
        }
        lifted->object->setParent(lifted->placeholder->parent());
        // Lifting B from A, B, C leaves A, placeholder, C with index 1. B returns to index 1,
        // ahead of the placeholder, and A, B, C is restored when that is destroyed.
        lifted->object->setSiblingIndex(lifted->siblingIndex);
        lifted->placeholder->destroy();
    }
}

// Works from anchors and size alone, so the origin is zero and not the place on the screen.
// Without a rectangle or a canvas above it the result is an empty Rect.
Rect TutorialCanvas::GetResolvedRect(Object& element) const
{
    const auto* const rect = element.find<RectTransform>();
    const auto* const canvas = element.findAbove<Canvas>();
    if (!rect || !canvas)
        return {};
    const Vec2 screen = canvas->root().find<RectTransform>()->size();
    const Vec2 anchors = rect->anchorMax() - rect->anchorMin();
    // Stretched across a width of 1920 with a size delta of -20 and a scale of 1.5, it is (1 *
    // 1920 - 20) * 1.5 = 2850 pixels wide.
    const Vec2 size = (anchors * screen + rect->sizeDelta()) * canvas->scaleFactor();
    return {0, 0, size.x, size.y};
}

void TutorialCanvas::SkipBlockerIdentifier(const std::string& identifierName)
{
    // A name that finds nothing is passed over, and nothing is lifted.
    if (XIdentifier* const found = XIdentifier::Get(XIdentifierName(identifierName)))
        SkipBlockerObject(found->object());
}

void TutorialCanvas::SkipBlockerObject(Object& element)
{
    // The element may itself be waiting to return; its real parent and index must be back before
    // they are recorded.
    PutBack();
    auto* const rect = element.find<RectTransform>();
    Object* const parent = element.parent();
    if (!rect || !parent || !parent->find<RectTransform>())
        return;
    the<Interface>().settle(); // it may be as new as its window
    Object& placeholder = Object::create("PLACEHOLDER", parent);
    auto& place = placeholder.add<RectTransform>();
    place.setAnchors(rect->anchorMin(), rect->anchorMax());
    place.setPivot(rect->pivot());
    place.setSizeDelta(rect->sizeDelta());
    placeholder.setPosition(element.position());
    const Rect size = rect->rect();
    // A layout in the old parent would close the gap, so the placeholder asks for at least the
    // size the element had.
    auto& layout = placeholder.add<LayoutElement>();
    layout.minWidth = size.width;
    layout.minHeight = size.height;
    // Read before the element changes its parent, since afterwards it would be its index in the
    // container.
    const std::size_t index = element.siblingIndex();
    _blockerTransformCache.push_back({&element, &placeholder, index});
    element.setParent(blockerCanvasContainer.get());
    placeholder.setSiblingIndex(index);
    if (halo) {
        constexpr float edge = 20;
        halo->setActive(true);
        halo->setPosition(element.position());
        // An element 100 wide gets a halo 120 wide, 10 more on each side if it is centred.
        halo->find<RectTransform>()->setSizeDelta({size.width + edge, size.height + edge});
    }
}

} // namespace nightlatch
