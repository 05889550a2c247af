#pragma once

#include "engine/services/services.h"

#include <string>

namespace engine {

/// A store and advertisements for tests, from a file:
///
///     {
///         "settings": { "storeKey": "..." },     put among the player's settings
///         "signingKey": "...",                   with which the store signs its receipts: see signature.h
///         "products": { "cash_small": { "name": "Some cash", "price": "4.99", "priceText": "4,99 €" } },
///         "purchases": ["completed", "cancelled", "failed", "deferred", "silent", "twice"],
///         "advertisements": ["watched", "closed", "failed", "none"],
///         "seconds": 2
///     }
///
/// Purchases and advertisements follow their lists, and go on with the last word. A deferred purchase is paid with the
/// next start, and so is a silent one, of which nothing is heard. "twice" tells of one payment two times. What was paid
/// and not delivered is kept in played_store.json in the player's folder. In place of the film stands a plain card.
void playServices(Services& services, const std::string& file);

} // namespace engine
