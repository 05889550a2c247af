/*
 * Leads from districts to houses to the tips about one house, and sells those tips.
 * ForumDistrictsView takes its city from the chosen toggle, or from the city manager while in the
 * city, and rents a row for each house that fits. A click on a row opens ForumHouseFrame, which
 * lists the tips in IntelEntryView rows. Each view reads once at its start whether the player is
 * in the city, and that narrows both lists to purchased tips. Entry and popup buy through the same
 * Buy function, and an entry watches its tip to bind itself anew after the purchase.
 */
#include "Game/UI/Views/Computer/Forum.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Configurations/ItemsConfiguration.h"
#include "Data/Intel/ForumUser.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Shops/Resource.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Names/XTooltipNames.h"
#include "XGUI/Notifiers/XNotifier.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Tooltips/XTooltipable.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"

namespace nightlatch {

namespace {

bool IsInCity()
{
    const GameStateManager* const states = GameStateManager::Instance();
    // Without a state manager this counts as not being in the city.
    return states && states->CurrentState() == GameState::City;
}

std::vector<ModelPtr<Intel>> TipsAbout(const ModelPtr<House>& house)
{
    std::vector<ModelPtr<Intel>> tips = DB::Dynamic().GetModels<Intel>();
    // The vector is a copy, so erasing from it leaves the database as it is.
    std::erase_if(tips, [&house](const ModelPtr<Intel>& tip) { return tip->house.Model() != house; });
    return tips;
}

bool IsKnown(const ModelPtr<Intel>& tip)
{
    // Having been purchased is not enough: a tip that is archived or disposed of no longer counts.
    return tip->purchased.get() && tip->state.get() == IntelState::Normal;
}

bool Buy(Intel& intel, ITrade& trade, IIntelManager& intels, IToastsManager& toasts)
{
    const ModelPtr<Resource> price = intel.Price();
    // Handed to Pay as a callback, so marking the tip as purchased is left to the trade and not
    // done here after it.
    const auto getIt = [&] { intels.SetIntelPurchased(intel); };
    // The tests run from left to right: a tip without a price, or one already purchased, never
    // gets as far as Pay. If Pay refuses, there is no toast and the caller gets false.
    if (!price || intel.purchased.get() || // a second tap
        !trade.Pay(price->type, price->amount, "Tools4Roviks", intel.name.get(), getIt))
        return false;
    toasts.Info(LocalizedThing("Toasts.you_bought").SetParam("ItemName", intel.title));
    return true;
}

} // namespace

// ----------------------------------------------------------------------------------------------------------- districts

void IntelDistrictButtonView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(toggle));
    d.runtime(NAMED(DistrictName));
}

void IntelDistrictButtonView::ModelBound(const ModelPtr<City>& city)
{
    if (city)
        DistrictName.set(city->displayName);
}

void IntelDistrictButtonView::Select()
{
    toggle->ToggleOn();
}

void IntelDistrictButtonViewPool::describe(Description& d)
{
    ViewPool::describe(d);
    d.authored(NAMED(toggleGroup));
    d.runtime(NAMED(SelectedDistrict));
}

void IntelDistrictButtonViewPool::onStarted()
{
    ViewPool::onStarted();
    toggleGroup->onSelectionChanged.SetAction(*this, [this] {
        const XToggle* const chosen = toggleGroup->selectedToggle();
        // The toggle lies somewhere below its row, so the row is searched for upwards. With no
        // toggle chosen the selection becomes null, which leaves the list of houses empty.
        const auto* const view = chosen ? chosen->object().findAbove<IntelDistrictButtonView>() : nullptr;
        SelectedDistrict.set(view ? view->Model() : nullptr);
    });
}

