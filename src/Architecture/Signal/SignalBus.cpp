/*
 * Keeps a list of receivers for each signal class and calls them when one is fired. Functions and
 * described methods alike become a bare target with a function pointer, and all enter through
 * Add(). Lists are copied on writing: Deliver() shares the list it walks, and a change made
 * meanwhile goes into a new one.
 */
#include "Architecture/Signal/SignalBus.h"

#include <stdexcept>

namespace nightlatch {

// An Owner itself, so that one subscription can end while its subscriber lives on. The receiver
// list holds it; the handle only watches it, so disposing twice or late does no harm.
struct SignalBus::Callback : Owner
{
    explicit Callback(std::function<void(const void*)> function) : function(std::move(function)) {}
    void End() { endLife(); }
    std::function<void(const void*)> function;
};

void SignalBus::Subscription::Dispose()
{
    if (const auto ending = callback.lock())
        ending->End();
}

void SignalBus::Fire(const ISignal& signal) const
{
    const TypeId type = idOfClass(typeid(signal));
    try {
        classOf(type);
    } catch (const std::logic_error&) {
        throw std::logic_error("Unable to find registered signal of type: " + type->text +
                               " unable to fire this signal!");
    }
    // The cast gives the start of the whole object, which receivers of the exact class expect; the
    // ISignal part may lie further in.
    Deliver(type, dynamic_cast<const void*>(&signal));
}

SignalBus::Subscription SignalBus::Subscribe(const Class& signal, const Owner& owner,
                                             std::function<void(const ISignal&)> callback, int order)
{
    const SeenAs* const view = signal.view(idOf<ISignal>());
    if (!view)
        throw std::invalid_argument(signal.name + " is no signal");
    // The way back: with ISignal at offset 8, an object at 1000 is handed on as the ISignal at
    // 1008.
    const auto call = [callback = std::move(callback), offset = view->offset](const void* signal) {
        callback(*reinterpret_cast<const ISignal*>(static_cast<const char*>(signal) + offset));
    };
    return Subscribe(signal.id, owner, order, call);
}

SignalBus::Subscription SignalBus::Subscribe(TypeId signal, const Owner& owner, int order,
                                             std::function<void(const void*)> function)
{
    const auto callback = std::make_shared<Callback>(std::move(function));
    const auto call = [](void* callback, const void* signal) { static_cast<Callback*>(callback)->function(signal); };
    // Ends with either life, the subscription's or the owner's. The last member keeps the target
    // alive while any list holds it.
    Add(signal, {callback->life(), owner.life(), callback.get(), call, callback}, order);
    return Subscription(callback);
}

void SignalBus::SubscribeHandlers(Owner& receiver, const Owner& scope)
{
    const Described object(&receiver);
    // The scope's life stands in for the subscription's, and the target is part of the receiver
    // itself, so there is no callback to keep.
    for (const Handler& handler : object.type.handlers)
        Add(handler.signal, {scope.life(), receiver.life(), object.at(handler.offset), handler.receive, nullptr},
            handler.order);
}

void SignalBus::Add(TypeId signal, Receiver receiver, int order)
{
    std::shared_ptr<Receivers>& receivers = _callbackList[signal];
    if (!receivers)
        receivers = std::make_shared<Receivers>();
    DropEnded(receivers);
    Changeable(receivers).Add(std::move(receiver), order);
}

SignalBus::Receivers& SignalBus::Changeable(std::shared_ptr<Receivers>& receivers)
{
    // More than one holder means that a delivery is walking the list. It keeps the old one, and
    // the copy takes its place for the next signal.
    if (receivers.use_count() > 1)
        receivers = std::make_shared<Receivers>(*receivers);
    return *receivers;
}

void SignalBus::DropEnded(std::shared_ptr<Receivers>& receivers)
{
    // Looks before it changes anything, to spare a copy when nobody has ended.
    if (std::any_of(receivers->begin(), receivers->end(), std::mem_fn(&Receiver::HasEnded)))
        Changeable(receivers).RemoveIf(std::mem_fn(&Receiver::HasEnded));
}

void SignalBus::Deliver(TypeId signal, const void* data) const
{
    const auto found = _callbackList.find(signal);
    if (found == _callbackList.end())
        return;
    DropEnded(found->second);
    // A reference of its own, as receivers may subscribe, unsubscribe or fire the same signal
    // again during the loop.
    const std::shared_ptr<Receivers> receivers = found->second;
    for (const Receiver& receiver : *receivers)
        if (receiver.object)
            receiver.receive(receiver.target, data);
}

} // namespace nightlatch
