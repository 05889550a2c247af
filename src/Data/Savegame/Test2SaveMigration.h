#pragma once

#include "Database/AbstractDatabaseMigration.h"

namespace nightlatch {

/// The first saves need no change. It shows how a migration is written.
class Test2SaveMigration final : public AbstractDatabaseMigration
{
public:
    SemVersion Version() const override { return SemVersion(0, 1, 0, "1"); }
    void describe(Description&) {}

protected:
    bool Process(const SaveGameData&, SaveGameData&) const override { return true; }
};

} // namespace nightlatch
