/*
 * Draws items for spawn points and turns item models into scene objects. ProcessItemSpawn draws
 * once per place and spawn info and remembers the result, so asking again gives the same item
 * until ClearSpawnPoint forgets the place. GetOrCreateController works from an item instead: it
 * hands out the registered controller or has the prefab spawned, joining callers that wait for the
 * same item. Interaction signals then set which controller is in use; they look it up among the
 * registered ones, so the object must be registered before its signal is fired.
 */
#include "Game/Managers/Items/ItemManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/Constants.h"
#include "Configurations/ModelEx.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Utility/LayerHelper.h"
#include "Database/Found.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Items/IItemSpawnpoint.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "GraphUtils/Macro/Macros.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/physics/queries.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float standing = 0.1f; // metres above what carries it, at most
constexpr float fromWall = 0.25f;

/// Where something lies when it is broken: what hung on a wall falls down before it.
Vec3 RestingPlace(Vec3 position, Quat rotation)
{
    const auto below = [](Vec3 from, float distance) {
        return castRay({from, -Vec3::up}, distance, LayerHelper::DropRaycastLayerMask, Triggers::Ignore);
    };
    // The ray starts 0.1 above the position and reaches 0.2 down, so a surface up to 0.1 below
    // still counts as carrying the thing, and it stays where it is.
    if (below(position + Vec3::up * standing, standing * 2))
        return position;
    // Steps 0.25 back against the thing's forward direction and looks down without a limit. At (2,
    // 1.5, 4) with forward (0, 0, 1) the ray starts at (2, 1.5, 3.75). If it hits nothing, the old
    // position is kept.
    const Hit ground = below(position - rotation * Vec3::forward * fromWall, anyDistance);
    return ground ? ground.point : position;
}

} // namespace

void ItemManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.on<&ItemManager::OnInteractionSignal>();
    d.computed<&ItemManager::CurrentlyInUse, &ItemManager::CurrentlyInUseTool, &ItemManager::Controllers>();
    d.operation<&ItemManager::GetController, &ItemManager::GetControllersBySpawnpointId,
                &ItemManager::GetControllersBySpawnInfo, &ItemManager::MakeTrash, &ItemManager::ClearSpawnPoint,
                &ItemManager::ProcessItemSpawn>();
}

void ItemManager::Dispose()
{
    Forget(_cachedSpawns);
}

// ------------------------------------------------------------------------------------------------- in the hands

ReadOnlyProperty<ToolType> ItemManager::CurrentlyInUseTool() const
{
    // Empty hands, or a controller that has no model, count as ToolType::None.
    const auto toolOf = [](const Ref<IItemController>& held) {
        return held && held->Model() ? held->Model()->toolType.get() : ToolType::None;
    };
    return derive(toolOf, _currentlyInUse);
}

void ItemManager::OnInteractionSignal(const InteractionSignal& signal)
{
    // Taking from the trunk puts the item into the hands. Other trunk interactions empty them only
    // if they hold that same item. These signals end at the type test below, so they are not
    // reported to analytics.
    if (const auto* const trunk = signal.Context.as<CarTrunkInteractionContext>();
        trunk && signal.Type == InteractionType::CarTrunk && trunk->Item) {
        if (trunk->Type == CarTrunkInteractionType::ItemTake)
            _currentlyInUse.set(GetController(*trunk->Item));
        else if (const auto held = _currentlyInUse.get(); held && held->Model() == trunk->Item)
            _currentlyInUse.set(nullptr);
    }
    const auto* const context = signal.Context.as<ItemInteractionContext>();
    if (!context || signal.Type != InteractionType::Item)
        return;
    const ModelPtr<Item> item = signal.Data.as<Item>();
    switch (context->Type) {
    case ItemInteractionType::PickUp:
    case ItemInteractionType::SelectTool:
        // GetController gives null for an item without a registered controller, and the hands are
        // then empty.
        _currentlyInUse.set(item ? GetController(*item) : nullptr);
        break;
    case ItemInteractionType::Drop:
    case ItemInteractionType::HideTool:
    case ItemInteractionType::ThrowThrough:
        _currentlyInUse.set(nullptr);
        break;
    // Other interactions leave the hands as they are but are still reported below.
    default:
        break;
    }
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::ItemInteraction,
                           {{ParametersName::StringValue1, item ? item->name.get() : "NULL?"},
                            {ParametersName::StringValue2, context->GetInteractionType()}});
}

// ------------------------------------------------------------------------------------------------- in the scene

void ItemManager::UnregisterController(IItemController& controller)
{
    ControllerList::UnregisterController(controller);
    // Keeps the hands from referring to a controller that is no longer registered.
    if (_currentlyInUse.get() == &controller)
        _currentlyInUse.set(nullptr);
}

