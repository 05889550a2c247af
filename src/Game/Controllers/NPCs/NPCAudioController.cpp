#include "Game/Controllers/NPCs/NPCAudioController.h"

#include "Data/World/AudioModel.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float audibleShare = 0.3f; // of the speed at which he walks

} // namespace

void NPCAudioController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
}

void NPCAudioController::onStarted()
{
    auto* const npc = find<NPCController>();
    auto* const steps = find<FootstepAudioController>();
    if (!npc || !steps)
        return;
    const auto takeSounds = [steps](const ModelPtr<NPC>& model) {
        if (model)
            steps->SetAudio(nullptr, model->footstepWalk.Model(), model->footstepRun.Model());
    };
    takeSounds(npc->Model());
    npc->onModelBound.connect(*this, takeSounds);
}

void NPCAudioController::onUpdate()
{
    using State = FootstepAudioController::State;
    auto* const steps = find<FootstepAudioController>();
    const auto* const agent = find<NPCNavigationController>();
    if (!steps || !agent)
        return;
    const bool isGoing = agent->CurrentSpeed() >= audibleShare * agent->walkSpeed && agent->CurrentSpeed() > 0;
    steps->AudioState = !isGoing ? State::None : agent->isRunning ? State::Run : State::Walk;
}

} // namespace nightlatch
