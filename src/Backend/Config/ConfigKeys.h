#pragma once

#include "Utils/Engine.h"
#include "engine/core/value.h"

#include <map>

namespace nightlatch {

/// The names of all values that can be tuned from afar: config->Get<int>(ConfigKeys::BanTime). What each of them is for
/// stands in ConfigKeys.inc.
struct ConfigKeys
{
#define KEY_AS(constant, key, ...) static constexpr const char* constant = key;
#include "Backend/Config/ConfigKeys.inc"

    enum Range : std::uint8_t { Any, AboveZero };
    struct Default
    {
        Value value;
        Range range = Any;
    };
    /// What counts without a server.
    static const std::map<std::string_view, Default>& Defaults();
};

/// Kinds of notifications, which the player can switch off one by one.
struct NotificationChannels
{
    static constexpr const char* DailyActions = "dailyAction"; // there are new daily missions
    static constexpr const char* Engagement = "engage";        // come back and play
};

} // namespace nightlatch
