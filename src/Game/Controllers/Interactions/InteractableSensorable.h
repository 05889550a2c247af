#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

#include <vector>

namespace nightlatch {

class IInteractable;
class INPCSensor;

/// The space in which residents notice an open door, or trash. InteractableController::MakeSensorable() makes it.
class InteractableSensorable final : public Component
{
public:
    void describe(Description& d) { Component::describe(d); }

protected:
    void onStarted() override;
    void onDestroyed() override;
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    Ref<IInteractable> _interactable;
    std::vector<Ref<INPCSensor>> _sensors; // of those who are in it
};

} // namespace nightlatch
