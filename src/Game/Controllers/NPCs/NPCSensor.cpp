/*
 * Works out what an NPC notices of the player, his car, things and noises, and reports it through
 * the model's flags, two lists and signals. Trigger contacts switch it on and off. While it is on,
 * onUpdate tests sight first, because touch depends on the result, then things, and steady noises
 * at intervals. Things are looked at with a batch of rays that is cast in one update and read in
 * the next. Their signals come from observers on the two lists, so code that adds or removes an
 * entry need not fire anything itself.
 */
#include "Game/Controllers/NPCs/NPCSensor.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Items/Item.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/Variables/Global.h"
#include "Data/World/NPC.h"
#include "Data/World/Openable.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCVisual.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IConstantNoiseEmitter.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Interfaces/World/INoiseManager.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

constexpr Vec3 eyes{0, 1, 0}, body{0, 0.7f, 0}; // above his feet
// He looks from a little behind himself, so that nobody stands in front of the ray's start.
constexpr float behind = 0.25f;
constexpr float pastCenter = 0.25f;   // how far a look goes on behind the middle of a thing
constexpr float touchingSpeed = 0.2f; // of a car, squared

/// What is seen where a ray ends.
ModelPtr<Model> ModelOf(const Collider& collider)
{
    // The collider may belong to a child of the thing, hence the search upwards.
    const auto* const interactable = collider.object().findAbove<IInteractable>();
    return interactable ? interactable->GetDataModel() : nullptr;
}

/// The window or glass door where a ray ends, or none.
ModelPtr<Openable> GlassOf(const Hit& hit)
{
    // A hit without a collider gets -1, which matches neither layer, so the collider is there when
    // it is used below.
    const int layer = hit.collider ? hit.collider->object().layer : -1;
    if (layer != LayerHelper::InteractablesLayer && layer != LayerHelper::InteractablesNPCOnlyLayer)
        return nullptr;
    const ModelPtr<Model> model = ModelOf(*hit.collider);
    auto* const openable = dynamic_cast<Openable*>(model.get());
    // An openable that cannot be seen through gives none and so blocks the view like a wall.
    return ModelPtr<Openable>(openable && openable->canSeeThrough.get() ? openable : nullptr);
}

/// Nothing is between two people there any more.
bool IsOpenWindow(const Hit& hit)
{
    const ModelPtr<Openable> glass = GlassOf(hit);
    return glass && (glass->isOpened.get() || glass->isBroken.get());
}

/// Keeps those that are seen, in their order, and adds the others.
template <class T>
void Reconcile(const PropertyList<ModelPtr<T>>& list, const std::vector<ModelPtr<Model>>& seen)
{
    // The index stays put after a removal because the next entry moves into the gap: with A, B, C
    // and only A and C seen, B goes at 1 and C is then tested at 1. Entries that stay are not
    // touched, so they cause no new signals.
    for (std::size_t i = 0; i < list.size();) {
        if (std::ranges::find(seen, ModelPtr<Model>(list[i])) == seen.end())
            list.removeAt(i);
        else
            ++i;
    }
    // The same model may have been hit by several rays, and models of other types are among them;
    // the cast and the check for duplicates sort both out.
    for (const ModelPtr<Model>& model : seen)
        if (auto* const wanted = dynamic_cast<T*>(model.get()))
            if (!list.contains(ModelPtr<T>(wanted)))
                list.add(ModelPtr<T>(wanted));
}

bool IsPartOf(const Ref<Collider>& collider, const ICarController& car)
{
    return collider && collider->object().isBelow(car.object());
}

bool IsPlayerOrCar(const Object& object)
{
    return object.tag == "Player" || object.tag == "Car";
}

} // namespace

void NPCSensor::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(collideDistanceHidden, carCollideDistance, carTouchDistance, constantNoiseScanTime));
    d.runtime(NAMED(EnableSeeCone, ScanInteractables, viewDistance, viewAngle, collideDistance));
    d.computed<&NPCSensor::IsSensorActive>();
}

NPCController* NPCSensor::Controller() const
{
    if (!npcController)
        npcController = find<NPCController>();
    return npcController.get();
}

ModelPtr<NPC> NPCSensor::Model() const
{
    const NPCController* const controller = Controller();
    return controller ? controller->Model() : nullptr;
}

// -------------------------------------------------------------------------------------------------- on and off

