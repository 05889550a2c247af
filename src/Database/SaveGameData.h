#pragma once

#include "Utils/Engine.h"
#include "Utils/SemVersion.h"
#include "engine/core/bytes.h"
#include "engine/core/describe.h"

namespace nightlatch {

/// All that a save holds. Migrations (Database/AbstractDatabaseMigration.h) may rewrite it before the models are read.
struct SaveGameData
{
    std::string ver;       // of the program that wrote it
    Bytes rawDb;           // the models of the player's table: see Database/ObjectStream.h
    std::string vs;        // the saved variables of the graphs, as JSON
    std::uint64_t sum = 0; // over all bytes of the record that stand before it

    /// Ordered like 0.0.0 if `ver` is no version.
    SemVersion Version() const { return SemVersion::TryParse(ver).value_or(SemVersion()); }
    void SetVersion(const SemVersion& version) { ver = version.ToString(); }

    void describe(Description& d) { d.saved(NAMED(ver, rawDb, vs, sum)); }
};

} // namespace nightlatch
