/*
 * Runs a door or another thing that opens, from its model through lock and prompt to its motion.
 * onStarted() or Rebind() sets an Openable, and Refresh() brings colliders, pose and visual in
 * line with it. A tap goes through OnInteract() to Break(), Unlock() or a motion, which starts in
 * Move() and ends in OnActionComplete(), where isOpened is written. _isDuringInteraction marks a
 * motion by the player, which others can't turn round, and whichever step ends that motion has to
 * release the interactor lock.
 */
#include "Game/Controllers/Interactions/OpenableInteractableController.h"

#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Intel/Intel.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Skills/Skill.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/Variables/Saved.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Database/DB.h"
#include "Game/Controllers/Interactions/OpenableVisualElementController.h"
#include "Game/Controllers/Scene/CompositeCollider.h"
#include "Game/Controllers/Scene/SimplePrefabSpawner.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "Game/Map/ItemSpawnpoint.h"
#include "Utils/Logger.h"
#include "engine/core/runtime.h"
#include "engine/scene/motions.h"

namespace nightlatch {

namespace {

constexpr float breakDelay = 0.25f; // until the crowbar has done its work

InteractionIcon IconOf(SkillCategory category)
{
    switch (category) {
    case SkillCategory::Burglary:
        return InteractionIcon::Lockpick;
    case SkillCategory::Hacking:
        return InteractionIcon::Hack;
    case SkillCategory::Agility:
        return InteractionIcon::Climb;
    case SkillCategory::SafeCracking:
        return InteractionIcon::SafeCrack;
    default:
        return InteractionIcon::Close;
    }
}

SkillCategory CategoryOf(const ModelPtr<SkillTemplate>& skill)
{
    return skill ? skill->Category() : SkillCategory::NONE;
}

} // namespace

void OpenableInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(compositeCollider, visualElementSpawner, openableReference, modiffableByIntel, intelReference,
                     openableIntelReference, playerBlocker, openPosition, closedPosition, openRotation, closedRotation,
                     timeToOpen, translate));
    d.authored(NAMED(onBeginOpen, onOpen, onBeginClose, onClose, onBreak));
    d.computed<&OpenableInteractableController::Model, &OpenableInteractableController::PropertyModel>();
    d.computed<&OpenableInteractableController::IsOpen>();
    d.computed<&OpenableInteractableController::IsDuringAnimation>();
    d.computed<&OpenableInteractableController::IsDuringInteraction, &OpenableInteractableController::ModelPrototype,
               &OpenableInteractableController::OpeningSkill>();
    d.operation<&OpenableInteractableController::OpenDoors>();
    d.operation<&OpenableInteractableController::CloseDoors>();
    d.operation<&OpenableInteractableController::SwitchDoorStateOpenClosed>();
    d.operation<&OpenableInteractableController::Rebind, &OpenableInteractableController::OnInteractionQuickOpen>();
}

// ------------------------------------------------------------------------------------------------------------- model

ModelPtr<Openable> OpenableInteractableController::ModelPrototype() const
{
    // Asked anew on each call, so the answer changes when the intel becomes active; a model
    // already set stays until Rebind().
    if (modiffableByIntel && intelManager)
        if (const ModelPtr<Intel> intel = intelReference.Model(); intel && intelManager->IsActive(*intel))
            return openableIntelReference.Model();
    return openableReference.Model();
}

ModelPtr<SkillTemplate> OpenableInteractableController::OpeningSkill() const
{
    const ModelPtr<Openable> model = Model();
    return model ? model->openingSkill.Model() : nullptr;
}

ModelPtr<Model> OpenableInteractableController::GetDataModel() const
{
    return Model();
}

bool OpenableInteractableController::IsOpen() const
{
    const ModelPtr<Openable> model = Model();
    return model && model->isOpened.get();
}

void OpenableInteractableController::onCreated()
{
    InteractableController::onCreated();
    if (!visualElementSpawner)
        visualElementSpawner = object().findBelow<SimplePrefabSpawner>();
}

void OpenableInteractableController::onStarted()
{
    // A model set by Rebind() before the start is kept.
    if (!Model()) {
        if (const ModelPtr<Openable> prototype = ModelPrototype())
            _propertyModel.set(ModelOf(*prototype));
        else {
            Logger::Log(Channel::Architecture, Priority::Warning,
                        "No openable reference assigned for '{0}', using new()...", {object().name});
            _propertyModel.set(nightlatch::Model::Create<Openable>());
            Model()->Reset();
        }
    }
    // Registers only now, so that whoever asks on registration finds a model.
    InteractableController::onStarted();
    Refresh();
    if (IsOpen() && !Model()->opened)
        MakeSensorable(); // he left it open when he was here before
}

