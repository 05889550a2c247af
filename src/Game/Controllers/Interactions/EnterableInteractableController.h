#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "engine/tween/ease.h"

#include <optional>

namespace engine {
class Collider;
class VirtualCamera;
} // namespace engine

namespace nightlatch {

class IConfigProvider;
class IEnergyManager;
class IFirstPersonHandsController;
class IItemManager;
class IOpenableManager;
class IOutOfEnergyManager;
class IPlayerController;
class IShopOfferManager;
class IToastsManager;
class OpenableInteractableController;
class SkillTemplate;

/// A way into a house and out again: a door frame, or a window to climb through. A tap takes the player from the spawn
/// point on his side to the one on the other. What he carries may be thrown through first.
class EnterableInteractableController final : public InteractableController, public IEnterableController
{
public:
    Object& object() const override { return Component::object(); }

    Object* OutsideSpawnpoint() const override { return outsideSpawnpoint.get(); }
    Object* InsideSpawnpoint() const override { return insideSpawnpoint.get(); }
    IOpenableController* OpenableDependency() const override;
    /// On the side of that place.
    Object& GetNearestSpawnpoint(Vec3 position) const;
    Object& GetOppositeSpawnpoint(Object& spawnpoint) const;

    void DestroyMinimapBlip() { DestroyBlip(); }

    InteractionType GetInteractionType() const override { return InteractionType::Enterable; }
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;

private:
    struct Crossing
    {
        Ref<Object> start, target;
        Vec3 direction; // on the ground
        Quat rotation;
    };
    ModelPtr<Openable> DoorModel() const; // or none
    ModelPtr<SkillTemplate> OpeningSkill() const;
    std::string DoorName() const;
    Crossing Plan() const;
    Vec3 CalculateItemThrowPath(const Object& target, Vec3 direction) const;
    bool CanThrow() const;
    bool ThrowItem(const Crossing& crossing);
    bool MeetsRequirements(const SkillTemplate& skill);
    void GoThrough(const Crossing& crossing);
    void Climb(const Crossing& crossing);
    void BeginCrossing();
    void Arrive(const Crossing& crossing);
    void EndCrossing();

    Inject<IToastsManager> _toastsManager;
    InjectOptional<IEnergyManager> _energyManager;
    InjectOptional<IShopOfferManager> _offerManager;
    InjectOptional<IConfigProvider> _config;
    InjectOptional<IOutOfEnergyManager> _outOfEnergyManager;
    InjectOptional<IOpenableManager> _openableManager;
    InjectOptional<IItemManager> itemManager;
    InjectOptional<IPlayerController> firstPersonController;
    InjectOptional<IFirstPersonHandsController> firstPersonHandsController;

    Ref<Collider> interactionCollider;   // or the one on the object
    Ref<VirtualCamera> transitionCamera; // none: he is there at once
    bool throwLargeItem = false;
    float throwItemOutsideOvershoot = 0.4f, throwItemInsideOvershoot = 0.2f; // metres beyond the spawn point
    float cameraTransitionTime = 0.7f;                                       // seconds, for each half of the way
    float cameraHangTime = 0.3f;                                             // more of it in a window
    Ease climbingEaseType = Ease::InQuad;
    Ref<Object> outsideSpawnpoint, insideSpawnpoint;
    bool dependsOnOpenable = false;
    Ref<OpenableInteractableController> openable; // or the only one beside it

    Subscriptions _disposable{*this}; // to the openable's present model
    bool _isCrossing = false, _hasHiddenHands = false;
    std::optional<Pose> _cameraPose; // as authored, while somebody goes through
};

} // namespace nightlatch
