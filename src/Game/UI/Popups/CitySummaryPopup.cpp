#include "Game/UI/Popups/CitySummaryPopup.h"

#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/World/City.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "engine/tween/tween.h"

namespace nightlatch {

void CitySummaryPopup::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(viewPool));
    d.runtime(NAMED(TotalValue, TotalXP, StealthRating, RovikRating, FameRank, FameRankIsNew));
    d.runtime(NAMED(XPText, XPValue, XPIsNew));
}

void CitySummaryPopup::LateStart()
{
    _isFilled = true;
    auto entries = summaryManager->Entries();
    std::erase_if(entries, [](const auto& entry) { return entry->value.get() == 0 && entry->xp.get() == 0; });
    viewPool->Show(*this, entries); // no cash is no news
    TotalValue.set(summaryManager->SumValue());
    TotalXP.set(summaryManager->SumXP());
    StealthRating.set(summaryManager->GetStealthRating());
    RovikRating.set(summaryManager->GetRovikRating());
    if (const ModelPtr<City> city = summaryManager->City())
        FameRank.set(city->fameRank().get());
    FameRankIsNew.set(FameRank.get() != summaryManager->BeginFameRank());
    CountExperience();
}

/// With a new level the bar fills up first and begins anew.
void CitySummaryPopup::CountExperience()
{
    const auto [begin, needed] = summaryManager->BeginXP();
    const int now = resourcesManager->GetPlayerExperience(), nextNeeded = resourcesManager->GetNextExperience();
    const bool isNew = savegameManager->Player()->level.get() > summaryManager->BeginLevel();
    XPIsNew.set(isNew);
    const int first = isNew ? needed - begin : now - begin;
    const auto show = [=, this, begin = begin, needed = needed](int gained) {
        const bool isNext = isNew && gained >= first;
        const int value = isNext ? gained - first : begin + gained, of = isNext ? nextNeeded : needed;
        XPText.set(IPlayerResourcesManager::ProgressText(value, of, " / "));
        XPValue.set(of > 0 ? float(value) / float(of) : 0);
    };
    tween(*this, change(*this, 0, isNew ? first + now : first, show), 2, {.pace = Pace::Real});
}

void CitySummaryPopup::onDisabled()
{
    if (_isFilled)
        summaryManager->Clear();
}

} // namespace nightlatch
