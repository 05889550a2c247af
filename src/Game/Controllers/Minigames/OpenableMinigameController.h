#pragma once

#include "Data/Items/ItemEnums.h"
#include "Data/LiveOps/LiveOpsEnums.h"
#include "Data/Signals/MinigameSignals.h"
#include "Game/Controllers/Minigames/MinigameController.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "XGUI/Names/XNames.h"
#include "engine/core/property.h"
#include "engine/core/task.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IAnalytics;
class ItemsConfiguration;
class XPopup;

/// A minigame that opens a door, window, safe or gate. In the hideout the player trains, and nothing is opened.
class OpenableMinigameController : public MinigameController, public IOpenableMinigame
{
public:
    void Bind(Openable& model) final;
    void BindTraining() final;

    bool IsTrainingModel() const;
    bool IsInfiniteMode() const { return isInfinite; }
    bool IsTraining() const { return isInfinite; }
    /// The player gives up.
    virtual void OnLeave();

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;

    /// Builds the puzzle for Model.
    virtual void ModelBound() = 0;

    /// Whether the player can still do something.
    bool IsPlayed() const { return isEnabled() && !_isDecided; }
    /// There is nothing more to do. Shows how it went, and then ends it.
    void Decide(const XPopupName& popup, std::function<void()> end);
    /// For a lock that nobody has built a puzzle for.
    void CannotPlay(const std::string& why);

    // One of these ends each run. They also tell the rest of the game.
    void OpenSuccess(CounterType counter);
    void OpenFailed();

    /// The better tool, which does a step at once, has its picture on a button.
    void FollowTools(ToolType tool, Property<int>& count, ToolType premium, Property<int>& premiumCount);
    void ShowOffers(const std::string& category);

    /// In each frame. Busy is who does something else than to turn the dial.
    void ShowHintWhenIdle(float rotation, bool isBusy);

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
    Task<> ShowResult(XPopupName popup, std::function<void()> end);

    InjectOptional<IAnalytics> _analytics;
    Inject<ItemsConfiguration> itemsConfiguration;
    std::vector<Ref<Object>> trainingModeDisables;
    Ref<Object> miniGameHintAnimation;
    Ref<Image> premiumUsableDisplayView;
    float _idleSeconds = 0, _idleRotation = 0;
    bool _isDecided = false;
    Ref<XPopup> _result;
};

} // namespace nightlatch
