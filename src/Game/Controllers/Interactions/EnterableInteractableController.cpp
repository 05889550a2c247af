/*
 * Takes the player through a door frame or window, or throws the large item he carries through it.
 * OnInteract plans the crossing from his side to the other, tries the throw, checks the skill, and
 * then hands over to GoThrough or Climb. Those two work with delayed calls: Arrive warps the
 * player, and EndCrossing gives back what was taken from him. Between BeginCrossing and
 * EndCrossing _isCrossing is set, which turns away further taps. A linked openable supplies the
 * name, the skill and the state that decides whether the collider is enabled.
 */
#include "Game/Controllers/Interactions/EnterableInteractableController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Skills/Skill.h"
#include "Data/World/Openable.h"
#include "Game/Controllers/Interactions/OpenableInteractableController.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "engine/core/runtime.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "engine/scene/motions.h"

namespace nightlatch {

namespace {

constexpr float ITEM_THROW_TIME = 0.4f, CAMERA_TRANSITION_TIME = 0.7f; // seconds
// The first is set on the transition camera as a crossing starts, the second at start-up and once
// the crossing is over.
constexpr int PRIORITY_ON = 20, PRIORITY_OFF = -1;
constexpr float eyeHeight = 1.375f; // metres above the ground

} // namespace

void EnterableInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(interactionCollider, transitionCamera, throwLargeItem, throwItemOutsideOvershoot,
                     throwItemInsideOvershoot, cameraTransitionTime, cameraHangTime, climbingEaseType,
                     outsideSpawnpoint, insideSpawnpoint, dependsOnOpenable, openable));
    d.operation<&EnterableInteractableController::DestroyMinimapBlip>();
    d.operation<&EnterableInteractableController::GetNearestSpawnpoint,
                &EnterableInteractableController::GetOppositeSpawnpoint,
                &EnterableInteractableController::CalculateItemThrowPath>();
}

void EnterableInteractableController::onStarted()
{
    InteractableController::onStarted();
    if (!interactionCollider)
        interactionCollider = object().find<Collider>();
    if (transitionCamera)
        transitionCamera->priority = PRIORITY_OFF;
    if (!dependsOnOpenable)
        return;
    // A door is adopted only if it is the single one below the parent. With two there is no
    // telling which belongs here, and openable stays unset.
    if (!openable && object().parent())
        if (const auto beside = object().parent()->allBelow<OpenableInteractableController>(); beside.size() == 1)
            openable = beside[0];
    if (!openable)
        return;
    openable->PropertyModel().observe(*this, [this](const ModelPtr<Openable>& model) {
        // Drops the subscriptions to the previous model, which would otherwise go on switching the
        // collider.
        _disposable.clear();
        if (!model)
            return;
        // The bool that comes in tells of one property only, so both are read again: a broken door
        // lets people through even when isOpened is false.
        const auto refresh = [this, state = model.get()](bool) {
            if (interactionCollider)
                interactionCollider->setEnabled(state->isOpened.get() || state->isBroken.get());
        };
        model->isOpened.observe(_disposable, refresh);
        model->isBroken.observe(_disposable, refresh);
    });
}

void EnterableInteractableController::onDestroyed()
{
    // If the object goes in the middle of a crossing, the player would otherwise stay disabled, as
    // the delayed calls belong to this object.
    EndCrossing();
    InteractableController::onDestroyed();
}

// ------------------------------------------------------------------------------------------------------ where it leads

IOpenableController* EnterableInteractableController::OpenableDependency() const
{
    // An openable that is assigned counts only while dependsOnOpenable is set; DoorModel and
    // OpeningSkill keep to the same rule.
    return dependsOnOpenable ? openable.get() : nullptr;
}

ModelPtr<Openable> EnterableInteractableController::DoorModel() const
{
    return dependsOnOpenable && openable ? openable->Model() : nullptr;
}

ModelPtr<Model> EnterableInteractableController::GetDataModel() const
{
    return DoorModel();
}

ModelPtr<SkillTemplate> EnterableInteractableController::OpeningSkill() const
{
    return dependsOnOpenable && openable ? openable->OpeningSkill() : nullptr;
}

std::string EnterableInteractableController::DoorName() const
{
    const ModelPtr<Openable> door = DoorModel();
    return door ? door->name.get() : "";
}

