#pragma once

#include "Data/Player/PlayerEnums.h"
#include "Data/World/NPCEnums.h"
#include "Data/World/NoiseEnums.h"
#include "Data/World/WorldEnums.h"
#include "Game/Controllers/NPCs/Behaviour/NPCNode.h"

namespace nightlatch {

class IHouseManager;
class INPCManager;
class IPoliceManager;
class RealTimeProvider;

/// What the game's own words look like on a blackboard.
namespace Engine {
struct DayLapseBlackboardKey : Tolvex::BlackboardKeyOf<DayLapse>
{
};
struct PoliceStateBlackboardKey : Tolvex::BlackboardKeyOf<PoliceState>
{
};
struct PlayerStateBlackboardKey : Tolvex::BlackboardKeyOf<PlayerState>
{
};
struct PlayerMovementStateBlackboardKey : Tolvex::BlackboardKeyOf<PlayerMovementState>
{
};
struct HouseTierStateBlackboardKey : Tolvex::BlackboardKeyOf<HouseTier>
{
};
struct NoiseLoudnessBlackboardKey : Tolvex::BlackboardKeyOf<NoiseLoudness>
{
};
struct NoiseModeBlackboardKey : Tolvex::BlackboardKeyOf<NoiseMode>
{
};
struct TenantTypeBlackboardKey : Tolvex::BlackboardKeyOf<TenantType>
{
};
} // namespace Engine

/// Asks its child only when something is so, and says something else when it is not.
class NPCCondition : public NPCDecoratorNode
{
public:
    void describe(Description& d);

protected:
    virtual bool Holds() const = 0;
    State OnUpdate() override { return Holds() ? UpdateChild() : otherwise; }

private:
    State otherwise = State::Failure;
};

class CheckAIDifficulty final : public NPCCondition
{
public:
    enum class CheckMode { Equal, Not, Less, Greater };
    void describe(Description& d);

protected:
    bool Holds() const override;

private:
    AIDifficulty difficulty = AIDifficulty::Medium;
    CheckMode mode = CheckMode::Equal;
};

/// Whether a frightened child was within reach when this began.
class CheckCryingKid final : public NPCCondition
{
protected:
    void OnStart() override;
    bool Holds() const override { return _isCryingKid; }

private:
    InjectOptional<INPCManager> npcManager;
    bool _isCryingKid = false;
};

/// Whether another resident of the house faces a burglar.
class CheckAlarmedFamily final : public NPCCondition
{
protected:
    bool Holds() const override;

private:
    InjectOptional<INPCManager> npcManager;
};

/// Whether the player is where he has no business: in somebody's house or garden. The street is for everybody.
class CheckTrespasser final : public NPCCondition
{
protected:
    bool Holds() const override;

private:
    InjectOptional<IHouseManager> houseManager;
};

class CheckTenantType final : public NPCCondition
{
public:
    void describe(Description& d);

protected:
    bool Holds() const override;

private:
    TenantType tenantType = TenantType::Adult;
};

/// Writes on the blackboard what somebody notices and knows now, before its child decides.
class UpdateNPCProperties final : public NPCDecoratorNode
{
public:
    void describe(Description& d);

protected:
    State OnUpdate() override;

private:
    InjectOptional<IPoliceManager> policeManager;
    InjectOptional<RealTimeProvider> timeProvider;

    Tolvex::NodePropertyOf<bool> isSeeingPlayer, isSeeingPlayerThrough, isCollidingPlayer, isCollidingPlayerCar;
    Tolvex::NodePropertyOf<bool> isSpottedInHouse; // the police were called to a house
    Tolvex::NodePropertyOf<bool> isConstantSeeing; // the police know where the player is
    Tolvex::NodePropertyOf<PlayerState> playerState;
    Tolvex::NodePropertyOf<PoliceState> policeState;
    Tolvex::NodePropertyOf<float> lastPlayerSeenTime; // by the police
    Tolvex::NodePropertyOf<bool> shouldLeaveHouse, isHouseTransitioning, isBedtime;
    Tolvex::NodePropertyOf<TenantType> tenantType;
};

} // namespace nightlatch
