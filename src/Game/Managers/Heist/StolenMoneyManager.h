/*
 * Declares the running total of cash: Add raises it, and it goes back to 0 either paid out or
 * lost.
 */
#pragma once

#include "Game/Interfaces/Heist/HeistLoot.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IPlayerResourcesManager;
class ISummaryManager;
class SignalBus;

/// Cash found during this visit.
class StolenMoneyManager final : public Owner, public IStolenMoneyManager
{
public:
    const ReadOnlyProperty<int>& Amount() const override { return _amount; }
    /// Throws std::logic_error for anything but money.
    void Add(Item& item) override;
    // Drops the cash without paying it or firing a signal, unlike ApplyStolen.
    void Clear() override { _amount.set(0); }
    void ApplyStolen() override;

    void describe(Description& d);

private:
    Property<int> _amount;
    Inject<IPlayerResourcesManager> _playerResourcesManager;
    Inject<SignalBus> _signalBus;
    Inject<ISummaryManager> _summaryManager;
};

} // namespace nightlatch
