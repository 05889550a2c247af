#pragma once

/// What the player and his hands are doing.
namespace nightlatch {

enum class PlayerState { Normal, Hiding, Minigame, Driving };

enum class PlayerMovementState { Freeze, Normal, Crouching, Sprinting };

/// Whether the player can use the things around him.
enum class PlayerInteractorState { Enabled, Disabled, Hold };

enum class HandAnimation {
    CastSpell,
    EnergyBall,
    FireGun,
    Fist,
    GrabBig,
    GrabSmall,
    HoldGun,
    HoldSword,
    Idle,
    Claw,
    Peace,
    Point,
    Rock,
    Sprad, // fingers spread
    ThumbsUp,
};

enum class ToolAnimation { Idle, CowBarPunch };

/// How much the people of the city notice.
enum class AIDifficulty { Easy, Medium, Hard };

enum class QualityPlatformType { Low, Medium, High };

/// Of a short message on the screen.
enum class ToastType { Info, Warning, Error, Reward, Success, SpecialError };

} // namespace nightlatch
