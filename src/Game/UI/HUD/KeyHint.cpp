#include "Game/UI/HUD/KeyHint.h"

#include "Architecture/Input/IInput.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "engine/ui/text.h"

namespace nightlatch {

void KeyHint::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(action, text));
}

void KeyHint::onStarted()
{
    SetShown(true);
}

void KeyHint::SetShown(bool isShown)
{
    const ActionBinding binding = _input->GetActionBinding(action);
    const bool hasKey = !the<Input>().isMobile && binding.keyButton.isValid();
    if (hasKey)
        text->text = binding.keyButton.GetFullFriendlyName();
    object().setActive(isShown && hasKey);
}

void OnlyWithFingers::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(isOpposite));
}

void OnlyWithFingers::onCreated()
{
    if (the<Input>().isMobile == isOpposite)
        object().setActive(false);
}

} // namespace nightlatch