void NPCSensor::onCreated()
{
    _raycastQueries.reserve(MAX_JOB_RAYCASTS);
    signalBus->Subscribe<NoiseOneShotSignal>(*this,
                                             [this](const NoiseOneShotSignal& signal) { OnOneShotNoise(signal); });
    _seeItems.onAdd(
        *this, [this](std::size_t, const ModelPtr<Item>& item) { signalBus->Fire(NPCStartSeeingItem(Model(), item)); });
    _seeItems.onRemove(
        *this, [this](std::size_t, const ModelPtr<Item>& item) { signalBus->Fire(NPCStopSeeingItem(Model(), item)); });
    _seeOpenables.onAdd(*this, [this](std::size_t, const ModelPtr<Openable>& openable) {
        signalBus->Fire(NPCStartSeeingOpenable(Model(), openable));
    });
    _seeOpenables.onRemove(*this, [this](std::size_t, const ModelPtr<Openable>& openable) {
        signalBus->Fire(NPCStopSeeingOpenable(Model(), openable));
    });
}

void NPCSensor::onTriggerEntered(Collider& other)
{
    if (!IsPlayerOrCar(other.object()))
        return;
    // One entry for each collider that enters, so an object may stand here more than once. If the
    // player comes in with two colliders, the first to leave takes one entry away and the sensor
    // stays on until the second has left.
    _sensorActivators.emplace_back(&other.object());
    ActivateSensor();
}

void NPCSensor::onTriggerLeft(Collider& other)
{
    if (!IsPlayerOrCar(other.object()))
        return;
    const auto left = std::ranges::find(_sensorActivators, &other.object());
    // There may be no entry, as when onDisabled has emptied the list before the contact ended.
    if (left != _sensorActivators.end())
        _sensorActivators.erase(left); // once for each collider
    if (_sensorActivators.empty())
        DeactivateSensor();
}

void NPCSensor::ActivateSensor()
{
    // Without a model it stays off; a later contact or call tries again.
    if (_isSensorActive || !Model())
        return;
    _isSensorActive = true;
    // Makes the first noise scan due in the very next update.
    _nextNoiseScanTime = the<Frame>().time();
    if (npcManager)
        npcManager->RegisterActiveSensor(*this);
}

void NPCSensor::DeactivateSensor()
{
    if (!_isSensorActive)
        return;
    _isSensorActive = false;
    // Drops answers from before the pause, which would otherwise be taken for fresh ones when the
    // sensor is switched on again.
    _sight.clear();
    if (const ModelPtr<NPC> npc = Model()) {
        // Goes through ShowFlags, so that the signals for no longer seeing the player are fired if
        // he was in sight.
        ShowFlags(false, false);
        npc->isCollidingPlayer.set(false);
        npc->isCollidingPlayerCar.set(false);
    }
    _seeItems.clear();
    _seeOpenables.clear();
    if (npcManager)
        npcManager->UnregisterActiveSensor(*this);
}

void NPCSensor::onDisabled()
{
    _sensorActivators.clear();
    DeactivateSensor();
}

// ---------------------------------------------------------------------------------------------------- each frame

void NPCSensor::onUpdate()
{
    const ModelPtr<NPC> npc = _isSensorActive ? Model() : nullptr;
    if (!npc)
        return;
    bool seesThrough = false;
    // The flag still holds the last update's answer here; it is needed while the player hides.
    const bool seesPlayer = UpdatePlayerSeeing(npc->isSeeingPlayer.get(), seesThrough);
    ShowFlags(seesPlayer, seesThrough);
    // Uses the sight result of this same update, so the order of these calls matters.
    npc->isCollidingPlayer.set(UpdatePlayerColliding(seesPlayer || IsToldWhereHeIs()));
    npc->isCollidingPlayerCar.set(UpdatePlayerCarColliding());
    if (ScanInteractables)
        UpdateVisibleInteractables();
    if (const double now = the<Frame>().time(); now >= _nextNoiseScanTime) {
        ScanConstantNoise();
        // Counted from now and not from the time that was due, so a long frame is followed by one
        // scan and not by several: due at 10.0 and run at 10.05, the next comes at 10.25.
        _nextNoiseScanTime = now + constantNoiseScanTime;
    }
}

// Needs a model; both callers check for one first. Signals are fired only when a flag changes, and
// after the model has been set, so that listeners read the new state.
void NPCSensor::ShowFlags(bool seesPlayer, bool seesThrough)
{
    const ModelPtr<NPC> npc = Model();
    if (seesPlayer != npc->isSeeingPlayer.get()) {
        npc->isSeeingPlayer.set(seesPlayer);
        seesPlayer ? signalBus->Fire(NPCStartSeeingPlayer(npc)) : signalBus->Fire(NPCStopSeeingPlayer(npc));
    }
    if (seesThrough != npc->isSeeingPlayerThrough.get()) {
        npc->isSeeingPlayerThrough.set(seesThrough);
        seesThrough ? signalBus->Fire(NPCStartSeeingPlayerThrough(npc))
                    : signalBus->Fire(NPCStopSeeingPlayerThrough(npc));
    }
}

