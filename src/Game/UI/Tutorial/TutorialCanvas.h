#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "XGUI/Names/XNames.h"
#include "engine/core/inject.h"
#include "engine/tween/tween.h"

namespace engine {
class CanvasGroup;
class LocalText;
class RectTransform;
} // namespace engine

namespace nightlatch {

class IPlayerController;
class SignalBus;
enum class PlayerState;

/// What the stories of the tutorial have on the screen: a line of advice, a message that waits for a tap, and a blocker
/// that leaves free only what is lifted through it. Texts are keys such as "Tutorial.tap", or what is to be read; an
/// empty one says nothing.
class TutorialCanvas final : public ArchitectureBehaviour
{
public:
    void SetTip(const std::string& text);
    void EndTip(const std::string& text); // unless another one stands there by now
    void SetTarget(const std::string&) {}
    /// While a message is open, only its text is replaced.
    void ShowDialog(const std::string& text, bool changeTimeScale);
    void OnClickDimm();

    void ShowBlocker();
    void HideBlocker();
    void SkipBlockerObject(Object& element);
    void SkipBlockerIdentifier(const std::string& identifierName);
    /// Until then the back button does nothing while one of them is up.
    void AllowBlockerBackButton();
    /// Its size in pixels, if it hangs on the whole screen.
    Rect GetResolvedRect(Object& element) const;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onUpdate() override;
    void onDestroyed() override;

private:
    struct Lifted
    {
        Ref<Object> object, placeholder;
        std::size_t siblingIndex;
    };
    void LetGo(); // of the player
    void BlockBackButton();
    void PutBack();
    void ShowTip(bool isShown);
    void OnPlayerStateChanged(PlayerState state);

    Inject<SignalBus> signalBus;
    InjectOptional<IPlayerController> firstPersonController;

    Ref<LocalText> textTip, textMessage;
    Ref<CanvasGroup> canvasTip, dimmMessage, tapToContinue, blockerCanvasGroup;
    Ref<RectTransform> movableMessage, movablePivotOff, movablePivotOn;
    Ref<Object> blockerCanvasContainer, halo; // above the blocker; around what was lifted last

    Vec2 _placeOfTip;
    bool _isTipForWorld = false; // while he sits before a lock
    bool _isDialogOpen = false, _shouldCloseDialog = false;
    bool _isBlockerShown = false, _blockerBlockingBackButton = false;
    std::vector<Lifted> _blockerTransformCache; // in the order in which they were lifted
    std::vector<Lifted> _returning;             // once the blocker has faded
    Tween _blockerFade;
};

} // namespace nightlatch