// Sides are told apart by the angle to the object's forward, where less than 90 degrees is ahead.
// With the inside point at 10 degrees and the outside one at 170, inside is ahead; a player at 120
// is behind, so he gets the outside point. Neither spawn point may be null.
Object& EnterableInteractableController::GetNearestSpawnpoint(Vec3 position) const
{
    const Vec3 forward = object().forward(), here = object().position();
    const auto angleTo = [&](Vec3 place) { return angleBetween(forward, place - here); };
    const bool isInsideAhead = angleTo(insideSpawnpoint->position()) < angleTo(outsideSpawnpoint->position());
    return (angleTo(position) < 90) == isInsideAhead ? *insideSpawnpoint : *outsideSpawnpoint;
}

// An object that is neither of the two spawn points comes back unchanged.
Object& EnterableInteractableController::GetOppositeSpawnpoint(Object& spawnpoint) const
{
    return outsideSpawnpoint == &spawnpoint  ? *insideSpawnpoint
           : insideSpawnpoint == &spawnpoint ? *outsideSpawnpoint
                                             : spawnpoint;
}

EnterableInteractableController::Crossing EnterableInteractableController::Plan() const
{
    Object& start = GetNearestSpawnpoint(firstPersonController->object().position());
    Object& target = GetOppositeSpawnpoint(start);
    Vec3 direction = target.position() - start.position();
    // Height is left out so that the player arrives looking level, even if the two points lie on
    // different floors.
    direction.y = 0;
    const float distance = length(direction);
    // With one point straight above the other there is no direction to divide out. It becomes
    // zero, and the target's own rotation is used instead.
    direction = distance > 1e-5f ? direction / distance : Vec3();
    return {&start, &target, direction, distance > 1e-5f ? Quat::look(direction) : target.rotation()};
}

// The overshoot depends on the side where the item lands. By default, going outside along +x to a
// target at x = 3, it lands at 3.4; going inside, at 3.2.
Vec3 EnterableInteractableController::CalculateItemThrowPath(const Object& target, Vec3 direction) const
{
    return target.position() +
           direction * (outsideSpawnpoint == &target ? throwItemOutsideOvershoot : throwItemInsideOvershoot);
}

// ------------------------------------------------------------------------------------------------------------ prompt

bool EnterableInteractableController::CanThrow() const
{
    const Ref<IItemController> item = itemManager ? itemManager->CurrentlyInUse().get() : Ref<IItemController>();
    return throwLargeItem && item && item->Model() && item->Model()->type.get() == ItemType::PickableLarge;
}

InteractionInfo EnterableInteractableController::GetInteractionInfo()
{
    const ModelPtr<Openable> door = DoorModel();
    const ModelPtr<SkillTemplate> skill = OpeningSkill();
    // Without a skill the way is free, and the prompt depends only on whether there is something
    // to throw.
    if (!skill) {
        InteractionInfo info = CanThrow()
                                   ? InteractionInfo::Enabled(InteractionIcon::ThrowItem, InteractionName::TapToThrow)
                                   : InteractionInfo::Enabled(InteractionIcon::Enter, InteractionName::TapToGoThrough);
        return door ? info.WithCaption(door->displayName) : info;
    }
    InteractionInfo info = InteractionInfo::Enabled(InteractionIcon::None, InteractionName::TapToBuyEnergy);
    if (skill->Category() == SkillCategory::Agility) {
        const bool isTired = _energyManager && !_energyManager->HasEnoughEnergy(*skill);
        // A tired player can still tap if he has something to throw, because OnInteract tries the
        // throw before it asks for energy. Otherwise the refused tap runs MeetsRequirements for
        // its warning.
        info = InteractionInfo::Enabled(InteractionIcon::Climb, InteractionName::TapToClimb)
                   .WithEnabled(!isTired || CanThrow())
                   .OnRefused(*this, [this, skill] { MeetsRequirements(*skill); });
    }
    const ModelPtr<Player> player = savegameManager->Player();
    // A skill that names no item counts as met.
    const auto has = [&](const ModelPtr<Item>& item) { return !item || player->HasItem(*item); };
    return info.WithCaption(door->displayName)
        .WithSkillRequirement({.skill = door->openingSkill,
                               .skillRequirementMet = player->HasSkill(*skill),
                               .usableItemRequirementMet = has(skill->UsableItem()),
                               .requiredItemRequirementMet = has(skill->RequiredItem())});
}

// --------------------------------------------------------------------------------------------------------------- use

