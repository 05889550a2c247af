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

    // Where tables of models stand that were published since: see RemoteDatabaseInitializer.
    static constexpr const char *DefaultDbKey = "db_default", *MigrationPrefix = "migration_";

    struct Range // of a number
    {
        double least, most;
        bool isWhole;
    };
    struct Default
    {
        Value value;
        Range range{0, 1'000'000, true};

        /// Another value for the same key, which may be written as a text. Throws std::invalid_argument for one of
        /// another kind or out of range.
        Value Read(const Value& other) const;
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
