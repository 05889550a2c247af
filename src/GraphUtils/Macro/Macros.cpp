/*
 * Connects game code to graphs found by fixed addresses. The macros that answer a question run to
 * their end and return a converted value, so their graph must exist and must not wait. The signal
 * macros go through React, which starts a coroutine and skips an address that has no graph.
 * SignalMacroRunner is bound to the signals and passes each one on to them.
 */
#include "GraphUtils/Macro/Macros.h"

#include "Architecture.Graph/Signals/SignalValue.h"
#include "Architecture/States/Binding.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/Skill.h"

namespace nightlatch {

namespace {

void React(const char* address, const ISignal& signal)
{
    const AssetResource macro(address);
    // Checked first because CallCoroutine throws for a missing graph. The returned handler is
    // dropped, which does not stop the macro, and StopAllMacroCoroutines can still reach it.
    if (macro.GetAs<Graph>())
        MacroRunner::CallCoroutine(macro, SignalValue(signal)); // it may take its time
}

} // namespace

bool ItemMacro::CanSpawn(const ItemSpawnInfo& info)
{
    return MacroRunner::DoGetValue<bool>(AssetResource("macros/ItemMacro/CanSpawn"), Value::of(info));
}

bool ItemMacro::CanSpawnId(const StringName& id)
{
    // The graph gets the short form of the name as its input, not an object as in CanSpawn.
    return MacroRunner::DoGetValue<bool>(AssetResource("macros/ItemMacro/CanSpawnId"), shortOf(id));
}

int MinigamesMacro::GetLockpickHP()
{
    // Passes no argument, so the graph's Input is an empty Value.
    return MacroRunner::DoGetValue<int>(AssetResource("macros/MinigamesMacro/GetLockpickHP"));
}

int ShopsMacro::GetItemSellPrice(const ShopItemTemplate& item)
{
    return MacroRunner::DoGetValue<int>(AssetResource("macros/ShopsMacro/GetItemSellPrice"), Value::of(item));
}

int SkillsMacro::RequiredSkillLevel(const SkillTemplate& skill)
{
    return MacroRunner::DoGetValue<int>(AssetResource("macros/SkillsMacro/RequiredSkillLevel"), Value::of(skill));
}

int SkillsMacro::RequiredSkillTokens(const SkillTemplate& skill)
{
    return MacroRunner::DoGetValue<int>(AssetResource("macros/SkillsMacro/RequiredSkillTokens"), Value::of(skill));
}

void SignalMacro::BreakItemInteraction(const InteractionSignal& signal)
{
    React(_BreakItemInteraction, signal);
}
void SignalMacro::BreakOpenableInteraction(const InteractionSignal& signal)
{
    React(_BreakOpenableInteraction, signal);
}
void SignalMacro::CollectItemInteraction(const InteractionSignal& signal)
{
    React(_CollectItemInteraction, signal);
}
void SignalMacro::EnterCarInHideout(const InteractionSignal& signal)
{
    React(_EnterCarInHideout, signal);
}
void SignalMacro::LearnedSkill(const LearnedSkillSignal& signal)
{
    React(_LearnedSkill, signal);
}
void SignalMacro::OpenOpenableInteraction(const InteractionSignal& signal)
{
    React(_OpenOpenableInteraction, signal);
}
void SignalMacro::SoldItem(const SoldItemSignal& signal)
{
    React(_SoldItem, signal);
}
void SignalMacro::StolenItems(const ChangeSceneSignal& signal)
{
    // Runs on every scene change that is signalled, whether or not something was stolen, so the
    // graph has to find that out.
    React(_StolenItems, signal);
}

void SignalMacroRunner::OnInteraction(const InteractionSignal& signal)
{
    // One interaction goes to all five macros in this order, and each runs up to its first wait
    // before the next one starts. A graph that does not check the kind of interaction would react
    // to the others as well.
    SignalMacro::BreakItemInteraction(signal);
    SignalMacro::BreakOpenableInteraction(signal);
    SignalMacro::CollectItemInteraction(signal);
    SignalMacro::EnterCarInHideout(signal);
    SignalMacro::OpenOpenableInteraction(signal);
}

void SignalMacroRunner::describe(Description& d)
{
    // Registered for the Boot state. A new handler needs its own line below, or its signal does
    // not reach it.
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&SignalMacroRunner::OnInteraction>();
    d.on<&SignalMacroRunner::OnLearnedSkill>();
    d.on<&SignalMacroRunner::OnSoldItem>();
    d.on<&SignalMacroRunner::OnChangeScene>();
}

} // namespace nightlatch
