/*
 * Turns the store's signals about purchases into analytics events of one type, Transaction.
 * Initialize connects a handler to each signal, if there is a store, and the connections last
 * until Dispose clears them. A completed purchase is also matched with its receipt. Prices that
 * are not 0 go out as whole hundredths.
 */
#include "Backend/Store/PurchaseMonitor.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Backend/Store/Purchases.h"
#include "engine/core/runtime.h"
#include "engine/services/services.h"

#include <charconv>
#include <cmath>

namespace nightlatch {

namespace {

std::int64_t Hundredths(double price)
{
    // Rounded, not cut off: 19.99 * 100 comes out slightly below 1999 as a double, and a cast
    // would make it 1998.
    return std::llround(price * 100);
}

/// "4.99" as 499, wherever the player lives; 0 for what is no price.
std::int64_t Hundredths(const std::string& price)
{
    double value = 0;
    const auto [end, error] = std::from_chars(price.data(), price.data() + price.size(), value);
    // from_chars knows only the decimal point, whatever the locale, and stops at the first
    // character that does not fit. So the whole text must be used up: "4,99" and "4.99 USD" both
    // give 0, and so does an empty text.
    return error == std::errc() && end == price.data() + price.size() ? Hundredths(value) : 0;
}

} // namespace

void PurchaseMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    // A higher number than the -2 of MobileServicesInitializer, which starts the store.
    d.mark(Order{2});
}

Task<> PurchaseMonitor::Initialize()
{
    if (Store* const store = the<Services>().store.get()) {
        store->purchaseStarted.connect(_disposables, [this](const Store::Product* product, const std::string& error) {
            OnPurchaseStarted(product, error);
        });
        store->purchaseFailed.connect(_disposables, [this](const Store::Product& product, const std::string& error) {
            OnPurchaseFailed(product, error);
        });
        store->purchaseCompleted.connect(_disposables,
                                         [this](const Store::Product& product) { OnPurchaseCompleted(product); });
    }
    return doneTask();
}

void PurchaseMonitor::OnPurchaseStarted(const Store::Product* product, const std::string& error)
{
    constexpr char begin[] = "BEGIN_TRANSACTION";
    // The product may be null. Then the error is reported, and the marker stands in for the
    // product's id as well as its name. The price is 0 either way, as nothing has been paid yet.
    if (product)
        _analytics->Report(
            EventTypes::Transaction,
            {{"product_name", begin}, {"product_id", product->id}, {"product_currency", "USD"}, {"product_price", 0}});
    else
        _analytics->Report(
            EventTypes::Transaction,
            {{"purchase_error", error}, {"product_name", begin}, {"product_id", begin}, {"product_price", 0}});
}

void PurchaseMonitor::OnPurchaseFailed(const Store::Product& product, const std::string& error)
{
    // The price is 0 whatever the product costs, since this purchase brought nothing in.
    _analytics->Report(
        EventTypes::Transaction,
        {{"purchase_error", error}, {"product_name", product.name}, {"product_id", product.id}, {"product_price", 0}});
}

void PurchaseMonitor::OnPurchaseCompleted(const Store::Product& product)
{
    std::vector<Parameter> report{{"product_name", product.name},
                                  {"product_desc", product.description},
                                  {"product_id", product.id},
                                  {"product_price", Hundredths(product.price)}};
    const std::vector<Store::Receipt> receipts = PaidReceipts();
    // Matched by the product's id; if several receipts have it, the first one counts.
    const auto receipt = std::ranges::find(receipts, product.id, &Store::Receipt::product);
    // A purchase without a receipt is still reported with its price, and the error marks it.
    if (receipt == receipts.end())
        report.push_back({"purchase_error", "there is no receipt"});
    else {
        // The signature goes along only with the text it belongs to. The transaction, product and
        // date are reported even without them.
        if (!receipt->json.empty()) {
            report.push_back({"receipt_json", receipt->json});
            report.push_back({"receipt_signature", receipt->signature});
        }
        report.push_back({"receipt_transaction_id", receipt->transaction});
        report.push_back({"receipt_product_id", receipt->product});
        report.push_back({"receipt_purchase_date", receipt->date});
    }
    // Without a currency from the store this says USD and the localized price is left out. With
    // "EUR" and a local price of 4.49, the report has EUR and 449, next to the product_price from
    // above.
    report.push_back({"product_currency", product.currency.empty() ? "USD" : product.currency});
    if (!product.currency.empty())
        report.push_back({"product_localized_price", Hundredths(product.localPrice)});
    _analytics->Report(EventTypes::Transaction, report);
}

} // namespace nightlatch
