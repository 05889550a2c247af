#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
}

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

} // namespace nightlatch
