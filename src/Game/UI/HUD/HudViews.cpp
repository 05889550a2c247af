/*
 * Feeds the upper corners of the screen: player, fame, alert and time on the left, money, skill
 * points and backpack on the right, and a separate clock. On starting, each view subscribes to its
 * sources and mirrors them into its own properties or writes them into labels. Optional services
 * are tested first, and the views do without those that are absent. The top right view also checks
 * on each update whether its bar has to give way to an open frame.
 */
#include "Game/UI/HUD/HudViews.h"

#include "Architecture/States/GameStateManager.h"
#include "Backend/Platform/IAuthorizationService.h"
#include "Configurations/DayCycleConfiguration.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/City.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/World/IAlertManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Time/RealTimeProvider.h"
#include "Game/UI/Utility/FameInfoTooltip.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Names/XTooltipNames.h"
#include "XGUI/Tooltips/XTooltipContent.h"
#include "XGUI/Tooltips/XTooltipManager.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "engine/core/formats.h"
#include "engine/core/runtime.h"
#include "engine/text/texts.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

std::string FormatTime(DateTime time)
{
    if (!the<NumberStyle>().hasHalfDays)
        return format(time, "HH:mm");
    // Midnight and noon both leave 0 and are written as 12: 0:05 gives "12:05am", 12:05 "12:05pm"
    // and 22:24 "10:24pm".
    const int hour = time.hour() % 12;
    char text[16];
    std::snprintf(text, sizeof text, "%d:%02d%s", hour == 0 ? 12 : hour, time.minute(), time.hour() < 12 ? "am" : "pm");
    return text;
}

// ------------------------------------------------------------------------------------------------------------ top left

void TopLeftHudView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(timeText, timeProgressImage, nicknameText, fameInfoTooltipRect));
    d.runtime(NAMED(CurrentPlayerLevel, VisibleByCount, AlertLevel, NextLevelProgress, FullExpString,
                    FullPrestigeNumber, FameRank));
    d.computed<&TopLeftHudView::CurrentGameState>();
    d.operation<&TopLeftHudView::OpenFameManager>();
    // Both signals move one count by one, so it is right only as long as each start is followed by
    // one stop.
    d.on<NPCStartSeeingPlayer, &TopLeftHudView::OnStartSeeing>();
    d.on<NPCStopSeeingPlayer, &TopLeftHudView::OnStopSeeing>();
}

GameState TopLeftHudView::CurrentGameState() const
{
    // None also stands for having no state manager, and OpenFameManager() then does nothing.
    return GameStateManager::Instance() ? GameStateManager::Instance()->CurrentState() : GameState::None;
}

void TopLeftHudView::onStarted()
{
    FollowPlayer();
    if (_alertManager)
        _alertManager->AlertLevel().observe(*this, [this](int level) { AlertLevel.set(level); });
    if (_cityManager && _cityManager->CurrentCity())
        ShowFame();
    ShowTime();
    _timeProvider->onTick().connect(*this, [this](DateTime) { ShowTime(); });
}

void TopLeftHudView::ShowFame()
{
    // Taken over before the tooltip is set up, since the callback below reads FameRank whenever
    // the tooltip shows.
    FameRank.set(_cityManager->CurrentCity()->fameRank().get());
    if (fameInfoTooltipRect)
        the<XTooltipManager>()
            .Set(*fameInfoTooltipRect, XTooltipNames::FameInfoTooltip)
            .OnShow(*this, [this](XTooltip& tooltip) {
                if (auto* const info = tooltip.find<FameInfoTooltip>())
                    info->SetFame(FameRank.get());
            });
}

void TopLeftHudView::FollowPlayer()
{
    if (nicknameText) {
        // The name depends on the login and, for a guest, on the language, so a change of either
        // writes it again.
        const auto show = [this] {
            const bool isKnown = _authorizationService && _authorizationService->IsAuthenticated().get();
            nicknameText->text =
                isKnown ? _authorizationService->CurrentUser().DisplayName : std::string(LocalizedThing("UI.guest"));
        };
        show();
        if (_authorizationService)
            _authorizationService->IsAuthenticated().onChange(*this, [show](bool) { show(); });
        the<Texts>().changed.connect(*this, show);
    }
    const ModelPtr<Player> player = _savegameManager->Player();
    player->level.observe(*this, [this](int level) { CurrentPlayerLevel.set(level); });
    player->rovikPower.observe(*this, [this](std::int64_t power) { FullPrestigeNumber.set(std::to_string(power)); });
    const auto show = [this](int experience) {
        FullExpString.set(IPlayerResourcesManager::ProgressText(experience, _resourcesManager->GetNextExperience()));
    };
    player->experience.observe(*this, show);
    // The text also holds the amount for the next level, which is asked for anew here, so a new
    // level shows even if the experience stays the same.
    player->level.onChange(*this, [show, experience = player->experience](int) { show(experience.get()); });
    _experience = _resourcesManager->GetPlayerExpPercentage();
    _experience.observe(*this, [this](float share) { NextLevelProgress.set(share); });
}

