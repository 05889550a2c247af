#pragma once

#include "Database/ModelProcessor.h"
#include "engine/core/task.h"
#include "engine/files/packing.h"

#include <optional>

namespace nightlatch {

/// Tables as rows, in files or from the web.
class FileDatabaseProvider : public Owner
{
public:
    /// From a file or a web address. None, with an entry in the log, if there is no table.
    Task<std::optional<TableForm>> Load(std::string path);
    /// The same at once, for tools: only from a file.
    static std::optional<TableForm> LoadSync(const std::string& path);
    /// From a web address. The download is kept for as long as it is asked for with the same hash.
    Task<std::optional<TableForm>> LoadCached(std::string url, std::string hash);
    /// Only into the player's folder; anything else is logged and gives false.
    Task<bool> Save(std::string path, TableForm table, bool compress);

    static Bytes Serialize(const TableForm& table);
    /// Packed or not. Throws std::runtime_error for bytes that are no table.
    static TableForm Deserialize(ByteView bytes);
    static TableForm LoadFromStream(std::istream& stream);
};

} // namespace nightlatch