void IntelDistrictButtonViewPool::AddDistrict(const ModelPtr<City>& city)
{
    Rent(*this, city, [this, city](IntelDistrictButtonView& view) {
        // The first row to get here finds nothing selected and takes the selection; later ones
        // leave it alone. If A, B and C arrive in this order, A is chosen.
        if (SelectedDistrict.get())
            return;
        view.Select();
        // Also set directly, so the selection does not depend on the toggle group having reported
        // the change.
        SelectedDistrict.set(city);
    });
}

void ForumDistrictsView::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(houseViewPool, districtButtonsViewPool));
    d.runtime(NAMED(IsCityMode, HouseCount));
}

void ForumDistrictsView::onStarted()
{
    XFrameBehaviour::onStarted();
    _isStarted = true;
    IsCityMode.set(IsInCity());
    if (!IsCityMode.get()) {
        // Connected before the districts are added, so that the choice of the first one already
        // fills the list.
        districtButtonsViewPool->SelectedDistrict.onChange(*this, [this](const ModelPtr<City>&) { Refresh(); });
        for (const ModelPtr<City>& city : DB::Static().GetModels<City>())
            districtButtonsViewPool->AddDistrict(city);
    }
    // In the city there are no district buttons to set off a Refresh, so the first filling comes
    // from here.
    Refresh();
}

void ForumDistrictsView::onEnabled()
{
    XFrameBehaviour::onEnabled();
    // Enabling can come before the start, when IsCityMode is not yet known and no district has
    // been added. The start then does the filling itself.
    if (_isStarted)
        Refresh();
}

ModelPtr<City> ForumDistrictsView::GetSelectedCity() const
{
    // The city manager is optional. Without one, or with no district chosen, the result is null
    // and Refresh shows no houses.
    return !IsCityMode.get() ? districtButtonsViewPool->SelectedDistrict.get()
           : cityManager     ? cityManager->CurrentCity()
                             : nullptr;
}

void ForumDistrictsView::Refresh()
{
    // Hidden before the city is looked up, so rows of the previous district do not stay when there
    // is none.
    houseViewPool->Hide();
    const ModelPtr<City> city = GetSelectedCity();
    if (!city)
        return;
    int count = 0;
    for (const ModelPtr<House>& house : DB::Static().GetModels<House>()) {
        const ModelPtr<City> there = house->city.Model();
        // One side may be the static model of a city and the other its runtime model, so both go
        // through Runtime before they are compared. In the city a house also needs at least one
        // tip that IsKnown accepts.
        if (house->hideFromIntelForum.get() || !there ||
            ModelExtensions::Runtime(*there) != ModelExtensions::Runtime(*city) ||
            (IsCityMode.get() && std::ranges::none_of(TipsAbout(house), IsKnown)))
            continue;
        ++count;
        houseViewPool->Rent(*this, house, [this, house](IntelHouseView& view) {
            view.IsCityMode.set(IsCityMode.get());
            view.Bind(house, true);
        });
    }
    // The count starts at -1, so 0 means that houses were looked for and none fitted.
    HouseCount.set(count);
}

void IntelHouseView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(notifier));
    d.runtime(NAMED(HouseNumberString, UnlockedString, UnlockedState, IsCityMode));
    d.operation<&IntelHouseView::ClickOpen>();
}

