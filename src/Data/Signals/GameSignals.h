#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Architecture/States/GameState.h"
#include "Utils/Engine.h"
#include "engine/core/dates.h"

/// Of the game as a whole.
namespace nightlatch {

/// The player has chosen where to go next.
struct ChangeSceneSignal : ISignal
{
    explicit ChangeSceneSignal(GameState currentState = {}, GameState desiredState = {}, TimeSpan timeSpentOnScene = {})
        : currentState(currentState), desiredState(desiredState), timeSpentOnScene(timeSpentOnScene)
    {
    }
    void describe(Description& d);

    GameState currentState, desiredState;
    TimeSpan timeSpentOnScene;
};

/// Asks for a save.
struct SaveGameSignal : ISignal
{
    void describe(Description&) {}
};

/// The player's game was written, or could not be.
struct SaveEndedSignal : ISignal
{
    explicit SaveEndedSignal(bool isWritten = false) : isWritten(isWritten) {}
    void describe(Description& d);

    bool isWritten;
};

struct TestSignal : ISignal
{
    void describe(Description&) {}
};

} // namespace nightlatch
