/*
 * Starts making each popup when it is added and shows the head of the queue: Process waits first
 * for its isDone, then for it to be hidden. EndFirst destroys the hidden one and moves on. The
 * default queue pauses between two popups while a queue from Alone has entries, and the last of
 * those to run empty sets it going again.
 */
#include "XGUI/Windows/XPopupQueue.h"

#include "XGUI/Windows/XPopup.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

struct SingleQueues
{
    std::vector<std::unique_ptr<XPopupQueue>> queues;
};

} // namespace

XPopupQueue& XPopupQueue::Default()
{
    return the<XPopupQueue>();
}

XPopupQueue& XPopupQueue::Alone()
{
    auto& queues = the<SingleQueues>().queues;
    // This removes new queues too if nothing was added to them, so add to the result before
    // calling again.
    std::erase_if(queues, [](const auto& queue) { return queue->IsEmpty(); });
    return *queues.emplace_back(std::make_unique<XPopupQueue>());
}

bool XPopupQueue::IsAnyAlone()
{
    return std::ranges::any_of(the<SingleQueues>().queues, [](const auto& queue) { return !queue->IsEmpty(); });
}

void XPopupQueue::Add(XPopupCreator creator)
{
    if (!overrideCanvas.IsEmpty())
        creator.OverrideCanvas(overrideCanvas);
    creator.Do();
    _queue.push_back(std::move(creator));
    const bool wasHeldBack = std::exchange(_isHeldBack, false);
    // Adding to a paused queue frees all that is in it now: with two waiting, the third sets this
    // to 3, and EndFirst counts it down to 0 before the queue may pause again.
    if (wasHeldBack)
        _released = _queue.size();
    if (wasHeldBack || _queue.size() == 1)
        Process();
}

bool XPopupQueue::Contains(const XPopupName& popupName) const
{
    return std::any_of(_queue.begin(), _queue.end(),
                       [&](const XPopupCreator& creator) { return creator.popupName() == popupName; });
}

void XPopupQueue::Process()
{
    _wait.clear();
    while (!_queue.empty()) {
        const XPopupCreator head = _queue.front();
        if (!head.isDone().get()) {
            head.isDone().onChange(_wait, [this](bool) { Process(); });
            return;
        }
        if (const Ref<XPopup> popup = head.popup().get()) { // else it could not be made, or went with its canvas
            popup->Show();
            // Show may have destroyed the popup or left it hidden; then the loop goes on to the
            // next one.
            if (popup && popup->visibilityStatus().get() != XViewVisibilityState::Hidden) {
                popup->visibilityStatus().onChange(_wait, [this, popup](XViewVisibilityState state) {
                    if (state == XViewVisibilityState::Hidden)
                        EndFirst(popup.get());
                });
                return;
            }
            if (popup)
                popup->object().destroy();
        }
        _queue.pop_front();
    }
    XPopupQueue& others = Default();
    if (others._isHeldBack && !IsAnyAlone()) {
        others._isHeldBack = false;
        others.Process();
    }
}

void XPopupQueue::EndFirst(XPopup* popup)
{
    if (popup)
        popup->object().destroy();
    _queue.pop_front();
    _released -= std::min(_released, std::size_t(1));
    _isHeldBack = !_queue.empty() && !_released && this == &Default() && IsAnyAlone();
    if (!_isHeldBack)
        Process();
}

} // namespace nightlatch
