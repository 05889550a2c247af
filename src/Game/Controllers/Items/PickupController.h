#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Player/IPickupController.h"
#include "engine/core/inject.h"
#include "engine/physics/queries.h"

namespace nightlatch {

class ICarManager;
class IPlayerController;

/// The player's arms: one large thing before him, and what goes into his backpack and out of it.
class PickupController final : public ArchitectureBehaviour, public IPickupController
{
public:
    Object* PickedObject() const override { return _pickedObject.get(); }
    void PickupObject(Object& object, const Pose& offset) override;
    void PickupObject(Object& object) { PickupObject(object, {}); }
    void DropObject() override;

    void AnimatePickupTiny(Object& object, const Owner& owner, std::function<void()> onDone) override;
    void AnimateDropTiny(Object& object, Vec3 position, Quat rotation, const Owner& owner,
                         std::function<void()> onDone) override;

    bool FetchDropPositionAndRotation(Vec3& position, Quat& rotation, const Object* raySource = nullptr) const override;

    void describe(Description& d);

private:
    Vec3 FindRoomFor(Object& object, Vec3 position, Quat rotation) const;

    Inject<IPlayerController> playerController;
    InjectOptional<ICarManager> carManager;

    Ref<Object> holdParent;    // of something large
    Ref<Object> animParent;    // where small things vanish
    Ref<Object> dropRaycaster; // looks for a place to put something down
    float dropOffset = 0.02f;  // above the ground, in metres

    Ref<Object> _pickedObject;
};

} // namespace nightlatch
