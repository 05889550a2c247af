/*
 * Small stateless objects that graphs call by name. Each forwards to the game's own functions or
 * singletons and lists in describe what graphs may use, either as an operation with arguments or
 * as a computed value. The names themselves are given in NameVariablesForGraphs.
 */
#pragma once

#include "Architecture/States/LoadingScreenBehaviour.h"
#include "Data/Items/ItemEnums.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Player/Player.h"
#include "Database/DB.h"
#include "XGUI/Windows/BackButtonBridge.h"

/// What every graph knows by name beside its variables: questions about words of the game, lessons, the loading screen
/// and the back button.
namespace nightlatch {

/// {EnumExtensions.Is(item.toolType)}
struct EnumExtensions : Owner
{
    // The qualifier is needed: a plain Is would find this method and not the free function.
    bool Is(ToolType toolType) const { return nightlatch::Is(toolType); }
    void describe(Description& d) { d.operation<&EnumExtensions::Is>(); }
};

/// {MissionObjectiveEx.IsCompletable(objective.type)}
struct MissionObjectiveExHelper : Owner
{
    // MissionObjectiveEx is the game's own helper; this struct only makes its questions callable
    // on an object.
    bool IsCompletable(ObjectiveType type) const { return MissionObjectiveEx::IsCompletable(type); }
    bool IsFailable(ObjectiveType type) const { return MissionObjectiveEx::IsFailable(type); }
    void describe(Description& d)
    {
        d.operation<&MissionObjectiveExHelper::IsCompletable, &MissionObjectiveExHelper::IsFailable>();
    }
};

/// {Lessons.WasSeen('sell')}: what is told once in a player's life. A TutorialOpener remembers its own there, too.
struct LessonsHelper : Owner
{
    bool WasSeen(const std::string& key) const { return Player().WasTutorialSeen(key); }
    void SetSeen(const std::string& key) const { Player().SetTutorialSeen(key); }
    void Forget(const std::string& key) const { Player().ClearTutorialSeen(key); }
    void describe(Description& d)
    {
        d.operation<&LessonsHelper::WasSeen, &LessonsHelper::SetSeen, &LessonsHelper::Forget>();
    }

private:
    // Fetched anew for each call, so no pointer to an old player is kept. The database has to hold
    // a Player by then, and the first one counts. The type is qualified because this function
    // hides its name.
    static nightlatch::Player& Player() { return *DB::Dynamic().GetModels<nightlatch::Player>().front(); }
};

/// {LoadingScreenBehaviour.IsShowed}
struct LoadingScreenHelper : Owner
{
    bool IsShowed() const
    {
        const LoadingScreenBehaviour* const screen = LoadingScreenBehaviour::Instance();
        // Without a loading screen instance the answer is false.
        return screen && screen->IsShowed();
    }
    // A computed value is read like a field, without parentheses.
    void describe(Description& d) { d.computed<&LoadingScreenHelper::IsShowed>(); }
};

/// "BackButtonBridge.Disable()"
struct BackButtonHelper : Owner
{
    // The bridge is asked for at each call, so this object holds no pointer to it. A further
    // method has to be listed in describe as well.
    void Enable() { BackButtonBridge::Instance().Enable(); }
    void EnableByForce() { BackButtonBridge::Instance().EnableByForce(); }
    void Disable() { BackButtonBridge::Instance().Disable(); }
    void Execute() { BackButtonBridge::Instance().Execute(); }
    void describe(Description& d)
    {
        d.operation<&BackButtonHelper::Enable, &BackButtonHelper::EnableByForce, &BackButtonHelper::Disable,
                    &BackButtonHelper::Execute>();
    }
};

} // namespace nightlatch