void IntelHouseView::ModelBound(const ModelPtr<House>& house)
{
    if (!house)
        return;
    // Only tips in the Normal state are counted. With one tip purchased that has no upgrade, and
    // another not purchased that requires none, full is 1 and total is 2: the text gets "1/2" and
    // the state is Something.
    int total = 0, full = 0;
    bool hasUpgrades = false;
    for (const ModelPtr<Intel>& tip : TipsAbout(house)) {
        if (tip->state.get() != IntelState::Normal)
            continue;
        ++total;
        // A purchased tip that still has an upgrade adds to total but not to full, so a house is
        // not complete while a tip can be continued.
        full += tip->purchased.get() && !tip->GetUpgradeIntel();
        hasUpgrades |= !tip->purchased.get() && tip->requiredIntel.Model();
    }
    // The order decides. Upgrades win over the counts, and Zero is tested before All, so a house
    // without tips, 0 of 0, is Zero and not All.
    UnlockedState.set(hasUpgrades     ? UnlockedStateEnum::UpgradesAvailable
                      : full == 0     ? UnlockedStateEnum::Zero
                      : full == total ? UnlockedStateEnum::All
                                      : UnlockedStateEnum::Something);
    const std::string number = house->displayNumber.get();
    HouseNumberString.set(LocalizedThing("UI.intel_house_no").SetParam("number", number));
    UnlockedString.set(
        LocalizedThing("UI.intel_unlocked").SetParam("number", std::to_string(full) + "/" + std::to_string(total)));
    // The number makes the identifier differ from house to house, so each row's notifier speaks
    // for its own house.
    if (notifier)
        notifier->SetCustomIdentifier("IntelDistrictFrame/IntelHouseEntry_" + number);
}

void IntelHouseView::ClickOpen()
{
    // Open is a coroutine that waits for the frame; detached, it runs on by itself after the click
    // has been handled.
    ForumHouseFrame::Open(*XFrameContainer::Default(), Model()).detach();
}

// ------------------------------------------------------------------------------------------------------------- a house

void ForumHouseFrame::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(entryViewPool));
    d.runtime(NAMED(House, HouseNumberString, IsCityMode, TipCount));
    d.operation<&ForumHouseFrame::Refresh>();
}

// The house is taken by value because it is used after the wait for the frame, when a reference to
// the caller's pointer might no longer hold.
Task<> ForumHouseFrame::Open(XFrameContainer& frames, ModelPtr<nightlatch::House> house)
{
    const Ref<ForumHouseFrame> page = co_await frames.ShowFrame<ForumHouseFrame>(XFrameNames::Intel_HouseFrame);
    if (!page)
        co_return;
    page->LoadHouse(house);
    page->signalBus->Fire(FrameShowSignal(XFrameNames::Intel_HouseFrame));
}

void ForumHouseFrame::onStarted()
{
    XFrameBehaviour::onStarted();
    // LoadHouse may run before or after this. Both call Refresh, so whichever is last does it with
    // the house and IsCityMode both set.
    IsCityMode.set(IsInCity());
    Refresh();
}

void ForumHouseFrame::LoadHouse(const ModelPtr<nightlatch::House>& house)
{
    House.set(house);
    if (!house)
        return;
    HouseNumberString.set(LocalizedThing("UI.intel_house_no").SetParam("number", house->displayNumber.get()));
    Refresh();
}

void ForumHouseFrame::Refresh()
{
    entryViewPool->Hide();
    if (!House.get())
        return;
    auto tips = TipsAbout(House.get());
    std::erase_if(tips, [this](const ModelPtr<Intel>& tip) {
        const IntelState state = tip->state.get();
        // In the city a tip must be Normal, purchased and switched on. At home those switched off
        // stay, to be switched on again, and so do archived ones.
        if (IsCityMode.get())
            return state != IntelState::Normal || !tip->purchased.get() || !tip->isToggled.get();
        // A tip not yet purchased that requires another gets no row of its own: the row of the
        // other one offers it as its upgrade.
        const bool isBelowAnother = !tip->purchased.get() && tip->requiredIntel.Model(); // which it continues
        return state == IntelState::Hidden || state == IntelState::Disposed || isBelowAnother;
    });
    // Sorted by state in the order of the enum, then new ones first: isNew is negated because
    // false sorts before true. Tips equal in both keep the order of the database.
    std::ranges::stable_sort(tips, {},
                             [](const ModelPtr<Intel>& tip) { return std::pair(tip->state.get(), !tip->isNew.get()); });
    entryViewPool->Show(*this, tips);
    TipCount.set(int(tips.size()));
}

void KnownTips::onStarted()
{
    // Decided once, at the start. A tip in any city will do, even one switched off, as IsKnown
    // does not look at isToggled.
    object().setActive(std::ranges::any_of(DB::Dynamic().GetModels<Intel>(), IsKnown));
}