/// As it was left, if it has been here before in this visit.
ModelPtr<Openable> OpenableInteractableController::ModelOf(Openable& kind)
{
    // Worked out once and kept, so that a later Rebind() looks up the same place.
    if (!_place)
        _place = SpawnpointHash(object());
    if (openableManager)
        return openableManager->GetOpenable(*_place, kind);
    // With no manager to remember it, each call starts afresh from a reset model.
    const ModelPtr<Openable> model = ModelExtensions::Detached(kind);
    model->Reset();
    return model;
}

void OpenableInteractableController::onDestroyed()
{
    InteractableController::onDestroyed();
    // The model stays open for the next visit only if the player was the last to open it or it was
    // found open; one that a resident opened is closed again.
    if (Model() && !_isLeftOpen)
        Model()->isOpened.set(false);
}

void OpenableInteractableController::Rebind(Openable& openable, bool instantiate)
{
    // A motion that belongs to the old one must not open the new one.
    _positionTween.kill();
    _rotationTween.kill();
    // Killed motions don't reach OnActionComplete(), so the flags are put back by hand here, and
    // the lock is released at the end.
    _isDuringAnimation = _isDuringInteraction = false;
    // Dropped before Reset(), which could otherwise reach the old observers when the same model is
    // bound again.
    _disposable.clear();

    // With instantiate, the openable is a kind for which ModelOf() finds the model of this place;
    // without it, the very object passed in is reset and used.
    if (!instantiate)
        openable.Reset();
    _propertyModel.set(instantiate ? ModelOf(openable) : &openable);
    Refresh();
    UnlockInteractor();
}

void OpenableInteractableController::Refresh()
{
    _disposable.clear();
    // An assigned collider wins, then one on this object; failing both, one is added, so there is
    // one from here on.
    if (!compositeCollider)
        compositeCollider = object().find<CompositeCollider>();
    if (!compositeCollider)
        compositeCollider = &object().add<CompositeCollider>();

    const ModelPtr<Openable> model = Model();
    model->isDisabled.observe(_disposable, [this](bool isDisabled) {
        if (compositeCollider)
            compositeCollider->setEnabled(!isDisabled);
    });
    // Once broken, it leaves the layer on which the player can aim at it.
    model->isBroken.observe(_disposable, [this](bool isBroken) {
        SetLayer(isBroken ? LayerHelper::InteractablesNPCOnlyLayer : LayerHelper::InteractablesLayer);
    });
    // Closing the door later doesn't bring the blocker back.
    if (playerBlocker && model->isOpened.get())
        playerBlocker->setActive(false);
    _isLeftOpen = model->isOpened.get();
    // A broken one hangs open even if isOpened was never set, for instance when the object ended
    // during the delay in Break().
    PutPose(model->isOpened.get() || model->isBroken.get());
    ShowVisualElement();
    if (model->isBroken.get())
        onBreak.invoke();
}

void OpenableInteractableController::ShowVisualElement()
{
    const AssetReference& visual = Model()->visualPrefab;
    if (!visualElementSpawner)
        return;
    // Four cases: no prefab clears the spawner; the same prefab with a controller is only bound
    // again; a missing or different one is spawned; the same one without a controller has nothing
    // to bind and is left alone.
    if (!visual.isSet()) {
        visualElementSpawner->Clear();
        _visualElementController = nullptr;
    } else if (_visualElementController && visualElementSpawner->Prefab() == visual)
        _visualElementController->Bind(Model());
    else if (!visualElementSpawner->Instance() || visualElementSpawner->Prefab() != visual) {
        _visualElementController = nullptr;
        visualElementSpawner->Rebind(visual, false);
        visualElementSpawner->ScheduleSpawn(*this, [this](Object& element) {
            // This runs once the element is there and reads Model() then, so a Rebind() in between
            // still ends with the current one.
            _visualElementController = element.find<OpenableVisualElementController>();
            if (_visualElementController)
                _visualElementController->Bind(Model());
        });
    }
}

void OpenableInteractableController::SetLayer(int layer)
{
    if (!compositeCollider)
        return;
    compositeCollider->object().layer = layer;
    for (const Ref<Collider>& collider : compositeCollider->colliders)
        if (collider)
            collider->object().layer = layer;
}

