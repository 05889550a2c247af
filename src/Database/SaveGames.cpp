/*
 * Packs the running game into a file and brings it back. Saving takes the record on the caller's
 * side through `Serialize`, then workers add the sum, pack and write it; loading goes the other
 * way through `unpack` and `LoadRecord`. Saves to one path share a `Line`, where `WriteAll` works
 * through them one at a time and a newer record replaces one that has not been started.
 * `OnDatabaseLoaded` is raised once the models are in place.
 */
#include "Database/SaveGames.h"

#include "Database/AbstractDatabaseMigration.h"
#include "Database/DB.h"
#include "Database/Lz4Container.h"
#include "Database/ObjectStream.h"
#include "Database/SavedVariables.h"
#include "Utils/ApplicationVersion.h"
#include "Utils/Logger.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

#include <cstring>
#include <stdexcept>

namespace nightlatch {

namespace {

// An empty name stands for the database's own.
std::string pathOf(const std::string& saveName)
{
    return DB::Dynamic().DbPath() + '/' + (saveName.empty() ? DB::Dynamic().DatabaseName() : saveName) +
           ModelDatabase::DbExtension;
}

// The record ends with its sum and the end of its node.
constexpr std::size_t lengthOfEnd = sizeof(SaveGameData::sum) + 1;

// Covers the record without its last 8 + 1 = 9 bytes, so 91 of 100, and keeps the first eight
// bytes of the hash. The record must have at least those nine bytes, or the length would wrap
// around.
std::uint64_t sumOf(ByteView record)
{
    const std::string_view summed(reinterpret_cast<const char*>(record.data()), record.size() - lengthOfEnd);
    std::uint64_t sum;
    std::memcpy(&sum, fromHex(hashOf(summed)).data(), sizeof sum);
    return sum;
}

// These run on workers.
Bytes pack(Bytes record, bool maxCompression)
{
    // `Serialize` left a zero in the place of the sum. It is overwritten in place, which works
    // only while `sum` is the last field that SaveGameData describes.
    const std::uint64_t sum = sumOf(record);
    std::memcpy(record.data() + record.size() - lengthOfEnd, &sum, sizeof sum);
    return PackContainer(record, maxCompression ? 12 : 0);
}

Bytes unpack(ByteView save)
{
    Bytes record = UnpackContainer(save);
    // Has to come before the sum is read, since both the copy below and `sumOf` count back from
    // the end.
    if (record.size() < lengthOfEnd)
        throw std::runtime_error("the save is empty");
    std::uint64_t sum;
    std::memcpy(&sum, record.data() + record.size() - lengthOfEnd, sizeof sum);
    if (sum != sumOf(record))
        throw std::runtime_error("the save is damaged");
    return record;
}

} // namespace

// -------------------------------------------------------------------------------------------------------- saving

Bytes SaveGames::Serialize()
{
    if (!DB::Dynamic().IsLoaded())
        throw std::logic_error("No game is loaded, so there is nothing to save.");
    SaveGameData data;
    const SemVersion version = SemVersion::Parse(ApplicationVersion());
    // The higher version wins: a game marked 1.3.0 and saved by program 1.2.0 stays 1.3.0.
    // Otherwise the next load would ask for migrations from too low a version.
    data.SetVersion(lastVersion > version ? lastVersion : version);
    data.rawDb = WriteModels(DB::Dynamic().ToList(), FieldKind::Saved);
    data.vs = the<SavedVariables>().ToJson();
    return WriteObject(&data);
}

Task<Bytes> SaveGames::BuildSaveBinary(bool maxCompression)
{
    // `Serialize` runs here, while the lambda is being made, and not on the worker. The worker
    // gets finished bytes and does not touch the models. What `Serialize` throws reaches the
    // caller.
    const Task<Bytes> work = onWorker(
        *this, [record = Serialize(), maxCompression]() mutable { return pack(std::move(record), maxCompression); });
    co_return co_await work;
}

Task<bool> SaveGames::Save(std::string saveName, bool maxCompression)
{
    const Task<SavedGame> saving = SaveAndShare(std::move(saveName), maxCompression);
    const SavedGame saved = co_await saving;
    co_return saved.isWritten;
}

// Takes the state of the game before it returns. If one save is being written and two more come,
// the third record replaces the second, and both callers get the result of writing the third.
Task<SavedGame> SaveGames::SaveAndShare(std::string saveName, bool maxCompression)
{
    const std::string path = pathOf(saveName);
    Line& line = lines[path];
    try {
        line.record = Serialize();
    } catch (const std::exception& error) {
        logError(std::string("[DB] Unable to serialize Dynamic database. ") + error.what());
        // Nothing was put into the line, so a record that already waits there is still written.
        return doneTask(SavedGame());
    }
    line.maxCompression = maxCompression;
    // The task is taken before `WriteAll` can empty `waiting`.
    Task<SavedGame> saved = line.waiting.emplace_back().task();
    if (!line.isBusy)
        WriteAll(path).detach();
    return saved;
}

Task<> SaveGames::WriteAll(std::string path)
{
    // The reference stays valid across the awaits, because a std::map does not move its elements
    // when others are added.
    Line& line = lines[path];
    line.isBusy = true;
    while (!line.waiting.empty()) {
        // Only those who wait now are answered by this round. Whoever comes during the awaits
        // below lands in the emptied list and causes another round.
        auto waiting = std::exchange(line.waiting, {});
        SavedGame saved;
        try {
            const Task<std::shared_ptr<const Bytes>> packing =
                onWorker(*this, [record = std::move(line.record), maxCompression = line.maxCompression]() mutable {
                    return std::make_shared<const Bytes>(pack(std::move(record), maxCompression));
                });
            // Set before the file is written, so the callers get the packed bytes even if writing
            // fails.
            saved.bytes = co_await packing;
            const Task<> writing = onWorker(*this, [path, bytes = saved.bytes] { replaceFile(path, *bytes); });
            co_await writing;
            saved.isWritten = true;
        } catch (const std::exception& error) {
            logError("[DB] Unable to save " + path + ": " + error.what());
        }
        isSaved = saved.isWritten;
        // `isBusy` is still set here, so a caller who saves again at once is only queued and the
        // loop picks it up.
        for (Completion<SavedGame>& each : waiting)
            each.set(saved);
    }
    line.isBusy = false;
}

// ------------------------------------------------------------------------------------------------------- loading

Task<Bytes> SaveGames::Read(std::string path)
{
    // Three tries with two pauses between them; the third error goes to the caller. The pause
    // stands after the handler because co_await is not allowed inside one.
    for (int triesLeft = 3;; --triesLeft) {
        const Task<Bytes> reading = readFile(*this, path);
        try {
            co_return co_await reading;
        } catch (const std::runtime_error& error) {
            logError(std::string("[DB] Unable to read the save. ") + error.what());
            if (triesLeft == 1)
                throw;
        }
        co_await seconds(0.3f, Pace::Real);
    }
}

Task<bool> SaveGames::Load(std::string saveName)
{
    const std::string path = pathOf(saveName);
    if (!fileExists(path))
        co_return false;
    // Outside the try on purpose of the outcome: a file that cannot be read throws to the caller,
    // and only one whose content fails is set aside below.
    const Task<Bytes> reading = Read(path);
    Bytes save = co_await reading;
    bool isLoaded = false;
    try {
        const Task<Bytes> record = onWorker(*this, [save = std::move(save)] { return unpack(save); });
        LoadRecord(co_await record);
        isLoaded = true;
    } catch (const std::exception& error) {
        logError("[DB] Unable to deserialize SaveGame. " + path + ": " + error.what());
    }
    // Raised outside the try, so that an exception from a listener does not count as a damaged
    // save.
    if (isLoaded) {
        OnDatabaseLoaded.raise();
        co_return true;
    }
    const Task<std::string> work = onWorker(*this, [path] { return setAside(path); });
    keptAside = co_await work;
    logError("[DB] The save that cannot be read is kept as " + keptAside);
    co_return false;
}

// For bytes that did not come from a file here, so a failure is logged and nothing is set aside.
Task<bool> SaveGames::Load(Bytes save)
{
    try {
        const Task<Bytes> record = onWorker(*this, [save = std::move(save)] { return unpack(save); });
        LoadRecord(co_await record);
    } catch (const std::exception& error) {
        logError(std::string("[DB] Unable to deserialize SaveGame. ") + error.what());
        co_return false;
    }
    OnDatabaseLoaded.raise();
    co_return true;
}

void SaveGames::LoadRecord(ByteView record)
{
    SaveGameData data;
    ReadObject(&data, record);
    // Migrations work on the raw record and therefore run before the models are read. One that
    // fails is logged, and loading goes on with the data as it is.
    for (const auto& migration : AbstractDatabaseMigration::PossibleMigrations(data.Version()))
        if (!migration->Apply(data))
            logError("[DB] Unable to process migration for version: " + migration->Version().ToString());
    if (!DB::Dynamic().LoadDirect(data.rawDb, FetchType::Replace))
        throw std::runtime_error("its models cannot be read");
    // Read after the migrations, which may have changed `ver`, and only once the models are in.
    // `Serialize` compares against it.
    lastVersion = data.Version();
    try {
        the<SavedVariables>().FromJson(data.vs);
    } catch (const std::invalid_argument& error) {
        logError(std::string("!!! Exception while deserializing & loading SavedVariables !!! ") + error.what());
        // The models are already replaced at this point, so unreadable variables start anew
        // instead of failing the load.
        the<SavedVariables>().Clear();
    }
}

// Empties the variables and the models, writes them out and loads them back, so a new game takes
// the same path as an old one.
Task<> SaveGames::InitializeEmpty(std::string saveName)
{
    if (!DB::IsInitialized())
        throw std::logic_error(
            "Game Databases are not initialized! Make sure to run DB.Initialize() as soon as possible or "
            "run custom Remote DB fetching.");
    the<SavedVariables>().Clear();
    DB::Dynamic().InitializeEmpty();
    bool isReady = co_await Save(saveName, false);
    if (isReady) // else loading would bring the old game back
        isReady = co_await Load(saveName);
    if (!isReady) {
        Logger::Log(Channel::Architecture, Priority::FatalError,
                    "[DB] Beware! Clean save game data is not being loaded properly.");
        // A successful `Load` has raised this itself. Here the listeners are told all the same,
        // and go on with what is in memory.
        OnDatabaseLoaded.raise();
    }
}

} // namespace nightlatch
