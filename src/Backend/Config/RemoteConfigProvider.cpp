/*
 * Keeps one map of values, filled in layers. The constructor puts in the built-in ones; Initialize
 * then lays over them what it fetched or, failing that, what the cache file kept from the last
 * time. Both go through Activate, which checks each value by itself, so one that is refused leaves
 * the others alone. Reading looks only into this map, so until Initialize is through, the built-in
 * values count.
 */
#include "Backend/Config/RemoteConfigProvider.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/GameException.h"
#include "Backend/Config/ConfigKeys.h"
#include "Utils/EnginePath.h"
#include "Utils/Logger.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/files/settings.h"
#include "engine/net/http.h"

#include <limits>

namespace nightlatch {

namespace {

/// The values of the last time, with the address that they came from.
std::string CachePath()
{
    return EnginePath::PersistentData() + "remote_config.json";
}

std::string TextOf(const Bytes& bytes)
{
    return {bytes.begin(), bytes.end()};
}

// This covers https as well. Whatever begins otherwise is taken for the path of a file.
bool IsOfTheWeb(std::string_view address)
{
    return address.starts_with("http");
}

struct Remembered
{
    Value values; // none if there are none from this address
    bool areFresh = false;
};

Remembered Recall(const std::string& address, DateTime now)
{
    Remembered last;
    try {
        const Value cache = fileExists(CachePath()) ? readJson(CachePath()) : Value();
        const Value *source = cache.find("address"), *date = cache.find("fetched"), *values = cache.find("values");
        if (!source || !date || !values || source->text() != address)
            return {};
        // Taken over before the date is read: if the date raises an exception, the values still
        // come back, only not as fresh.
        last.values = *values;
        DateTime fetched;
        readShort(fetched, date->text());
        // With ten minutes of expiration, values of 12:00 are fresh at 12:09 and no longer at
        // 12:10. A date ahead of the clock does not count as fresh either. Old values are returned
        // all the same, for the case that fetching fails. Those of a file are never fresh, so it
        // is read again at each start.
        last.areFresh = IsOfTheWeb(address) && fetched <= now && now < fetched + RemoteConfigProvider::CacheExpiration;
    } catch (const std::exception& error) {
        logError(std::string("[Remote Config] The values of the last time are lost. ") + error.what());
    }
    return last;
}

} // namespace

void IConfigProvider::ThrowUnknown(std::string_view key)
{
    Logger::Log(Channel::SDK, "[Remote Config] Unable to fetch value of key: " + std::string(key));
    throw GameException(9);
}

RemoteConfigProvider::RemoteConfigProvider()
{
    for (const auto& [key, builtIn] : ConfigKeys::Defaults())
        values.emplace(key, builtIn.value);
}

void RemoteConfigProvider::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{std::numeric_limits<int>::min() + 1});
}

Task<> RemoteConfigProvider::Initialize()
{
    const std::string address = the<Settings>().get(AddressSetting, "");
    if (address.empty())
        co_return;
    const DateTime now = the<Clock>().utcNow();
    const Remembered last = Recall(address, now);
    bool areFetched = false;
    if (!last.areFresh)
        try {
            const Bytes answer = co_await Fetch(address);
            const Value used = Activate(parseJson(TextOf(answer), address), address);
            // Set only after Activate, so that an answer which cannot be parsed still leads to the
            // values of the last time.
            areFetched = true;
            // Only what Activate accepted is kept, with the time from before the request.
            const std::string cache =
                toJson(Value::Map{{"address", address}, {"fetched", shortOf(now)}, {"values", used}}, 4);
            writeFile(CachePath(), Bytes(cache.begin(), cache.end())).detach();
        } catch (const std::exception& error) {
            logError(std::string("[Remote Config] Fetch: ") + error.what());
        }
    // Fresh values come this way too, as nothing was fetched then. They are checked again like new
    // ones.
    if (!areFetched && !last.values.isNone())
        Activate(last.values, CachePath());
}

Task<Bytes> RemoteConfigProvider::Fetch(std::string address)
{
    if (!IsOfTheWeb(address)) {
        const Outside file(address);
        const Task<Bytes> reading = file.ask([address] { return readFileNow(address); });
        co_return co_await reading;
    }
    const Task<HttpResult> answer = httpGet(*this, address, {.seconds = patience, .bytes = 1 << 20});
    // A failed request becomes an exception, so Initialize treats it like a file that cannot be
    // read.
    HttpResult result = co_await answer;
    if (!result)
        throw std::runtime_error(address + ": " + result.error);
    co_return std::move(result.bytes);
}

Value RemoteConfigProvider::Activate(const Value& fetched, const std::string& source)
{
    const auto& defaults = ConfigKeys::Defaults();
    Value::Map used;
    for (const auto& [key, found] : fetched.map())
        try {
            if (found.isNone() || found.as<Value::List>() || found.as<Value::Map>())
                throw std::invalid_argument("this is neither a truth nor a number nor a text");
            const auto builtIn = defaults.find(key);
            // A key without a built-in value is still taken over, unchecked. The warning is left
            // out for the keys of tables of models, which may lack one.
            if (builtIn == defaults.end() && key != ConfigKeys::DefaultDbKey &&
                !key.starts_with(ConfigKeys::MigrationPrefix))
                logWarning("[Remote Config] " + source + ':' + std::to_string(found.line) + ": the game has no value " +
                           key);
            Value value = builtIn == defaults.end() ? found : builtIn->second.Read(found);
            // The constructor has already filled in the built-in keys, so a plain emplace would
            // leave the old value standing.
            values.insert_or_assign(key, value);
            used.emplace_back(key, std::move(value));
        } catch (const std::invalid_argument& error) {
            logError("[Remote Config] " + source + ':' + std::to_string(found.line) + ": " + key + ": " + error.what());
        }
    return used;
}

const Value& RemoteConfigProvider::GetValue(std::string_view key) const
{
    // The caller gets a reference, so the empty value has to outlive the call.
    static const Value none;
    const auto found = values.find(key);
    return found == values.end() ? none : found->second;
}

std::vector<std::string> RemoteConfigProvider::GetKeysByPrefix(std::string_view prefix) const
{
    std::vector<std::string> keys;
    // The map is sorted, so keys with the same beginning lie side by side and the first other one
    // ends the search. The order is that of text: "migration_10" comes before "migration_2". An
    // empty prefix gives all keys.
    for (auto at = values.lower_bound(prefix); at != values.end() && at->first.starts_with(prefix); ++at)
        keys.push_back(at->first);
    return keys;
}

} // namespace nightlatch
