#pragma once

#include "Data/LiveOps/LiveOpsEnums.h"
#include "Data/Signals/MinigameSignals.h"
#include "Game/Controllers/Minigames/MinigameController.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"

namespace nightlatch {

class IAnalytics;

/// A minigame that opens a door, window, safe or gate. In the hideout the player trains, and nothing is opened.
class OpenableMinigameController : public MinigameController, public IOpenableMinigame
{
public:
    void Bind(Openable& model) final;
    void BindTraining() final;

    bool IsTrainingModel() const;
    bool IsInfiniteMode() const { return isInfinite; }

    void describe(Description& d);

protected:
    /// Builds the puzzle for Model.
    virtual void ModelBound() = 0;

    // One of these ends each run. They also tell the rest of the game.
    void OpenSuccess(CounterType counter);
    void OpenFailed();

    void FireMinigameSignal(OpenableMinigameState state);
    /// Of the lock; 1 if it has none.
    int Level() const;
    /// Only of what is really opened, not of training.
    void Report(const char* event, const char* result = "");
    void Report(const char* event, const char* result, int number);

    ModelPtr<Openable> Model; // none in training
    bool isInfinite = false;  // no tools are used up

private:
    void BindModel(const ModelPtr<Openable>& model);

    InjectOptional<IAnalytics> _analytics;
    std::vector<Ref<Object>> trainingModeDisables;
};

} // namespace nightlatch