/// Where his face points: he turns his head.
Vec3 NPCSensor::LookDirection() const
{
    const NPCController* const controller = Controller();
    // The anchor on the figure follows the head; without a figure the direction of the body has to
    // do. Height is dropped to match the flat comparison in the cone test.
    NPCVisual* const visual = controller ? controller->Visual() : nullptr;
    const Vec3 ahead = visual ? visual->IndicatorAnchor().forward() : object().forward();
    return {ahead.x, 0, ahead.z};
}

bool NPCSensor::IsInVisibilityCone(Vec3 point) const
{
    if (!EnableSeeCone)
        return false;
    Vec3 way = point - object().position();
    way.y = 0;
    // Height does not count, neither for the distance nor for the angle. viewAngle is the whole
    // opening: 90 degrees reach 45 to either side.
    return length(way) <= viewDistance && angleBetween(way, LookDirection()) <= viewAngle / 2;
}

bool NPCSensor::UpdatePlayerSeeing(bool sawBefore, bool& seesThrough) const
{
    // While he hides, the former answer stands: an NPC that saw him slip away goes on knowing, one
    // that did not learns nothing. UpdatePlayerColliding builds on this.
    if (Global().PlayerState.get() == PlayerState::Hiding)
        return sawBefore;
    if (!playerController || (carManager && carManager->OccupiedCar().get())) // nobody knows who drives there
        return false;
    const Vec3 ground = playerController->GetGroundPosition();
    if (!IsInVisibilityCone(ground))
        return false;
    // The same height is added at both ends, above the feet of each.
    const Vec3 up{0, playerController->GetOffsetForHeadCasting(), 0};
    castLine(object().position() + up - object().forward() * behind, ground + up, _hits,
             LayerHelper::NPCPlayerLinecasttMask, Triggers::Ignore);
    // Open and broken windows go first, and what is left decides. Nothing left means seen; only
    // closed glass means seen through, which is reported apart and not as seen; a single wall
    // among the hits means neither.
    std::erase_if(_hits, IsOpenWindow);
    if (_hits.empty())
        return true;
    seesThrough = std::ranges::all_of(_hits, [](const Hit& hit) { return GlassOf(hit) != nullptr; });
    return false;
}

/// In hard times policemen know behind which door he holds his breath.
bool NPCSensor::IsToldWhereHeIs() const
{
    return Model()->type.get() == NPCType::Policeman && policeManager && policeManager->ConstantSeeingPlayer().get();
}

bool NPCSensor::UpdatePlayerColliding(bool knowsWhereHeIs) const
{
    const bool isHiding = Global().PlayerState.get() == PlayerState::Hiding;
    // In a car he is not felt here, as UpdatePlayerCarColliding deals with that. In hiding he is
    // felt only by somebody who knows of him.
    if (!playerController || (carManager && carManager->OccupiedCar().get()) || (isHiding && !knowsWhereHeIs))
        return false;
    const Vec3 ground = playerController->GetGroundPosition();
    // With the initial distances, at 1.3 metres a hidden player who is known of is reached, but
    // one who stands in the open is not.
    if (length(ground - object().position()) > (isHiding ? collideDistanceHidden : collideDistance))
        return false;
    const Vec3 up{0, playerController->GetOffsetForBodyCasting(), 0};
    // No free line is asked for while he hides, since what hides him may well stand in between.
    return isHiding || isLineFree(object().position() + up - object().forward() * behind, ground + up,
                                  LayerHelper::NPCPlayerLinecasttMask, Triggers::Ignore);
}

bool NPCSensor::UpdatePlayerCarColliding() const
{
    const ICarController* const car = carManager ? carManager->OccupiedCar().get().get() : nullptr;
    if (!car || length(car->object().position() - object().position()) > carCollideDistance)
        return false;
    castLine(object().position() + body - object().forward() * behind, car->object().position() + body, _hits,
             LayerHelper::NPCPlayerCarLinecastMask);
    // The ray ends inside the car, so hits on the car's own parts do not count as obstacles. No
    // hits at all count as free too.
    const bool isFree = std::ranges::all_of(_hits, [&](const Hit& hit) { return IsPartOf(hit.collider, *car); });
    // For a policeman a near car with a free line is enough; for others it must also move and
    // touch them.
    return isFree && (Model()->type.get() == NPCType::Policeman || IsRunOverBy(*car));
}

