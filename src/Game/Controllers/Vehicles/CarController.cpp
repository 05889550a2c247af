/*
 * Lets the player drive his car and get out again, with its camera, lights, sounds and minimap
 * markers. Enter and Exit fire the interactor's signal and leave the switching of everything else
 * to OnEnter and OnExit. Each frame then takes the speed, moves the hidden player along, turns the
 * camera and updates footprint and sounds, while physics callbacks deal with hits. Whether the car
 * is occupied is the car manager's answer, whereas _isEntered is the car's own flag between
 * OnEnter and OnExit.
 */
#include "Game/Controllers/Vehicles/CarController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Minimap/IBlip.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/Variables/Global.h"
#include "Data/World/AudioModel.h"
#include "Game/Controllers/Scene/DestructableRigidbody.h"
#include "Game/Controllers/Vehicles/MappedCarInputProvider.h"
#include "Game/Controllers/Vehicles/WheelController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/road_graph.h"
#include "engine/physics/contact.h"
#include "engine/physics/queries.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"

#include <cmath>
#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float revTime = 0.3f;     // seconds from idling to pulling: a key is all or nothing
constexpr float pedalShare = 0.35f; // of how high the engine sounds; the rest is the speed's
constexpr float topSpeed = 8;       // metres a second at which it can't sound higher
constexpr float leastRev = 0.01f;   // that is heard
constexpr float crawling = 0.1f;    // metres a second, below which brakes are silent
constexpr float bumping = 3;        // below which a hit is a bump
constexpr float leastPress = 0.1f;  // of the brake, to be heard

// The callers keep the returned marker and hand it back to the minimap through its DestroyBlip.
IIconBlip& AttachBlip(IMinimapManager& minimap, Object& object, BlipIcon icon, float scale)
{
    IIconBlip& blip = minimap.CreateIconBlip();
    blip.icon = icon;
    blip.attachedTo = &object;
    blip.edgeClamped = blip.keepFaced = true;
    blip.scale = scale;
    return blip;
}

void ShowBlip(const Ref<IIconBlip>& blip, bool isShown)
{
    if (blip)
        blip->enabled = isShown;
}

} // namespace

void CarController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(
        NAMED(wheelController, virtualCamera, cameraAnchor, playerExitPoint, lightsObject, footprint, inputProvider));
    d.authored(NAMED(engineAudio, breakAudio));
    d.authored(NAMED(cameraSensitivity, cameraHorizontalLimit, cameraVerticalLimit));
    d.runtime(NAMED(lightsState, _cameraRotation, _engineBlend, _isBraking));
    d.computed<&CarController::CurrentVelocity>();
    d.operation<&CarController::SetLightsState>();
    d.operation<&CarController::CreateMinimapBlip>();
    d.operation<&CarController::DestroyBlip>();
    d.computed<&CarController::Model>();
}

void CarController::onCreated()
{
    _rigidbody = find<RigidBody>();
}

void CarController::onStarted()
{
    // A car that was bound earlier keeps its model; otherwise it is the one in the player's
    // savegame.
    if (!model)
        Bind(*savegameManager->Player()->Car());
    LookOut(false);
    carManager->RegisterController(*this);
    if (inputProvider)
        inputProvider->setEnabled(false);
    if (minimapManager)
        _blip = &AttachBlip(*minimapManager, object(), BlipIcon::Car, 1);
    if (lightsObject && !IsOccupied())
        lightsObject->setActive(false);
    for (const auto& source : {engineAudio, breakAudio})
        if (source)
            audioManager->SetChannel(*source, AudioChannel::SFX);
}

void CarController::onDestroyed()
{
    carManager->UnregisterController(*this);
    DestroyBlip();
    if (minimapManager && _blip)
        minimapManager->DestroyBlip(*_blip);
    // Destroyed while entered, the car gets no OnExit, so the player's state would stay at
    // driving.
    if (_isEntered) // whoever drives home arrives on foot
        Global().PlayerState.set(PlayerState::Normal);
}

void CarController::CreateMinimapBlip()
{
    if (minimapManager && !_tutorialBlip)
        _tutorialBlip = &AttachBlip(*minimapManager, object(), BlipIcon::Item, 0.7f);
}