void EnterableInteractableController::OnInteract()
{
    // Plan dereferences all three, so they are checked before it is called.
    if (_isCrossing || !firstPersonController || !outsideSpawnpoint || !insideSpawnpoint)
        return;
    const Crossing crossing = Plan();
    // If the item cannot be dropped, ThrowItem returns false and the tap goes on as an ordinary
    // crossing.
    if (CanThrow() && ThrowItem(crossing))
        return;
    const ModelPtr<SkillTemplate> skill = OpeningSkill();
    if (skill && !MeetsRequirements(*skill))
        return;
    // Without a camera the warp is immediate. Nothing has been locked or hidden, so there is
    // nothing for EndCrossing to undo.
    if (!transitionCamera)
        return firstPersonController->WarpTo(crossing.target->position(), crossing.rotation);

    BeginCrossing();
    if (firstPersonHandsController) {
        firstPersonHandsController->HideCompletely();
        _hasHiddenHands = true;
    }
    // Saved before anything moves the camera, since EndCrossing puts it back to this pose.
    _cameraPose = transitionCamera->object().localPose();
    transitionCamera->lookAt = crossing.target;
    transitionCamera->priority = PRIORITY_ON;
    DestroyBlip();
    if (skill && skill->Category() == SkillCategory::Agility)
        Climb(crossing);
    else
        GoThrough(crossing);
}

// Checks skill, item and energy in that order and warns only of the first that is lacking. Energy
// matters for agility skills alone, and only where there is an energy manager.
bool EnterableInteractableController::MeetsRequirements(const SkillTemplate& skill)
{
    const auto warn = [this](const char* text) {
        _toastsManager->Warning(LocalizedThing(text));
        return false;
    };
    const ModelPtr<Player> player = savegameManager->Player();
    if (!player->HasSkill(skill))
        return warn("Toasts.no_required_skill");
    if (const ModelPtr<Item> required = skill.RequiredItem(); required && !player->HasItem(*required))
        return warn("Toasts.no_required_item");
    if (skill.Category() != SkillCategory::Agility || !_energyManager || _energyManager->HasEnoughEnergy(skill))
        return true;

    warn("Toasts.no_agility_energy");
    if (!_outOfEnergyManager)
        return false;
    _outOfEnergyManager->HighlightDrinkButton();
    // Offers are left to the callback of Hide, and only when no energy drink is found or there is
    // no manager to ask.
    if (!_openableManager || !_openableManager->HasUsable(ToolType::AgilityEnergyDrink))
        _outOfEnergyManager->Hide(*this, [this] {
            if (_offerManager && _config)
                _offerManager->ShowOffers(_config->Get<std::string>(ConfigKeys::OOEAgility), true);
        });
    return false;
}

// Relies on CanThrow having found an item in use with a model. Returns false, with nothing changed
// here, if Drop fails.
bool EnterableInteractableController::ThrowItem(const Crossing& crossing)
{
    IItemController& item = *itemManager->CurrentlyInUse().get();
    // Taken before Drop, so that the signal below does not depend on what the item holds
    // afterwards.
    const ModelPtr<Item> model = item.Model();
    if (!item.Drop())
        return false;
    if (firstPersonHandsController)
        firstPersonHandsController->Show();
    Object& thrown = item.object();
    const Vec3 landing = CalculateItemThrowPath(*crossing.target, crossing.direction);
    // Its own way down, so that it flies in an arc.
    tween(item.object(), toWorld(thrown, &Vec3::x, landing.x), ITEM_THROW_TIME);
    tween(item.object(), toWorld(thrown, &Vec3::z, landing.z), ITEM_THROW_TIME);
    // InQuad starts slowly: after 0.2 of the 0.4 seconds the item has covered 0.5 * 0.5, a quarter
    // of its way down.
    tween(item.object(), toWorld(thrown, &Vec3::y, landing.y), ITEM_THROW_TIME, {.ease = Ease::InQuad});
    tween(item.object(), toRotation(thrown, crossing.rotation), ITEM_THROW_TIME);
    tween(item.object(), toLocalScale(thrown, Vec3::one), ITEM_THROW_TIME);

    signalBus->Fire(InteractionSignal(item.InteractableId(), InteractionType::Item, model,
                                      ItemInteractionContext(ItemInteractionType::ThrowThrough, DoorModel())));
    // Holds the player still while the item flies. No camera pose is saved and no hands are
    // hidden, so EndCrossing only has to enable and unlock him.
    BeginCrossing();
    the<Frame>().after(ITEM_THROW_TIME, *this, [this] { EndCrossing(); });
    SendAnalytics(EnviroInteractionEvent::ThrowItem, DoorName());
    return true;
}

