#include "Game/Controllers/NPCs/NPCAudioController.h"

#include "Data/World/AudioModel.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/object.h"

#include <utility>

namespace nightlatch {

namespace {

constexpr float audibleShare = 0.3f; // of the speed at which he walks
constexpr Vec3 mouth{0, 1.5f, 0};

} // namespace

void NPCAudioController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
}

void NPCAudioController::onStarted()
{
    _npc = find<NPCController>();
    _steps = find<FootstepAudioController>();
    if (!_npc)
        return;
    Take(_npc->Model());
    _npc->onModelBound.connect(*this, [this](const ModelPtr<NPC>& model) { Take(model); });
}

void NPCAudioController::Take(const ModelPtr<NPC>& model)
{
    _disposables.clear();
    if (!model)
        return;
    if (_steps)
        _steps->SetAudio(nullptr, model->footstepWalk.Model(), model->footstepRun.Model());
    _alertness = model->alertnessLevel.get();
    model->alertnessLevel.observe(_disposables, [this](NPCAlertnessLevel level) { Exclaim(level); });
}

void NPCAudioController::onUpdate()
{
    if (!_npc)
        return;
    Walk();
    Phone();
}

void NPCAudioController::Walk()
{
    using State = FootstepAudioController::State;
    if (!_steps)
        return;
    const NPCNavigationController& agent = _npc->Agent();
    const float speed = agent.CurrentSpeed();
    const bool isGoing = speed >= audibleShare * agent.walkSpeed && speed > 0;
    _steps->AudioState = !isGoing ? State::None : agent.isRunning ? State::Run : State::Walk;
}

// ------------------------------------------------------------------------------------------------------ his voice

void NPCAudioController::Exclaim(NPCAlertnessLevel level)
{
    const bool isWorse = level > std::exchange(_alertness, level);
    const Voice* const voice = isWorse && level >= NPCAlertnessLevel::Medium ? object().findBelow<Voice>() : nullptr;
    if (voice)
        audioManager->PlayOneShot(AudioChannel::SFX,
                                  (level == NPCAlertnessLevel::High ? voice->sees : voice->hears).Model(),
                                  object().position() + mouth);
}

void NPCAudioController::Phone()
{
    const bool isTalking = _npc->Animation().AnimationState() == NPCAnimationState::TalkOnPhone;
    if (isTalking == std::exchange(_isPhoning, isTalking))
        return;
    if (!isTalking)
        return _call->stop();
    if (!_call) {
        _call = &audioManager->CreateSource(object(), AudioChannel::SFX, true);
        _call->isLoop = true;
    }
    if (const Voice* const voice = object().findBelow<Voice>())
        audioManager->SetAudio(*_call, voice->phones.Model(), *this, [this] {
            if (_isPhoning)
                _call->play();
        });
}

void Voice::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(hears, sees, phones));
}

} // namespace nightlatch
