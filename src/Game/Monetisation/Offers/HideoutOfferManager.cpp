/*
 * Decides once per start of the hideout whether to show a personalized offer, and if so puts its
 * popup in the queue. The tutorial, a random draw and the offer manager each have a say, and a no
 * from one of them ends it without a trace.
 */
#include "Game/Monetisation/Offers/HideoutOfferManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Shops/ShopOffer.h"
#include "Data/Variables/Saved.h"
#include "Game/Interfaces/Monetisation/IOfferPopups.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/random.h"

#include <limits>

namespace nightlatch {

void HideoutOfferManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout));
    // The highest order puts this manager behind the others of the state, so its popup joins the
    // queue after theirs.
    d.mark(Order{std::numeric_limits<int>::max()});
}

Task<> HideoutOfferManager::Initialize()
{
    const SavedFlags& saved = Saved();
    const bool isInPawnShopTutorial =
        saved.HasFinishedTutorialPawnShop.get() && !saved.HasFinishedTutorialPawnShop2Part.get();
    // With a chance of 0.3 a draw of 0.25 goes on and one of 0.8 stops.
    if (!_shopOfferManager || !saved.HasFinishedTutorial5Part.get() || isInPawnShopTutorial ||
        the<Random>().between(0.f, 1.f) > _config->Get<float>(ConfigKeys::HideoutOfferChance))
        return doneTask();
    const ModelPtr<ShopOfferTemplate> offer = _shopOfferManager->GetPersonalizedOffer();
    if (!offer)
        return doneTask();
    // The offer is captured by value, since the popup may be created after this method has
    // returned.
    XPopup::Create(*this, XPopupNames::BigOfferPopup)
        .OnCreated([offer](XPopup& created) {
            if (auto* const view = created.object().find<IBigOfferPopup>()) {
                view->SetSource(OpenSource::Game);
                view->ShowOffer(offer);
            }
        })
        .AddToQueue(); // after the summary of the night and the reward of the day
    return doneTask();
}

} // namespace nightlatch
