/*
 * Brings an old save up to date step by step: PossibleMigrations() finds and orders the steps, and
 * Apply() runs one of them on a copy that replaces the save only on success.
 */
#include "Database/AbstractDatabaseMigration.h"

#include "engine/core/runtime.h"
#include "engine/core/types.h"

#include <algorithm>
#include <charconv>

namespace nightlatch {

bool AbstractDatabaseMigration::Apply(SaveGameData& data) const
{
    SaveGameData processed = data;
    if (!Process(data, processed))
        return false;
    SemVersion version = Version();
    // The prerelease part counts the migrations applied: "2" becomes "3", while an empty text,
    // "beta" or "2b" starts again at "1". The sum is made in 64 bits, so the largest int can't
    // overflow.
    const std::string former = processed.Version().Prerelease;
    int count = 0;
    const auto [end, error] = std::from_chars(former.data(), former.data() + former.size(), count);
    const bool isNumber = error == std::errc() && end == former.data() + former.size();
    version.Prerelease = std::to_string(isNumber ? std::int64_t(count) + 1 : 1);
    processed.SetVersion(version);
    data = std::move(processed);
    return true;
}

std::vector<std::unique_ptr<AbstractDatabaseMigration>>
AbstractDatabaseMigration::PossibleMigrations(const SemVersion& currentVersion)
{
    std::vector<std::unique_ptr<AbstractDatabaseMigration>> migrations;
    for (const Class* type : the<Types>().allOf<AbstractDatabaseMigration>()) {
        auto migration = the<Types>().make<AbstractDatabaseMigration>(type->name);
        if (migration->Version() >= currentVersion)
            migrations.push_back(std::move(migration));
    }
    // Migrations of equal version keep the order in which the types were listed.
    std::ranges::stable_sort(migrations, [](auto& a, auto& b) { return a->Version() < b->Version(); });
    return migrations;
}

} // namespace nightlatch
