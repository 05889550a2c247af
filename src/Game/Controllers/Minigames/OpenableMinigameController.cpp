/*
 * Carries a lock minigame from binding to its outcome. BindModel stores the openable, lets the
 * child set itself up in ModelBound, and announces the start. Later the child calls Decide, which
 * shows a result popup and then runs the given ending, OpenSuccess or OpenFailed; both leave the
 * game, fire a signal and report. Model is null when bound for training, so code that uses it has
 * to check.
 */
#include "Game/Controllers/Minigames/OpenableMinigameController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/Constants.h"
#include "Configurations/ItemsConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Skills/Skill.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Utils/Logger.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/scene/object.h"
#include "engine/ui/image.h"

namespace nightlatch {

namespace {

constexpr float ResultTime = 2; // seconds

} // namespace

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
    // Set before ModelBound, because overrides call Level(), which reads it.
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
    // Goes by the hideout state and not by whether Model is null; without a state manager it is no
    // training.
    const GameStateManager* const states = GameStateManager::Instance();
    return states && states->CurrentState() == GameState::Hideout;
}

void OpenableMinigameController::onStarted()
{
    MinigameController::onStarted();
    BackButtonBridge::Instance().AddListener(*this, [this] {
        OnLeave();
        return true;
    });
}

void OpenableMinigameController::onDestroyed()
{
    // _result is set only while ShowResult has a popup going, so one that is still up disappears
    // together with the game.
    if (_result)
        _result->HideInstant();
    MinigameController::onDestroyed();
}

void OpenableMinigameController::Decide(const XPopupName& popup, std::function<void()> end)
{
    // Set before the popup is even queued, as that may wait behind others while frames go on.
    _isDecided = true;
    ShowResult(popup, std::move(end)).detach();
}

// Takes its arguments by value because the coroutine runs on after Decide has returned, when
// references to the caller's arguments could be dangling.
Task<> OpenableMinigameController::ShowResult(XPopupName popup, std::function<void()> end)
{
    XPopupCreator result = XPopup::Create(*this, popup);
    result.AddToQueue();
    const auto isMade = [&] { return result.isDone().get(); };
    co_await until(isMade);
    _result = result.popup().get();
    // It may have to wait for others.
    co_await until([this] { return !_result || _result->isVisible(); });
    // The time starts when the popup becomes visible, not when it is queued. If the popup vanished
    // early, the wait above ends too, and the ending still runs after these seconds.
    co_await seconds(ResultTime, Pace::Real);
    if (_result)
        _result->Hide();
    // Cleared before the ending, which leaves the game, so that onDestroyed does not hide the
    // popup a second time.
    _result = nullptr;
    end();
}

void OpenableMinigameController::OnLeave()
{
    if (IsPlayed())
        ExitMinigame();
}

void OpenableMinigameController::CannotPlay(const std::string& why)
{
    Logger::Log(Channel::Architecture, Priority::Error, why);
    _isDecided = true;
    // Scheduled and not called directly: ModelBound may call this from inside BindModel, which has
    // yet to fire its Start signal.
    the<Frame>().after(
        0, *this, [this] { OpenFailed(); }, Pace::Real);
}

void OpenableMinigameController::ShowHintWhenIdle(float rotation, bool isBusy)
{
    if (!miniGameHintAnimation)
        return;
    // The rotation is compared exactly, so the slightest turn hides the hint and restarts the
    // count.
    if (rotation != _idleRotation || isBusy || !IsPlayed()) {
        _idleSeconds = 0;
        _idleRotation = rotation;
        miniGameHintAnimation->setActive(false);
    } else if (miniGameHintAnimation->isActive()) {
        // Held at zero while the hint shows, so if something else switches it off, the full wait
        // begins again.
        _idleSeconds = 0;
    } else {
        _idleSeconds += the<Frame>().realSeconds();
        // With a cooldown of 3 s and frames of 0.5 s, the sixth idle frame in a row shows the
        // hint.
        miniGameHintAnimation->setActive(_idleSeconds >= Constants::Get().SafeCracking.HintCooldown);
    }
}

void OpenableMinigameController::FollowTools(ToolType tool, Property<int>& count, ToolType premium,
                                             Property<int>& premiumCount)
{
    // The observers keep references to the two properties, which therefore have to live as long as
    // this controller; members of a child class do.
    openableManager->GetUsableCounter(tool).observe(*this, [&count](int now) { count.set(now); });
    openableManager->GetUsableCounter(premium).observe(*this, [&premiumCount](int now) { premiumCount.set(now); });
    if (const ModelPtr<Item> item = itemsConfiguration->GetUsableBaseItem(premium); item && premiumUsableDisplayView)
        premiumUsableDisplayView->sprite = item->icon.Get();
}

void OpenableMinigameController::ShowOffers(const std::string& category)
{
    if (shopOfferManager)
        shopOfferManager->ShowOffers(category);
}

int OpenableMinigameController::Level() const
{
    const ModelPtr<SkillTemplate> skill = Model ? Model->openingSkill.Model() : nullptr;
    // Training, or an openable without an opening skill, is played at level 1.
    return skill ? skill->startLevel : 1;
}

void OpenableMinigameController::OpenSuccess(CounterType counter)
{
    // In training there is no lock to open, but the exit and the success signal follow all the
    // same.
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
    // Without an openable this form sends nothing. The form that takes a number does not ask for
    // one, so stage reports that pass their level also go out in training.
    if (Model)
        Report(event, result, Level());
}

void OpenableMinigameController::Report(const char* event, const char* result, int number)
{
    if (!_analytics)
        return;
    std::vector<Parameter> parameters{{ParametersName::StringValue1, textOf(MinigameType())}};
    // An empty result is left out of the parameters. The pointer itself must not be null, since it
    // is read here.
    if (*result)
        parameters.push_back({ParametersName::StringValue2, std::string(result)});
    parameters.push_back({ParametersName::IntValue1, std::int64_t(number)});
    _analytics->Custom(event, parameters);
}

void OpenableMinigameController::describe(Description& d)
{
    MinigameController::describe(d);
    d.authored(NAMED(trainingModeDisables, isInfinite, miniGameHintAnimation, premiumUsableDisplayView));
    d.operation<&OpenableMinigameController::IsTraining>();
    d.operation<&OpenableMinigameController::OnLeave>();
}

} // namespace nightlatch
