/*
 * Keeps hold of the current player and writes his progress to the device and, where available, to
 * the platform. Initialize, ForceInitializeNew and a database loaded later all go through
 * MakeRuntimePlayers, which sets the player that the other methods work on. A SaveGameSignal leads
 * to SaveGame, which writes locally, reports with SaveEndedSignal and then hands the same bytes to
 * CopyToPlatform without waiting for it.
 */
#include "Data/Savegame/SavegameManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Platform/IPlatformSaveGameManager.h"
#include "Data/Factories/PlayerFactory.h"
#include "Data/Player/Car.h"
#include "Data/Signals/GameSignals.h"
#include "Database/RemoteDatabaseInitializer.h"
#include "Utils/Flags.h"
#include "engine/core/log.h"

#include <limits>

namespace nightlatch {

namespace {

void CopySettings(const Player& from, const Player& to)
{
    to.sfxMuted.set(from.sfxMuted.get());
    // These four share the type Property<float>, so one list of member pointers can hold them;
    // sfxMuted is a bool and is copied on its own.
    for (const auto setting :
         {&Player::musicVolume, &Player::cameraSensitivity, &Player::cameraFoV, &Player::cameraVisibilityDistance})
        (to.*setting).set((from.*setting).get());
}

} // namespace

void SavegameManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    // Almost the lowest order that an int can hold: only five values lie below it.
    d.mark(Order{std::numeric_limits<int>::min() + 5});
    d.on<SaveGameSignal, &SavegameManager::OnSaveGameSignalReceived>();
    d.computed<&SavegameManager::Player>();
    d.operation<&SavegameManager::ClearCarTrunk>();
}

Task<> SavegameManager::Initialize()
{
    MakeRuntimePlayers();
    // Connected after the first players are made, so TakeOver answers later loads only.
    DB::OnDatabaseLoaded().connect(*this, [this] { TakeOver(); });
    return doneTask();
}

Task<> SavegameManager::ForceInitializeNew()
{
    // Checked before the database is emptied, so that a failure here costs nobody his current
    // game.
    if (_playerFactory->Templates().empty())
        throw GameException(40, "Unable to create Player instance.");
    // Holds on to the old player, since MakeRuntimePlayers replaces the member and his settings
    // are still to be copied.
    const ModelPtr<nightlatch::Player> last = player;
    co_await DB::InitializeEmpty("");
    MakeRuntimePlayers();
    if (last)
        CopySettings(*last, *player);
}

// The scene is full of the old player's things.
void SavegameManager::TakeOver()
{
    MakeRuntimePlayers();
    GameStateManager* const states = GameStateManager::Instance();
    // A scene change already under way is left alone.
    if (states && Contains(walkingStates, states->CurrentState()) && !states->IsChangingScene())
        states->ReloadCurrentScene();
}

void SavegameManager::MakeRuntimePlayers()
{
    for (const ModelPtr<PlayerTemplate>& each : _playerFactory->Templates())
        _playerFactory->Runtime(*each);
    const auto players = DB::Dynamic().GetModels<nightlatch::Player>();
    if (players.empty())
        throw GameException(40, "Unable to create Player instance.");
    player = players.front();
}

void SavegameManager::ClearCarTrunk()
{
    if (const ModelPtr<Car> car = player->Car())
        car->trunkItems.clear();
}

// -------------------------------------------------------------------------------------------------------- saving

void SavegameManager::OnSaveGameSignalReceived()
{
    // Nobody waits for the result here; listeners learn it from SaveEndedSignal.
    if (player) // else there is nothing to save yet
        SaveGame().detach();
}

Task<bool> SavegameManager::SaveGame()
{
    const bool hasPlatform = _platformSaveGameManager && _platformSaveGameManager->IsAvailable();
    // Whoever starts from what is saved in a city has closed the game there.
    const GameStateManager* const states = GameStateManager::Instance();
    const bool isInCity = states && states->CurrentState() == GameState::City && !states->IsChangingScene();
    const bool hasGivenUp = player->hasGivenUp.get();
    // Only the saved state gets the mark. In the city, false becomes true for the save and is set
    // back below while play goes on; a mark that was already set stays.
    player->hasGivenUp.set(hasGivenUp || isInCity);
    const Task<SavedGame> saving = DB::SaveAndShare(IRemoteDatabaseInitializer::OfflineSaveGame, true);
    // Restored before the wait, so the running game never goes on with the borrowed value. This
    // relies on SaveAndShare having read the player by the time it returns its task.
    player->hasGivenUp.set(hasGivenUp);
    const SavedGame saved = co_await saving;
    _signalBus->Fire(SaveEndedSignal(saved.isWritten));
    // Detached, so the result tells only about the device and a slow platform holds nobody up.
    if (hasPlatform && saved.bytes)
        CopyToPlatform(saved.bytes).detach();
    co_return saved.isWritten;
}

Task<> SavegameManager::CopyToPlatform(std::shared_ptr<const Bytes> save)
{
    // Replaces a copy that still waits. If B and then C arrive while A is being saved, B is
    // dropped and the running loop goes on with C.
    waitingCopy = std::move(save);
    if (isCopying)
        co_return;
    isCopying = true;
    while (waitingCopy) {
        // Empties the slot before the wait, so that a save arriving meanwhile is noticed by the
        // loop condition.
        const auto copy = std::exchange(waitingCopy, nullptr);
        bool isSaved = false;
        try {
            const Task<bool> saving = _platformSaveGameManager->Save(*copy, player->Id());
            isSaved = co_await saving;
        } catch (...) {
            logException("saving with the platform");
        }
        if (!isSaved)
            logError("The platform has not taken the save");
    }
    isCopying = false;
}

} // namespace nightlatch
