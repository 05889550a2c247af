#pragma once

/// What the player can use, and how the prompt shows it.
namespace nightlatch {

enum class InteractionType {
    Vehicle,
    Openable,
    Enterable,
    Item,
    CarTrunk,
    HidingSpot,
    Computer,
    NPC,
    TrainingStation,
    Gate,
    None,
};

enum class InteractionState {
    None, // no prompt
    Enabled,
    Disabled, // shown, but it cannot be done now
};

enum class InteractionIcon {
    None,
    EnterCar,
    ItemPickUp,
    DestroyItem,
    TrunkPutItem,
    TrunkTakeItem,
    Open,
    Hack,
    Lockpick,
    SafeCrack,
    Close,
    Locked,
    BreakOpenable,
    Enter,
    Climb,
    ThrowItem,
    GetOut,
    Hide,
};

/// Told to analytics, by name.
enum class EnviroInteractionEvent {
    BreakOpenable,
    Open,
    GoThrough,
    ThrowItem,
    Climb,
    EnterPE, // a premium estate
    AttemptToEnterPE,
    HideSpotEnter,
    HideSpotExit,
    TriggerSecurity,
    EnterCar,
    ExitCar,
    PutInTrunk,
};

} // namespace nightlatch
