#pragma once

#include "Database/SaveGameData.h"

#include <memory>
#include <vector>

namespace nightlatch {

/// Makes an old save fit the present classes. It runs on saves whose version is not above its own, the lowest first.
/// List the class in its module's RegisterTypes(), and it is found.
class AbstractDatabaseMigration
{
public:
    virtual ~AbstractDatabaseMigration() = default;
    virtual SemVersion Version() const = 0;

    /// Runs the migration and marks the save with its version. False, and an unchanged save, if the migration says so.
    bool Apply(SaveGameData& data) const;

    /// Those that a save of this version needs, in their order.
    static std::vector<std::unique_ptr<AbstractDatabaseMigration>> PossibleMigrations(const SemVersion& currentVersion);

protected:
    /// The migration's own work. `processedData` is a copy to change.
    virtual bool Process(const SaveGameData& previousData, SaveGameData& processedData) const = 0;
};

} // namespace nightlatch
