#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class Control;
class Text;
struct Pointer;
} // namespace engine

namespace nightlatch {

class IInput;

/// Writes the key of an action. Whoever plays with fingers does not see it.
class KeyHint final : public ArchitectureBehaviour
{
public:
    /// For as long as the action can be done.
    void SetShown(bool isShown);
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<IInput> _input;
    std::string action;      // by its name
    bool isPositive = false; // of an axis, the key that pulls it up
    Ref<Text> text;
};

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
