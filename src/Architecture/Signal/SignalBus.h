#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Architecture/States/Current.h"
#include "Utils/Engine.h"
#include "Utils/OrderedList.h"
#include "engine/core/owner.h"
#include "engine/core/types.h"

namespace nightlatch {

/// How the parts of the game tell each other what happens: whoever fires a signal and whoever receives it do not know
/// each other. There is one bus, and every service and behaviour can have it injected.
///
/// Most receivers are methods that their class describes, d.on<&DoorView::OnUnlock>(), and that its scope subscribes.
/// Firing calls all receivers of the signal's exact class before it returns, the lowest order first; those of equal
/// order follow each other in no particular way. An exception out of a receiver reaches whoever fired, and those after
/// it miss this signal. Receivers may come and go meanwhile: new ones hear the next signal, one that was unsubscribed
/// still hears this one, and an object that was destroyed hears nothing.
class SignalBus : public Owner
{
public:
    /// For code that nothing can be injected into; none before the game has started.
    static SignalBus* Instance() { return Current<SignalBus>::Get(); }

    template <class Signal>
    void Fire(const Signal& signal) const
    {
        static_assert(std::is_base_of_v<ISignal, Signal>, "a signal derives from ISignal");
        Deliver(idOf<Signal>(), &signal);
    }
    /// By the signal's own class, whatever it is seen as. Throws std::logic_error if that is not in the table of types.
    void Fire(const ISignal& signal) const;

    struct Callback;
    /// Ends a subscription before its owner does. Letting go of the handle does not.
    class Subscription
    {
    public:
        Subscription() = default;
        void Dispose();

    private:
        friend SignalBus;
        explicit Subscription(std::weak_ptr<Callback> callback) : callback(std::move(callback)) {}
        std::weak_ptr<Callback> callback;
    };

    template <class Signal>
    Subscription Subscribe(const Owner& owner, std::function<void(const Signal&)> callback, int order = 0)
    {
        return Subscribe(idOf<Signal>(), owner, order, [callback = std::move(callback)](const void* signal) {
            callback(*static_cast<const Signal*>(signal));
        });
    }
    /// For whoever passes signals on without knowing their classes.
    Subscription Subscribe(const Class& signal, const Owner& owner, std::function<void(const ISignal&)> callback,
                           int order = 0);

    /// Subscribes the methods that the receiver's class describes, until it is destroyed or `scope` ends.
    void SubscribeHandlers(Owner& receiver, const Owner& scope);

protected:
    void Deliver(TypeId signal, const void* data) const;

private:
    struct Receiver
    {
        Life subscription, object;
        void* target;
        void (*receive)(void* target, const void* signal);
        std::shared_ptr<void> callback; // that the target is part of, if it is one

        bool HasEnded() const { return !subscription || !object; }
    };
    using Receivers = OrderedList<Receiver>;

    Subscription Subscribe(TypeId signal, const Owner& owner, int order, std::function<void(const void*)> callback);
    void Add(TypeId signal, Receiver receiver, int order);
    static Receivers& Changeable(std::shared_ptr<Receivers>& receivers);
    static void DropEnded(std::shared_ptr<Receivers>& receivers);

    // Whoever delivers a signal holds on to the list as it is; a change then makes a new one.
    mutable std::unordered_map<TypeId, std::shared_ptr<Receivers>> _callbackList;
};

/// Each LocalLifetimeScope has one of its own, which its parts can have injected: the handle of a door tells the lock,
/// and no other door hears it. Their classes describe receivers as for all signals.
class LocalSignalBus final : public SignalBus
{
public:
    template <class Signal>
    void Fire(const Signal& signal) const
    {
        static_assert(std::is_base_of_v<ILocalSignal, Signal>, "a local signal derives from ILocalSignal");
        Deliver(idOf<Signal>(), &signal);
    }
};

} // namespace nightlatch
