#pragma once

#include "Data/Utility/StringName.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// The names by which things of the game find each other. What is not in the list is misspelt, unless it says that it
/// is a name of its own: "=Name".
class StringNameDatabase : public AbstractGameConfiguration
{
public:
    std::vector<std::string> StringNames;

    /// Throws std::invalid_argument for a name that nothing has. An empty one stands for none.
    static void Check(const StringName& name);
    void describe(Description& d) { d.authored(NAMED(StringNames)); }
};

} // namespace nightlatch
