#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelReference.h"
#include "engine/core/inject.h"

namespace engine {
class AudioSource;
}

namespace nightlatch {

class AudioModel;
class FootstepAudioController;
class IAudioManager;
class NPC;
class NPCController;
class WorldConfiguration;
enum class NPCAlertnessLevel;

/// The steps of somebody, as fast as he goes, and what he says: one thing at a time. Who he is decides how they sound;
/// his voice is that of his figure. Needs a FootstepAudioController beside it.
class NPCAudioController final : public ArchitectureBehaviour
{
public:
    void Cry();

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void Walk();
    void Phone();
    void Take(const ModelPtr<NPC>& model);
    void Exclaim(NPCAlertnessLevel level);
    /// Breaks off what the NPC was saying.
    void Say(const ModelPtr<AudioModel>& words, bool again = false);
    bool IsSpeaking() const;

    Inject<IAudioManager> audioManager;
    Inject<WorldConfiguration> worldConfiguration;
    Ref<NPCController> _npc;
    Ref<FootstepAudioController> _steps;
    Subscriptions _disposables{*this}; // to the model
    NPCAlertnessLevel _alertness{};
    Ref<AudioSource> _mouth;
    ModelPtr<AudioModel> _words;  // the last
    bool _isAboutToSpeak = false; // the words are being loaded
    bool _isOnThePhone = false;
};

/// How somebody sounds, on his figure. What he has no sound for he keeps to himself.
class Voice final : public Component
{
public:
    ModelReference<AudioModel> hears; // something that should not be
    ModelReference<AudioModel> sees;  // somebody who should not be
    ModelReference<AudioModel> cries;
    ModelReference<AudioModel> phones;
    void describe(Description& d);
};

} // namespace nightlatch
