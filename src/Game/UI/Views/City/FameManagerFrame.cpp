/*
 * Sells one purchase that resets the player's fame everywhere, and marks it as available only
 * while a watched city has fame above zero. On start it collects the runtime models of the cities
 * bound to the views below it and observes their fame. The purchase reaches further than that
 * list: it walks all cities of the static database.
 */
#include "Game/UI/Views/City/FameManagerFrame.h"

#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Database/DB.h"
#include "Game/Interfaces/Player/IBanManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/UI/Views/City/CityView.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void FameManagerFrame::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.runtime(NAMED(CanMasterReset, MasterResetPrice));
    d.operation<&FameManagerFrame::OnMasterReset>();
    d.operation<&FameManagerFrame::ShowInfoPopup>();
}

void FameManagerFrame::onStarted()
{
    XFrameBehaviour::onStarted();
    // The views must have their city by now; one that is bound later isn't watched.
    for (const CityView* const view : object().allBelow<CityView>())
        if (const ModelPtr<City> city = view->Model())
            _monitoredCities.push_back(ModelExtensions::Runtime(*city));
    // Observed only after the list is filled, so that UpdateMasterReset sees the whole list
    // whenever an observer runs.
    for (const ModelPtr<City>& city : _monitoredCities)
        city->fame.observe(*this, [this](int) { UpdateMasterReset(); });
}

void FameManagerFrame::onEnabled()
{
    XFrameBehaviour::onEnabled();
    MasterResetPrice.set(configProvider->Get<int>(ConfigKeys::FameMasterResetPrice));
}

void FameManagerFrame::UpdateMasterReset()
{
    CanMasterReset.set(std::ranges::any_of(_monitoredCities, [](const auto& city) { return city->fame.get() > 0; }));
}

void FameManagerFrame::OnMasterReset()
{
    trade->Pay(ResourceType::HardCurrency, MasterResetPrice.get(), "", "FameMasterReset", [this] {
        // The static models only say which cities there are; NewID gets the runtime counterpart of
        // each.
        for (const ModelPtr<City>& city : DB::Static().GetModels<City>())
            fameManager->NewID(*ModelExtensions::Runtime(*city));
    });
}

void FameManagerFrame::ShowInfoPopup()
{
    XPopup::Create(*this, XPopupNames::FameInfoPopup).AddToQueue();
}

} // namespace nightlatch
