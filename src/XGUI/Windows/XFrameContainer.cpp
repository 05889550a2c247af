/*
 * Makes frames on demand, keeps them by name and has at most one active. ShowFrame() finds or
 * creates a frame, and every switch, hide or step back then goes through SetActiveFrame(), which
 * also keeps the history. _currentFrameName is the latest wish and can run ahead of _activeFrame
 * while a frame is being made; a request that finds it changed after its wait gives up.
 */
#include "XGUI/Windows/XFrameContainer.h"

#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Windows/XFrame.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/text/texts.h"

#include <stdexcept>

namespace nightlatch {

namespace {

struct DefaultContainer
{
    Ref<XFrameContainer> container;
};

} // namespace

XFrameContainer* XFrameContainer::Default()
{
    return the<DefaultContainer>().container.get();
}

void XFrameContainer::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(isDefaultContainer, warmUpFrames, showStartupFrame, startupFrame));
    d.operation<&XFrameContainer::HideFrame>();
    d.operation<&XFrameContainer::BackToPreviousFrame>();
}

void XFrameContainer::onCreated()
{
    // What a frame has drawn is in the language of then. So those that nobody sees are made anew when they are needed.
    the<Texts>().changed.connect(*this, [this] {
        // Entries stay in the map, so the loop is not disturbed. FindFrame() gives none for a
        // destroyed frame, and ShowFrame() then creates it again.
        for (const auto& [name, frame] : _frames)
            if (frame && frame != _activeFrame)
                frame->object().destroyNow();
    });
    if (!isDefaultContainer)
        return;
    if (const XFrameContainer* const existing = Default())
        logWarning("Duplicate default XFrameContainer! Existing one is: " + existing->object().name, object().name);
    else
        the<DefaultContainer>().container = this;
}

Task<> XFrameContainer::Initialize()
{
    // Containers further down read this flag to see whether they have to wait.
    _isInitialized = false;
    for (const XFrameName& frameName : warmUpFrames)
        try {
            co_await WarmUpFrame(frameName);
        } catch (const std::exception& error) {
            logError(error.what(), object().name); // the game starts without
        }
    // Lets outer containers get ahead: two unfinished ones among those found mean a wait of two
    // frames.
    int startingAbove = 0;
    for (const XFrameContainer* const container : object().allAbove<XFrameContainer>())
        startingAbove += !container->_isInitialized;
    co_await frames(startingAbove);

    if (showStartupFrame) {
        const Ref<XFrame> frame = co_await ShowFrame(startupFrame, true);
        // Containers inside the startup frame are started from here, detached, so this one does
        // not wait for them.
        if (frame)
            for (XFrameContainer* const within : frame->object().allBelow<XFrameContainer>(true))
                within->Initialize().detach();
    }
    _isInitialized = true;
}

// ------------------------------------------------------------------------------------------------------------- showing

XFrame* XFrameContainer::FindFrame(const XFrameName& frameName) const
{
    const auto found = _frames.find(frameName.Name());
    return found == _frames.end() ? nullptr : found->second.get();
}

Task<Ref<XFrame>> XFrameContainer::ShowFrame(XFrameName frameName, bool instant)
{
    Ref<XFrame> frame = FindFrame(frameName);
    if (!frame) {
        // Looked up before _currentFrameName changes, so an unknown name throws and leaves the
        // state as it was.
        const std::string prefab = the<XFrameInternalDatabase>().PrefabAsset(frameName);
        _currentFrameName = frameName;
        // A creation that still runs is shared, so two requests for one name make one frame. A
        // finished one is of no use here, since FindFrame() has just found nothing.
        const auto creation = _creations.find(frameName.Name());
        const Task<Ref<XFrame>> creating = creation != _creations.end() && !creation->second.isDone()
                                               ? creation->second
                                               : CreateFrame(frameName, prefab);
        _creations.insert_or_assign(frameName.Name(), creating);
        try {
            frame = co_await creating;
        } catch (...) {
            // Goes back to the active frame's name, unless a newer request has already put its own
            // there.
            if (_currentFrameName == frameName)
                _currentFrameName = _activeFrame ? _activeFrame->frameName : XFrameName();
            throw;
        }
        // Another frame was asked for, or all were hidden, during the wait. If B is requested
        // while A is being made, A's caller gets none, but A stays in _frames for its next use.
        if (!(_currentFrameName == frameName))
            co_return nullptr;
    }
    SetActiveFrame(frame.get(), instant);
    // Listeners called during the switch may have activated another frame, so the result is
    // checked once more.
    co_return _activeFrame == frame ? frame : nullptr;
}

