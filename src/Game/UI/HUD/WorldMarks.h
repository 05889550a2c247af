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
class SpritesConfiguration;

/// A sign over a place to hide, while the player is in the trigger around it. At home it is always there.
class HidingSpotIndicatorHandler final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    void Show();

    Ref<SpriteRenderer> hidingSpotIndicator;
    Vec2 LocalYTarget{1.2f, 1.4f}; // between which it floats
    bool isPlayerInRange = false;
};

/// A sign on a thing that can be used, while the player is in the trigger around it. What he aims at has its prompt.
class InteractionIndicatorHandler final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    void Show();

    Inject<SpritesConfiguration> _spritesConfiguration;
    Inject<IInteractionManager> _interactionManager;
    Ref<SpriteRenderer> interactionIndicator;
    bool isPlayerInRange = false;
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
