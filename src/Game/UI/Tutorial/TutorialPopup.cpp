/*
 * Lays out the slides of a tutorial side by side in a strip and moves the strip to the chosen one.
 * SetTutorial has to come first, as it makes the pictures, film players and dots that share one
 * index. Buttons, keys and drags all go through SetIndex, which updates text and controls, while
 * Jump moves the strip. Films start from onUpdate once the strip has come to rest.
 */
#include "Game/UI/Tutorial/TutorialPopup.h"

#include "Architecture/Input/InputConsts.h"
#include "Database/LocalizedThing.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/ui/film_player.h"
#include "engine/ui/motions.h"
#include "engine/ui/pointers.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float jumpSeconds = 0.25f;
constexpr float overscroll = 0.25f; // of a picture's width, at both ends
constexpr float flingDecay = 0.2f;

} // namespace

void TutorialPopup::describe(engine::Description& d)
{
    Component::describe(d);
    d.authored(NAMED(slide, container, indicator, moveLeft, moveRight, okBtn));
    d.runtime(NAMED(Title, Description, Index, Count));
}

void TutorialPopup::onCreated()
{
    okBtn->object().setActive(false);
    moveLeft->onClick.engineEvent.connect(*this, [this] { MoveLeft(); });
    moveRight->onClick.engineEvent.connect(*this, [this] { MoveRight(); });
}

void TutorialPopup::onUpdate()
{
    // Comes before the test for an input player, so films run without one too.
    PlayVideo();
    using namespace InputConsts::Action::UI;
    const InputPlayer* const player = the<Actions>().player("MainPlayer");
    if (!player)
        return;
    the<Pointers>().select(nullptr); // its keys are these
    // Taken before any move, so one press cannot both reach the last slide and confirm it.
    const bool isAtEnd = Index == Count - 1;
    if (player->negativeWentDown(UIHorizontal))
        MoveLeft();
    else if (player->wentDown(UIHorizontal) || (player->wentDown(UIContinue) && !isAtEnd))
        MoveRight();
    else if (player->wentDown(UIContinue))
        okBtn->ExecutePress();
}

void TutorialPopup::SetTutorial(const TutorialConfiguration::Tutorial& tutorial)
{
    if (_tutorial)
        throw std::logic_error("Tutorial already bound");
    // Only the address is kept, so the tutorial must outlive the popup.
    _tutorial = &tutorial;
    Title.set(LocalizedThing(tutorial.title));
    Count = int(tutorial.slides.size());
    for (int i = 0; i < Count; ++i) {
        Object& picture = slide->object().clone(slide->object().parent());
        // With a width of 800, slide 2 stands at 1600, and the strip shows it at -1600.
        picture.find<RectTransform>()->setAnchoredPosition({float(i) * Width(), 0});
        picture.find<Image>()->sprite = tutorial.slides[std::size_t(i)].image.Get();
        _videoPlayers.emplace_back(picture.find<FilmPlayer>());
        _indicators.emplace_back(indicator->object().clone(indicator->object().parent()).find<XSelectable>());
    }
    // Hidden only after the copies are made, and not destroyed, because Width still reads its
    // size.
    slide->object().setActive(false);
    indicator->object().setActive(false);
    SetIndex(0);
    Jump();
}

void TutorialPopup::SetIndex(int index)
{
    // With three slides, 5 becomes 2 and -4 becomes 0. With none the result is 0, and the count
    // test below ends the call.
    index = std::max(0, std::min(index, Count - 1));
    if (index == Index || Count < 1)
        return;
    if (Index >= 0)
        _videoPlayers[std::size_t(Index)]->stop(); // its picture is there again
    Index = index;
    // Once the last slide has been reached, the way out stays, even if the player goes back.
    if (Index == Count - 1) {
        okBtn->object().setActive(true);
        find<XPopup>()->hideOnBackButton = true;
    }
    Description.set(LocalizedThing(_tutorial->slides[std::size_t(Index)].text));
    moveLeft->setInteractable(Index > 0);
    moveRight->setInteractable(Index < Count - 1);
    for (int i = 0; i < Count; ++i)
        _indicators[std::size_t(i)]->setInteractable(i == Index);
}

/// Once the player has settled on it.
void TutorialPopup::PlayVideo()
{
    // At width 800 and slide 2 the sum is 1600 plus the strip's place, so the film waits until the
    // strip is less than one unit from -1600.
    if (Index < 0 || _isDraging || std::abs(Width() * float(Index) + container->anchoredPosition().x) >= 1)
        return;
    const TutorialConfiguration::Slide& shown = _tutorial->slides[std::size_t(Index)];
    FilmPlayer& player = *_videoPlayers[std::size_t(Index)];
    if (shown.useVideo && !player.isPlaying())
        player.play(shown.video.guid);
}

void TutorialPopup::MoveLeft()
{
    SetIndex(Index - 1);
    Jump();
}

void TutorialPopup::MoveRight()
{
    SetIndex(Index + 1);
    Jump();
}

// ------------------------------------------------------------------------------------------------------- the strip

float TutorialPopup::Width() const
{
    return slide->object().find<RectTransform>()->sizeDelta().x;
}

float TutorialPopup::CanvasUnits(float pixels) const
{
    return pixels / object().findAbove<Canvas>()->scaleFactor();
}

void TutorialPopup::Jump()
{
    // An earlier jump would otherwise pull the strip towards its old target.
    _jump.kill();
    _jump = tween(*this, toAnchoredPosition(*container, {-Width() * float(Index), container->anchoredPosition().y}),
                  jumpSeconds, {.pace = Pace::Real});
}

void TutorialPopup::onDrag(const Pointer& pointer)
{
    if (!_isDraging || Count < 1)
        return;
    _jump.kill();
    _lastDragDelta = pointer.delta.x;
    const Vec2 place = container->anchoredPosition();
    const float margin = overscroll * Width();
    // For three slides of width 800 the offset stays within -200 and 1800. From 1600, a drag of
    // -30 pixels at scale 1.5 is -20 units and gives 1620.
    const float offset = clamp(-(place.x + CanvasUnits(_lastDragDelta)), -margin, Width() * float(Count - 1) + margin);
    container->setAnchoredPosition({-offset, place.y});
    // Text and dots follow during the drag. The overscroll of a quarter is too small to round to a
    // slide beyond the ends.
    SetIndex(int(roundHalfEven(offset / Width())));
}

void TutorialPopup::onDragEnd(const Pointer& pointer)
{
    if (!std::exchange(_isDraging, false) || Count < 1)
        return;
    // What is thrown rolls on a little.
    float sum = 0;
    // A speed of -100 adds -100, -20 and -4, then stops below one unit. A strip at -300 thus
    // counts as -424, which rounds to slide 1 at width 800 instead of 0.
    for (float speed = CanvasUnits(_lastDragDelta + pointer.delta.x); std::abs(speed) > 1; speed *= flingDecay)
        sum += speed;
    const int target = int(roundHalfEven(-(sum + container->anchoredPosition().x) / Width()));
    // However hard the throw, it moves on by one slide at most from the one the drag had reached.
    if (target != Index)
        SetIndex(Index + (target > Index ? 1 : -1));
    Jump();
}

} // namespace nightlatch