void CarController::DestroyBlip()
{
    if (minimapManager && _tutorialBlip)
        minimapManager->DestroyBlip(*_tutorialBlip);
    // Cleared, so that CreateMinimapBlip can make another one; as long as it is set, further calls
    // there do nothing.
    _tutorialBlip = nullptr;
}

void CarController::Bind(Car& car)
{
    model = &car;
}

bool CarController::IsOccupied() const
{
    return carManager->OccupiedCar().get() == this;
}

bool CarController::Enter()
{
    // This also holds for this very car: entering twice without an Exit throws and does not return
    // false.
    if (carManager->OccupiedCar().get())
        throw std::logic_error("Some car is already occupied!");
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled));
    OnEnter();
    return true;
}

bool CarController::Exit()
{
    if (!IsOccupied())
        return false;
    OnExit();
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    return true;
}

/// A car on its side or stuck on its nose goes back to the nearest road.
void CarController::SetUpright()
{
    const Vec3 angles = eulerOf(object().rotation());
    const auto isBetween = [](float angle, float low, float high) { return angle > low && angle < high; };
    // Negative angles are brought to 0 to 360 first, so one range covers both sides. A roll of -30
    // becomes 330 and is left alone, one of -90 becomes 270 and counts as tipped over; a pitch of
    // -25 becomes 335 and counts as well.
    const float roll = angles.z < 0 ? angles.z + 360 : angles.z, pitch = angles.x < 0 ? angles.x + 360 : angles.x;
    if (!isBetween(roll, 45, 315) && !isBetween(pitch, 20, 340))
        return;
    // Only the heading survives. The velocities go too, or the car would carry on tumbling from
    // its new pose.
    object().setRotation(Quat::euler({0, angles.y, 0}));
    if (_rigidbody) {
        _rigidbody->setVelocity({});
        _rigidbody->setAngularVelocity({});
    }
    // Set down one unit above the node, so it does not start inside the road. If no node is found,
    // it is put upright where it is.
    if (const auto node = RoadGraph::nearestNode(object().position(), "Police Carp Graph"))
        object().setPosition(*node + Vec3::up);
}

/// Beside the driver, or where else a person has room: fences and parked cars may be close.
Vec3 CarController::FindExit() const
{
    const Vec3 door = playerExitPoint->localPosition();
    const auto place = [&](Vec3 local) { return transformPoint(object().matrix(), local); };
    // Tried in this order: the door, the same spot mirrored to the other side, then the two ends
    // of the car. The first with room wins.
    for (const Vec3 local : {door, Vec3{-door.x, door.y, door.z}, Vec3{0, door.y, -2.9f}, Vec3{0, door.y, 2.9f}}) {
        const LayerMask solid = maskOf(defaultLayer, LayerHelper::GivesWayLayer);
        // The ball reaches from 0.45 to 1.15 above the spot, so level ground does not count as an
        // obstacle. The line from the car must be free as well, or he could come out behind a
        // wall.
        const Vec3 middle = place(local) + Vec3::up * 0.8f;
        if (!touchesSphere(middle, 0.35f, solid, Triggers::Ignore) &&
            isLineFree(place({0, 1, 0}), middle, solid, Triggers::Ignore))
            return place(local);
    }
    // Nothing had room, so it is the door after all, even though it is blocked.
    return playerExitPoint->position();
}

/// The driver also hears there.
void CarController::LookOut(bool isDriving) const
{
    if (!virtualCamera)
        return;
    virtualCamera->priority = isDriving ? PRIORITY_ON : PRIORITY_OFF;
    if (auto* const ears = virtualCamera->find<AudioListener>())
        ears->setEnabled(isDriving);
}