void TopLeftHudView::ShowTime()
{
    const DateTime now = _timeProvider->ScaledNow();
    if (timeText)
        timeText->text = FormatTime(now);
    if (timeProgressImage)
        timeProgressImage->fillAmount = GetProgressUntilNextDayLapse(now);
}

// Divides the time since the start of the current part of the day by its whole length. In a range
// from 22:00 to 6:00, 2:00 is 4 of 8 hours, or 0.5. The result stays within 0 and 1 as long as the
// range holds the given time.
float TopLeftHudView::GetProgressUntilNextDayLapse(DateTime now) const
{
    const auto [start, end] = _dayCycleConfiguration->GetHoursRange(_dayCycleConfiguration->GetCurrentDayLapse(now));
    const auto after = [start = start](TimeSpan time) { // the start, also across midnight
        // 2:00 less 22:00 is -20 hours, and a day more makes 4. An end equal to the start counts
        // as a full day, which also keeps the divisor below from being 0.
        return time > start ? time - start : time - start + TimeSpan::days(1);
    };
    // Exactly at the start the lambda would give a whole day instead of nothing, so that case is
    // taken out.
    const TimeSpan passed = now.timeOfDay() == start ? TimeSpan() : after(now.timeOfDay());
    return float(passed.totalSeconds() / after(end).totalSeconds());
}

void TopLeftHudView::OpenFameManager()
{
    if (CurrentGameState() == GameState::Hideout)
        XFrameContainer::Default()->ShowFrame(XFrameNames::FameManager).detach();
}

// ----------------------------------------------------------------------------------------------------------- top right

void TopRightHudView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(_topBarCanvasGroup, onTopbarVisibilityChanged));
    d.runtime(NAMED(currentPlayerMoney, currentPlayerDiamonds, currentPlayerStolenMoney, CurrentSkillPoints,
                    BackpackCapacity));
    d.computed<&TopRightHudView::ShouldShowStolenMoney>();
}

void TopRightHudView::onStarted()
{
    const ModelPtr<Player> player = _savegameManager->Player();
    const auto follow = [this](const ReadOnlyProperty<int>& from, const Property<int>& to) {
        from.observe(*this, [to](int value) { to.set(value); });
    };
    follow(player->money, currentPlayerMoney);
    follow(player->diamonds, currentPlayerDiamonds);
    follow(player->skillPoints, CurrentSkillPoints);
    if (_stolenMoneyManager)
        follow(_stolenMoneyManager->Amount(), currentPlayerStolenMoney);
    _inventoryManager->ItemsWeight().observe(*this, [this](int weight) {
        // The capacity is read anew with each change of weight: 30 of 40 gives 0.75. A capacity of
        // 0 gives 0 instead of a division by zero.
        const int capacity = _savegameManager->Player()->BackpackCapacity();
        BackpackCapacity.set(capacity > 0 ? float(weight) / float(capacity) : 0);
    });
}

void TopRightHudView::onEnabled()
{
    // Tells listeners how the bar stands now, since onUpdate() speaks up only on a change.
    onTopbarVisibilityChanged.invoke(_topBarCanvasGroup && !_topBarCanvasGroup->isEnabled());
}

void TopRightHudView::onUpdate()
{
    const GameStateManager* const states = GameStateManager::Instance();
    if (!_topBarCanvasGroup || !states || states->CurrentState() != GameState::City)
        return;
    const XFrameContainer* const frames = XFrameContainer::Default();
    // Having no frame container counts as free. The bar's own enabled flag serves as memory of the
    // last state, so the event goes out once per change and not on each update.
    const bool isFree = !frames || !frames->activeFrame();
    if (_topBarCanvasGroup->isEnabled() == isFree)
        return;
    _topBarCanvasGroup->setEnabled(isFree);
    onTopbarVisibilityChanged.invoke(!isFree);
}

void TopRightHudView::onDisabled()
{
    // Takes back a true sent earlier, so that listeners do not go on treating the bar as off while
    // this view is disabled.
    onTopbarVisibilityChanged.invoke(false);
}

// --------------------------------------------------------------------------------------------------------------- clock

void TimeHUDUpdater::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(timeText));
}

void TimeHUDUpdater::onStarted()
{
    // timeText has to be set, as it is not tested here. The first call below fills it without
    // waiting for a tick.
    const auto show = [this] { timeText->text = FormatTime(_timeProvider->ScaledNow()); };
    show();
    _timeProvider->onTick().connect(*this, [show](DateTime) { show(); });
}

} // namespace nightlatch
