/*
 * Decides which template is in effect for each override slot of a city. Templates wait in
 * _currentOverrides under the id of their slot, highest order first, and the front one wins. Add
 * and Remove change these lists and then refresh the active controllers, while controllers that
 * are enabled later are served through onAdd. At the start, rules on player level and city fame
 * supply the first templates.
 */
#include "Game/Managers/World/GameOverrideManager.h"

#include "Architecture/States/Binding.h"
#include "Data/Missions/GameOverride.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/World/City.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Managers/World/GameOverrideController.h"

namespace nightlatch {

void GameOverrideManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.computed<&GameOverrideManager::ActiveOverrides>();
    using Overrides = std::vector<ModelPtr<GameOverrideTemplate>>;
    d.operation<method<void(const Overrides&, int)>(&GameOverrideManager::Add)>();
    d.operation<method<void(const Overrides&)>(&GameOverrideManager::Remove)>();
    d.operation<method<void(GameOverrideTemplate&)>(&GameOverrideManager::Add),
                method<void(GameOverrideTemplate&)>(&GameOverrideManager::Remove)>();
}

Task<> GameOverrideManager::Initialize()
{
    // Listening first leaves no gap: controllers already there are reached by the Refresh in Add,
    // later ones by this callback.
    GameOverrideController::Instances().onAdd(
        *this, [this](std::size_t, const Ref<GameOverrideController>& controller) { Apply(*controller); });
    AddGlobalOverrides();
    return doneTask();
}

void GameOverrideManager::AddGlobalOverrides()
{
    const ModelPtr<City> city = _cityManager->CurrentCity();
    // Without a city only rules with FameLevel Unknown match; such rules match any fame.
    const FameRank fame = city ? city->fameRank().get() : FameRank::Unknown;
    const int level = _savegameManager->Player()->level.get();
    for (const ModelPtr<GlobalOverrides>& rule : DB::Static().GetModels<GlobalOverrides>()) {
        const ModelPtr<GameOverrideGroup> group = rule->Group();
        // Both ends count: StartLevel 3 and EndLevel 5 admit levels 3, 4 and 5.
        if (group && rule->StartLevel <= level && level <= rule->EndLevel &&
            (rule->FameLevel == FameRank::Unknown || rule->FameLevel == fame))
            Add(Found(group->Overrides), group->OverrideOrder);
    }
}

std::vector<ModelPtr<GameOverrideTemplate>> GameOverrideManager::ActiveOverrides() const
{
    std::vector<ModelPtr<GameOverrideTemplate>> active;
    // Remove leaves empty lists in the map, so they're skipped.
    for (const auto& [slot, wanted] : _currentOverrides)
        if (!wanted.empty())
            active.push_back(wanted.front());
    return active;
}

int GameOverrideManager::OrderOf(const GameOverrideTemplate& model) const
{
    const auto given = _overrideOrder.find(model.Id());
    return given != _overrideOrder.end() ? given->second : model.OverrideOrder;
}

void GameOverrideManager::Add(const std::vector<ModelPtr<GameOverrideTemplate>>& overrides, int order)
{
    for (const ModelPtr<GameOverrideTemplate>& model : overrides) {
        // An order of 0 or less keeps the order the template already has.
        if (order > 0)
            _overrideOrder[model->Id()] = order;
        auto& wanted = _currentOverrides[model->baseModel.Id()];
        wanted.push_back(model);
        // Equal orders keep the sequence they came in: 5, 5 and 8 become 8, first 5, second 5.
        std::stable_sort(wanted.begin(), wanted.end(),
                         [this](const auto& a, const auto& b) { return OrderOf(*a) > OrderOf(*b); });
    }
    Refresh();
}

void GameOverrideManager::Remove(const std::vector<ModelPtr<GameOverrideTemplate>>& overrides)
{
    for (const ModelPtr<GameOverrideTemplate>& model : overrides) {
        auto& wanted = _currentOverrides[model->baseModel.Id()];
        // Takes out one entry, so a template added twice has to be removed twice.
        if (const auto found = std::find(wanted.begin(), wanted.end(), model); found != wanted.end())
            wanted.erase(found);
    }
    Refresh();
}

void GameOverrideManager::Refresh()
{
    // A copy: what changes in the scene may bring new ones.
    for (const Ref<GameOverrideController>& controller : std::vector(GameOverrideController::Instances().items()))
        if (controller)
            Apply(*controller);
}

void GameOverrideManager::Apply(GameOverrideController& controller) const
{
    const ModelPtr<GameOverride> slot = controller.Base();
    const auto wanted = slot ? _currentOverrides.find(slot->Id()) : _currentOverrides.end();
    // An empty list changes nothing: the controller keeps its last template. The copied ModelPtr
    // holds the template while Rebind runs, as its effects may change this list.
    if (wanted != _currentOverrides.end() && !wanted->second.empty())
        controller.Rebind(*ModelPtr(wanted->second.front()));
}

} // namespace nightlatch
