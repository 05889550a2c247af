#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/core/task.h"

#include <string>

namespace nightlatch {

class IGateManager;
class IOpenableManager;
class IPremiumEstatePassManager;
class IPrefabSpawner;
class IRewardAdManager;
class IToastsManager;
class RewardView;
struct InteractionSignal;

/// Beside the gate of an estate: whether the player has the passes to get in, and after a tap, whether he may.
class PremiumEstateHUDView final : public ArchitectureBehaviour
{
public:
    Property<int> CardsAmount, RequiredCards;
    Property<bool> HasEnoughCards;

    void Bind();
    void Animate();
    void SpawnDamageNumber(int passes);

    void describe(Description& d);

protected:
    void onStarted() override;
    void onEnabled() override;
    void onDisabled() override;

private:
    void OnInteractionSignal(const InteractionSignal& signal);
    void ShowOnly(const Ref<Object>& panel);
    void Open();
    void Deny();

    InjectOptional<IPremiumEstatePassManager> _premiumEstatePassManager;
    InjectOptional<IGateManager> _gateManager;
    InjectOptional<IOpenableManager> _openableManager;
    InjectOptional<IToastsManager> _toastsManager;
    Inject<IPrefabSpawner> _prefabSpawner;

    Ref<Object> noAccesObject, loadingObject, accesDeniedObject, accesGrantedObject;
    std::string damageNumberPrefab;
    Ref<Object> damageSpawnPosition;
    Subscriptions _animation{*this};
};

/// Opens the gates of an estate from a window.
class EstateGatePopup final : public ArchitectureBehaviour
{
public:
    const ReadOnlyProperty<int>& PassCount() const { return passCount; }
    void Bind();
    void OnUsePassButtonClicked();
    void describe(Description& d);

protected:
    void onStarted() override { Bind(); }

private:
    InjectOptional<IPremiumEstatePassManager> _premiumEstatePassManager;
    InjectOptional<IGateManager> _gateManager;
    Property<int> passCount;
};

/// A reward for watching an advertisement, while there is one.
class RewardAdView final : public ArchitectureBehaviour
{
public:
    Property<bool> IsAdAvailable;
    Property<std::string> TimeLeftString;

    void OnClickWatch();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    InjectOptional<IRewardAdManager> rewardAdManager;
    Ref<RewardView> rewardView; // or none
};

} // namespace nightlatch
