#pragma once

#include "Database/AuthoredTables.h"
#include "Database/Dynamic.h"
#include "Database/SaveGames.h"
#include "engine/core/task.h"
#include "engine/files/packing.h"

namespace nightlatch {

/// All models of the running program, in four tables, and the player's save:
///
///     for (const auto& city : DB::Static().GetModels<City>()) ...
///     const auto bag = DB::Dynamic().Unique(*bagKind);
///
/// Failures of loading and saving are logged with "[DB]" in front and give false.
class DB
{
public:
    static nightlatch::Static& Static();
    static nightlatch::Templates& Templates();
    static nightlatch::DataLists& DataLists();
    /// The player's.
    static nightlatch::Dynamic& Dynamic();

    // The authored tables.
    /// Reads them from the files that the game is shipped with. Once that has succeeded it only answers true.
    static Task<bool> Initialize();
    static bool IsInitialized();
    /// Adds downloaded models to those at hand; one with a known id is replaced. An entry of the archive belongs to
    /// each table whose RemotePrefix its name holds. False if nothing was added.
    static bool LoadFromArchive(const std::vector<ZipEntry>& archive);
    /// The same for a table of rows: see Database/FileDatabaseProvider.h. The file's name says where it belongs.
    static bool LoadFromBytes(const std::string& fileName, ByteView rawData);
    static bool LoadFromStream(const std::string& fileName, std::istream& stream);
    /// For an archive of such tables.
    static bool LoadFromBundle(const std::vector<ZipEntry>& bundle);
    static Task<bool> Fetch(std::string remoteUrl, std::string hash);

    // The save: files of the player's folder, by name. The name "" stands for "Runtime".
    /// Takes everything as it is now; packing and writing go on beside the game. Of saves that wait for an earlier one
    /// of the same name only the newest is written. Whatever happens meanwhile, the file holds the old save or the new
    /// one, whole.
    static Task<bool> Save(std::string saveName, bool maxCompression);
    /// The same, and hands over the bytes that it has written, for a copy elsewhere.
    static Task<SavedGame> SaveAndShare(std::string saveName, bool maxCompression);
    /// The bytes that Save() writes.
    static Task<Bytes> BuildSaveBinary(bool maxCompression);
    /// False when there is no such file. A damaged one is renamed, so that a new game does not destroy it. Fails when
    /// the file cannot be read at present: it may well be good.
    static Task<bool> Load(std::string saveName);
    /// From the bytes of a save.
    static Task<bool> Load(Bytes save);
    /// A new game, and its first save.
    static Task<> InitializeEmpty(std::string saveName);
    /// After a save was loaded or a new game made.
    static Event<>& OnDatabaseLoaded();
    /// Whether the last save was written.
    static bool IsSaved();
    /// Where the last damaged save is kept; empty when there was none since the program started.
    static const std::string& KeptAside();
};

/// Making the player's models from any model: the authored one itself, or one that was made from it.
struct ModelExtensions
{
    /// The saved fields are copied too if `copyDynamic` says so and the source is the player's.
    template <class T>
    static ModelPtr<T> Instantiate(T& source, bool copyDynamic = false)
    {
        const ModelPtr<T> model = DB::Dynamic().Instantiate(*BaseOf(source));
        if (copyDynamic)
            CopyDynamicFields(source, *model);
        return model;
    }
    template <class T>
    static ModelPtr<T> Instantiate(T& source, const std::string& guid)
    {
        return DB::Dynamic().Instantiate(*BaseOf(source), guid);
    }
    template <class T>
    static ModelPtr<T> InstantiateTemporal(T& source, bool copyDynamic = false)
    {
        const ModelPtr<T> model = Instantiate(source, copyDynamic);
        model->isTemporal = true;
        return model;
    }
    /// One that enters no table: it lives as long as somebody holds it.
    template <class T>
    static ModelPtr<T> Detached(T& source)
    {
        return DB::Dynamic().Detached(*BaseOf(source));
    }
    /// The source itself if it is the player's, else the only one made from it.
    template <class T>
    static ModelPtr<T> Runtime(T& source)
    {
        return source.IsRuntime() ? ModelPtr<T>(&source) : DB::Dynamic().Unique(source);
    }
    /// Nothing happens when the source is not the player's.
    static void CopyDynamicFields(const Model& source, Model& output)
    {
        if (source.IsRuntime())
            Dynamic::CopyDynamic(source, output);
    }

private:
    /// Throws std::bad_cast when the base model is no T.
    template <class T>
    static ModelPtr<T> BaseOf(T& source)
    {
        if (!source.IsRuntime())
            return &source;
        return &dynamic_cast<T&>(*source.Model::baseModel);
    }
};

} // namespace nightlatch
