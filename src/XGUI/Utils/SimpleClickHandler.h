#pragma once

#include "Utils/Engine.h"
#include "engine/scene/authored_event.h"
#include "engine/ui/pointer.h"

namespace nightlatch {

/// Makes any element clickable, such as the dark ground around a window.
class SimpleClickHandler final : public Component, public PointerClickHandler
{
public:
    bool interactable = true;
    AuthoredEvent onClick;

    void onPointerClick(const Pointer& pointer) override
    {
        if (interactable && pointer.isPrimary())
            onClick.invoke();
    }
    void SetInteractable(bool value) { interactable = value; }

    void describe(Description& d)
    {
        Component::describe(d);
        d.authored(NAMED(interactable, onClick));
        d.operation<&SimpleClickHandler::SetInteractable>();
    }
};

} // namespace nightlatch
