#pragma once

#include <cstdint>

namespace nightlatch {

/// What the player is doing at large. Boot always runs; of the others, each is a scene, and one runs at a time.
enum class GameState : std::int32_t {
    None = 0,
    Boot = 1,
    MainMenu = 2,
    City = 4,
    Hideout = 8,
    PawnShop = 16,
    All = -1,
};
constexpr GameState operator|(GameState a, GameState b)
{
    return GameState(std::int32_t(a) | std::int32_t(b));
}
constexpr GameState operator&(GameState a, GameState b)
{
    return GameState(std::int32_t(a) & std::int32_t(b));
}

inline constexpr GameState everyStateButBoot = GameState(~std::int32_t(GameState::Boot));
/// Wherever the player walks about.
inline constexpr GameState walkingStates = GameState::City | GameState::Hideout | GameState::PawnShop;

} // namespace nightlatch
