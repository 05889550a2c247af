#pragma once

#include "Data/Items/ItemEnums.h"
#include "Database/AssetReferences.h"
#include "Database/Model.h"

namespace nightlatch {

/// A row of the summary after a burglary. It is shown as models are, but belongs to no table.
class SummaryEntry : public Model
{
public:
    Property<std::string> displayName;
    SpriteRef icon;
    Property<SummaryEntryType> type;
    Property<int> xp, value;

    void describe(Description& d);
};

} // namespace nightlatch