IItemController* ItemManager::GetController(const Item& model) const
{
    // Compares addresses, so two items of the same kind are told apart.
    return Find([&](const IItemController& each) { return each.Model() == &model; });
}

std::vector<IItemController*> ItemManager::GetControllersBySpawnpointId(const StringName& id) const
{
    return FindAll([&](const IItemController& each) { return each.SpawnpointId() == id; });
}

std::vector<IItemController*> ItemManager::GetControllersBySpawnInfo(const ItemSpawnInfo& info) const
{
    return FindAll([&](const IItemController& each) { return each.SpawnInfo() == &info; });
}

// If the item already has a controller, onGet runs before this returns; otherwise it waits for the
// prefab. Callers must be ready for both, and for onGet not being called when the prefab has no
// controller.
void ItemManager::GetOrCreateController(const Owner& owner, Item& model, std::function<void(IItemController&)> onGet)
{
    if (IItemController* const controller = GetController(model)) {
        if (onGet)
            onGet(*controller);
        return;
    }
    const auto connect = [&](Request& request) {
        if (onGet)
            request.done.connect(owner, std::move(onGet));
    };
    // Without joining a request under way, two callers would each have an object spawned for one
    // item.
    for (const auto& request : _requests)
        if (request->item == &model)
            return connect(*request);

    const auto request = std::make_shared<Request>();
    request->item = &model;
    connect(*request);
    // Listed before Spawn is called, so that arrived finds the request to erase even if the object
    // should come at once.
    _requests.push_back(request);
    const auto arrived = [this, request](Object& object) {
        // Erased first, whatever the outcome, so that a prefab without a controller does not leave
        // a request behind for later callers to wait on. The lambda's shared pointer keeps the
        // request alive until it is done.
        std::erase(_requests, request);
        auto* const controller = object.find<IItemController>();
        if (!controller) {
            logError("Unable to spawn prefab for model: " + request->item->name.get());
            return object.destroy();
        }
        // Bind and registration come before the event, because a listener may fire SelectTool, and
        // OnInteractionSignal then looks for a registered controller with this model.
        controller->Bind(*request->item);
        RegisterController(*controller);
        request->done.raise(*controller);
    };
    _prefabSpawner->Spawn(*this, model.prefab.guid, arrived, nullptr,
                          [this, request] { std::erase(_requests, request); });
}

// -------------------------------------------------------------------------------------------- at the spawn points

ModelPtr<Item> ItemManager::ProcessItemSpawn(IItemSpawnpoint& spawnpoint, bool respawnCached)
{
    const Vec3i hash = spawnpoint.GetHash();
    const ModelPtr<ItemSpawnInfo> info = spawnpoint.GetSpawnInfo();
    if (!info || !_itemSpawnpointManager->CanProcessSpawnPoint(hash))
        return nullptr;
    // The key is the place and then the spawn info. A place that is given another info draws anew,
    // and finds its earlier item again if the first info returns.
    const auto& known = _cachedSpawns[hash];
    if (const auto cached = known.find(info->Id()); cached != known.end()) {
        const ModelPtr<Item> item = cached->second;
        // Only the object is made again here; the item itself is not redrawn.
        if (respawnCached)
            SpawnItemPrefab(spawnpoint, item);
        return item;
    }
    const StringName& id = spawnpoint.Id();
    // A spawn point without an id is judged by its info alone. A refusal is not remembered, so the
    // next call asks again.
    if (!ItemMacro::CanSpawn(*info) || (!id.Value().empty() && !ItemMacro::CanSpawnId(id)))
        return nullptr;

    const ModelPtr<Item> item = RandomItem(*info);
    item->SpawnpointId = id;
    // Has to be set before SpawnItemPrefab, which reads it for trash and, on arrival, to check
    // that the place still wants this item.
    item->SpawnpointInfo.SetModel(info);
    item->SpawnpointSourceHash = hash;
    // Remembered before the object is requested and the signal fired, so a listener that calls
    // back for this place gets this item and not a second draw.
    _cachedSpawns[hash][info->Id()] = item;
    SpawnItemPrefab(spawnpoint, item);
    if (const ModelPtr<Intel> intel = info->intel.Model();
        intel && info->outlineIntel.get() && _intelManager && _intelManager->IsActive(*intel))
        item->showOutline.set(true);
    _signalBus->Fire(ItemSpawnedSignal(item, info, &spawnpoint.object(), hash));
    return item;
}

void ItemManager::ClearSpawnPoint(IItemSpawnpoint& spawnpoint)
{
    // Drops what was drawn here for every spawn info. Objects already standing in the scene are
    // not touched.
    _cachedSpawns.erase(spawnpoint.GetHash());
}

