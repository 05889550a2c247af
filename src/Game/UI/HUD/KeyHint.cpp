/*
 * Looks up the key bound to an action and shows its name, hiding the whole object where there is
 * no valid key or the game is played by touch.
 */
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
    d.authored(NAMED(action, isPositive, text));
}

void KeyHint::onStarted()
{
    SetShown(true);
}

void KeyHint::SetShown(bool isShown)
{
    const ActionBinding binding = _input->GetActionBinding(action);
    const ActionBinding::Key& key = isPositive ? binding.keyAxisPositive : binding.keyButton;
    const bool hasKey = !the<Input>().isMobile && key.isValid();
    if (hasKey)
        text->text = key.GetFullFriendlyName();
    // Without a key the object stays off, even when isShown is true.
    object().setActive(isShown && hasKey);
}

} // namespace nightlatch
