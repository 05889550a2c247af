#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Interactions/InteractionEnums.h"
#include "engine/core/inject.h"
#include "engine/ui/sprite.h"

namespace engine {
class Image;
class Text;
class TouchButton;
} // namespace engine

namespace nightlatch {

class EnergyInfoHandler;
class HUDButtonBase;
class ICarManager;
class IInput;
class IInteractionManager;
class IItemManager;
class KeyHint;
class RequirementsInfoHandler;
class ValueInfoHandler;
struct InteractionInfo;
struct SkillRequirement;

/// Shows the controls that the player can use now, on foot or in the car, and what is on; and around the middle of the
/// screen what he aims at, what he can do with it, and what that takes.
class TouchInputUIController final : public ArchitectureBehaviour
{
public:
    void UpdateInteractionView(const InteractionInfo& info);

    // None where the tables have none. In the small ones the icon None stands for all others, and the last of several
    // counts.
    Sprite GetInteractionSprite(InteractionIcon icon) const;
    Sprite GetInteractionSmallSprite(InteractionIcon icon) const;
    Sprite GetInteractionRequirementSprite(InteractionIcon icon) const;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void OnPlayerStateChanged();
    void OnHandsChanged();
    void ShowSkillRequirement(const SkillRequirement* requirement, InteractionIcon icon);

    Inject<ICarManager> carManager;
    Inject<IItemManager> itemManager;
    Inject<IInteractionManager> interactionManager;
    Inject<IInput> input;

    Ref<Object> hudFoot, hudCar;
    Ref<HUDButtonBase> footButtonFlashlight, footButtonCrouch, footButtonSprint, footButtonDrop;
    Ref<HUDButtonBase> carButtonLights, carButtonHandbrake;
    Ref<Object> footQuickslotContainer, movementJoystick;
    Ref<Object> hideToolHint; // its key

    Ref<HUDButtonBase> interactionMainbuttonParent;
    Ref<Object> interactionRaycastDot, interactionRaycastSign; // while he aims at nothing, and around the icon
    Ref<Image> interactionRaycastIcon, interactionSmallIcon;
    Ref<Object> interactionCard; // around all of the following
    Ref<Text> interactionRaycastText, interactionTapInfoText;
    Ref<Object> interactionTapInfo, interactionTapBGSpendResource;
    Ref<KeyHint> interactionKey;

    Ref<RequirementsInfoHandler> requirementsInfoHandler;
    Ref<ValueInfoHandler> valueInfoHandler;
    Ref<EnergyInfoHandler> energyInfoHandler;
    Ref<Object> premiumEstateHUDView;
    Ref<Object> skillRequiremenetTop, skillRequiremenetMetTop;
    Ref<Image> skillRequiremenetIcon, skillRequiremenetMetTopIcon;
    Ref<Text> skillRequiremenetTopText, skillRequiremenetMetTopText;

    struct InteractionIconSprite
    {
        InteractionIcon icon = InteractionIcon::None;
        Sprite sprite;
        void describe(Description& d);
    };
    using Icons = std::vector<InteractionIconSprite>;
    static Sprite LastOf(const Icons& icons, InteractionIcon icon);
    Icons interactionIcons, interactionSmallIcons, interactionRequirementIcons;
};

} // namespace nightlatch
