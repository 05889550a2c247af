#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"

namespace nightlatch {

class IInput;
class ISavegameManager;
class WheelController;

/// The driver's hands and feet. Where the car only stands for travelling, they stay still.
class MappedCarInputProvider final : public ArchitectureBehaviour
{
public:
    Vec2 lookInput;
    bool isHandbrakeHeld = false; // not so where a message or a window has stopped him
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    Inject<IInput> input;
    Inject<ISavegameManager> savegameManager;
    float steeringSpeed = 5; // from the middle to one side takes a fifth of a second

    Ref<WheelController> _wheelController;
    float _steering = 0;
};

} // namespace nightlatch
