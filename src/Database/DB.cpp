#include "Database/DB.h"

#include "Database/SaveGames.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

struct AuthoredTables : Owner
{
    bool isLoaded = false;

    Task<bool> Load()
    {
        if (isLoaded)
            co_return true;
        // All three are read at the same time.
        const Task<bool> tables[] = {DB::Static().LoadDirect(), DB::Templates().LoadDirect(), DB::DataLists().LoadDirect()};
        bool areLoaded = true;
        for (const Task<bool>& table : tables)
            areLoaded &= co_await table;
        co_return isLoaded = areLoaded;
    }
};

} // namespace

Static& DB::Static() { return the<nightlatch::Static>(); }
Templates& DB::Templates() { return the<nightlatch::Templates>(); }
DataLists& DB::DataLists() { return the<nightlatch::DataLists>(); }
Dynamic& DB::Dynamic() { return the<nightlatch::Dynamic>(); }

Task<bool> DB::Initialize() { return the<AuthoredTables>().Load(); }
bool DB::IsInitialized() { return the<AuthoredTables>().isLoaded; }

bool DB::LoadFromArchive(const std::vector<ZipEntry>& archive)
{
    const std::pair<const char*, nightlatch::Static*> tables[] = {{nightlatch::Static::RemotePrefix, &Static()},
                                                                  {nightlatch::Templates::RemotePrefix, &Templates()},
                                                                  {nightlatch::DataLists::RemotePrefix, &DataLists()}};
    bool isProcessed = false;
    for (const ZipEntry& entry : archive) {
        const std::string file = entry.name.substr(entry.name.rfind('/') + 1);
        const std::string name = file.substr(0, file.rfind('.'));
        for (const auto& [prefix, table] : tables)
            if (name.find(prefix) != name.npos)
                isProcessed |= table->LoadDirect(entry.content, FetchType::Replace);
    }
    return isProcessed;
}

Task<bool> DB::Save(std::string saveName, bool maxCompression)
{
    return the<SaveGames>().Save(std::move(saveName), maxCompression);
}

Task<Bytes> DB::BuildSaveBinary(bool maxCompression) { return the<SaveGames>().BuildSaveBinary(maxCompression); }
Task<bool> DB::Load(std::string saveName) { return the<SaveGames>().Load(std::move(saveName)); }
Task<bool> DB::Load(Bytes save) { return the<SaveGames>().Load(std::move(save)); }
Task<> DB::InitializeEmpty(std::string saveName) { return the<SaveGames>().InitializeEmpty(std::move(saveName)); }
Event<>& DB::OnDatabaseLoaded() { return the<SaveGames>().OnDatabaseLoaded; }

} // namespace nightlatch