// ------------------------------------------------------------------------------------------------------------ prompt

InteractionInfo OpenableInteractableController::GetInteractionInfo()
{
    const ModelPtr<Openable> model = Model();
    if (_isDuringAnimation || !model || model->isBroken.get() || model->isDisabled.get())
        return {};
    InteractionInfo info = Prompt();
    info.WithCaption(model->displayName);
    if (const ModelPtr<SkillTemplate> skill = OpeningSkill()) {
        const ModelPtr<Player> player = savegameManager->Player();
        const ModelPtr<Item> usable = skill->UsableItem(), required = skill->RequiredItem();
        // A requirement that the skill doesn't name counts as met; a usable that it names counts
        // as missing when there is no manager.
        info.WithSkillRequirement(
            {.skill = model->openingSkill,
             .skillRequirementMet = player->HasSkill(*skill),
             .usableItemRequirementMet =
                 !usable || (openableManager && openableManager->HasUsable(usable->toolType.get())),
             .requiredItemRequirementMet = !required || player->HasItem(*required)});
    }
    return info;
}

InteractionInfo OpenableInteractableController::Prompt()
{
    const InteractionIcon skillIcon = IconOf(CategoryOf(OpeningSkill()));
    // Asked first, as in OnInteract(): a locked door that can be broken offers that to a player
    // with a crowbar in hand, not the lock.
    if (CanBreak())
        return InteractionInfo::Enabled(InteractionIcon::BreakOpenable, InteractionName::TapToBreak);
    if (IsOpen())
        return InteractionInfo::Enabled(skillIcon, InteractionName::TapToClose);
    if (Model()->isLocked.get())
        return PromptOfLock();
    return InteractionInfo::Enabled(skillIcon, InteractionName::TapToOpen);
}

InteractionInfo OpenableInteractableController::PromptOfLock()
{
    const ModelPtr<SkillTemplate> skill = OpeningSkill();
    // With no skill the category is NONE and goes to the default, so the other cases may use skill
    // unchecked.
    switch (CategoryOf(skill)) {
    case SkillCategory::SafeCracking: {
        const bool isTired = energyManager && !energyManager->HasEnoughEnergy(*skill);
        return isTired ? InteractionInfo::Enabled(InteractionIcon::None, InteractionName::TapToBuyEnergy)
                       : InteractionInfo::Enabled(InteractionIcon::SafeCrack, InteractionName::TapToSafecrack);
    }
    case SkillCategory::Hacking: {
        const ModelPtr<Item> required = skill->RequiredItem();
        const bool hasLaptop = (required && savegameManager->Player()->HasItem(*required)) ||
                               (itemManager && itemManager->CurrentlyInUseTool().get() == ToolType::HackingLaptop);
        // Until that flag is saved, the prompt stays enabled even with no laptop.
        if (!hasLaptop && Saved().HasFinishedTutorial4Part2Part.get())
            return InteractionInfo::Disabled(InteractionIcon::Hack, InteractionName::TapToHack);
        InteractionInfo info = InteractionInfo::Enabled(InteractionIcon::Hack, InteractionName::TapToHack);
        OfferQuickOpen(info);
        return info;
    }
    case SkillCategory::Burglary: {
        InteractionInfo info = InteractionInfo::Enabled(InteractionIcon::Lockpick, InteractionName::TapToLockpick);
        OfferQuickOpen(info);
        return info;
    }
    default:
        return InteractionInfo::Disabled(InteractionIcon::Locked, InteractionName::ItLockedd);
    }
}

void OpenableInteractableController::OfferQuickOpen(InteractionInfo& info)
{
    // Called only for hacking and burglary, so there is a skill. Building the prompt thus brings
    // up the popup too, and OnHideInfo() takes it away with the prompt.
    const ModelPtr<SkillTemplate> skill = OpeningSkill();
    if (!outOfEnergyManager || !savegameManager->Player()->HasSkill(*skill))
        return;
    // The price: with a startLevel of 3, the popup gets 3 twice, and a choice asks
    // DestroyUsablde() for 3.
    const int count = skill->startLevel;
    outOfEnergyManager->ShowPopup(skill->Category(), count, count, *this,
                                  [this, count](ToolType usable) { OnInteractionQuickOpen(usable, count); });
    info.OnHideInfo(*this, [this] {
        if (outOfEnergyManager)
            outOfEnergyManager->Hide();
    });
}

// --------------------------------------------------------------------------------------------------------------- use

