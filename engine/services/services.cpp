/*
 * Fills the set of services with those of a desktop at once, and can later put ones played from a
 * file in.
 */
#include "engine/services/services.h"

#include "engine/services/accounts.h"
#include "engine/services/ads.h"
#include "engine/services/analytics.h"
#include "engine/services/asset_packs.h"
#include "engine/services/desktop.h"
#include "engine/services/leaderboards.h"
#include "engine/services/notifications.h"
#include "engine/services/pages.h"
#include "engine/services/played.h"
#include "engine/services/reviews.h"
#include "engine/services/saved_games.h"
#include "engine/services/social_network.h"
#include "engine/services/store.h"

namespace engine {

Services::Services()
{
    offerDesktop(*this);
}

// Defaulted here, where the includes above complete the types that the unique pointers delete.
Services::~Services() = default;

void Services::play(const std::string& file)
{
    playServices(*this, file);
}

} // namespace engine
