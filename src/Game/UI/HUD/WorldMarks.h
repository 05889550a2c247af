#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"

namespace engine {
class SpriteRenderer;
}

namespace nightlatch {

class IHouseController;
class IInteractionManager;
class IPlayerInteractorController;
class SpritesConfiguration;

/// A sign in the world for a player who is in the trigger around it.
class NearbySign : public ArchitectureBehaviour
{
protected:
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;
    virtual void Show() = 0;

    bool isPlayerInRange = false;
};

/// Over a place to hide, until he aims at it. At home it is always there.
class HidingSpotIndicatorHandler final : public NearbySign
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void Show() override;

private:
    InjectOptional<IInteractionManager> _interactionManager;
    Ref<SpriteRenderer> hidingSpotIndicator;
    Vec2 LocalYTarget{1.2f, 1.4f}; // between which it floats
    bool useZ = false;             // where the spot lies on its back
};

/// On a thing that can be used. While he aims at one its prompt says more.
class InteractionIndicatorHandler final : public NearbySign
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void Show() override;

private:
    Inject<SpritesConfiguration> _spritesConfiguration;
    Inject<IInteractionManager> _interactionManager;
    InjectOptional<IPlayerInteractorController> _playerInteractor;
    Ref<SpriteRenderer> interactionIndicator;
};

/// The number of the house that it belongs to, on a plate.
class HousePlateNumberController final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    InjectOptional<IHouseController> _houseController;
    Ref<SpriteRenderer> plateText; // one digit; the others are copies of it
};

} // namespace nightlatch
