#pragma once

#include "Data/Interactions/InteractionInfo.h"
#include "Data/Utility/StringName.h"
#include "Database/ModelPtr.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class ISelectionProvider;
class Model;

/// Something in the scene that the player can use. What else a kind of them can do is an interface of its own, found on
/// the same object: interactable.object().find<IOpenableController>().
class IInteractable
{
public:
    virtual ~IInteractable() = default;

    virtual Object& object() const = 0;
    virtual bool IsEnabled() const = 0;
    virtual const StringName& Id() const = 0;
    virtual InteractionType GetInteractionType() const = 0;
    virtual ModelPtr<Model> GetDataModel() const = 0;          // or none
    virtual ISelectionProvider* SelectionProvider() const = 0; // or none

    /// The prompt at this moment.
    virtual InteractionInfo GetInteractionInfo() = 0;
    virtual void OnInteract() = 0;

    // Whether the people of the city can notice it, as an open door or trash. They look at its centre.
    virtual bool IsSensorable() const = 0;
    virtual void MakeSensorable() = 0;
    virtual void ClearSensorable() = 0;
    virtual Vec3 GetRaycastCenter() const = 0;
};

} // namespace nightlatch
