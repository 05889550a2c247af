/*
 * Ties each tutorial stage to a list of door overrides and the exit gate to a pair of single ones.
 * The parameterless methods only choose the reference and the direction, then leave the work to
 * ChangeOverrides or SwitchGate.
 */
#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Missions/GameOverride.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IGameOverrideManager;

/// Lets the graphs of the tutorial open the doors of each stage, and the gate in the end.
class TutorialOverrideController final : public ArchitectureBehaviour
{
public:
    void EnableFirstStage() { ChangeOverrides(FirstStageDoorOverrides, true); }
    void DisableFirstStage() { ChangeOverrides(FirstStageDoorOverrides, false); }
    // Leaves the overrides of the first stage in place; removing them takes a call of
    // DisableFirstStage.
    void EnableSecondStage() { ChangeOverrides(SecondStageDoorOverrides, true); }
    void ExitSecondStage() { ChangeOverrides(SecondStageDoorOverrides, false); }
    void EnableExitGate() { SwitchGate(ExitGateOverrideLocked, ExitGateOverrideUnlocked); }
    // The same swap with its arguments reversed, which brings the locked override back.
    void DisableExitGate() { SwitchGate(ExitGateOverrideUnlocked, ExitGateOverrideLocked); }
    void ChangeOverrides(const ListTemplateReference<GameOverrideTemplate>& overrides, bool add);

    void describe(Description& d);

private:
    using OverrideReference = TemplateReference<GameOverrideTemplate>;
    // Removes the first and adds the second, so the order of the arguments decides whether the
    // gate opens or closes.
    void SwitchGate(const OverrideReference& from, const OverrideReference& to);

    Inject<IGameOverrideManager> overrideManager;
    OverrideReference ExitGateOverrideLocked, ExitGateOverrideUnlocked;
    ListTemplateReference<GameOverrideTemplate> FirstStageDoorOverrides, SecondStageDoorOverrides;
};

} // namespace nightlatch
