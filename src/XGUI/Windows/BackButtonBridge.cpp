/*
 * Keeps handlers sorted by falling priority and asks them in turn when Escape goes down or
 * Execute() is called. A counter of Disable() calls holds all of this back while it is above zero.
 */
#include "XGUI/Windows/BackButtonBridge.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"

namespace nightlatch {

BackButtonBridge& BackButtonBridge::Instance()
{
    return the<BackButtonBridge>();
}

BackButtonBridge::BackButtonBridge()
{
    the<Frame>().on(Phase::Update, *this, [this] {
        if (the<Input>().wentDown(Key::Escape))
            Execute();
    });
}

void BackButtonBridge::AddListener(const Owner& owner, std::function<bool()> handler, int priority)
{
    std::erase_if(_listeners, [](const Listener& listener) { return !listener.owner; });
    // Goes in before the first listener of equal or lower priority: with 100, 0, 0 in the list, a
    // new 0 lands at index 1.
    const auto place = std::find_if(_listeners.begin(), _listeners.end(),
                                    [&](const Listener& listener) { return listener.priority <= priority; });
    _listeners.insert(place, {priority, owner.life(), std::move(handler)});
}

void BackButtonBridge::RemoveListener(const Owner& owner)
{
    std::erase_if(_listeners, [&](const Listener& listener) { return listener.owner == owner.life(); });
}

void BackButtonBridge::Execute()
{
    if (_disabled > 0)
        return;
    const std::vector<Listener> asked = _listeners; // handlers may open and close things
    // An owner may end through an earlier handler of the same round, so each is checked just
    // before its call. Handlers added meanwhile wait for the next press.
    for (const Listener& listener : asked)
        if (listener.owner && listener.handler())
            return;
}

void BackButtonBridge::Enable()
{
    // Stops at zero, so a surplus Enable() can't cancel a later Disable().
    if (_disabled > 0)
        --_disabled;
}

} // namespace nightlatch
