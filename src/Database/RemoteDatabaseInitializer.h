#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Config/IConfigProvider.h"
#include "Backend/Platform/IPlatformSaveGameManager.h"
#include "Database/DatabaseRemote.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IRemoteDatabaseInitializer
{
public:
    virtual ~IRemoteDatabaseInitializer() = default;
    /// The name of the player's save.
    static constexpr const char* OfflineSaveGame = "DefaultSavegame";
};

/// Brings the models up when the program starts: the authored tables, what was published since, and then the player's
/// save, or a new game. The services that start after it find everything there.
class RemoteDatabaseInitializer final : public Owner, public IRemoteDatabaseInitializer, public ILifetime
{
public:
    /// Throws std::runtime_error when there is nothing to play with.
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    Task<bool> DatabaseInitialization();
    Task<> ApplyMigrationsByPrefix(std::string prefix);
    Task<bool> LoadGame();
    std::string RemoteEndpoint() const;
    std::optional<MigrationMetadata> GetMetadataByRemoteKey(const std::string& key) const;

    InjectOptional<IConfigProvider> _config;
    InjectOptional<IPlatformSaveGameManager> _saveGameManager;
    DatabaseRemote remote;
};

} // namespace nightlatch
