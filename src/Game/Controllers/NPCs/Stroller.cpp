/*
 * Sends a figure round a list of places and lets him pass the time at each. onUpdate is a small
 * state machine on _isWalking and _stood: arrival starts the stay, and the end of the stay, or
 * being blocked for too long, sends him on to the next place. Greet interrupts either state and
 * begins a new stay where he is.
 */
#include "Game/Controllers/NPCs/Stroller.h"

#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/NPCs/NPCAudioController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/animation/animator.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"
#include "engine/render/camera.h"
#include "engine/scene/motions.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float strideSpeed = 1.4f; // metres a second at which the walking legs don't slide
constexpr float patience = 2;       // seconds until somebody in the way makes him turn back
constexpr float turnTime = 0.4f;    // seconds

} // namespace

void Stroller::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(places, stay, pastimes, steps));
    d.operation<&Stroller::Greet>();
}

void Stroller::onStarted()
{
    // Only the middle sound is given, since onUpdate asks for no other gait than Walk.
    if (auto* const audio = find<FootstepAudioController>())
        audio->SetAudio(nullptr, steps.Model(), nullptr);
}

void Stroller::onUpdate()
{
    using State = FootstepAudioController::State;
    auto* const agent = find<NavigationAgent>();
    auto* const animator = find<Animator>();
    if (!agent || !animator || places.empty())
        return;
    const float speed = length(agent->velocity());
    if (auto* const audio = find<FootstepAudioController>())
        audio->AudioState = speed > 0.25f ? State::Walk : State::None;
    animator->set("locomotion", speed > 0.1f ? 0.5f : 0);
    animator->set("locomotionMultiplier", speed > 0.1f ? speed / strideSpeed : 1);
    // While he walks this counts only the time he is held up, and any progress above 0.2 sets it
    // back to 0.
    _stood = _isWalking && speed > 0.2f ? 0 : _stood + the<Frame>().seconds();
    if (_isWalking && agent->hasReachedEndOfPath()) {
        _isWalking = false;
        _stood = 0;
        // With 3 places and 2 pastimes, the place at index 2 plays pastime 2 % 2 = 0.
        if (!pastimes.empty())
            animator->fire(pastimes[_next % pastimes.size()]);
    }
    if (_stood < (_isWalking ? patience : stay))
        return;
    _stood = 0;
    _isWalking = true;
    animator->fire("Finish State Animation");
    // Counts on before it is used, so the first walk leads to places[1], or to places[0] if there
    // is just one.
    _next = (_next + 1) % places.size();
    agent->setDestination(places[_next]);
}

void Stroller::Greet()
{
    const Vec3 here = object().position(), way = the<Camera>().position() - here;
    find<NavigationAgent>()->setDestination(here);
    find<Animator>()->fire("Finish State Animation");
    _isWalking = false;
    _stood = 0;
    // The height is left out, so he turns upright and does not tilt towards the camera.
    tween(*this, toRotation(object(), Quat::look({way.x, 0, way.z})), turnTime);
    if (const auto* const voice = find<Voice>())
        _audioManager->PlayOneShot(AudioChannel::SFX, voice->hears.Model(), here + Vec3::up * 1.5f);
}

} // namespace nightlatch
