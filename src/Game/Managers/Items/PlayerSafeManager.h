/*
 * Declares the locker: a list to watch, ways to put items in and take them out, and a handler that
 * follows what the player does with items elsewhere. The calls that change it return false when
 * they have changed nothing.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Items/IPlayerSafeManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IItemManager;
class ISavegameManager;
class SignalBus;
struct InteractionSignal;

/// How much the locker holds is up to its door.
class PlayerSafeManager final : public Owner, public IPlayerSafeManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    const PropertyList<ModelReference<Item>>& Items() const override { return _items; }
    bool Add(Item& item) override;
    // Unlike Add, takes an item of any type, but refuses one that is already inside.
    bool Keep(Item& item) override;
    bool Remove(Item& item) override;
    bool GetFromSafe(Item& item, Vec3 position, Quat rotation) override;
    // The form bound as an operation in describe; it passes a default rotation.
    bool GetFromSafe(Item& item, Vec3 position) { return GetFromSafe(item, position, {}); }

    void OnInteractionSignal(const InteractionSignal& signal);
    void describe(Description& d);

private:
    void TidyUp();

    PropertyList<ModelReference<Item>> _items; // as Player::safeItems

    Inject<IItemManager> _itemManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<SignalBus> _signalBus;
};

} // namespace nightlatch