void CarController::OnEnter()
{
    SetUpright();
    LookOut(true);
    if (inputProvider)
        inputProvider->setEnabled(true);
    if (wheelController)
        wheelController->isOn = true;
    _standingTime = 0;
    _cameraRotation = {};
    if (cameraAnchor)
        cameraAnchor->setLocalRotation({});
    _isEntered = true;
    if (playerController)
        playerController->object().setActive(false);
    ShowBlip(_blip, false);
    ShowBlip(_tutorialBlip, false);
    // The lights come back as they were last set, since OnExit darkens them without touching
    // lightsState.
    if (lightsObject)
        lightsObject->setActive(lightsState);
    // Below 0, so that the first update differs from any wanted blend and starts the engine sound
    // even when the car only idles. With 0 here, an untouched pedal would give no change and no
    // sound.
    _engineBlend = -1;
}

void CarController::OnExit()
{
    LookOut(false);
    if (inputProvider)
        inputProvider->setEnabled(false);
    if (wheelController)
        wheelController->isOn = false;
    // At once, without the second of standing that UpdateFootprint asks for, as that no longer
    // runs after leaving.
    if (footprint)
        footprint->setEnabled(true);
    _isEntered = false;
    if (playerController) {
        playerController->object().setActive(true);
        if (playerExitPoint) {
            // Flattened to the ground, so that a car on a slope does not leave the player leaning.
            const Vec3 ahead = playerExitPoint->forward();
            playerController->WarpTo(FindExit(), Quat::look(normalized(Vec3{ahead.x, 0, ahead.z})));
        }
    }
    ShowBlip(_blip, true);
    ShowBlip(_tutorialBlip, false);
    if (lightsObject)
        lightsObject->setActive(false);
    // A brake sound whose callback comes only now then stays silent, and the next braking counts
    // as a change again.
    _isBraking = false;
    for (const auto& source : {engineAudio, breakAudio})
        if (source)
            source->stop();
}

// -------------------------------------------------------------------------------------------------- while he drives

void CarController::onUpdate()
{
    // Taken also while nobody drives. Hits read it later, when the collision itself has already
    // changed the velocity.
    _speed = length(CurrentVelocity());
    if (_isEntered && playerController)
        playerController->object().setPosition(object().position()); // whoever follows him follows the car
    if (!_isEntered || !inputProvider || !cameraAnchor)
        return;
    Look();
    UpdateFootprint();
    if (!wheelController || !model)
        return;
    UpdateEngineSound();
    UpdateBrakeSound();
}

/// Whoever walks past goes round a car that stands, also with somebody in it.
void CarController::UpdateFootprint()
{
    // The time starts again at 0 with any movement, so a halt of 0.6 seconds changes nothing,
    // while a longer one than a second turns the footprint on.
    _standingTime = length(CurrentVelocity()) < crawling ? _standingTime + the<Frame>().seconds() : 0;
    if (footprint && footprint->isEnabled() != (_standingTime > 1))
        footprint->setEnabled(_standingTime > 1);
}

void CarController::Look()
{
    const Vec2 look = inputProvider->lookInput;
    if (look == Vec2())
        return;
    // At 60 frames a second the factor is just the sensitivity: an input of 10 at 0.3 turns the
    // view by 3 degrees.
    _cameraRotation += look * (cameraSensitivity * the<Frame>().seconds() * 60); // it is what moves in a 60th
    _cameraRotation = {clamp(_cameraRotation.x, cameraHorizontalLimit.x, cameraHorizontalLimit.y),
                       clamp(_cameraRotation.y, cameraVerticalLimit.x, cameraVerticalLimit.y)};
    // The axes swap here: looking sideways turns about the vertical axis, looking up or down about
    // the sideways one.
    cameraAnchor->setLocalRotation(Quat::euler({_cameraRotation.y, _cameraRotation.x, 0}));
}

// The audio manager calls back through this. If the driver has left by then, the sound must not
// start in an empty car.
void CarController::PlayWhenOccupied(AudioSource& source) const
{
    if (!source.isPlaying() && IsOccupied())
        source.play();
}

