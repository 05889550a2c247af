#pragma once

#include "XGUI/Windows/XPopupCreator.h"

#include <deque>

namespace nightlatch {

/// Shows popups one after the other, in the order in which they were added. All are made at once, so that they are
/// ready when it is their turn, and destroyed when they are hidden.
class XPopupQueue : public Owner
{
public:
    /// The one for most of the game, so that two events never put popups over each other. Whoever waits there also
    /// waits for those that are shown alone, until one of these asks for another: nobody overtakes.
    static XPopupQueue& Default();
    /// A new one, whose popups are shown alone: as soon as they are made, whatever else is open. It ends some time
    /// after the last of them.
    static XPopupQueue& Alone();

    /// With a canvas, all popups of the queue appear there.
    explicit XPopupQueue(XCanvasName overrideCanvas = {}) : overrideCanvas(std::move(overrideCanvas)) {}

    void Add(XPopupCreator creator);
    /// Whether it is shown, or waits.
    bool Contains(const XPopupName& popupName) const;
    bool IsEmpty() const { return _queue.empty(); }
    /// None until it is made.
    XPopup* activePopup() const { return IsEmpty() ? nullptr : _queue.front().popup().get().get(); }

private:
    static bool IsAnyAlone();
    void Process();
    void EndFirst(XPopup* popup);

    XCanvasName overrideCanvas;
    std::deque<XPopupCreator> _queue; // the first one is shown, or is being made
    bool _isHeldBack = false;         // while others are shown alone
    std::size_t _released = 0;        // how many come nevertheless
    Subscriptions _wait{*this};
};

} // namespace nightlatch
