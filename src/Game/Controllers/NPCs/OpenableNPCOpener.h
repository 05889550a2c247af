#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace engine {
class Object;
}

namespace nightlatch {

class IInteractable;
class IOpenableController;

/// Opens a door for the people who walk into it, and closes it behind the last. It needs a trigger on its object; the
/// people have colliders that are tagged "NPCOpenable". The door itself is here or above.
class OpenableNPCOpener final : public Component
{
public:
    void LockDoors();

    void describe(Description& d);

protected:
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    IOpenableController* Openable() const;

    Ref<Object> inside, outside; // stand on either side
    bool closeAfterPlayer = false;
    int _npcInside = 0;
    bool _wasSensorable = false;
};

} // namespace nightlatch
