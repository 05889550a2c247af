/*
 * Refreshes the authored tables from a published zip bundle, of which a copy is kept in the
 * player's folder. Load first tries the kept copy and downloads only when that gives nothing; both
 * ways pass through open, which hands out entries only if their hash is the published one. File
 * work, unpacking and hashing run on workers, and the tables are filled by the coroutine after it
 * has awaited them. SecondsLeft is shared by the downloads of one DatabaseRemote and shrinks with
 * each.
 */
#include "Database/DatabaseRemote.h"

#include "Database/DB.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/value.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/net/http.h"

#include <bit>
#include <chrono>

namespace nightlatch {

namespace {

using Bundle = std::optional<std::vector<ZipEntry>>;

// On workers. None for bytes that are no archive or have another hash.
Bundle open(const Bytes& bytes, const Hash128& hash)
try {
    auto entries = readZip(bytes);
    // The hash is made from the sums of the entries, not from the bytes of the archive, so the
    // archive must be opened before it can be checked.
    return DatabaseRemote::HashOf(entries) == hash ? Bundle(std::move(entries)) : std::nullopt;
} catch (const std::runtime_error&) {
    return std::nullopt;
}

// The path holds only the bundle's name. When a new hash is published under the same name, the old
// copy fails the check and is deleted here, which makes room for the new download.
Bundle openKept(const std::string& path, const Hash128& hash)
{
    if (!fileExists(path))
        return std::nullopt;
    Bundle bundle = open(readFileNow(path), hash);
    if (!bundle)
        deleteFile(path);
    return bundle;
}

Bundle keep(const std::string& path, const Bytes& download, const Hash128& hash)
{
    // The check comes before the write, so a download with another hash does not replace what is
    // on disk.
    Bundle bundle = open(download, hash);
    if (bundle)
        replaceFile(path, download);
    return bundle;
}

std::string textOf(const Value& object, const char* key)
{
    // A missing key and a value that is no text both give "", which Parse refuses as a name.
    const Value* const value = object.find(key);
    const auto* const text = value ? value->as<std::string>() : nullptr;
    return text ? *text : "";
}

} // namespace

std::optional<MigrationMetadata> MigrationMetadata::Parse(const std::string& json)
{
    if (json.empty())
        return std::nullopt;
    const Value value = parseJson(json);
    const std::string name = textOf(value, "assetBundleName");
    const auto hash = Hash128::Parse(textOf(value, "assetBundleHash"));
    // It becomes part of a path that is written and deleted.
    const bool isPlain = !name.empty() && name[0] != '.' && name.find_first_of("/\\") == name.npos;
    // "maps" passes and becomes maps.zip in the cache folder; "", ".maps" and "a/b" give none.
    if (!isPlain || !hash)
        return std::nullopt;
    return MigrationMetadata{name, *hash};
}

Hash128 DatabaseRemote::HashOf(const std::vector<ZipEntry>& bundle)
{
    Hash128 hash;
    // Each sum is rounded to a float and the bits of that float are appended: 16777217 becomes
    // 16777216.0, so 0x4B800000 goes in. Appending the integer itself, or another order of
    // entries, would give a hash that does not match the published one.
    for (const ZipEntry& entry : bundle)
        hash.Append(std::bit_cast<std::uint32_t>(float(double(entry.crc)))); // as the publishing tool does
    return hash;
}

Task<bool> DatabaseRemote::Load(std::string url, MigrationMetadata metadata)
{
    const std::string path = the<Folders>().player + '/' + DirectoryCache + '/' + metadata.assetBundleName + ".zip";
    try {
        const Task<Bundle> kept = onWorker(*this, [path, hash = metadata.Hash] { return openKept(path, hash); });
        const Bundle bundle = co_await kept;
        // A good copy that adds nothing to a table does not end the search; the download is tried
        // next.
        if (bundle && DB::LoadFromArchive(*bundle))
            co_return true;

        if (SecondsLeft < 0.1f) // what is missing comes with the next start
            co_return false;
        const auto begin = std::chrono::steady_clock::now();
        const Task<HttpResult> download = httpGet(*this, url, {.seconds = SecondsLeft});
        HttpResult result = co_await download;
        // Taken off before the result is looked at, so failed downloads use up time too: with 6
        // seconds left, a failure after 2 leaves 4 for the next bundle.
        SecondsLeft -= std::chrono::duration<float>(std::chrono::steady_clock::now() - begin).count();
        if (!result) {
            logError("[RemoteDB] " + url + ": " + result.error);
            co_return false;
        }
        const Task<Bundle> fresh = onWorker(
            *this, [path, hash = metadata.Hash, bytes = std::move(result.bytes)] { return keep(path, bytes, hash); });
        const Bundle downloaded = co_await fresh;
        if (!downloaded)
            logError("[RemoteDB] " + url + ": not what was published");
        // Also false when the hash is right but no entry was taken by a table.
        co_return downloaded&& DB::LoadFromArchive(*downloaded);
    } catch (const std::exception& error) {
        logError("[RemoteDB] " + url + ": " + error.what());
        co_return false;
    }
}

} // namespace nightlatch
