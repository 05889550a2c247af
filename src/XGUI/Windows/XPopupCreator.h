#pragma once

#include "XGUI/Names/XNames.h"
#include "engine/core/property.h"
#include "engine/scene/object.h"
#include "engine/ui/sprite.h"

namespace nightlatch {

class XCanvas;
class XPopup;
class XPopupQueue;

/// A popup that is being asked for: see XPopup::Create(). It is a handle, and serves once: after one of the last four
/// operations the others throw std::logic_error "XPopupCreator is no longer valid.".
///
/// If the one who asks ends before the popup is there, it does not come. Afterwards it stays, and only the callbacks
/// are dropped. With the state of the game, whose services it uses, it ends in any case.
class XPopupCreator
{
public:
    XPopupCreator(const Owner& owner, XPopupName popupName, std::string prefab, XCanvas& canvas);

    XPopupCreator& OverrideCanvas(const XCanvasName& canvasName);

    // What will be done to the popup as soon as it is there, in this order.
    XPopupCreator& SetLabelsTexts(std::vector<std::string> texts);
    XPopupCreator& SetLabelsVisibility(std::vector<bool> visibility);
    XPopupCreator& SetImagesSprites(std::vector<Sprite> sprites);
    XPopupCreator& SetImagesVisibility(std::vector<bool> visibility);
    XPopupCreator& SetButtonsCallbacks(std::vector<std::function<void()>> callbacks);
    XPopupCreator& SetButtonsVisibility(std::vector<bool> visibility);
    XPopupCreator& SetButtonsInteractability(std::vector<bool> interactability);
    XPopupCreator& OnCreated(std::function<void(XPopup&)> callback);
    /// Gets a component of the popup's object, which has to be there.
    template <class T>
    XPopupCreator& OnCreated(std::function<void(T&)> callback)
    {
        return OnCreatedObject([callback = std::move(callback)](Object& object) { callback(*object.find<T>()); });
    }

    // One after the other with all others there, with those of one queue, or at once whatever else is open.
    void AddToQueue();
    void AddToQueue(XPopupQueue& queue);
    void AddToSeparateQueue();
    /// Only makes it. Whoever asks shows it, and destroys it in the end.
    void Do();

    bool isValid() const;
    const XPopupName& popupName() const;
    /// None until it is done, and also afterwards if it could not be made.
    const ReadOnlyProperty<Ref<XPopup>>& popup() const;
    const ReadOnlyProperty<bool>& isDone() const;

private:
    struct Request;
    static Task<> Make(const Owner& spawner, std::shared_ptr<Request> request);
    Request& Valid() const;
    XPopupCreator& OnCreatedObject(std::function<void(Object&)> callback);

    std::shared_ptr<Request> request;
};

} // namespace nightlatch
