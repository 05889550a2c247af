/*
 * Lets one flow at a time hold a named lock. Entering waits for the name and puts a shared key
 * into a flow variable; exiting releases the key and clears the variable.
 */
#include "GraphUtils/Concurrency/ExclusiveFlows.h"

#include "engine/core/frame.h"

namespace nightlatch {

// Works once: a second call, such as the destructor's after an exit, must not erase a name that
// another flow has taken since.
void ExclusiveKey::Release()
{
    if (const auto held = std::exchange(locks, nullptr))
        held->erase(name);
}

std::shared_ptr<ExclusiveKey> ExclusiveLocker::TryLock(const std::string& key)
{
    return locks->insert(key).second ? std::make_shared<ExclusiveKey>(key, locks) : nullptr;
}

void EnterExclusiveFlowUnit::define(Ports& ports)
{
    CoroutineWaitUnit::define(ports);
    ports.add(key, "key", "DEFAULT");
}

Task<const ControlOutput*> EnterExclusiveFlowUnit::AwaitCoroutine(Flow& flow) const
{
    const std::string wanted = flow.read<std::string>(key);
    Value& holder = flow.makeVariable(ExclusiveLocker::KEY_HOLDER_NAME);
    if (const auto* const held = holder.object<ExclusiveKey>())
        throw std::logic_error("Trying to enter exclusive flow '" + wanted + "' when already in '" + held->name +
                               "'...");

    std::shared_ptr<ExclusiveKey> taken;
    // The test itself takes the lock, so no other flow can slip in between finding it free and
    // holding it.
    const auto isFree = [&] { return (taken = the<ExclusiveLocker>().TryLock(wanted)) != nullptr; };
    if (!isFree())
        co_await until(isFree);
    flow.makeVariable(ExclusiveLocker::KEY_HOLDER_NAME) = Value::share(taken);
    co_return &exit;
}

void ExitExclusiveFlowUnit::act(Flow& flow) const
{
    Value& holder = flow.makeVariable(ExclusiveLocker::KEY_HOLDER_NAME);
    auto* const held = holder.object<ExclusiveKey>();
    if (!held)
        throw std::logic_error("Trying to exit exclusive flow, but there is no exclusive flow...");
    held->Release();
    holder = {};
}

} // namespace nightlatch
