/*
 * Gives scripts the words that steer the game. A step takes its arguments from the text after its
 * word and throws when it cannot find what it names. A change of scene, a frame, a nametag or a
 * graph is waited for; the other steps here hand their work over and return a finished task.
 * Managers are asked of the current state's container at the moment a step runs, not when it is
 * taught. TeachScript joins the words to the steps and adds the sources that find objects by name.
 */
#include "Game/Engine/GameScript.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameException.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Skills/Skill.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Database/DB.h"
#include "Game/Engine/ScriptMinigames.h"
#include "Game/Engine/ScriptMoves.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "XGUI/Names/XNametagNames.h"
#include "XGUI/Nametags/XNametagManager.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/app/script.h"
#include "engine/core/content.h"
#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/graph/flow.h"
#include "engine/scene/named.h"
#include "engine/scope/scope.h"

#include <charconv>

namespace nightlatch {

namespace {

bool IsLoading()
{
    return LoadingScreenBehaviour::Instance()->IsShowed();
}

Task<> GoToScene(Script&, std::string scene)
{
    GameStateManager& states = *GameStateManager::Instance();
    // Errors are told apart by their pointers, so one left over from before this step does not end
    // the wait for the new scene.
    const std::shared_ptr<const GameException> before = states.CurrentException.get();
    const auto isOver = [&] { return !IsLoading() || states.CurrentException.get() != before; };
    // The change starts only when no loading screen is up and the state has left Boot.
    co_await until([] { return !IsLoading() && GameStateManager::Instance()->CurrentState() != GameState::Boot; });
    states.ChangeScene(std::move(scene));
    co_await until(isOver);
    // The wait ends when the loading screen goes or when a new error comes. If the screen is still
    // there, it was the error, and the step fails with its text.
    if (IsLoading()) // and so it stays
        throw std::runtime_error(states.CurrentException.get()->what());
    co_await frames(5); // until he sees it, and has his keys
}

Task<> ShowFrame(Script&, std::string rest)
{
    XFrameContainer* const frames = XFrameContainer::Default();
    if (!frames)
        throw std::invalid_argument("this scene shows no frames");
    co_await frames->ShowFrame(Script::takeWord(rest));
}

Task<> ShowPopup(Script& script, std::string rest)
{
    const std::string name = Script::takeWord(rest);
    std::vector<std::string> texts;
    while (!rest.empty())
        texts.push_back(Script::takeWord(rest));
    // The step is over once the popup is queued; it does not wait for it to show or close. The
    // texts keep the order of the words in the script.
    XPopup::Create(script, name).SetLabelsTexts(texts).AddToQueue();
    return doneTask();
}

Task<> PointAt(Script&, std::string rest)
{
    const std::string path = Script::takeWord(rest);
    const Named thing = findNamed(path);
    if (!thing)
        throw std::invalid_argument("there is no " + path);
    co_await the<XNametagManager>().Get(*thing.object, XNametagNames::IndicatorNametag);
}

Task<> TakeMission(Script&, std::string rest)
{
    const std::string name = Script::takeWord(rest);
    const ModelPtr<MissionNew> mission = DB::Static().GetModelByName<MissionNew>(name);
    if (!mission)
        throw std::invalid_argument("there is no mission " + name);
    GameStateManager::Instance()->CurrentContainer()->get<IMissionNewManager>().StartMission(*mission);
    return doneTask();
}

Task<> LearnSkill(Script&, std::string rest)
{
    const std::string name = Script::takeWord(rest);
    const ModelPtr<SkillTemplate> level = DB::Templates().GetModelByName<SkillTemplate>(name);
    if (!level)
        throw std::invalid_argument("there is no skill " + name);
    GameStateManager::Instance()->CurrentContainer()->get<ITrade>().Learn(*level, true);
    return doneTask();
}

Task<> GiveReward(Script&, std::string rest)
{
    const std::string name = Script::takeWord(rest);
    const ModelPtr<RewardTemplate> kind = DB::Templates().GetModelByName<RewardTemplate>(name);
    if (!kind)
        throw std::invalid_argument("there is no reward " + name);
    const ModelPtr<Reward> reward = RewardFactory().Temporal(*kind);
    // Set before the manager gets the reward, so that it is Available by the time it is given.
    reward->state.set(RewardState::Available);
    GameStateManager::Instance()->CurrentContainer()->get<IRewardsManager>().GiveReward(reward, "", "");
    return doneTask();
}

Task<> SeedChance(Script&, std::string rest)
{
    // This is the shared generator, from which the fidget step draws too.
    the<Random>().seed(std::uint64_t(Script::takeNumber(rest)));
    return doneTask();
}

Task<> GiveItem(Script&, std::string rest)
{
    const std::string name = Script::takeWord(rest);
    const ModelPtr<ItemTemplate> kind = DB::Templates().GetModelByName<ItemTemplate>(name);
    if (!kind)
        throw std::invalid_argument("there is no item " + name);
    const ModelPtr<Item> item = ItemFactory().Temporal(*kind);
    // A refusal has to fail the script, or the steps after it would go on without the item.
    if (!GameStateManager::Instance()->CurrentContainer()->get<IInventoryManager>().Add(*item))
        throw std::runtime_error("there is no room for " + name);
    return doneTask();
}

Task<> FireSignal(Script&, std::string signal)
{
    GameStateManager::Instance()->CurrentContainer()->get<SignalBus>().Fire(*the<Types>().make<ISignal>(signal));
    return doneTask();
}

Task<> RunGraph(Script& script, std::string file)
{
    // The path counts from the folder of the script, and the same full path names the graph.
    file = script.folder + file;
    const auto graph = std::make_shared<const Graph>(readJson(file), file);
    const auto flow = std::make_shared<Flow>(std::make_shared<GraphRun>(graph));
    Value result;
    const Task<> run = flow->call(graph, result);
    co_await run;
    // A graph that leaves its result unset has passed. Any value in it fails the step and is
    // quoted in the error.
    if (!result.isNone())
        throw std::runtime_error("the graph says " + toJson(result));
}

Task<> SetMember(Script& script, std::string rest)
{
    // Player.money is split at its last dot into the owner Player and the member money; with two
    // dots, the owner is everything before the second.
    const std::string path = Script::takeWord(rest), member = path.substr(path.rfind('.') + 1);
    setMember(script.ownerOf(path.substr(0, path.rfind('.')), member), member, parseJson(rest));
    return doneTask();
}

std::optional<Described> FindModel(std::string_view name)
{
    // In "Item 3" the space is at 4, so the class is Item and the number is read from 5 on.
    // Without a space this is the length of the name, and the whole name is the class.
    const auto space = std::min(name.rfind(' '), name.size());
    std::size_t number = 1;
    // Where no number can be read it stays 1, so a bare class name means the first model.
    std::from_chars(name.data() + space + (space < name.size()), name.data() + name.size(), number);
    const Class* const type = the<Types>().find(name.substr(0, space));
    // Only classes that can be viewed as a Model have a table here, and it is not asked before the
    // dynamic database is loaded.
    if (!type || !type->view(idOf<Model>()) || !DB::Dynamic().IsLoaded())
        return {};
    const auto models = DB::Dynamic().GetModels(*type);
    // Scripts count from 1: with three models, 3 gives the element at index 2, while 0 and 4 give
    // nothing.
    if (number < 1 || number > models.size())
        return {};
    return models[number - 1].get();
}

} // namespace

void TeachScript(Script& script)
{
    script.add("scene", GoToScene);
    script.add("frame", ShowFrame);
    script.add("popup", ShowPopup);
    script.add("point", PointAt);
    script.add("mission", TakeMission);
    script.add("learn", LearnSkill);
    script.add("reward", GiveReward);
    script.add("item", GiveItem);
    script.add("seed", SeedChance);
    script.add("signal", FireSignal);
    script.add("set", SetMember);
    script.add("graph", RunGraph);
    TeachMoves(script);
    TeachMinigames(script);
    // A source turns a name into an object and returns nothing for a name that it does not know.
    script.addSource(FindModel);
    script.addSource([](std::string_view name) -> std::optional<Described> {
        if (name == "Global")
            return &Global();
        if (name == "Saved")
            return &Saved();
        return {};
    });
    // The manager is asked each time a script uses a name, so the answer follows the services
    // there are at that moment.
    script.addSource([](std::string_view name) -> std::optional<Described> {
        if (Owner* const service = GameStateManager::Instance()->FindService(name))
            return service;
        return {};
    });
}

} // namespace nightlatch
