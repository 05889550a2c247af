/*
 * Decides what happens when the player wants to unlock something, and keeps the openables and tool
 * counts that this needs. UnlockRequest answers an interaction signal with the minigame that suits
 * the lock's skill, or with shop offers and a sound if the tool is missing. It does not open the
 * lock itself: that is done by OpenLock, which also tells the rest of the game through signals.
 * Tools are looked up in the inventory by type, and the counters handed out follow the item found
 * there.
 */
#include "Game/Managers/Interactions/OpenableManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Skills/Skill.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"

namespace nightlatch {

namespace {

/// How a lock that takes a skill of this category is opened, and where the skill's tool is offered.
struct UnlockRule
{
    SkillCategory category;
    Minigame minigame;
    const char* offerCategory;
};
// A skill category without a row here makes RuleFor throw, so a new kind of lock needs an entry.
constexpr UnlockRule unlockRules[] = {
    {SkillCategory::SafeCracking, Minigame::SafeCracking, ConfigKeys::OOESafeCracking},
    {SkillCategory::Hacking, Minigame::Hacking, ConfigKeys::OOUHacking},
    {SkillCategory::Burglary, Minigame::SimpleLockPick, ConfigKeys::OOULockpick},
};

// The openable must have an opening skill, which is used here without a check. The result refers
// to the constant table and stays valid.
const UnlockRule& RuleFor(const Openable& openable)
{
    const ModelPtr<SkillTemplate> skill = openable.openingSkill.Model();
    for (const UnlockRule& rule : unlockRules)
        if (rule.category == skill->Category())
            return rule;
    throw std::runtime_error("Undefinied openable unlock skill behaviour: " + skill->name.get() + " in " +
                             openable.name.get());
}

/// What the skill uses up, or works with where it uses up nothing.
ToolType ToolFor(const SkillTemplate& skill)
{
    // The item that is used up comes first, the required one second; with neither, the tool is
    // None and UnlockRequest asks for nothing.
    const ModelPtr<Item> usable = skill.UsableItem(), tool = usable ? usable : skill.RequiredItem();
    return tool ? tool->toolType.get() : ToolType::None;
}

} // namespace

void OpenableManager::UnlockRequest(const InteractionSignal& signal)
{
    // Gives null for any other kind of context. The type check also drops the Unlocked signals
    // that OpenLock sends, so they do not start a new request.
    const auto* const context = signal.Context.as<OpenableInteractionContext>();
    if (signal.Type != InteractionType::Openable || !context || context->Type != OpenableInteractionType::Unlock)
        return;
    const ModelPtr<Openable> openable = signal.Data.as<Openable>();
    const UnlockRule& rule = RuleFor(*openable);
    const ToolType tool = ToolFor(*openable->openingSkill.Model());
    if (tool == ToolType::None || HasUsable(tool)) {
        if (minigameManager)
            minigameManager->Launch(rule.minigame, *this,
                                    [openable](IOpenableMinigame& minigame) { minigame.Bind(*openable); });
        return;
    }
    if (_offerManager)
        _offerManager->ShowOffers(_config->Get<std::string>(rule.offerCategory), true);
    audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->NoUsableSFX.Model());
}

void OpenableManager::OpenLock(Openable& openable, CounterType counter)
{
    // An open lock is left alone, so calling twice neither counts nor signals the opening twice.
    if (!openable.isLocked.get())
        return;
    // Holds the openable while signal listeners run, in case one of them lets go of the last other
    // reference.
    const ModelPtr<Openable> keep = &openable;
    if (counter != CounterType::None)
        signalBus->Fire(CounterSignal(counter));
    if (const ModelPtr<SkillTemplate> skill = openable.openingSkill.Model()) {
        // A skill with start level 0 is counted by category only.
        if (skill->startLevel > 0)
            signalBus->Fire(CounterSignal(CounterType::OpenableOpenLevel, 1, GenericContext(skill->startLevel)));
        signalBus->Fire(CounterSignal(CounterType::OpenableOpenCategory, 1, GenericContext(int(skill->Category()))));
    }
    // Unlocked before the interaction signal is sent, so that its listeners already find the lock
    // open.
    openable.isLocked.set(false);
    // A runtime copy passes on the model it was made from, so listeners can tell its kind; for
    // anything else the prototype is null.
    const ModelPtr<Openable> prototype =
        openable.IsRuntime() ? openable.baseModel.Model().as<Openable>() : ModelPtr<Openable>();
    signalBus->Fire(InteractionSignal({}, InteractionType::Openable, &openable,
                                      OpenableInteractionContext(OpenableInteractionType::Unlocked, prototype)));
}

