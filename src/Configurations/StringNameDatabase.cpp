/*
 * Checks a name against the authored list and throws when it is not there.
 */
#include "Configurations/StringNameDatabase.h"

#include <stdexcept>

namespace nightlatch {

void StringNameDatabase::Check(const StringName& name)
{
    // Custom and empty names pass before the list is even fetched.
    if (name.IsCustom() || name.Value().empty())
        return;
    const auto& known = GetInstance<StringNameDatabase>().StringNames;
    if (std::ranges::find(known, name.Value()) == known.end())
        throw std::invalid_argument("no thing is called \"" + name.Value() +
                                    "\": see configurations/StringNameDatabase.json");
}

} // namespace nightlatch
