/*
 * Adds an interactable to the scan of a resident's sensor that enters its trigger sphere, and
 * removes it when the sensor leaves or this component ends. The list _sensors holds who has been
 * told, so additions and removals stay paired.
 */
#include "Game/Controllers/Interactions/InteractableSensorable.h"

#include "Data/Utility/LayerHelper.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/World/INPCController.h"
#include "engine/physics/collider.h"

namespace nightlatch {

namespace {

INPCSensor* SensorOf(const Collider& collider)
{
    return collider.object().tag == "NPCSensor" ? collider.object().find<INPCSensor>() : nullptr;
}

} // namespace

void InteractableSensorable::onStarted()
{
    _interactable = object().findAbove<IInteractable>();
    object().layer = LayerHelper::InteractableSensorLayer;
    object().tag = "InteractableSensor";
    // A sphere that is already there keeps its own settings.
    if (!object().find<SphereCollider>()) {
        auto& sphere = object().add<SphereCollider>();
        sphere.setTrigger(true);
        sphere.setRadius(0.5f);
    }
}

void InteractableSensorable::onDestroyed()
{
    if (_interactable)
        for (const Ref<INPCSensor>& sensor : _sensors)
            if (sensor)
                sensor->RemoveFromScan(*_interactable);
    _sensors.clear();
}

void InteractableSensorable::onTriggerEntered(Collider& other)
{
    INPCSensor* const sensor = SensorOf(other);
    // A sensor already listed is not added twice, for instance when it has several colliders.
    if (!sensor || !_interactable || std::ranges::find(_sensors, sensor) != _sensors.end())
        return;
    sensor->AddToScan(*_interactable);
    _sensors.emplace_back(sensor);
}

void InteractableSensorable::onTriggerLeft(Collider& other)
{
    INPCSensor* const sensor = SensorOf(other);
    // Only a sensor that was listed is told.
    if (sensor && std::erase(_sensors, sensor) && _interactable)
        sensor->RemoveFromScan(*_interactable);
}

} // namespace nightlatch
