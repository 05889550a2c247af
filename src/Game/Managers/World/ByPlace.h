#pragma once

#include "Database/DB.h"
#include "engine/core/values.h"

#include <map>
#include <string>
#include <tuple>

namespace nightlatch {

/// For what is known by the GetHash() of a spawn point.
struct ByPlace
{
    bool operator()(Vec3i a, Vec3i b) const { return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z); }
};

/// What has stood at each place in this visit, by the id of what was wanted there: whatever comes back is as the player
/// left it.
template <class T>
using SeenAtPlaces = std::map<Vec3i, std::map<std::string, ModelPtr<T>>, ByPlace>;

/// The visit is over: only what became the player's stays in his table.
template <class T>
void Forget(SeenAtPlaces<T>& seen)
{
    for (const auto& [place, models] : seen)
        for (const auto& [wanted, model] : models)
            if (model->isTemporal)
                DB::Dynamic().Delete(*model);
    seen.clear();
}

} // namespace nightlatch
