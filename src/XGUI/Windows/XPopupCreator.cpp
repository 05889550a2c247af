/*
 * Gathers what a popup shall be and then makes it in a coroutine. The chained calls write to one
 * Request, the content setters by connecting callbacks to its onCreated event. Do closes the
 * request and starts Make, which spawns the prefab, publishes popup and then isDone, and raises
 * the callbacks last. Copies of a creator share the Request and Make holds it too, so each copy
 * sees the outcome and the coroutine needs no handle to stay.
 */
#include "XGUI/Windows/XPopupCreator.h"

#include "Architecture/States/EnginePrefabSpawner.h"
#include "Architecture/States/GameStateManager.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/Windows/XPopupQueue.h"
#include "XGUI/XCanvas.h"
#include "engine/core/frame.h"

#include <stdexcept>

namespace nightlatch {

// Owner and canvas are Refs because either may end before Make needs it: the canvas is checked
// before the spawn, the owner after it.
struct XPopupCreator::Request
{
    Request(const Owner& owner, XPopupName name, std::string prefab, XCanvas& canvas)
        : owner(&owner), name(std::move(name)), prefab(std::move(prefab)), canvas(&canvas)
    {
    }
    Ref<const Owner> owner;
    XPopupName name;
    std::string prefab;
    Ref<XCanvas> canvas;
    Event<XPopup&> onCreated;
    bool isValid = true;
    Property<Ref<XPopup>> popup;
    Property<bool> isDone;
};

XPopupCreator::XPopupCreator(const Owner& owner, XPopupName popupName, std::string prefab, XCanvas& canvas)
    : request(std::make_shared<Request>(owner, std::move(popupName), std::move(prefab), canvas))
{
}

// The gate for calls that change the request. The getters go around it, since a queue still reads
// name, popup and isDone after Do has closed the request.
XPopupCreator::Request& XPopupCreator::Valid() const
{
    if (!request->isValid)
        throw std::logic_error("XPopupCreator is no longer valid.");
    return *request;
}

bool XPopupCreator::isValid() const
{
    return request->isValid;
}
const XPopupName& XPopupCreator::popupName() const
{
    return request->name;
}
const ReadOnlyProperty<Ref<XPopup>>& XPopupCreator::popup() const
{
    return request->popup;
}
const ReadOnlyProperty<bool>& XPopupCreator::isDone() const
{
    return request->isDone;
}

// ---------------------------------------------------------------------------------------------------- what it will be

XPopupCreator& XPopupCreator::OverrideCanvas(const XCanvasName& canvasName)
{
    Valid().canvas = &XCanvas::Get(canvasName);
    return *this;
}

XPopupCreator& XPopupCreator::OnCreated(std::function<void(XPopup&)> callback)
{
    Request& asked = Valid();
    // Checked after Valid(), so a late call throws even when the owner is gone. Without an owner
    // the callback is dropped and the chain goes on; Make will then destroy what it spawns.
    if (asked.owner)
        asked.onCreated.connect(*asked.owner, std::move(callback));
    return *this;
}

XPopupCreator& XPopupCreator::OnCreatedObject(std::function<void(Object&)> callback)
{
    return OnCreated([callback = std::move(callback)](XPopup& popup) { callback(popup.object()); });
}

XPopupCreator& XPopupCreator::SetLabelsTexts(std::vector<std::string> texts)
{
    return OnCreated([texts = std::move(texts)](XPopup& popup) { popup.SetLabelsTexts(texts); });
}

XPopupCreator& XPopupCreator::SetLabelsVisibility(std::vector<bool> visibility)
{
    return OnCreated([visibility = std::move(visibility)](XPopup& popup) { popup.SetLabelsVisibility(visibility); });
}

XPopupCreator& XPopupCreator::SetImagesSprites(std::vector<Sprite> sprites)
{
    return OnCreated([sprites = std::move(sprites)](XPopup& popup) { popup.SetImagesSprites(sprites); });
}

XPopupCreator& XPopupCreator::SetImagesVisibility(std::vector<bool> visibility)
{
    return OnCreated([visibility = std::move(visibility)](XPopup& popup) { popup.SetImagesVisibility(visibility); });
}

XPopupCreator& XPopupCreator::SetButtonsCallbacks(std::vector<std::function<void()>> callbacks)
{
    // Kept as a Ref because the callback runs later. It can be dereferenced there, since OnCreated
    // binds the connection to the same owner and it ends with that owner.
    const Ref<const Owner> owner = request->owner;
    return OnCreated(
        [owner, callbacks = std::move(callbacks)](XPopup& popup) { popup.SetButtonsCallbacks(*owner, callbacks); });
}

XPopupCreator& XPopupCreator::SetButtonsVisibility(std::vector<bool> visibility)
{
    return OnCreated([visibility = std::move(visibility)](XPopup& popup) { popup.SetButtonsVisibility(visibility); });
}

XPopupCreator& XPopupCreator::SetButtonsInteractability(std::vector<bool> interactability)
{
    return OnCreated([interactability = std::move(interactability)](XPopup& popup) {
        popup.SetButtonsInteractability(interactability);
    });
}

// ------------------------------------------------------------------------------------------------------------- making

void XPopupCreator::Do()
{
    // Closed before the work starts, so a second Do on any copy throws instead of making another
    // popup.
    Valid().isValid = false;
    Make(*EnginePrefabSpawner::Instance(), request).detach();
}

/// Whatever happens, the request is done in the end: others wait for it.
Task<> XPopupCreator::Make(const Owner& /*spawner*/, std::shared_ptr<Request> request)
{
    Ref<Object> object;
    if (request->canvas)
        try {
            object = co_await EnginePrefabSpawner::Instance()->Spawn(request->prefab, &request->canvas->object());
        } catch (const std::exception&) { // the spawner has logged it
        }
    if (!object)
        co_await nextFrame(); // when the spawner is ready for more
    XPopup* popup = object ? object->find<XPopup>() : nullptr;
    // A prefab without an XPopup, or an owner that ended during the spawn, leaves no popup. isDone
    // still becomes true below, with popup empty.
    if (object && (!popup || !request->owner)) {
        object->destroy();
        popup = nullptr;
    }
    if (popup) {
        popup->OnLateAwake();
        popup->popupName = request->name;
        GameStateManager::Instance()->EndWithState(*object);
        request->popup.set(popup);
    }
    request->isDone.set(true); // a queue may show it now
    // Read anew from the property, not from the local pointer: whoever reacts to isDone may have
    // destroyed the popup.
    if (request->popup.get())
        request->onCreated.raise(*request->popup.get());
}

void XPopupCreator::AddToQueue()
{
    // The queue gets a copy and calls Do on it, which closes this handle as well.
    XPopupQueue::Default().Add(*this);
}
void XPopupCreator::AddToQueue(XPopupQueue& queue)
{
    queue.Add(*this);
}
void XPopupCreator::AddToSeparateQueue()
{
    XPopupQueue::Alone().Add(*this);
}

} // namespace nightlatch