ModelPtr<Item> ItemManager::RandomItem(const ItemSpawnInfo& info) const
{
    const int luck = _savegameManager->Player()->GetSkillLevel(SkillCategory::Chance);
    const float better = 1 + Constants::Get().Skills.ItemChanceMultipiler * float(luck);
    const auto possibilities = Found(info.possibilities);
    const auto weightOf = [&](const ItemChance& choice) {
        return choice.chance.get() * (choice.affectedByChanceSkill.get() ? better : 1);
    };
    float total = 0;
    for (const ModelPtr<ItemChance>& choice : possibilities)
        total += weightOf(*choice);
    const float drawn = the<Random>().between(0.f, total);
    float sum = 0;
    // Adds in the same order as the total, so the last sum equals it and even the highest draw
    // finds a choice.
    for (const ModelPtr<ItemChance>& choice : possibilities)
        if (sum += weightOf(*choice); drawn <= sum)
            return _itemFactory->Temporal(*choice->itemTemplate);
    // Reached when there are no possibilities to choose from.
    throw std::logic_error("What's wrong?");
}

void ItemManager::SpawnItemPrefab(IItemSpawnpoint& spawnpoint, const ModelPtr<Item>& model)
{
    // A remembered item may have been picked up since. Giving it an object here would have it in
    // the world and in the backpack at once.
    for (const ModelPtr<Item>& owned : Found(_savegameManager->Player()->inventoryItems))
        if (owned == model)
            return logWarning("Spawning item that is already bound to player: " + model->name.get() + " " +
                              model->Id());
    Object& place = spawnpoint.object();
    if (model->isTrash.get())
        return SpawnTrash(model, model->SpawnpointInfo.Model(), &place, place.position(), place.rotation());

    const auto arrived = [model, place = Ref(&spawnpoint)](Object& object) {
        auto* const controller = object.find<IItemController>();
        if (!controller)
            logError("Unable to spawn prefab for model: " + model->name.get());
        // Meanwhile a mission may have asked for something else there.
        const ModelPtr<ItemSpawnInfo> info = model->SpawnpointInfo.Model();
        // The spawn point is tested on arrival because it may be gone by then. An object that no
        // longer fits is destroyed, not left unbound.
        if (!controller || !place || !(place->GetSpawnInfo() == info))
            return object.destroy();
        object.setPosition(place->object().position());
        object.setRotation(place->object().rotation());
        controller->Bind(*model, info);
        place->BindController(controller);
    };
    _prefabSpawner->Spawn(*this, model->prefab.guid, arrived, &place);
}

// -------------------------------------------------------------------------------------------------------- trash

void ItemManager::MakeTrash(Item& item)
{
    if (item.isTrash.get())
        return;
    // Set even if the item has no object now: when its place is spawned again, SpawnItemPrefab
    // sees the flag and makes trash.
    item.isTrash.set(true);
    if (!item.isTemporal)
        DB::Dynamic().MakeTemporal(item);
    IItemController* const controller = GetController(item);
    if (!controller)
        return;
    Object& object = controller->object();
    // Parent, position and rotation are read from the old object, so it is destroyed last.
    SpawnTrash(&item, controller->SpawnInfo(), object.parent(), object.position(), object.rotation());
    object.destroy();
}

void ItemManager::SpawnTrash(const ModelPtr<Item>& item, const ModelPtr<ItemSpawnInfo>& spawnInfo, Object* parent,
                             Vec3 position, Quat rotation)
{
    const ItemWeightType weight = ModelEx::GetWeightType(*item);
    const AssetReference* prefab = nullptr;
    switch (weight) {
    case ItemWeightType::LightWeight:
        prefab = &_worldConfiguration->trashPrefabS;
        break;
    case ItemWeightType::AverageWeight:
        prefab = &_worldConfiguration->trashPrefabM;
        break;
    case ItemWeightType::HeavyWeight:
        prefab = &_worldConfiguration->trashPrefabL;
        break;
    default:
        throw std::logic_error("trash asset wasn't set up for this item weight!" + textOf(weight));
    }
    // Captures position and rotation as values, since MakeTrash destroys the old object right
    // after asking for the new one. The resting place is looked for on arrival.
    const auto arrived = [=](Object& object) {
        object.setPosition(RestingPlace(position, rotation));
        object.setRotation(rotation);
        if (auto* const controller = object.find<IItemController>())
            controller->Bind(*item, spawnInfo);
        if (auto* const interactable = object.find<IInteractable>())
            interactable->MakeSensorable();
    };
    _prefabSpawner->Spawn(*this, prefab->guid, arrived, parent);
}

} // namespace nightlatch
