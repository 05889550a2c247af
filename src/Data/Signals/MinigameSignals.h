/*
 * Tells how a minigame goes, with one signal for hacking and one for openables. Each pairs an enum
 * for the stage reached with a pointer to the model played on, so a listener tells the stages
 * apart by value and not by signal type.
 */
#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Data/Player/MinigameEnums.h"
#include "Database/ModelPtr.h"

namespace nightlatch {

class HackingLevel;
class Openable;

// Start has to stay first: a signal made without arguments takes its type from {}, which is the
// value 0.
enum class HackingSignalType { Start, GateBreached, BreachFailed, Finished, CableDestroyed };

struct HackingMinigameSignal : ISignal
{
    explicit HackingMinigameSignal(HackingSignalType type = {}, ModelPtr<HackingLevel> level = {})
        : Type(type), Level(std::move(level))
    {
    }
    void describe(Description& d);

    HackingSignalType Type;
    ModelPtr<HackingLevel> Level;
};

// Here too, {} in the constructor means Start.
enum class OpenableMinigameState { Start, Success, SuccessPartial, Failed, FailedPartial };

/// How it goes with a lock, safe or terminal.
struct OpenableMinigameSignal : ISignal
{
    explicit OpenableMinigameSignal(Minigame minigame = {}, OpenableMinigameState state = {},
                                    ModelPtr<Openable> model = {}, bool isTrainingModel = false,
                                    bool isInfiniteMode = false)
        : minigame(minigame), state(state), model(std::move(model)), isTrainingModel(isTrainingModel),
          isInfiniteMode(isInfiniteMode)
    {
    }
    void describe(Description& d);

    Minigame minigame;
    OpenableMinigameState state;
    ModelPtr<Openable> model;
    bool isTrainingModel, isInfiniteMode;
};

} // namespace nightlatch