// Each kind at each place gets one copy, made and reset on the first request. Later requests
// return the same one, so a lock opened there stays open until Dispose forgets the copies. Two
// kinds at one place do not share a copy.
ModelPtr<Openable> OpenableManager::GetOpenable(Vec3i place, Openable& kind)
{
    ModelPtr<Openable>& known = _openables[place][kind.Id()];
    if (!known) {
        known = ModelExtensions::InstantiateTemporal(kind);
        known->Reset();
    }
    return known;
}

// ----------------------------------------------------------------------------------------------------------- tools

Item* OpenableManager::FindUsable(ToolType toolType) const
{
    // The first matching stack wins; a second stack of the same tool type is neither counted nor
    // used.
    for (const ModelPtr<Item>& item : inventoryManager->Items())
        if (item->type.get() == ItemType::Tool && item->toolType.get() == toolType)
            return item.get();
    return nullptr;
}

ReadOnlyProperty<int> OpenableManager::GetUsableCounter(ToolType toolType)
{
    // The counter is built only if this tool type is new, so the inventory is subscribed to once
    // per type. The callbacks keep a reference to the entry, so the container must not move its
    // entries.
    const auto [found, isNew] = _usableCounters.try_emplace(toolType, *this);
    UsableCounter& counter = found->second;
    if (isNew) {
        const auto follow = [this, toolType, &counter] { Follow(toolType, counter); };
        const PropertyList<ModelPtr<Item>>& items = inventoryManager->Items();
        items.onCountChange(_disposable, [follow](std::size_t) { follow(); });
        // A replaced item leaves the number of items unchanged, so it needs a subscription of its
        // own.
        items.onReplace(_disposable, [follow](std::size_t, const auto&, const auto&) { follow(); });
        follow();
    }
    return counter.Count;
}

void OpenableManager::Follow(ToolType toolType, UsableCounter& counter)
{
    // The old item's subscription has to end first, or an item no longer in use could go on
    // writing to the counter.
    counter.Item.clear();
    if (const Item* const usable = FindUsable(toolType))
        usable->count.observe(counter.Item, [count = counter.Count](int now) { count.set(now); });
    else
        counter.Count.set(0);
}

// Takes all or nothing: with 2 in the stack and a count of 3 it returns false and removes none.
// Reporting starts only after the inventory has confirmed the removal.
bool OpenableManager::DestroyUsablde(ToolType toolType, int count)
{
    // An owning pointer, so the item outlives its own removal from the inventory.
    const ModelPtr<Item> usable = FindUsable(toolType);
    if (!usable || usable->count.get() < count || !inventoryManager->Remove(*usable, count))
        return false;
    if (_analytics)
        _analytics->Report(EventTypes::Resource, {{"flow_type", AnalyticsFlowType::Sink},
                                                  {"amount", std::int64_t(count)},
                                                  {"currency", AnalyticsEnums::Usables},
                                                  {"source", AnalyticsEnums::ResourceOriginDefault},
                                                  {"id", textOf(toolType)}});
    // Counts one use however many were taken; the amount itself goes to analytics only.
    signalBus->Fire(CounterSignal(CounterType::UsableUse, 1, GenericContext(int(toolType))));
    return true;
}

// ------------------------------------------------------------------------------------------------------------ life

void OpenableManager::Dispose()
{
    _disposable.clear();
    // Subscriptions to item counts are held by each counter and not by _disposable, so they are
    // ended separately.
    for (auto& [toolType, counter] : _usableCounters)
        counter.Item.clear();
    Forget(_openables);
}

void OpenableManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.operation<&OpenableManager::HasUsable>();
    d.on<&OpenableManager::UnlockRequest>();
    d.operation<&OpenableManager::GetUsableCounter, &OpenableManager::DestroyUsablde, &OpenableManager::OpenLock>();
}

} // namespace nightlatch
