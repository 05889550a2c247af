#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class Control;
struct Pointer;
} // namespace engine

namespace nightlatch {

class IInput;

/// Its button is held for as long as the key of an action is.
class PressedByKey final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;
    void onDisabled() override { isWaiting = false; }

private:
    void Send(void (Control::*event)(const Pointer&));
    Inject<IInput> _input;
    std::string action;     // by its name
    bool isWaiting = false; // for the button to take a press
    double hastyAt = -1;    // when the last one ended that it did not take
};

} // namespace nightlatch
