#pragma once

#include "Database/Hash128.h"
#include "Utils/Engine.h"
#include "engine/core/outside.h"
#include "engine/files/packing.h"

namespace nightlatch {

/// Names a bundle of authored tables that the game refreshes itself with: a zip archive on a server.
struct MigrationMetadata
{
    std::string assetBundleName; // without an ending
    Hash128 Hash;

    /// Reads { "assetBundleName": "...", "assetBundleHash": "32 digits" }. None for an empty text, and for one that
    /// lacks either or whose name is no plain name of a file. Throws std::invalid_argument for a text that is no JSON.
    static std::optional<MigrationMetadata> Parse(const std::string& json);
};

/// Downloads bundles, each only once: they are kept in the player's folder. What does not have the published hash is
/// never used.
class DatabaseRemote : public Owner
{
public:
    static constexpr const char* DirectoryCache = "cache";

    /// Adds the bundle's models to the tables, from the kept copy if it is the right one. False if there is none to be
    /// had.
    Task<bool> Load(std::string url, MigrationMetadata metadata);

    /// Over the sums of all entries, in their order.
    static Hash128 HashOf(const std::vector<ZipEntry>& bundle);

    float SecondsLeft = 3 * patience; // for all downloads together
};

} // namespace nightlatch
