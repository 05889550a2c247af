#pragma once

#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

/// A line of the list of objectives on the screen. It is shown as models are, but belongs to no table.
class MissionObjectiveEntry : public Model
{
public:
    Property<float> order;
    Property<bool> isOptional;
    Property<LocalizedThing> text;
    Property<int> progress, count; // 2 of 5
    Property<bool> isCompleted, isFailed;

    void describe(Description& d);
};

} // namespace nightlatch