// ---------------------------------------------------------------------------------------------------------------- tips

void IntelEntryView::describe(nightlatch::Description& d)
{
    View::describe(d);
    d.authored(NAMED(colorIntelCurrent, colorIntelNext, titleTipAnchor, defaultAvatar));
    d.runtime(NAMED(TipThreadName, UserName, Description, PriceText, CanUpgrade, IsCityMode));
    d.computed<&IntelEntryView::Avatar>();
    d.computed<&IntelEntryView::CanBuy>();
    d.computed<&IntelEntryView::CanSwitch>();
    d.operation<&IntelEntryView::OnClickBuy>();
    d.operation<&IntelEntryView::ToggleOn>();
    d.operation<&IntelEntryView::ToggleOff>();
}

void IntelEntryView::onStarted()
{
    View::onStarted();
    IsCityMode.set(IsInCity());
}

SpriteRef IntelEntryView::Avatar() const
{
    const ModelPtr<ForumUser> author = Model() ? Model()->Author() : nullptr;
    return author ? author->avatar : defaultAvatar;
}

std::string IntelEntryView::DescriptionOf(Intel& intel, const ModelPtr<Intel>& upgrade) const
{
    // Before the purchase only the locked text may appear, as the full one would give away what is
    // for sale.
    if (!intel.purchased.get())
        return intel.lockedDescription;
    const auto mark = [](Color color) {
        const Color32 c = toColor32(color);
        // Two hex digits for each of four bytes make a tag of 17 characters, 18 with the closing
        // zero, so 20 are enough. Opaque red is written as FF0000FF.
        char text[20];
        std::snprintf(text, sizeof text, "<color=#%02X%02X%02X%02X>", c.r, c.g, c.b, c.a);
        return std::string(text);
    };
    std::string text = mark(colorIntelCurrent) + intelManager->GetParametrizedDescription(intel) + "</color>";
    if (upgrade)
        text += "\n" + mark(colorIntelNext) + "<sprite name=\"lockSmall\" tint> " +
                intelManager->GetParametrizedDescription(*upgrade) + "</color>";
    return text;
}

void IntelEntryView::ModelBound(const ModelPtr<Intel>& intel)
{
    if (!intel)
        return;
    const ModelPtr<Intel> upgrade = intel->GetUpgradeIntel();
    const bool isBought = intel->purchased.get();
    TipThreadName.set(LocalizedThing("UI.intel_tip_thread").SetParam("name", intel->title));
    const ModelPtr<ForumUser> author = intel->Author();
    UserName.set(author ? std::string(author->displayName) : "");
    Description.set(DescriptionOf(*intel, upgrade));
    CanUpgrade.set(isBought && upgrade);
    // The price is that of the next thing to buy: the tip itself, or its upgrade once it is
    // purchased. With neither, the text is empty, and that makes CanBuy false.
    const ModelPtr<Resource> price = !isBought ? intel->Price() : upgrade ? upgrade->Price() : nullptr;
    PriceText.set(price ? itemsConfiguration->ResourceText(*price) : "");

    // Binding leads back into ModelBound, which may subscribe to the very property that is just
    // reporting its change. So it is put off until that report is over.
    const auto nextFrame = [this](std::function<void()> then) {
        the<engine::Frame>().after(0, *this, std::move(then));
    };
    // When this tip is disposed of, its row goes on with the runtime model of the upgrade.
    if (intel->state.get() == IntelState::Normal && upgrade)
        intel->state.onChange(Disposables, [this, upgrade, nextFrame](IntelState state) {
            if (state == IntelState::Disposed)
                nextFrame([this, upgrade] { Bind(ModelExtensions::Runtime(*upgrade)); });
        });
    // The purchase changes description, price and CanUpgrade together, so the row binds the same
    // tip once more. A tip already purchased needs no such watch.
    if (!isBought)
        intel->purchased.onChange(Disposables, [this, nextFrame](bool) { nextFrame([this] { Bind(Model(), true); }); });
    if (titleTipAnchor)
        SetTooltip(*intel);
}

