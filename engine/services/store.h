#pragma once

#include "engine/core/dates.h"
#include "engine/core/event.h"
#include "engine/core/task.h"

#include <string>
#include <vector>

namespace engine {

/// Where the player pays with real money. What he has paid for stays in receipts() until it is finished, also over a
/// restart: that is how nothing gets lost on the way.
class Store : public Owner
{
public:
    struct Product
    {
        std::string id, name, description;
        std::string price;     // as a number: "4.99"
        std::string priceText; // as the player reads it: "4,99 €"
        std::string currency;  // that he pays in, such as "EUR"; empty if the store does not tell
        double localPrice = 0;
    };
    struct Receipt
    {
        std::string transaction, product;
        std::string note; // of whoever asked for the purchase
        DateTime date{};
        bool isPurchased = false; // else the payment is still on its way
        std::string json = "";    // all of this, as the store has signed it
        std::string signature = "";
    };

    virtual Task<> start() = 0;
    virtual bool isReady() const = 0;
    virtual const Product* find(const std::string& id) const = 0; // or none

    /// Asks the player to pay. The events tell what comes of it.
    virtual void purchase(const std::string& product, const std::string& note) = 0;
    virtual std::vector<Receipt> receipts() const = 0;
    /// The player has what he paid for, and may buy it again.
    virtual void finish(const std::string& transaction) = 0;

    Event<const Product*, const std::string&> purchaseStarted; // without a product it has not, and the text says why
    Event<const Product&, const std::string&> purchaseFailed;
    Event<const Product&> purchaseCompleted;
    Event<const Product&> purchaseDeferred; // it will be paid later
};

} // namespace engine
