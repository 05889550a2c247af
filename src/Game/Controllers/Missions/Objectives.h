#pragma once

#include "Game/Controllers/Missions/MissionObjectiveController.h"

/// The kinds of objectives: MissionObjectiveController::Make() says which is for which type.
namespace nightlatch {

class IHouseController;
class ITextBlip;
class ITrade;
class NPC;

enum class OpenableInteractionType;

// ------------------------------------------------------------------------------------------------------ to be done

/// Small things into the backpack. Large ones count when they are in the trunk of the car, and have a second line for
/// that.
class StealObjective final : public MissionObjectiveController
{
public:
    /// The client gets what he asked for; what was stolen beyond that stays with the player.
    void MissionStop() override;
    void PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint) override;

protected:
    void OnInitialize() override;
    LocalizedThing GetGenericDescription() const override { return WithItemName("Mission.obj_steal"); }
    void OnInteractionSignal(const InteractionSignal& signal) override;
    /// They stand where they stood, also those that the trunk would have saved.
    void RevertCurrentProgress() override;

private:
    bool WasCounted(const Item& item) const;
    void Count(Item& item);
    void ShowCarried();
    bool TakeFromPlayer(Item& item);

    Inject<ITrade> trade;
    ModelPtr<MissionObjectiveEntry> _putInTrunkEntry;
    std::vector<ModelPtr<Item>> _itemsToTrunk; // lifted, but not in the trunk yet
};

class SellOnRuzuvOdaObjective final : public MissionObjectiveController
{
protected:
    void OnInitialize() override;
    LocalizedThing GetGenericDescription() const override { return WithItemName("Mission.obj_sell"); }
};

class DestroyObjective final : public MissionObjectiveController
{
public:
    void PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint) override;

protected:
    LocalizedThing GetGenericDescription() const override { return WithItemName("Mission.obj_destroy"); }
    void OnInteractionSignal(const InteractionSignal& signal) override;
};

/// The player is given things that weigh nothing and are worth nothing, and leaves them in the house.
class DeliveryObjective : public MissionObjectiveController
{
public:
    void MissionStart() override;
    void MissionStop() override;

protected:
    virtual ItemInteractionType Delivery() const = 0;
    virtual void Prepare(Item&) const {}
    virtual void GiveBack(Item&) const {}
    void OnInteractionSignal(const InteractionSignal& signal) override;
    void RevertCurrentProgress() override;
};

class PutItemObjective final : public DeliveryObjective
{
public:
    void PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint) override;

protected:
    ItemInteractionType Delivery() const override;
    LocalizedThing GetGenericDescription() const override { return WithItemName("Mission.obj_put"); }
};

/// They are fakes, and the player takes the real ones.
class ReplaceItemObjective final : public DeliveryObjective
{
public:
    void PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint) override;

protected:
    ItemInteractionType Delivery() const override;
    void Prepare(Item& item) const override;
    void GiveBack(Item& item) const override;
    LocalizedThing GetGenericDescription() const override { return WithItemName("Mission.obj_replace"); }
};

/// Up to the mission's script.
class CustomObjective final : public MissionObjectiveController
{
protected:
    LocalizedThing GetGenericDescription() const override { return LocalizedThing::MakeCustom("<undefinied>"); }
};

/// Comes first in every mission: the house is marked on the minimap as long as he has the job.
class InternalEnterHouseObjective final : public MissionObjectiveController
{
public:
    ~InternalEnterHouseObjective() override;

protected:
    void OnInitialize() override;
    LocalizedThing GetGenericDescription() const override;

private:
    void Mark(const IHouseController& house);

    Ref<ITextBlip> _number;
    Color _tintBefore;
};

// --------------------------------------------------------------------------------------------------- to be avoided

class DontGetSeenObjective final : public MissionObjectiveController
{
protected:
    void OnInitialize() override;
    LocalizedThing GetGenericDescription() const override { return "Mission.obj_dont_get_seen"; }

private:
    void StartSeeingByNPC(const ModelPtr<NPC>& npc);
};

class DontCallPoliceObjective final : public MissionObjectiveController
{
protected:
    void OnInitialize() override;
    LocalizedThing GetGenericDescription() const override { return "Mission.obj_dont_call_police"; }
};

class DontTouchAnythingElseObjective final : public MissionObjectiveController
{
protected:
    LocalizedThing GetGenericDescription() const override { return "Mission.obj_dont_touch_anything_else"; }
    void OnInteractionSignal(const InteractionSignal& signal) override;
};

/// Doors and windows: those that it names, or all.
class LeaveOpenableObjective : public MissionObjectiveController
{
protected:
    virtual OpenableInteractionType Forbidden() const = 0;
    LocalizedThing Describe(const char* one, const char* any) const;
    void OnInteractionSignal(const InteractionSignal& signal) override;
};

class DontBreakOpeanbleObjective final : public LeaveOpenableObjective
{
protected:
    OpenableInteractionType Forbidden() const override;
    LocalizedThing GetGenericDescription() const override
    {
        return Describe("Mission.obj_dont_break_openable", "Mission.obj_dont_break_openable_any");
    }
};

class DontOpenOpeanbleObjective final : public LeaveOpenableObjective
{
protected:
    OpenableInteractionType Forbidden() const override;
    LocalizedThing GetGenericDescription() const override
    {
        return Describe("Mission.obj_dont_open_openable", "Mission.obj_dont_open_openable_any");
    }
};

} // namespace nightlatch
