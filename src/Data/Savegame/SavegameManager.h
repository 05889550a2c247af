#pragma once

#include "Architecture/States/ILifetime.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "engine/core/bytes.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IPlatformSaveGameManager;
class PlayerFactory;
class SignalBus;

/// Finds the player in the save when the program starts, or makes the one that the content describes. Saves at each
/// SaveGameSignal, on the device and, where that is possible, with the platform.
class SavegameManager final : public Owner, public ISavegameManager, public ILifetime
{
public:
    /// Throws GameException 40, and leaves the save as it is, when the content has no player.
    Task<> Initialize() override;
    void Dispose() override {}

    ModelPtr<nightlatch::Player> Player() const override { return player; }
    Task<bool> SaveGame() override;
    Task<> ForceInitializeNew() override;
    void ClearCarTrunk() override;

    void describe(Description& d);

private:
    void OnSaveGameSignalReceived();
    /// One after the other; of those that wait only the newest.
    Task<> CopyToPlatform(std::shared_ptr<const Bytes> save);
    void MakeRuntimePlayers();
    void TakeOver(); // what was loaded while the game runs

    Inject<PlayerFactory> _playerFactory;
    Inject<SignalBus> _signalBus;
    InjectOptional<IPlatformSaveGameManager> _platformSaveGameManager;
    ModelPtr<nightlatch::Player> player;
    std::shared_ptr<const Bytes> waitingCopy;
    bool isCopying = false;
};

} // namespace nightlatch