void IntelEntryView::SetTooltip(const Intel& intel)
{
    if (intel.state.get() == IntelState::Archived)
        return titleTipAnchor->SetTooltipable(nullptr);
    titleTipAnchor->SetTooltipable();
    // The mission manager is optional; without it, or without an active mission, the job's name is
    // empty.
    const ModelPtr<MissionNew> mission = missionManager ? missionManager->ActiveMission() : nullptr;
    const std::string job = mission ? std::string(mission->displayName) : "";
    const bool isForJob = intel.isNew.get();
    titleTipAnchor->SetTooltip(XTooltipNames::GenericTooltip)
        .SetLabelsTexts({LocalizedThing(isForJob ? "Tooltip.intel_missiontip_title" : "Tooltip.intel_housetip_title"),
                         isForJob ? LocalizedThing("Tooltip.intel_missiontip_desc").SetParam("mission", job)
                                  : LocalizedThing("Tooltip.intel_housetip_desc")});
}

void IntelEntryView::OnClickBuy()
{
    const ModelPtr<Intel> upgrade = CanUpgrade.get() ? Model()->GetUpgradeIntel() : nullptr;
    // Captured by value in the callback below: the popup buys the tip it named, even if the row
    // has been bound to another one by the time of the answer. PriceText fits it, since ModelBound
    // chose between tip and upgrade in the same way.
    const ModelPtr<Intel> wanted = upgrade ? ModelExtensions::Runtime(*upgrade) : Model();
    XPopup::Create(*this, XPopupNames::GenericYesInfoWithSub)
        .SetLabelsTexts({LocalizedThing("UI.popup_buyintel_title"),
                         LocalizedThing("UI.popup_buyintel_desc").SetParam("intel", wanted->title),
                         LocalizedThing("UI.total_price").SetParam("price", PriceText.get()), LocalizedThing("UI.yes"),
                         LocalizedThing("UI.cancel")})
        .SetButtonsCallbacks({[this, wanted] { Buy(*wanted, *trade, *intelManager, *toastsManager); }})
        .AddToQueue();
}

void TipBuyPopup::describe(nightlatch::Description& d)
{
    View::describe(d);
    d.runtime(NAMED(UpgradeMode, Title, UserName, HouseNumber, CostText, Description));
    d.operation<&TipBuyPopup::OnClickBuy>();
}

void TipBuyPopup::Bind(const ModelPtr<Intel>& intel, bool isUpgrade)
{
    // Set before binding, so the mode is already right when ModelBound runs.
    UpgradeMode.set(isUpgrade);
    View::Bind(intel);
}

void TipBuyPopup::ModelBound(const ModelPtr<Intel>& intel)
{
    if (!intel)
        return;
    Title.set(intel->title);
    const ModelPtr<ForumUser> author = intel->Author();
    UserName.set(author ? std::string(author->displayName) : "");
    const ModelPtr<House> house = intel->house.Model();
    HouseNumber.set(LocalizedThing("UI.intel_no").SetParam("number", house ? house->displayNumber.get() : ""));
    Description.set(intelManager->GetParametrizedDescription(*intel));
    const ModelPtr<Resource> price = intel->Price();
    CostText.set(LocalizedThing("UI.intel_total_cost")
                     .SetParam("value", price ? " " + itemsConfiguration->ResourceText(*price) : ""));
}

void TipBuyPopup::OnClickBuy()
{
    // The popup closes only after a successful purchase; if Buy refuses, it stays open. Outside a
    // popup there is nothing to hide.
    if (Model() && Buy(*Model(), *trade, *intelManager, *toastsManager))
        if (auto* const popup = find<XPopup>())
            popup->Hide();
}

} // namespace nightlatch
