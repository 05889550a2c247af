#pragma once

#include "Game/Interfaces/Services/ITutorialPopup.h"
#include "engine/core/property.h"
#include "engine/tween/tween.h"
#include "engine/ui/pointer.h"

namespace engine {
class FilmPlayer;
class Image;
class RectTransform;
} // namespace engine

namespace nightlatch {

class XButton;
class XSelectable;

/// A short explanation in pictures or films, to swipe or step through, by keys too. The world stands still meanwhile,
/// and the way out appears with the last picture.
class TutorialPopup final : public Component, public ITutorialPopup, public DragHandler
{
public:
    Property<std::string> Title, Description;

    /// Throws std::logic_error when it has a tutorial already.
    void SetTutorial(const TutorialConfiguration::Tutorial& tutorial) override;
    /// Within what there is.
    void SetIndex(int index);
    void MoveLeft();
    void MoveRight();

    void onDragBegin(const Pointer&) override { _isDraging = true; }
    void onDrag(const Pointer& pointer) override;
    void onDragEnd(const Pointer& pointer) override;

    void describe(engine::Description& d);

protected:
    void onCreated() override;
    void onUpdate() override;

private:
    void Jump();
    void PlayVideo();
    float Width() const;
    float CanvasUnits(float pixels) const;

    Ref<Image> slide;             // of which each picture is a copy
    Ref<RectTransform> container; // the strip of pictures
    Ref<XSelectable> indicator;   // of which each dot is a copy
    Ref<XButton> moveLeft, moveRight, okBtn;

    const TutorialConfiguration::Tutorial* _tutorial = nullptr;
    std::vector<Ref<XSelectable>> _indicators;
    std::vector<Ref<FilmPlayer>> _videoPlayers; // one for each picture
    int Index = -1, Count = -1;
    bool _isDraging = false;
    float _lastDragDelta = 0; // pixels
    Tween _jump;
};

} // namespace nightlatch
