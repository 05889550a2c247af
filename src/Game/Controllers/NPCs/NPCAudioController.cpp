/*
 * Gives an NPC his footsteps and his voice. Steps and phone calls are polled in each update from
 * the agent's speed and the animation state, while exclamations come from watching the model's
 * alertness level. Speech goes through Say and a single source, so new words cut off the old. The
 * NPCs also look at each other's words and alertness, so that they don't talk in chorus.
 */
#include "Game/Controllers/NPCs/NPCAudioController.h"

#include "Configurations/WorldConfiguration.h"
#include "Data/World/AudioModel.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/audio/audio_source.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"

#include <algorithm>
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
    // The model may be bound or replaced later; Take handles the present one and those to come
    // alike.
    _npc->onModelBound.connect(*this, [this](const ModelPtr<NPC>& model) { Take(model); });
}

void NPCAudioController::Take(const ModelPtr<NPC>& model)
{
    // Ends the watch on the former model, whose alertness would otherwise still make him exclaim.
    _disposables.clear();
    if (!model)
        return;
    if (_steps)
        _steps->SetAudio(nullptr, model->footstepWalk.Model(), model->footstepRun.Model());
    // Noted before observing, so that the level he already has isn't taken for a rise.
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
    // At a walk of 1.5, steps are heard from 0.45 on. The second test matters when walkSpeed is 0,
    // as standing still would pass the first.
    const bool isGoing = speed >= audibleShare * agent.walkSpeed && speed > 0;
    _steps->AudioState = !isGoing ? State::None : agent.isRunning ? State::Run : State::Walk;
}

// ------------------------------------------------------------------------------------------------------ his voice

void NPCAudioController::Say(const ModelPtr<AudioModel>& words, bool again)
{
    if (!_mouth) {
        Object& head = Object::create("Mouth", &object());
        head.setLocalPosition(mouth);
        _mouth = &audioManager->CreateSource(head, AudioChannel::SFX, true);
    }
    _mouth->stop();
    // Cleared with any new words, so Phone starts the call again once an exclamation is over.
    _isOnThePhone = false;
    _words = words;
    if (!words)
        return;
    // Covers the time until the audio is set, when the source isn't playing yet but IsSpeaking
    // already has to say yes.
    _isAboutToSpeak = true;
    _mouth->isLoop = again;
    _mouth->minDistance = words->oneShotDistance3D.get();
    audioManager->SetAudio(*_mouth, words, *this, [this, words] {
        // Other words may have been asked for in the meantime; a late answer for the old ones must
        // not start the source.
        if (_words != words)
            return;
        _isAboutToSpeak = false;
        _mouth->play();
    });
}

bool NPCAudioController::IsSpeaking() const
{
    // _words is set only after Say has made the mouth, so testing it first guards the pointer.
    return _words && (_isAboutToSpeak || _mouth->isPlaying());
}

void NPCAudioController::Exclaim(NPCAlertnessLevel level)
{
    // The exchange stores the level even when it falls, so going from High to Medium is silent but
    // a return to High counts as a rise again.
    if (level <= std::exchange(_alertness, level) || level < NPCAlertnessLevel::Medium)
        return;
    const bool isSure = level == NPCAlertnessLevel::High;
    auto others = the<Scenes>().all<NPCAudioController>(true);
    std::erase(others, this);
    // Plays for the first NPC to reach High, and stays silent while another is still there.
    if (isSure &&
        std::ranges::none_of(others, [](const auto* other) { return other->_alertness == NPCAlertnessLevel::High; }))
        audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->PlayerSeenSFX.Model());

    const Voice* const voice = object().findBelow<Voice>();
    const ModelPtr<AudioModel> words = voice ? (isSure ? voice->sees : voice->hears).Model() : nullptr;
    // Dereferences words, so the null test below has to come first.
    const auto saysIt = [&](const auto* other) { return other->IsSpeaking() && other->_words->clip == words->clip; };
    if (words && std::ranges::none_of(others, saysIt)) // nobody speaks in chorus
        Say(words);
}

void NPCAudioController::Cry()
{
    if (const Voice* const voice = object().findBelow<Voice>())
        Say(voice->cries.Model());
}

/// Whoever still speaks calls after that.
void NPCAudioController::Phone()
{
    const bool isTalking = _npc->Animation().AnimationState() == NPCAnimationState::TalkOnPhone;
    // Acts on a change only. While he still speaks, the call is put off and tried again in the
    // next update; hanging up isn't put off, and Say with null silences the loop.
    if (isTalking == _isOnThePhone || (isTalking && IsSpeaking()))
        return;
    const Voice* const voice = isTalking ? object().findBelow<Voice>() : nullptr;
    Say(voice ? voice->phones.Model() : nullptr, true);
    // Set after Say, which clears it. It is set even without a voice, so the call isn't begun anew
    // in each update.
    _isOnThePhone = isTalking;
}

void Voice::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(hears, sees, cries, phones));
}

} // namespace nightlatch
