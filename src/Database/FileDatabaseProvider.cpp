/*
 * Reads and writes tables as rows grouped by class, from files, streams or the web. The ways of
 * loading meet in Deserialize, which finds out by trial which form the bytes have. LoadCached puts
 * a download into the cache folder and then reads it with Load, so fresh and kept files take the
 * same path. Load and LoadSync log their failures and give none, while LoadFromStream lets the
 * exceptions of Deserialize through.
 */
#include "Database/FileDatabaseProvider.h"

#include "Database/Lz4Container.h"
#include "Database/ObjectStream.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/net/http.h"

#include <filesystem>
#include <stdexcept>

namespace nightlatch {

namespace {

/// What files from before the first release hold instead of the table itself.
struct StoredTable
{
    std::map<std::string, std::string> rows; // as JSON, by class
    void describe(Description& d) { d.authored(NAMED(rows)); }
};

bool IsAddress(std::string_view path)
{
    return path.find("://") != path.npos;
}

void LogMissing(const std::string& path)
{
    logWarning("Unable to find database at target path. (Path: " + path + ')');
}

void LogFailure(const std::string& path, const std::string& error)
{
    logError("Unable to fetch file at path: " + path + " error = " + error);
}

} // namespace

Bytes FileDatabaseProvider::Serialize(const TableForm& table)
{
    Value::Map stored;
    // A class without rows is written with an empty list, so it is still there after reading.
    for (const auto& [type, rows] : table)
        stored.emplace_back(type, Value::List(rows.begin(), rows.end()));
    return WriteAny(stored);
}

TableForm FileDatabaseProvider::Deserialize(ByteView bytes)
{
    // Declared out here because bytes is only a view: after unpacking it points into this buffer,
    // and the older form below reads it once more.
    Bytes unpacked;
    Value stored;
    try {
        stored = ReadAny(bytes);
    } catch (const std::runtime_error&) {
        // Bytes that cannot be read as they are count as packed. If unpacking fails too, that
        // exception goes to the caller.
        stored = ReadAny(bytes = unpacked = UnpackContainer(bytes));
    }
    // A current table is a map at the top. Anything else is read again from the start as
    // StoredTable, and its JSON texts are parsed into the same shape, so the loop below serves
    // both.
    if (!stored.as<Value::Map>()) {
        StoredTable old;
        ReadObject(&old, bytes);
        Value::Map tables;
        for (const auto& [type, json] : old.rows)
            tables.emplace_back(type, parseJson(json));
        stored = std::move(tables);
    }
    TableForm table;
    for (const auto& [type, rows] : stored.map()) {
        std::vector<ModelProcessor::Row>& models = table[type]; // there also when it has none
        for (const Value& row : rows.list())
            models.push_back(row.map());
    }
    return table;
}

TableForm FileDatabaseProvider::LoadFromStream(std::istream& stream)
{
    return Deserialize(ReadAll(stream));
}

std::optional<TableForm> FileDatabaseProvider::LoadSync(const std::string& path)
{
    try {
        // Thrown only to reach the catch below, which logs it and gives none like other failures.
        if (IsAddress(path))
            throw std::runtime_error("a download takes its time");
        if (fileExists(path))
            return Deserialize(readFileNow(path));
        LogMissing(path);
    } catch (const std::exception& error) {
        LogFailure(path, error.what());
    }
    return std::nullopt;
}

Task<std::optional<TableForm>> FileDatabaseProvider::Load(std::string path)
{
    try {
        Bytes bytes;
        if (IsAddress(path)) {
            const Task<HttpResult> download = httpGet(*this, path);
            HttpResult result = co_await download;
            if (!result)
                throw std::runtime_error(result.error);
            // Only logged: the empty bytes still go to Deserialize, and what it throws is caught
            // below.
            if (result.bytes.empty())
                logError("Null download data?");
            bytes = std::move(result.bytes);
        } else if (fileExists(path))
            bytes = co_await readFile(*this, path);
        else {
            LogMissing(path);
            co_return std::nullopt;
        }
        co_return Deserialize(bytes);
    } catch (const std::exception& error) {
        LogFailure(path, error.what());
        co_return std::nullopt;
    }
}

Task<std::optional<TableForm>> FileDatabaseProvider::LoadCached(std::string url, std::string hash)
{
    if (!IsAddress(url)) {
        logError("Unable to fetch data, provided path is not an url: " + url);
        co_return std::nullopt;
    }
    // The hash is part of the file's name, so a new hash means a new file and a new download. The
    // line break keeps the two texts apart: "ab" with "c" and "a" with "bc" would otherwise give
    // the same name.
    const std::string path = the<Folders>().player + "/cache/" + hashOf(url + '\n' + hash);
    if (!fileExists(path)) {
        const Task<HttpResult> download = httpGet(*this, url);
        HttpResult result = co_await download;
        if (!result) {
            LogFailure(url, result.error);
            co_return std::nullopt;
        }
        // Awaited before Load, which would otherwise look for a file that is not yet written.
        const Task<> write = writeFile(path, std::move(result.bytes));
        co_await write;
    }
    std::optional<TableForm> table = co_await Load(path);
    // A file that holds no table must not stay, or later calls would find it and not download
    // again.
    if (!table)
        deleteFile(path);
    co_return table;
}

Task<bool> FileDatabaseProvider::Save(std::string path, TableForm table, bool compress)
{
    // The '/' at the end matters: with the folder "/data/me", a path in "/data/me2" would
    // otherwise begin the same way. The path is normalized before the test, so "/data/me/../x"
    // counts as "/data/x" and is refused. The folder itself is compared as it stands and must
    // already be in normal form.
    const std::string folder = the<Folders>().player + '/';
    if (!std::filesystem::path(path).lexically_normal().string().starts_with(folder)) {
        logError("Unable to write files in path: " + path + "! This path is inside data files.");
        co_return false;
    }
    Bytes bytes = Serialize(table);
    // Deserialize needs no hint about this; it unpacks when plain reading fails.
    if (compress)
        bytes = PackContainer(bytes, 0);
    const Task<> write = writeFile(path, std::move(bytes));
    co_await write;
    co_return true;
}

} // namespace nightlatch
