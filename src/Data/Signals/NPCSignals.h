/*
 * Reports what an NPC notices and what follows from it, up to the police and jail. Sight comes in
 * pairs of start and stop signals, built on a common base for items, openables and the player; the
 * base holds the fields and the derived type tells which event it is. Noise has two signals, one
 * for the sound itself and one for an NPC who heard it. The signals only carry data, so whoever
 * fires them decides on the order.
 */
#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Database/ModelPtr.h"
#include "engine/core/values.h"

/// What the people of the city see and hear, and the police that they call.
namespace nightlatch {

class House;
class Item;
class NPC;
class Noise;
class Openable;

struct NPCItemSignal : ISignal
{
    explicit NPCItemSignal(ModelPtr<NPC> npc = {}, ModelPtr<Item> item = {})
        : npc(std::move(npc)), item(std::move(item))
    {
    }
    void describe(Description& d);

    ModelPtr<NPC> npc;
    ModelPtr<Item> item;
};

// Adds no field: the type itself says that seeing begins. The constructor and describe come from
// the base.
struct NPCStartSeeingItem : NPCItemSignal
{
    using NPCItemSignal::NPCItemSignal;
};
struct NPCStopSeeingItem : NPCItemSignal
{
    using NPCItemSignal::NPCItemSignal;
};

struct NPCOpenableSignal : ISignal
{
    explicit NPCOpenableSignal(ModelPtr<NPC> npc = {}, ModelPtr<Openable> openable = {})
        : npc(std::move(npc)), openable(std::move(openable))
    {
    }
    void describe(Description& d);

    ModelPtr<NPC> npc;
    ModelPtr<Openable> openable;
};

struct NPCStartSeeingOpenable : NPCOpenableSignal
{
    using NPCOpenableSignal::NPCOpenableSignal;
};
struct NPCStopSeeingOpenable : NPCOpenableSignal
{
    using NPCOpenableSignal::NPCOpenableSignal;
};

struct NPCPlayerSignal : ISignal
{
    explicit NPCPlayerSignal(ModelPtr<NPC> npc = {}) : npc(std::move(npc)) {}
    void describe(Description& d);

    ModelPtr<NPC> npc;
};

struct NPCStartSeeingPlayer : NPCPlayerSignal
{
    using NPCPlayerSignal::NPCPlayerSignal;
};
struct NPCStopSeeingPlayer : NPCPlayerSignal
{
    using NPCPlayerSignal::NPCPlayerSignal;
};
// Stands beside NPCStartSeeingPlayer and is not derived from it, so code that takes only that type
// does not accept this one.
struct NPCStartSeeingPlayerThrough : NPCPlayerSignal
{
    using NPCPlayerSignal::NPCPlayerSignal;
}; // a window, for instance
struct NPCStopSeeingPlayerThrough : NPCPlayerSignal
{
    using NPCPlayerSignal::NPCPlayerSignal;
};

/// A noise that is over at once.
struct NoiseOneShotSignal : ISignal
{
    // position and searchPosition are neighbours of the same type, as are visible and suspicious,
    // so a swapped pair still compiles. Without arguments the radius is 0 and both flags are
    // false.
    explicit NoiseOneShotSignal(ModelPtr<Noise> noise = {}, Vec3 position = {}, Vec3 searchPosition = {},
                                float radius = 0, bool visible = false, bool suspicious = false)
        : noise(std::move(noise)), position(position), searchPosition(searchPosition), radius(radius), visible(visible),
          suspicious(suspicious)
    {
    }
    void describe(Description& d);

    ModelPtr<Noise> noise;
    Vec3 position;
    Vec3 searchPosition; // where those who heard it go to look
    float radius;        // within which it is heard
    bool visible;        // to the player
    bool suspicious;
};

// The noise from the side of one hearer: it names the NPC and keeps both positions, but has no
// radius and no flags.
struct NPCHearSuspiciousNoiseSignal : ISignal
{
    explicit NPCHearSuspiciousNoiseSignal(ModelPtr<NPC> npc = {}, ModelPtr<Noise> noise = {}, Vec3 position = {},
                                          Vec3 searchPosition = {})
        : npc(std::move(npc)), noise(std::move(noise)), position(position), searchPosition(searchPosition)
    {
    }
    void describe(Description& d);

    ModelPtr<NPC> npc;
    ModelPtr<Noise> noise;
    Vec3 position, searchPosition;
};

/// To a house, or to whoever calls.
struct CallPoliceSignal : ISignal
{
    // The house comes first, so to name only the caller it is passed empty: CallPoliceSignal({},
    // npc).
    explicit CallPoliceSignal(ModelPtr<House> toHouse = {}, ModelPtr<NPC> callingNPC = {})
        : toHouse(std::move(toHouse)), callingNPC(std::move(callingNPC))
    {
    }
    void describe(Description& d);

    ModelPtr<House> toHouse;
    ModelPtr<NPC> callingNPC;
};

// The type is the whole message. With no fields to list, describe is empty and stands here, not in
// Signals.cpp.
struct CaughtByPoliceSignal : ISignal
{
    void describe(Description&) {}
};

struct PlayerGoingToJailSignal : ISignal
{
    void describe(Description&) {}
};

} // namespace nightlatch
