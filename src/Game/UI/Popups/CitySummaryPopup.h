#pragma once

#include "Binder/ViewPool.h"
#include "Data/Items/SummaryEntry.h"
#include "Data/World/WorldEnums.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

class IPlayerResourcesManager;
class ISavegameManager;
class ISummaryManager;

/// A row of the summary: its Binders show the entry.
class SummaryEntryView final : public View<SummaryEntry>
{
};

class SummaryEntryViewPool final : public ViewPool<SummaryEntryView, SummaryEntry>
{
};

/// What the night has brought, and how well it was done. Once it is closed the record of the night is forgotten.
class CitySummaryPopup final : public XPopupBehaviour
{
public:
    void describe(Description& d);

    Property<int> TotalValue, TotalXP;
    Property<int> StealthRating; // from 1 to 5, the best
    Property<int> RovikRating;   // from 1, the best, to 5
    Property<nightlatch::FameRank> FameRank;
    Property<bool> FameRankIsNew;

    // The bar of experience runs from what it was to what it is.
    Property<std::string> XPText;
    Property<float> XPValue;
    Property<bool> XPIsNew; // there is a new level

protected:
    void LateStart() override;
    void onDisabled() override;

private:
    void CountExperience();

    Inject<IPlayerResourcesManager> resourcesManager;
    Inject<ISavegameManager> savegameManager;
    Inject<ISummaryManager> summaryManager;
    Ref<SummaryEntryViewPool> viewPool;
    bool _isFilled = false;
};

} // namespace nightlatch