// With the default 0.7 seconds the player is warped at 0.7 and released at 1.4. The crossing is
// captured by value because the caller's local is gone by then.
void EnterableInteractableController::GoThrough(const Crossing& crossing)
{
    the<Frame>().after(cameraTransitionTime, *this, [this, crossing] { Arrive(crossing); });
    the<Frame>().after(2 * cameraTransitionTime, *this, [this] { EndCrossing(); });
    const bool goesIn = insideSpawnpoint == crossing.target;
    SendInteractionSignal(
        EnterableInteractionContext(goesIn ? EnterableInteractionType::Enter : EnterableInteractionType::Exit));
    SendAnalytics(EnviroInteractionEvent::GoThrough, DoorName());
}

void EnterableInteractableController::Climb(const Crossing& crossing)
{
    // He looks back at where he came from, hangs in the window for a moment, and lets himself down.
    Object& eye = transitionCamera->object();
    const auto levelTo = [&eye](const Object& place) { // or the view would roll on its way round
        const Vec3 way = place.position() - eye.position();
        return Quat::look({way.x, 0, way.z});
    };
    // The view is turned by hand from here on, so the target that OnInteract set is taken away
    // first.
    transitionCamera->lookAt = nullptr;
    eye.setRotation(levelTo(*crossing.target));
    tween(*this, toRotation(eye, levelTo(*crossing.start)), cameraTransitionTime, {.ease = climbingEaseType});
    // By default the turn lasts until 0.7 seconds and hang is 1.0, both delay and duration of the
    // move, which thus runs from 1.0 to 2.0. Arrive comes at 1.5 and EndCrossing at 2.2.
    const float hang = cameraTransitionTime + cameraHangTime;
    tween(*this, toPosition(eye, crossing.target->position() + Vec3::up * eyeHeight), hang, {.delay = hang});
    the<Frame>().after(2 * cameraTransitionTime + 0.1f, *this, [this, crossing] {
        Arrive(crossing);
        UnlockInteractor();
        // Until then _isCrossing still turns away another tap here.
        the<Frame>().after(CAMERA_TRANSITION_TIME, *this, [this] { EndCrossing(); });
    });
    SendInteractionSignal(EnterableInteractionContext(EnterableInteractionType::Climb));
    SendAnalytics(EnviroInteractionEvent::Climb, DoorName());
}

// Each call needs its EndCrossing, which answers PushDisable with PushEnable. The caller makes
// sure that firstPersonController is there.
void EnterableInteractableController::BeginCrossing()
{
    _isCrossing = true;
    LockInteractor();
    firstPersonController->PushDisable();
}

// Runs after a delay, so the references are checked again. The camera's priority drops even if the
// player or the target is gone.
void EnterableInteractableController::Arrive(const Crossing& crossing)
{
    if (transitionCamera)
        transitionCamera->priority = PRIORITY_OFF;
    if (firstPersonController && crossing.target)
        firstPersonController->WarpTo(crossing.target->position(), crossing.rotation);
}

void EnterableInteractableController::EndCrossing()
{
    // Both a delayed call and onDestroyed may come here; the exchange lets only the first one undo
    // the crossing, so PushEnable is not called twice.
    if (!std::exchange(_isCrossing, false))
        return;
    // Arrive has usually done this already, but not if the object is destroyed halfway.
    if (transitionCamera && transitionCamera->priority == PRIORITY_ON)
        transitionCamera->priority = PRIORITY_OFF;
    // The pose is there only if this crossing used the camera; after a throw the camera is left as
    // it is.
    if (transitionCamera && _cameraPose) {
        killTweens(transitionCamera->object());
        transitionCamera->object().setLocalPose(*_cameraPose);
        transitionCamera->lookAt = nullptr;
    }
    _cameraPose.reset();
    if (firstPersonController)
        firstPersonController->PushEnable();
    // Hands are shown again only if this crossing hid them.
    if (std::exchange(_hasHiddenHands, false) && firstPersonHandsController)
        firstPersonHandsController->ShowCompletely();
    UnlockInteractor();
}

} // namespace nightlatch
