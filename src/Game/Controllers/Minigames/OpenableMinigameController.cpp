#include "Game/Controllers/Minigames/OpenableMinigameController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Data/Skills/Skill.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "engine/scene/object.h"

namespace nightlatch {

void OpenableMinigameController::Bind(Openable& model)
{
    BindModel(&model);
}

void OpenableMinigameController::BindTraining()
{
    BindModel(nullptr);
}

void OpenableMinigameController::BindModel(const ModelPtr<Openable>& model)
{
    Model = model;
    ModelBound();
    FireMinigameSignal(OpenableMinigameState::Start);
    Report(AnalyticsEnums::MinigameStart);
    if (IsTrainingModel())
        for (const Ref<Object>& object : trainingModeDisables)
            if (object)
                object->setActive(false);
}

bool OpenableMinigameController::IsTrainingModel() const
{
    const GameStateManager* const states = GameStateManager::Instance();
    return states && states->CurrentState() == GameState::Hideout;
}

int OpenableMinigameController::Level() const
{
    const ModelPtr<SkillTemplate> skill = Model ? Model->openingSkill.Model() : nullptr;
    return skill ? skill->startLevel : 1;
}

void OpenableMinigameController::OpenSuccess(CounterType counter)
{
    if (Model)
        openableManager->OpenLock(*Model, counter);
    ExitMinigame();
    FireMinigameSignal(OpenableMinigameState::Success);
    Report(AnalyticsEnums::MinigameExit, "Success");
}

void OpenableMinigameController::OpenFailed()
{
    ExitMinigame();
    FireMinigameSignal(OpenableMinigameState::Failed);
    Report(AnalyticsEnums::MinigameExit, "Failed");
}

void OpenableMinigameController::FireMinigameSignal(OpenableMinigameState state)
{
    signalBus->Fire(OpenableMinigameSignal(MinigameType(), state, Model, IsTrainingModel(), isInfinite));
}

void OpenableMinigameController::Report(const char* event, const char* result)
{
    if (Model)
        Report(event, result, Level());
}

void OpenableMinigameController::Report(const char* event, const char* result, int number)
{
    if (!_analytics)
        return;
    std::vector<Parameter> parameters{{ParametersName::StringValue1, textOf(MinigameType())},
                                      {ParametersName::IntValue1, std::int64_t(number)}};
    if (*result)
        parameters.push_back({ParametersName::StringValue2, std::string(result)});
    _analytics->Custom(event, parameters);
}

void OpenableMinigameController::describe(Description& d)
{
    MinigameController::describe(d);
    d.authored(NAMED(trainingModeDisables, isInfinite));
}

} // namespace nightlatch
