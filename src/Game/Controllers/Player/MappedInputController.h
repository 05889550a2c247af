#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Player/PlayerEnums.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ControllerInputProvider;
class IInput;
class ISavegameManager;

/// Makes wishes of the body from what the player does with keys, mouse or fingers. Crouch is a switch; so is sprint for
/// a thumb, and then it also ends when he stops.
class MappedInputController final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onUpdate() override;

private:
    void Toggle(PlayerMovementState state);
    void Sprint();

    Inject<IInput> input;
    Inject<ISavegameManager> savegameManager;

    Ref<ControllerInputProvider> controllerInputProvider; // the one beside it, if none is authored
    float _recentMoveValue = 0;
    bool _shouldStopSprint = false;
};

} // namespace nightlatch
