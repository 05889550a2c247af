#pragma once

#include "Database/SaveGameData.h"
#include "engine/core/event.h"
#include "engine/core/task.h"
#include "engine/files/packing.h"

#include <map>

namespace nightlatch {

/// What became of a save.
struct SavedGame
{
    bool isWritten = false;
    std::shared_ptr<const Bytes> bytes; // none if the game could not be turned into bytes
};

/// Writes and reads the player's saves, for DB.
class SaveGames : public Owner
{
public:
    Task<SavedGame> SaveAndShare(std::string saveName, bool maxCompression);
    Task<bool> Save(std::string saveName, bool maxCompression);
    Task<Bytes> BuildSaveBinary(bool maxCompression);
    Task<bool> Load(std::string saveName);
    Task<bool> Load(Bytes save);
    Task<> InitializeEmpty(std::string saveName);

    Event<> OnDatabaseLoaded;
    bool isSaved = true;   // the last time
    std::string keptAside; // the path of the last damaged one

private:
    /// Tries again before it fails.
    Task<Bytes> Read(std::string path);
    /// The record as bytes, not packed yet.
    Bytes Serialize();
    /// Throws for a damaged one, and changes nothing then.
    void LoadRecord(ByteView record);

    /// Saves of one file: the one being written and the newest of those that came meanwhile.
    struct Line
    {
        bool isBusy = false;
        Bytes record;
        bool maxCompression = false;
        std::vector<Completion<SavedGame>> waiting;
    };
    Task<> WriteAll(std::string path);

    std::map<std::string, Line> lines;
    SemVersion lastVersion;
};

} // namespace nightlatch