bool OpenableInteractableController::CanBreak() const
{
    // Needs a model once the crowbar is in hand; the callers check for one first.
    return itemManager && itemManager->CurrentlyInUseTool().get() == ToolType::CowBar && !IsOpen() &&
           Model()->allowBreak.get();
}

void OpenableInteractableController::OnInteract()
{
    const ModelPtr<Openable> model = Model();
    if (_isDuringAnimation || !model || model->isBroken.get())
        return;
    if (CanBreak())
        Break();
    else if (model->isLocked.get())
        Unlock();
    else {
        // The checks above rule out the early returns in Move(), so a motion starts and
        // OnActionComplete() unlocks again; without one the player would stay locked.
        LockInteractor();
        SwitchDoorStateOpenClosed(true, true);
        DestroyBlip();
    }
}

void OpenableInteractableController::Break()
{
    const ModelPtr<Openable> prototype = ModelPrototype();
    // Set before the delay, so that OnInteract() turns down a second tap while the crowbar works.
    Model()->isBroken.set(true);
    SendInteractionSignal(OpenableInteractionContext(OpenableInteractionType::Break, prototype));
    onBreak.invoke();
    LockInteractor();
    // If a resident starts to open it within these 0.25 s, no motion starts for the player, and
    // OnActionComplete() would not release his lock.
    the<Frame>().after(breakDelay, *this, [this] {
        OpenDoors(true);
        if (!_isDuringInteraction) // somebody else has opened it meanwhile
            UnlockInteractor();
    });
    MakeSensorable();
    SendAnalytics(EnviroInteractionEvent::BreakOpenable, prototype ? prototype->name.get() : "");
}

// Checks skill, required item, laptop and energy in turn and stops at the first that fails. If all
// are met, it announces Unlock on the bus and does not write isLocked itself. A lock without a
// skill does nothing here.
void OpenableInteractableController::Unlock()
{
    const ModelPtr<SkillTemplate> skill = OpeningSkill();
    if (!skill)
        return;
    const ModelPtr<Player> player = savegameManager->Player();
    if (!player->HasSkill(*skill))
        return RefuseWithoutSkill();

    const auto warn = [this](const char* text) { toastsManager->Warning(LocalizedThing(text)); };
    const auto playNoUsable = [this] {
        if (audioManager)
            audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->NoUsableSFX.Model());
    };
    if (const ModelPtr<Item> required = skill->RequiredItem(); required && !player->HasItem(*required)) {
        warn("Toasts.no_required_item");
        return playNoUsable();
    }
    // Owning the laptop is not enough, it must be in the hand; this tap only takes it out.
    if (skill->Category() == SkillCategory::Hacking && itemManager && inventoryManager &&
        itemManager->CurrentlyInUseTool().get() != ToolType::HackingLaptop) {
        if (!inventoryManager->SelectTool(ToolType::HackingLaptop)) // else the next tap goes on
            toastsManager->Warning(LocalizedThing(InteractionName::DropItemFirst));
        return;
    }
    if (skill->Category() == SkillCategory::SafeCracking && energyManager && !energyManager->HasEnoughEnergy(*skill)) {
        warn("Toasts.no_safecracking_energy");
        // Whoever has a drink is only warned; the offer and the sound are for those who have none.
        if (openableManager && openableManager->HasUsable(ToolType::SafecrackingEnergyDrink))
            return;
        if (offerManager && config)
            offerManager->ShowOffers(config->Get<std::string>(ConfigKeys::OOESafeCracking), true);
        return playNoUsable();
    }
    const ModelPtr<Openable> prototype = ModelPrototype();
    SendInteractionSignal(OpenableInteractionContext(OpenableInteractionType::Unlock, prototype));
    SendAnalytics(EnviroInteractionEvent::Open, prototype ? prototype->name.get() : "");
}

void OpenableInteractableController::RefuseWithoutSkill()
{
    SendInteractionSignal(OpenableInteractionContext(OpenableInteractionType::NoSkill));
    toastsManager->Warning(LocalizedThing("Toasts.no_required_skill"));
}

void OpenableInteractableController::OnInteractionQuickOpen(ToolType usable, int count)
{
    // Checked again at the time of the choice, because the popup may have been up for a while.
    // DestroyUsablde() comes last in the condition below because it is what uses something up.
    const ModelPtr<SkillTemplate> skill = OpeningSkill();
    if (!skill || !savegameManager->Player()->HasSkill(*skill))
        return RefuseWithoutSkill();
    // The panel may outlast the lock: nothing is used up twice.
    if (!openableManager || !Model()->isLocked.get() || !openableManager->DestroyUsablde(usable, count))
        return;
    if (outOfEnergyManager)
        outOfEnergyManager->Hide();
    // Has to come before OnInteract(), which reads isLocked afresh: with the lock still on, the
    // tap would end in Unlock() instead of a motion.
    openableManager->OpenLock(*Model());
    RefreshPrompt();
    OnInteract();
}

