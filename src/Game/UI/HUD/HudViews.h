#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/GameState.h"
#include "Data/World/WorldEnums.h"
#include "engine/core/dates.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/scene/authored_event.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
} // namespace engine

/// What the upper corners of the screen tell. Binders and graphs read the properties.
namespace nightlatch {

class DayCycleConfiguration;
class IAlertManager;
class IAuthorizationService;
class ICityManager;
class IInventoryManager;
class IPlayerResourcesManager;
class ISavegameManager;
class IStolenMoneyManager;
class RealTimeProvider;

/// "10:24pm", or as the language writes it
std::string FormatTime(DateTime time);

/// Who the player is, how late it is, and how many see him.
class TopLeftHudView final : public ArchitectureBehaviour
{
public:
    Property<int> CurrentPlayerLevel, VisibleByCount, AlertLevel;
    Property<float> NextLevelProgress;
    Property<std::string> FullExpString{"0/9999"}, FullPrestigeNumber;
    Property<nightlatch::FameRank> FameRank; // in the city
    GameState CurrentGameState() const;

    /// Only at home.
    void OpenFameManager();
    /// How much of the day or the night has passed, from 0 to 1.
    float GetProgressUntilNextDayLapse(DateTime now) const;

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void FollowPlayer();
    void ShowFame();
    void ShowTime();
    void OnStartSeeing() { VisibleByCount.set(VisibleByCount.get() + 1); }
    void OnStopSeeing() { VisibleByCount.set(VisibleByCount.get() - 1); }

    Inject<ISavegameManager> _savegameManager;
    Inject<IPlayerResourcesManager> _resourcesManager;
    Inject<RealTimeProvider> _timeProvider;
    Inject<DayCycleConfiguration> _dayCycleConfiguration;
    InjectOptional<IAuthorizationService> _authorizationService;
    InjectOptional<IAlertManager> _alertManager;
    InjectOptional<ICityManager> _cityManager;

    Ref<Text> timeText, nicknameText;
    Ref<Image> timeProgressImage;
    Ref<Object> fameInfoTooltipRect; // tells what the city thinks of him
    ReadOnlyProperty<float> _experience = Property<float>();
};

/// What he has with him, and what he owns.
class TopRightHudView final : public ArchitectureBehaviour
{
public:
    Property<int> currentPlayerMoney, currentPlayerDiamonds, currentPlayerStolenMoney, CurrentSkillPoints;
    Property<float> BackpackCapacity; // how much of it is taken, from 0 to 1
    bool ShouldShowStolenMoney() const { return bool(_stolenMoneyManager); }

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onStarted() override;
    void onUpdate() override;
    void onDisabled() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Inject<IInventoryManager> _inventoryManager;
    InjectOptional<IStolenMoneyManager> _stolenMoneyManager;

    Ref<CanvasGroup> _topBarCanvasGroup;             // if there is one: off while a frame is open in the city
    AuthoredEventOf<bool> onTopbarVisibilityChanged; // true when it goes off
};

/// The time in the world.
class TimeHUDUpdater final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<RealTimeProvider> _timeProvider;
    Ref<Text> timeText;
};

} // namespace nightlatch
