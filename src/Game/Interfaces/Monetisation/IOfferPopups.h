#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/event.h"

#include <vector>

/// What the rules ask of the popups with offers: components beside their XPopup.
namespace nightlatch {

class ShopOfferTemplate;

/// Of "Multiple Offer Popup".
class IMultipleOfferPopup
{
public:
    virtual ~IMultipleOfferPopup() = default;

    /// Shows the frozen picture of the world behind it anew.
    virtual void RefreshBackground() = 0;
    virtual void Fill(const std::vector<ModelPtr<ShopOfferTemplate>>& offers) = 0;
    /// Raised once, when the player has closed it.
    virtual Event<>& OnClose() = 0;
};

/// From where "Big Offer Popup" was opened.
enum class OpenSource { Game, Shop };

/// Of "Big Offer Popup".
class IBigOfferPopup
{
public:
    virtual ~IBigOfferPopup() = default;

    virtual void SetSource(OpenSource source) = 0;
    virtual void ShowOffer(const ModelPtr<ShopOfferTemplate>& offer) = 0;
};

} // namespace nightlatch
