/*
 * Declares the listener to the store's purchase signals. Initialize connects the private handlers,
 * which report to the injected analytics, and Dispose disconnects them.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"
#include "engine/services/store.h"

namespace nightlatch {

class IAnalytics;

/// Reports what becomes of purchases.
class PurchaseMonitor final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _disposables.clear(); }
    void describe(Description& d);

private:
    // A null product is allowed here, unlike in the other two handlers.
    void OnPurchaseStarted(const Store::Product* product, const std::string& error);
    void OnPurchaseFailed(const Store::Product& product, const std::string& error);
    void OnPurchaseCompleted(const Store::Product& product);

    Inject<IAnalytics> _analytics;
    // The connected handlers hold a bare pointer to this object, so they must not outlive it.
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