void CarController::UpdateEngineSound()
{
    const float pedal = std::min(std::abs(wheelController->inputAcceleration), 1.f);
    // Full pedal at 4 metres a second gives 0.35 + 0.65 * 0.5 = 0.675. Backwards sounds like
    // forwards, as only the size of the pedal's input counts.
    const float wanted = pedalShare * pedal + (1 - pedalShare) * std::min(_speed / topSpeed, 1.f);
    if (!engineAudio || std::abs(wanted - _engineBlend) < leastRev)
        return;
    // The most it may change in this frame: at 60 frames a second about 0.056, so from 0 to 1
    // takes 18 frames or 0.3 seconds.
    const float most = the<Frame>().seconds() / revTime;
    _engineBlend = std::max(_engineBlend, 0.f);
    _engineBlend += clamp(wanted - _engineBlend, -most, most);
    const ModelPtr<AudioModel> idle = model->engineIdleAudio.Model(), gas = model->engineGasAudio.Model();
    if (idle && gas)
        audioManager->SetAudioBlend(*engineAudio, *idle, *gas, _engineBlend, *this,
                                    [this] { PlayWhenOccupied(*engineAudio); });
}

void CarController::UpdateBrakeSound()
{
    const bool isPulled = std::abs(wheelController->inputBrake) > leastPress;
    // Heard once for each pull, since _isPulled still holds the last frame's answer. It is renewed
    // before the return below, which would otherwise skip it.
    if (isPulled && !_isPulled && inputProvider->isHandbrakeHeld)
        audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->HandbrakeSFX.Model());
    _isPulled = isPulled;
    const bool isBraking = isPulled && length(CurrentVelocity()) > crawling;
    // Only a change starts or stops the sound; holding the brake does not restart it in each
    // frame.
    if (!breakAudio || isBraking == _isBraking)
        return;
    _isBraking = isBraking;
    const ModelPtr<AudioModel> sound = model->engineBreakAudio.Model();
    if (!isBraking)
        breakAudio->stop();
    else if (sound)
        audioManager->SetAudio(*breakAudio, sound, *this, [this] {
            if (_isBraking)
                PlayWhenOccupied(*breakAudio);
        });
}

// -------------------------------------------------------------------------------------------------------------- hits

void CarController::onTriggerEntered(Collider& other)
{
    auto* const standing = other.object().findAbove<DestructableRigidbody>();
    if (!standing || standing->IsDestructed())
        return;
    standing->Destruct();
    // Multiplied by its mass, the impulse gives the same speed to light and heavy things: a car at
    // 10 metres a second sends one at rest off at 12, and 1 upwards. It acts a little above the
    // middle, which also makes it spin.
    if (auto* const body = standing->find<RigidBody>()) // it flies ahead, a little faster than the car
        body->addImpulse((CurrentVelocity() * 1.2f + Vec3::up) * body->mass(),
                         other.bounds().center() + Vec3::up * 0.1f);
    audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->CarHitDynamicSFX.Model(),
                              standing->object().position());
}

void CarController::onCollisionEntered(const Contact& contact)
{
    const double now = the<Frame>().time();
    // What can be knocked over has its own sound in onTriggerEntered. The last time starts at -1,
    // so even a hit at time 0 is heard.
    if (!IsOccupied() || now < _lastCollisionTime + COLLISION_TRHOTTLE ||
        contact.object().findAbove<DestructableRigidbody>())
        return;
    _lastCollisionTime = now;
    Vec3 sum;
    for (const Vec3 point : contact.points)
        sum += point;
    const auto& sound = _speed < bumping ? worldConfiguration->CarBumpSFX : worldConfiguration->CarHitStaticSFX;
    // Heard in the middle of the contact points. Without any points the sum is zero, and the place
    // of the other object saves a division by 0.
    audioManager->PlayOneShot(AudioChannel::SFX, sound.Model(),
                              sum == Vec3::zero ? contact.object().position() : sum / float(contact.points.size()));
}

// --------------------------------------------------------------------------------------------------- what others ask

float CarController::CurrentAcceleration() const
{
    return wheelController ? wheelController->CurrentAcceleration() : 0;
}

Vec3 CarController::CurrentVelocity() const
{
    return _rigidbody ? _rigidbody->velocity() : Vec3();
}

void CarController::SetLightsState(bool isOn)
{
    lightsState = isOn;
    // While nobody drives, the wish is only remembered, and OnEnter carries it out.
    if (lightsObject && IsOccupied())
        lightsObject->setActive(isOn);
}

} // namespace nightlatch
