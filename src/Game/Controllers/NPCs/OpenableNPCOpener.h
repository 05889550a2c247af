#pragma once

#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace engine {
class Object;
}

namespace nightlatch {

/// Opens a door for the people who go through it, and closes it behind the last. It needs a trigger on its object; the
/// people have colliders that are tagged "NPCOpenable". Without a door of its own it takes the one above.
class OpenableNPCOpener final : public Component
{
public:
    void LockDoors();

    void describe(Description& d);

protected:
    void onTriggerEntered(Collider& other) override;
    void onTriggerStayed(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    IOpenableController* Openable() const;
    bool IsOnHisWay(const Collider& probe) const;

    Ref<IOpenableController> openable;
    Ref<Object> inside, outside;   // stand on either side
    bool closeAfterPlayer = false; // for graphs only
    int _npcInside = 0;
    bool _shutsIt = false; // whoever is the last
    bool _wasSensorable = false;
};

} // namespace nightlatch