bool NPCSensor::IsRunOverBy(const ICarController& car) const
{
    const Vec3 velocity = car.CurrentVelocity();
    // Compared as squares, which saves a root: 0.2 stands for about 0.45 metres a second, so a car
    // rolling at 0.4 (0.16) hurts nobody and one at 0.5 (0.25) may.
    if (dot(velocity, velocity) <= touchingSpeed)
        return false;
    overlapSphere(object().position() + body, carTouchDistance, _touched, LayerHelper::NPCPlayerCarLinecastMask,
                  Triggers::Ignore); // it is longer than wide
    return std::ranges::any_of(_touched, [&](const Ref<Collider>& collider) { return IsPartOf(collider, car); });
}

// ---------------------------------------------------------------------------------------------------------- things

void NPCSensor::AddToScan(IInteractable& interactable)
{
    // Listed once only, or a thing would take up several of the limited rays.
    if (std::ranges::find(_scanInteractables, &interactable) == _scanInteractables.end())
        _scanInteractables.emplace_back(&interactable);
}

void NPCSensor::RemoveFromScan(IInteractable& interactable)
{
    // Also sweeps out references to things that are gone.
    std::erase_if(_scanInteractables,
                  [&](const Ref<IInteractable>& scanned) { return !scanned || scanned == &interactable; });
}

void NPCSensor::ForceOneShotVisibility(IInteractable& interactable)
{
    const ModelPtr<nightlatch::Model> model = interactable.GetDataModel();
    // The entry has no ray behind it, so the next Reconcile takes it out again unless a look has
    // reached the thing by then.
    if (const ModelPtr<Item> item{dynamic_cast<Item*>(model.get())}; item && !_seeItems.contains(item))
        _seeItems.add(item);
    if (const ModelPtr<Openable> openable{dynamic_cast<Openable*>(model.get())};
        openable && !_seeOpenables.contains(openable))
        _seeOpenables.add(openable);
}

void NPCSensor::UpdateVisibleInteractables()
{
    // Reads the answers to the rays of the previous call, and therefore has to come before the new
    // cast at the end. No hits means that nothing is in sight any more.
    if (_sight.hits().empty()) {
        _seeItems.clear();
        _seeOpenables.clear();
    } else {
        _seeModelsTemp.clear();
        for (const Hit& hit : _sight.hits())
            if (hit.collider)
                if (ModelPtr<nightlatch::Model> model = ModelOf(*hit.collider))
                    _seeModelsTemp.push_back(std::move(model));
        Reconcile(_seeItems, _seeModelsTemp);
        Reconcile(_seeOpenables, _seeModelsTemp);
    }

    _raycastQueries.clear();
    const Vec3 head = object().position() + eyes;
    for (const Ref<IInteractable>& interactable : _scanInteractables) {
        // The limit counts rays and not things: whatever is gone or outside the cone uses up none
        // of the 48. Things after the last ray are not looked at in this update.
        if (_raycastQueries.size() == MAX_JOB_RAYCASTS)
            break;
        // A thing that is gone gets a dummy centre, which the next line discards.
        const Vec3 center = interactable ? interactable->GetRaycastCenter() : Vec3();
        if (!interactable || !IsInVisibilityCone(center))
            continue;
        const Vec3 way = center - head;
        const float distance = length(way);
        // Goes a little past the centre so that the ray does not stop short of the surface: for a
        // centre 2 metres away it is 2.25 metres long. A centre almost at the eyes has no usable
        // direction, and dividing by its distance has to be avoided.
        const Vec3 end = distance > 1e-5f ? center + way / distance * pastCenter : center;
        _raycastQueries.push_back({head, end, LayerHelper::NPCInteractablesLinecasttMask});
    }
    _sight.cast(_raycastQueries);
}

// ----------------------------------------------------------------------------------------------------------- noises

void NPCSensor::OnOneShotNoise(const NoiseOneShotSignal& signal)
{
    // The sender's radius decides, not the NPC's hearing, and a noise exactly at the radius is no
    // longer heard.
    if (_isSensorActive && signal.suspicious && length(object().position() - signal.position) < signal.radius)
        signalBus->Fire(NPCHearSuspiciousNoiseSignal(Model(), signal.noise, signal.position, signal.searchPosition));
}

void NPCSensor::ScanConstantNoise() const
{
    if (!noiseManager)
        return;
    for (const Ref<IConstantNoiseEmitter>& emitter : noiseManager->ConstantEmitters().items()) {
        if (!emitter || !emitter->IsSuspicious() || !emitter->InRange(object().position()))
            continue;
        const Vec3 position = emitter->object().position();
        // Fired again at each scan as long as the noise lasts within range, so listeners must put
        // up with repeats. The place to search is the emitter itself, whereas a single noise may
        // name another.
        signalBus->Fire(NPCHearSuspiciousNoiseSignal(Model(), emitter->CurrentNoise(), position, position));
    }
}

} // namespace nightlatch
