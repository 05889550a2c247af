/*
 * Creates the services of a state, starts lifetimes group by group in rising order, and stops them
 * in that order. Before the start, lifetimes and signal receivers are only collected; Initialize()
 * sets the bus, subscribes the receivers and then runs the groups. The bus and the two flags tell
 * Add(), Remove() and RegisterSignalAttributes() which phase they are in. Services are created
 * first and injected in a separate pass, so they can depend on each other whatever their order.
 */
#include "Architecture/States/StateLifetime.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/ILifetime.h"
#include "Utils/Flags.h"
#include "Utils/Logger.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scope/scope.h"

#include <limits>

namespace nightlatch {

void Extensions::DisposeSecure(ILifetime& lifetime)
{
    // Looked up before the call, so that the message does not depend on the state Dispose() leaves
    // the object in.
    const Class& type = classOfObject(lifetime);
    try {
        lifetime.Dispose();
    } catch (...) {
        logError("Exception occured while disposing ILifetime: " + type.name);
        logException();
    }
}

StateLifetime::StateLifetime() = default;

StateLifetime::~StateLifetime()
{
    // Each may still use those made before it.
    while (!_services.empty())
        _services.pop_back();
}

void StateLifetime::CreateServices(GameState state, Scope& scope)
{
    std::string names;
    for (const Class* const type : the<Types>().allOf<Owner>())
        for (const RegisterInState* const contract : type->allMarks<RegisterInState>()) {
            // A mark counts only for the class that declares it, so a derived class does not
            // become a service through its base.
            if (contract->declaringClass != type->id || !Contains(contract->State, state))
                continue;
            _services.push_back(the<Types>().make<Owner>(type->name));
            Owner& service = *_services.back();
            scope.add(&service, Scope::As(contract->BindingMode), service);
            RegisterSignalAttributes(service);
            if (auto* const lifetime = dynamic_cast<ILifetime*>(&service))
                Add(*lifetime);
            names += ' ' + type->name;
        }
    if (!names.empty())
        Logger::Log(Channel::Architecture, "{0} makes{1}", {scope.name, names});
}

void StateLifetime::InjectServices(const Scope& scope)
{
    for (const auto& service : _services)
        scope.inject(service.get());
}

Owner* StateLifetime::FindService(std::string_view className) const
{
    for (const auto& service : _services)
        if (classOfObject(*service).name == className)
            return service.get();
    return nullptr;
}

void StateLifetime::Add(ILifetime& lifetime)
{
    _lifetimes.push_back({&lifetime, &classOfObject(lifetime)});
    // Before the start it is not counted here, because Initialize() adds the whole list to the
    // total at once.
    if (!_signalBus || _wasDisposed)
        return;
    // Nobody waits for a latecomer, so its task runs detached.
    if (_wasInitialized)
        lifetime.Initialize().detach();
    else
        ++GameStateManager::Instance()->initializationTotal;
}

void StateLifetime::Remove(ILifetime& lifetime)
{
    // It leaves the list before it is disposed, so a nested Remove() finds nothing and does not
    // stop it twice.
    const std::size_t left = std::erase_if(_lifetimes, [&](const Entry& entry) { return entry.lifetime == &lifetime; });
    if (left > 0 && !_wasDisposed)
        Extensions::DisposeSecure(lifetime);
}

void StateLifetime::Replace(ILifetime& present, ILifetime& next)
{
    Remove(present);
    Add(next);
}

bool StateLifetime::Has(const ILifetime& lifetime) const
{
    return std::ranges::any_of(_lifetimes, [&](const Entry& entry) { return entry.lifetime == &lifetime; });
}

void StateLifetime::RegisterSignalAttributes(Owner& object)
{
    if (_wasDisposed || classOfObject(object).handlers.empty())
        return;
    if (_signalBus)
        _signalBus->SubscribeHandlers(object, _signals);
    else
        _receivers.push_back(&object);
}

std::vector<StateLifetime::Entry> StateLifetime::NextGroup()
{
    std::erase_if(_lifetimes, [](const Entry& entry) { return !entry.lifetime; });
    int order = std::numeric_limits<int>::max();
    for (const Entry& entry : _lifetimes)
        if (!entry.wasStarted)
            order = std::min(order, entry.type->order());
    std::vector<Entry> group;
    // The order is compared first, so entries of other groups are not marked. Orders 10, 0, 0 give
    // both zeros, then the 10, then an empty group, which ends the loop in Initialize(). The group
    // holds copies, as the list may grow while they start.
    for (Entry& entry : _lifetimes)
        if (entry.type->order() == order && !std::exchange(entry.wasStarted, true))
            group.push_back(entry);
    return group;
}

Task<> StateLifetime::Start(Ref<ILifetime> lifetime)
{
    // The reference is tested again after the wait, because the object may have been destroyed
    // meanwhile. If it still exists, its cancellation counts as a failure of the start.
    const Task<> start = lifetime->Initialize();
    try {
        co_await start;
    } catch (const Cancelled&) {
        if (lifetime) // else it was a behaviour that is gone, and nobody has to wait for it
            throw;
    }
}

Task<> StateLifetime::Initialize(std::string name, SignalBus& signalBus)
{
    if (_wasDisposed)
        co_return;
    // Set before the loop below, since RegisterSignalAttributes() would otherwise put the
    // receivers back on the list.
    _signalBus = &signalBus;
    for (const Ref<Owner>& receiver : std::exchange(_receivers, {}))
        if (receiver)
            RegisterSignalAttributes(*receiver);

    GameStateManager::Instance()->initializationTotal += int(_lifetimes.size());
    for (std::vector<Entry> group = NextGroup(); !group.empty(); group = NextGroup()) {
        try {
            std::string names;
            for (const Entry& entry : group)
                names += ' ' + entry.type->name;
            Logger::Log(Channel::Architecture, "{0} starts{1}", {name, names});

            std::vector<Task<>> tasks;
            for (const Entry& entry : group)
                if (entry.lifetime && !_wasDisposed && Has(*entry.lifetime)) // one of them may leave the state
                    tasks.push_back(Start(entry.lifetime));
            co_await whenAll(*this, std::move(tasks));
        } catch (...) {
            ReportFailure();
            throw;
        }
        // The state may have ended during the wait; then no further group starts and the event is
        // not raised.
        if (_wasDisposed)
            co_return;
        GameStateManager::Instance()->initializationCount += int(group.size());
    }
    // Set before the event, so that a lifetime added by one of its handlers starts at once, now
    // that no further group is coming.
    _wasInitialized = true;
    OnLifetimesInitialized.raise();
}

void StateLifetime::Dispose()
{
    // The flag is set first, so a nested call returns here.
    if (std::exchange(_wasDisposed, true))
        return;
    _signals.clear();
    std::stable_sort(_lifetimes.begin(), _lifetimes.end(),
                     [](const Entry& a, const Entry& b) { return a.type->order() < b.type->order(); });
    // Works on a copy, because a Dispose() may call Remove() and change the list.
    for (const Entry& entry : std::vector(_lifetimes))
        if (entry.lifetime)
            Extensions::DisposeSecure(*entry.lifetime);
}

} // namespace nightlatch
