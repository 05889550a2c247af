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
enum class NPCAlertnessLevel;

/// The steps of somebody, as fast as he goes, and what he says. Who he is decides how they sound; his voice is that of
/// his figure. Needs a FootstepAudioController beside it.
class NPCAudioController final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void Walk();
    void Phone();
    void Take(const ModelPtr<NPC>& model);
    void Exclaim(NPCAlertnessLevel level);

    Inject<IAudioManager> audioManager;
    Ref<NPCController> _npc;
    Ref<FootstepAudioController> _steps;
    Subscriptions _disposables; // to the model
    NPCAlertnessLevel _alertness{};
    Ref<AudioSource> _call;
    bool _isPhoning = false;
};

/// How somebody sounds, on his figure. What he has no sound for he keeps to himself.
class Voice final : public Component
{
public:
    ModelReference<AudioModel> hears; // something that should not be
    ModelReference<AudioModel> sees;  // somebody who should not be
    ModelReference<AudioModel> phones;
    void describe(Description& d);
};

} // namespace nightlatch
