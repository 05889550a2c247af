#pragma once

#include "Architecture/States/GameState.h"
#include "Data/Player/MinigameEnums.h"
#include "Data/Player/PlayerEnums.h"
#include "Data/World/WorldEnums.h"
#include "Utils/Engine.h"
#include "engine/core/property.h"

namespace engine {
class Description;
}

namespace nightlatch {

/// What the game and its graphs need to know of each other now. It lasts as long as the program runs. Code says
/// Global().PlayerState.get(), .set() or .observe(), a graph {Global.PlayerState}.
class GlobalVariables final : public Owner
{
public:
    Property<nightlatch::PlayerMovementState> PlayerMovementState = nightlatch::PlayerMovementState::Normal;
    Property<nightlatch::PlayerState> PlayerState = nightlatch::PlayerState::Normal;
    Property<GameState> CurrentGameState = GameState::None;
    Property<bool> LightState; // of the flashlight, and of the headlights while the player drives
    Property<float> PlayerLevel;
    Property<float> PlayerLoudnessMultiplier = 0.2f;
    Property<Minigame> ActiveMinigame = Minigame::None;
    Property<nightlatch::PoliceState> PoliceState = nightlatch::PoliceState::None;
    Property<nightlatch::AIDifficulty> AIDifficulty = nightlatch::AIDifficulty::Medium;
    Property<bool> IsExitDisabled;

    void ResetToDefault();
    void describe(Description& d);
};

GlobalVariables& Global();

} // namespace nightlatch
