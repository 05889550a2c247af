#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ICarManager;
class IDestroyedItemsManager;
class IIconBlip;
class IItemManager;
class ILocationManager;
class IMinimapManager;
class IStolenItemsManager;
class IStolenMoneyManager;
class IToastsManager;
class SignalBus;

/// The way home at the edge of a city: whoever gets there, on foot or in his car, has got away with what he took. While
/// the police search for somebody notorious, they block it.
class ExitToHideout final : public ArchitectureBehaviour
{
public:
    /// By the police, who catch the player there.
    bool IsBlocked() const;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    void GoHome(const Collider& who);
    void CheckAgain();
    bool IsPlayer(const Collider& other) const;
    void SetBlocked(bool isBlocked);

    Inject<SignalBus> signalBus;
    Inject<ILocationManager> sceneDatabase;
    InjectOptional<IItemManager> itemManager;
    InjectOptional<ICarManager> carManager;
    InjectOptional<IMinimapManager> minimapManager;
    Inject<IToastsManager> toastsManager;
    InjectOptional<IStolenItemsManager> stolenItemsManager;
    InjectOptional<IStolenMoneyManager> stolenMoneyManager;
    InjectOptional<IDestroyedItemsManager> destroyedItemsManager;

    Ref<Object> roadblock; // or none
    Ref<IIconBlip> _blip;
    std::vector<Ref<Collider>> _there; // some may be let go later, or be his car only then
};

} // namespace nightlatch