Vec3 OpenableInteractableController::GetRaycastCenter() const
{
    return compositeCollider ? compositeCollider->GetRaycastCenter() : InteractableController::GetRaycastCenter();
}

// ------------------------------------------------------------------------------------------------------------ motion

void OpenableInteractableController::SwitchDoorStateOpenClosed(bool withInteraction, bool toggleNPCSensor)
{
    // While a closed door opens, IsOpen() is still false, so a call here asks for open again and
    // Move() ignores it.
    const bool open = !IsOpen();
    Move(open, withInteraction);
    if (!toggleNPCSensor)
        return;
    if (open)
        MakeSensorable();
    else
        ClearSensorable();
}

void OpenableInteractableController::PutPose(bool open)
{
    if (translate)
        object().setLocalPosition(open ? openPosition : closedPosition);
    object().setLocalRotation(Quat::euler(open ? openRotation : closedRotation));
    if (compositeCollider)
        compositeCollider->setTrigger(open);
}

void OpenableInteractableController::Move(bool open, bool withInteraction)
{
    // Compares with where the door is going while it moves, and with its state when it rests:
    // during an opening, open = true is ignored and open = false turns it round. A motion by the
    // player can't be turned round.
    if (!Model() || _isDuringInteraction || (_isDuringAnimation ? _isOpening : IsOpen()) == open)
        return;
    if (!open && Model()->isBroken.get())
        return; // it hangs open for whoever is inside
    (open ? onBeginOpen : onBeginClose).invoke();
    _isDuringAnimation = true;
    _isOpening = open;
    // Only an opening by the player outlasts this object, see onDestroyed().
    _isLeftOpen = open && withInteraction;
    _isDuringInteraction = withInteraction;
    // Without this, the completion of the motion being replaced would still write its own result
    // to isOpened.
    _positionTween.kill();
    _rotationTween.kill();
    if (compositeCollider)
        compositeCollider->setTrigger(open); // nobody is pushed by an opening door
    // The player's motion is announced on the bus and plays no sound here; one by a resident plays
    // its noise and is not announced.
    if (withInteraction)
        SendInteractionSignal(OpenableInteractionContext(
            open ? OpenableInteractionType::Open : OpenableInteractionType::Close, ModelPrototype()));
    else
        PlaySoundOf((open ? Model()->openNoise : Model()->closeNoise).Model());

    if (translate)
        _positionTween = tween(*this, toLocalPosition(object(), open ? openPosition : closedPosition), timeToOpen);
    // The completion hangs on the rotation because that runs even when translate is off; both take
    // timeToOpen.
    _rotationTween = tween(*this, toLocalRotation(object(), Quat::euler(open ? openRotation : closedRotation)),
                           timeToOpen, {.completed = [=, this] { OnActionComplete(open, withInteraction); }});
    // Takes the prompt away, since GetInteractionInfo() is empty during a motion.
    RefreshPrompt();
}

/// Nobody minds a door that the player has not moved, but he hears it. Those who live there don't let it creak.
void OpenableInteractableController::PlaySoundOf(const ModelPtr<NoiseTemplate>& noise) const
{
    const auto* const sounds = noise ? noise->sfxList.List() : nullptr;
    if (audioManager && sounds && !sounds->empty())
        audioManager->PlayOneShot(AudioChannel::SFX, sounds->front().Model(), object().position());
}

void OpenableInteractableController::OnActionComplete(bool open, bool withInteraction)
{
    // Read before isOpened is written: a closed door that is turned round while opening ends
    // closed, as it began, and then neither onOpen nor onClose is invoked, though both begin
    // events were.
    const bool wasOpen = IsOpen();
    _isDuringAnimation = _isDuringInteraction = false;
    if (!open && compositeCollider)
        compositeCollider->setTrigger(false);
    Model()->isOpened.set(open);
    if (withInteraction) {
        if (open && playerBlocker)
            playerBlocker->setActive(false);
        UnlockInteractor();
    }
    RefreshPrompt();
    if (open != wasOpen)
        (open ? onOpen : onClose).invoke();
}

} // namespace nightlatch
