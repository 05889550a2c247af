/*
 * Puts the object of each listed configuration class into the scope.
 */
#include "Game.Common/GameConfigurationInstaller.h"

#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/runtime.h"
#include "engine/scope/scope.h"

#include <limits>

namespace nightlatch {

void GameConfigurationInstaller::Install(Scope& scope)
{
    // GetInstance loads on first request, so this loop reads all files not read yet. The scope
    // gets plain pointers; the map behind GetInstance stays the owner.
    for (const Class* const type : the<Types>().allOf<AbstractGameConfiguration>())
        scope.add(&AbstractGameConfiguration::GetInstance(*type));
}

void GameConfigurationInstaller::describe(Description& d)
{
    d.mark(InstallWithProjectContext());
    d.mark(Order{std::numeric_limits<int>::min()});
}

} // namespace nightlatch
