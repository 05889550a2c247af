#pragma once

#include "Utils/Engine.h"
#include "engine/services/store.h"

#include <optional>
#include <string>

namespace nightlatch {

/// The store, once it is ready; else none.
Store* ReadyStore();

/// What the player has paid for and not got yet. Empty without a store.
std::vector<Store::Receipt> PaidReceipts();
bool IsPurchased(const std::string& productId);

/// Whether the store itself has written the receipt, by the key in the setting "storeKey". Only what is signed counts.
/// Without the key, none is genuine.
bool IsGenuine(const Store::Receipt& receipt);

} // namespace nightlatch
