#pragma once

#include "Database/Model.h"

namespace nightlatch {

/// A part of a gate where the pointer has to be stopped.
struct RangeDef
{
    float WidthPercentage = 50; // of the gate, from 1 to 100
    float PositionOffset = 0.5; // where it lies on the gate, from 0 to 1

    void describe(Description& d);
};

struct GateDefinition
{
    std::vector<RangeDef> AcceptedRanges, PerfectRanges;
    float ArrowSpeed = 1;

    void describe(Description& d);
};

/// A computer to hack: gate after gate is breached by stopping a moving pointer in time.
class HackingLevel : public Model
{
public:
    std::vector<GateDefinition> Gates;
    int CableMaxHealth = 3; // failures that the cable survives
    int Level = 0;

    int CurrentGateIndex = 0;
    float BreachPointerValue = 0.5; // from 0 to 1
    int PerfectBreachCount = 0;

    void describe(Description& d);
};

} // namespace nightlatch
