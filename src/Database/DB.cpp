/*
 * Routes the calls on DB to the objects that do the work: the four tables, AuthoredTables for the
 * shipped and fetched content, and SaveGames for the player's save. Incoming authored content is
 * sorted by name: TablesFor picks the tables whose RemotePrefix occurs in a file's name or an
 * address, and each of them gets the data with FetchType::Replace. AuthoredTables also remembers
 * whether the first load succeeded, which Initialize and IsInitialized share.
 */
#include "Database/DB.h"

#include "Database/FileDatabaseProvider.h"
#include "Database/ObjectStream.h"
#include "Database/SaveGames.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

/// Those to which content of this name belongs.
std::vector<ModelDatabase*> TablesFor(std::string_view name)
{
    // The prefix may stand anywhere in the name, and a name that holds two prefixes gives two
    // tables. With none the list is empty, so the callers' loops do nothing and they answer false.
    std::vector<ModelDatabase*> tables;
    const auto add = [&](auto& table) {
        if (name.find(table.RemotePrefix) != name.npos)
            tables.push_back(&table);
    };
    add(DB::Static());
    add(DB::Templates());
    add(DB::DataLists());
    return tables;
}

/// Without folders and ending.
std::string NameOf(const ZipEntry& entry)
{
    // Without a '/', rfind gives npos, and npos + 1 wraps to 0, so the whole name stays. Only the
    // last ending goes: "maps/city.v2.bin" becomes "city.v2".
    const std::string file = entry.name.substr(entry.name.rfind('/') + 1);
    return file.substr(0, file.rfind('.'));
}

struct AuthoredTables : Owner
{
    bool isLoaded = false;
    FileDatabaseProvider provider;

    // Takes its texts by value, because a coroutine may go on after the caller's own strings are
    // gone. Without rows, && skips ProcessData and the tables stay as they are.
    Task<bool> Fetch(std::string remoteUrl, std::string hash)
    {
        const std::optional<TableForm> rows = co_await provider.LoadCached(remoteUrl, hash);
        bool isLoaded = false;
        for (ModelDatabase* table : TablesFor(remoteUrl))
            isLoaded = rows && table->ProcessData(*rows, FetchType::Replace);
        co_return isLoaded;
    }

    Task<bool> Load()
    {
        if (isLoaded)
            co_return true;
        // All three are read at the same time.
        const Task<bool> tables[] = {DB::Static().LoadDirect(), DB::Templates().LoadDirect(),
                                     DB::DataLists().LoadDirect()};
        bool areLoaded = true;
        // &= does not stop at the first failure as && would, so all three reads are awaited before
        // the answer is given.
        for (const Task<bool>& table : tables)
            areLoaded &= co_await table;
        // Stores the result and returns it. After a failure the flag stays false, so the next call
        // reads the tables again.
        co_return isLoaded = areLoaded;
    }
};

} // namespace

Static& DB::Static()
{
    // Inside a member of DB the plain name Static means the function, so the type needs its
    // namespace in front. The same holds for the three below.
    return the<nightlatch::Static>();
}
Templates& DB::Templates()
{
    return the<nightlatch::Templates>();
}
DataLists& DB::DataLists()
{
    return the<nightlatch::DataLists>();
}
Dynamic& DB::Dynamic()
{
    return the<nightlatch::Dynamic>();
}

Task<bool> DB::Initialize()
{
    return the<AuthoredTables>().Load();
}
bool DB::IsInitialized()
{
    return the<AuthoredTables>().isLoaded;
}

bool DB::LoadFromArchive(const std::vector<ZipEntry>& archive)
{
    bool isProcessed = false;
    // |= calls LoadDirect for each match even after one has succeeded. One success is enough for
    // true, so true does not mean that each entry was taken.
    for (const ZipEntry& entry : archive)
        for (ModelDatabase* table : TablesFor(NameOf(entry)))
            isProcessed |= table->LoadDirect(entry.content, FetchType::Replace);
    return isProcessed;
}

bool DB::LoadFromBundle(const std::vector<ZipEntry>& bundle)
{
    bool isProcessed = false;
    for (const ZipEntry& entry : bundle)
        isProcessed |= LoadFromBytes(NameOf(entry), entry.content);
    return isProcessed;
}

bool DB::LoadFromBytes(const std::string& fileName, ByteView rawData)
{
    bool isProcessed = false;
    // Load takes rows here, while LoadFromArchive hands its entries to LoadDirect; the two forms
    // are not interchangeable.
    for (ModelDatabase* table : TablesFor(fileName))
        isProcessed |= table->Load(rawData, FetchType::Replace);
    return isProcessed;
}

bool DB::LoadFromStream(const std::string& fileName, std::istream& stream)
{
    return LoadFromBytes(fileName, ReadAll(stream));
}

Task<bool> DB::Fetch(std::string remoteUrl, std::string hash)
{
    return the<AuthoredTables>().Fetch(remoteUrl, hash);
}

Task<bool> DB::Save(std::string saveName, bool maxCompression)
{
    return the<SaveGames>().Save(std::move(saveName), maxCompression);
}

Task<SavedGame> DB::SaveAndShare(std::string saveName, bool maxCompression)
{
    return the<SaveGames>().SaveAndShare(std::move(saveName), maxCompression);
}

Task<Bytes> DB::BuildSaveBinary(bool maxCompression)
{
    return the<SaveGames>().BuildSaveBinary(maxCompression);
}
Task<bool> DB::Load(std::string saveName)
{
    return the<SaveGames>().Load(std::move(saveName));
}
Task<bool> DB::Load(Bytes save)
{
    return the<SaveGames>().Load(std::move(save));
}
Task<> DB::InitializeEmpty(std::string saveName)
{
    return the<SaveGames>().InitializeEmpty(std::move(saveName));
}
Event<>& DB::OnDatabaseLoaded()
{
    return the<SaveGames>().OnDatabaseLoaded;
}
bool DB::IsSaved()
{
    return the<SaveGames>().isSaved;
}
const std::string& DB::KeptAside()
{
    return the<SaveGames>().keptAside;
}

} // namespace nightlatch
