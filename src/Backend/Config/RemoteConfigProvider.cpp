#include "Backend/Config/RemoteConfigProvider.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/GameException.h"
#include "Backend/Config/ConfigKeys.h"
#include "Utils/EnginePath.h"
#include "Utils/Logger.h"
#include "engine/core/log.h"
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
        last.values = *values;
        DateTime fetched;
        readShort(fetched, date->text());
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
            const Value fetched = parseJson(TextOf(answer), address);
            Activate(fetched, address);
            areFetched = true;
            const std::string cache =
                toJson(Value::Map{{"address", address}, {"fetched", shortOf(now)}, {"values", fetched}}, 4);
            writeFile(CachePath(), Bytes(cache.begin(), cache.end())).detach();
        } catch (const std::exception& error) {
            logError(std::string("[Remote Config] Fetch: ") + error.what());
        }
    if (!areFetched && !last.values.isNone())
        Activate(last.values, CachePath());
}

Task<Bytes> RemoteConfigProvider::Fetch(std::string address)
{
    if (!IsOfTheWeb(address))
        co_return co_await readFile(*this, address);
    const Task<HttpResult> answer = httpGet(*this, address, {.seconds = FetchTimeoutSeconds, .bytes = 1 << 20});
    HttpResult result = co_await answer;
    if (!result)
        throw std::runtime_error(address + ": " + result.error);
    co_return std::move(result.bytes);
}

void RemoteConfigProvider::Activate(const Value& fetched, const std::string& source)
{
    const auto& defaults = ConfigKeys::Defaults();
    for (auto [key, value] : fetched.map()) {
        const std::string place = source + ':' + std::to_string(value.line) + ": " + key;
        const auto builtIn = defaults.find(key);
        if (builtIn != defaults.end() && !builtIn->second.value.as<std::string>() && value.as<std::string>())
            try { // servers may have texts only
                value = parseJson(value.text());
            } catch (const std::invalid_argument&) {
                logError("[Remote Config] " + place + " is no number: " + value.text());
            }
        if (value.isNone() || value.as<Value::List>() || value.as<Value::Map>()) {
            logError("[Remote Config] " + place + " is neither a truth nor a number nor a text");
            continue;
        }
        const bool isNumber = value.as<double>() || value.as<std::int64_t>();
        if (builtIn != defaults.end() && builtIn->second.range == ConfigKeys::AboveZero && isNumber &&
            !(value.real() > 0)) {
            logError("[Remote Config] " + place + " has to be above 0");
            continue;
        }
        values.insert_or_assign(key, std::move(value));
    }
}

const Value& RemoteConfigProvider::GetValue(std::string_view key) const
{
    static const Value none;
    const auto found = values.find(key);
    return found == values.end() ? none : found->second;
}

std::vector<std::string> RemoteConfigProvider::GetKeysByPrefix(std::string_view prefix) const
{
    std::vector<std::string> keys;
    for (auto at = values.lower_bound(prefix); at != values.end() && at->first.starts_with(prefix); ++at)
        keys.push_back(at->first);
    return keys;
}

} // namespace nightlatch