Task<Ref<Object>> XFrameContainer::ShowFrameObject(XFrameName frameName, bool instant)
{
    const Ref<XFrame> frame = co_await ShowFrame(std::move(frameName), instant);
    co_return frame ? &frame->object() : nullptr;
}

Task<Ref<XFrame>> XFrameContainer::CreateFrame(XFrameName frameName, std::string prefab)
{
    const Ref<Object> object = co_await _prefabSpawner->Spawn(prefab, &this->object());
    XFrame* const frame = object ? object->find<XFrame>() : nullptr;
    if (!frame) {
        // An object without an XFrame must not stay behind under the container.
        if (object)
            object->destroy();
        throw std::runtime_error("Frame " + frameName.Name() + " was not made: " + prefab + " needs an XFrame");
    }
    frame->OnLateAwake();
    frame->frameName = frameName;
    frame->container = this;
    // From here on FindFrame() can return the frame, so its name and container are set first.
    _frames[frameName.Name()] = frame;
    co_return frame;
}

void XFrameContainer::SetActiveFrame(XFrame* frame, bool instant)
{
    // Set even if the frame is active already; this makes a request for another one, still waiting
    // for its creation, give up.
    _currentFrameName = frame ? frame->frameName : XFrameName();
    if (_activeFrame == frame)
        return;
    // Must come before the previous frame hides. Otherwise its Hiding state would reach
    // OnCurrentHide(), which would drop the new active frame and the history.
    _untilItHides.clear();
    const Ref<XFrame> previous = std::exchange(_activeFrame, frame);
    if (frame)
        _historyStack.push_back(frame->frameName);
    else
        _historyStack.clear();

    if (previous)
        instant ? previous->HideInstant() : previous->Hide();
    if (!frame || _activeFrame != frame)
        return; // whoever heard that the last one hides may have opened another
    // A switch clears this subscription first, so it hears only a frame that is hidden by other
    // means than SetActiveFrame().
    frame->visibilityStatus().onChange(_untilItHides, [this](XViewVisibilityState state) {
        if (state == XViewVisibilityState::Hiding)
            OnCurrentHide();
    });
    instant ? frame->ShowInstant() : frame->Show();
}

void XFrameContainer::OnCurrentHide()
{
    _untilItHides.clear();
    if (_activeFrame && _currentFrameName == _activeFrame->frameName)
        _currentFrameName = {}; // and not that of one that is being made
    _activeFrame = nullptr;
    _historyStack.clear();
}

void XFrameContainer::BackToPreviousFrame(bool instant)
{
    // The top entry is the active frame. From A, B, C this drops C and takes off B, which
    // SetActiveFrame() pushes again, leaving A, B.
    if (!_historyStack.empty())
        _historyStack.pop_back();
    while (!_historyStack.empty()) {
        const XFrameName previous = std::move(_historyStack.back());
        _historyStack.pop_back();
        // Frames destroyed by a change of language are passed over in favour of older ones.
        if (XFrame* const frame = FindFrame(previous)) {
            SetActiveFrame(frame, instant);
            return;
        }
    }
    SetActiveFrame(nullptr, instant);
}

Task<> XFrameContainer::WarmUpFrame(XFrameName frameName)
{
    if (FindFrame(frameName))
        co_return;
    const Ref<XFrame> frame = co_await ShowFrame(frameName, true);
    // The frame stays up until the next one, then is hidden unless another has become active
    // meanwhile.
    co_await nextFrame();
    if (frame && _activeFrame == frame)
        HideFrame(true);
}

} // namespace nightlatch
