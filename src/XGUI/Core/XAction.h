#pragma once

#include "Utils/Engine.h"
#include "engine/audio/audio.h"
#include "engine/core/log.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

/// What a designer attaches to something that happens in the interface, whatever else follows from it.
class XActionBase : public Owner
{
public:
    /// Heard once, as a sound of the interface; without one it is silent.
    AssetRef<AudioClip> sound;
    /// Sent by name to whoever listens: see XGameEvents.
    std::vector<std::string> gameEvents;

protected:
    void InvokeInternal() const;
};

/// How elements of the interface report that something happened: a click, the end of an animation. In content:
///
///     "onClick": { "sound": "sounds/tap", "engineEvent": [{ "target": "Lamp", "call": "turnOn" }] }
///
/// In code: button.onClick.engineEvent.connect(*this, [this] { Buy(); }). All that is attached runs in the order of the
/// members.
template <class... T>
class XActionOf : public XActionBase
{
public:
    AuthoredEventOf<T...> engineEvent;
    /// Only one: a new one takes the place of the last, and an empty one only takes it away.
    void SetAction(const Owner& owner, std::function<void(T...)> callback)
    {
        action.clear();
        if (callback)
            action.connect(owner, std::move(callback));
    }
    Event<T...> command;

    /// What fails is logged and ends it, without a value to report; with one, the failure reaches the caller.
    void Invoke(T... value) const
    {
        if constexpr (sizeof...(T) == 0)
            try {
                Run();
            } catch (...) {
                logException("XAction");
            }
        else
            Run(value...);
    }

    void describe(Description& d) { d.authored(NAMED(sound, gameEvents, engineEvent)); }

private:
    void Run(T... value) const
    {
        const Life lasts = life(); // each step may end the element that has this action
        InvokeInternal();
        if (lasts)
            engineEvent.invoke(value...);
        if (lasts)
            action.raise(value...);
        if (lasts)
            command.raise(value...);
    }

    Event<T...> action;
};

using XAction = XActionOf<>;
template <class T>
using XActionT = XActionOf<T>;
using XActionString = XActionT<std::string>;
using XActionInt = XActionT<int>;
using XActionFloat = XActionT<float>;
using XActionBoolean = XActionT<bool>;

/// Where the game events of actions can be heard: the<XGameEvents>().sent.
struct XGameEvents
{
    Event<const std::string&> sent;
};

} // namespace nightlatch
