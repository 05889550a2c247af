/*
 * Brings up the tables and then the player's game while the program boots. `Initialize` awaits the
 * two stages in this order and throws if either reports false. Published bundles are loaded over
 * the tables first; one that fails is logged and passed over, so it does not stop the start.
 * `LoadGame` then tries the platform's copy, the save by name and a new game, in that order.
 */
#include "Database/RemoteDatabaseInitializer.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Database/DB.h"
#include "engine/core/log.h"

#include <limits>
#include <stdexcept>

namespace nightlatch {

namespace {

// Starts again from the front after each cut, so "aabb" without "ab" becomes empty. `part` must
// not be empty: it would be found at 0 forever.
std::string without(std::string text, std::string_view part)
{
    for (auto at = text.find(part); at != text.npos; at = text.find(part))
        text.erase(at, part.size());
    return text;
}

} // namespace

void RemoteDatabaseInitializer::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    // Only two int values are smaller than this one.
    d.mark(Order{std::numeric_limits<int>::min() + 2});
}

Task<> RemoteDatabaseInitializer::Initialize()
{
    const bool areTablesThere = co_await DatabaseInitialization();
    if (!areTablesThere)
        throw std::runtime_error("Unable to initialize Databases.");
    const bool isGameThere = co_await LoadGame();
    if (!isGameThere)
        throw std::runtime_error("Unable to load/create session.");
}

Task<bool> RemoteDatabaseInitializer::DatabaseInitialization()
{
    const bool areTablesThere = co_await DB::Initialize();
    if (!areTablesThere)
        co_return false;
    // Without a configuration the tables are used as they are. The methods called below use
    // `_config` unchecked and rely on this return.
    if (!_config)
        co_return true;
    if (const auto metadata = GetMetadataByRemoteKey(ConfigKeys::DefaultDbKey)) {
        const std::string address = RemoteEndpoint() + "/db/" + metadata->assetBundleName + ".zip";
        const Task<bool> load = remote.Load(address, *metadata);
        const bool isLoaded = co_await load;
        if (!isLoaded)
            logError("[RemoteDB] Unable to load default database: " + address);
    }
    co_await ApplyMigrationsByPrefix(ConfigKeys::MigrationPrefix);
    co_return true;
}

// The last one wins where several bundles hold the same model: that of the lowest key.
Task<> RemoteDatabaseInitializer::ApplyMigrationsByPrefix(std::string prefix)
{
    std::vector<std::string> keys = _config->GetKeysByPrefix(prefix);
    // Keys compare as text, not as numbers: p10, p2 and p9 are loaded in the order p9, p2, p10.
    std::ranges::sort(keys, std::greater());
    for (const std::string& key : keys) {
        const auto metadata = GetMetadataByRemoteKey(key);
        if (!metadata)
            continue;
        const std::string name = without(key, prefix);
        const std::string address = RemoteEndpoint() + "/db/" + name + '/' + metadata->assetBundleName + ".zip";
        const Task<bool> load = remote.Load(address, *metadata);
        const bool isLoaded = co_await load;
        if (!isLoaded)
            logError("[RemoteDB:LoadFromBundle] Unable to process migration: " + name + '!');
    }
}

// A false from a load only leads to the next source. An exception counts differently: for the
// platform's copy it is logged and the named save is tried, while for the named save it ends the
// start.
Task<bool> RemoteDatabaseInitializer::LoadGame()
{
    const std::string save = IRemoteDatabaseInitializer::OfflineSaveGame;
    bool isLoaded = false;
    try {
        std::optional<Bytes> copy;
        if (_saveGameManager && _saveGameManager->IsAvailable())
            copy = co_await _saveGameManager->Load();
        if (copy)
            isLoaded = co_await DB::Load(std::move(*copy));
    } catch (...) {
        logException("loading the platform's copy of the save");
    }
    try {
        if (!isLoaded)
            isLoaded = co_await DB::Load(save);
    } catch (...) { // a new game would be written over it
        logException("loading the save");
        co_return false;
    }
    try {
        if (!isLoaded)
            co_await DB::InitializeEmpty(save);
        co_return true;
    } catch (...) {
        logException("making a new game");
        co_return false;
    }
}

std::string RemoteDatabaseInitializer::RemoteEndpoint() const
{
    std::string address = _config->Get<std::string>(ConfigKeys::baseurl);
    // For a text of blanks only, the search gives npos, which `min` turns into the length, so that
    // everything goes. Below, npos + 1 is 0, which does no harm to the text that is then empty.
    address.erase(0, std::min(address.find_first_not_of(" \t\r\n"), address.size()));
    address.erase(address.find_last_not_of(" \t\r\n") + 1);
    return address.empty() ? ConfigKeys::Defaults().at(ConfigKeys::baseurl).value.text() : address;
}

// An entry that cannot be parsed is logged and treated as absent, so the caller skips this one
// bundle. Other kinds of exceptions pass through.
std::optional<MigrationMetadata> RemoteDatabaseInitializer::GetMetadataByRemoteKey(const std::string& key) const
{
    try {
        return MigrationMetadata::Parse(_config->Get<std::string>(key));
    } catch (const std::invalid_argument& error) {
        logError("[RemoteDB] " + key + ": " + error.what());
        return std::nullopt;
    }
}

} // namespace nightlatch
