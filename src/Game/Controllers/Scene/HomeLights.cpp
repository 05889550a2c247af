/*
 * Decides on each tick of the game clock whether a home is lit, and writes that to its windows,
 * room lights and lamps. The windows follow the home as a whole, whereas a room also goes dark
 * when somebody sleeps in it. The rooms are known only once the interior has been spawned, so they
 * are gathered then and switched at once. Who is up is judged from the tenants' controllers where
 * there are any, and from their schedules otherwise.
 */
#include "Game/Controllers/Scene/HomeLights.h"

#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Time/RealTimeProvider.h"
#include "engine/core/runtime.h"
#include "engine/render/light.h"
#include "engine/render/scenery.h"

namespace nightlatch {

namespace {

constexpr float dusk = 0.08f; // of what the lamps outside give

} // namespace

void HomeLights::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(windows, daylight));
    d.computed<&HomeLights::AreOn>();
}

void HomeLights::onStarted()
{
    _house = object().find<IHouseController>();
    _loader = object().find<InteriorAsyncLoader>();
    if (_loader)
        _loader->onSpawned.connect(*this, [this] {
            // Has to come before Switch, which overwrites the soft colour of the lights that
            // FindRooms is to remember.
            FindRooms();
            Switch();
        });
    timeProvider->onTick().connect(*this, [this](DateTime) { Switch(); });
    Switch();
}

void HomeLights::FindRooms()
{
    _rooms.clear();
    Object* const interior = _loader->Interior();
    if (!interior)
        return;
    for (LightRoom* const light : interior->allBelow<LightRoom>())
        _rooms.push_back({light, light->soft, {}});
    for (Drawn* const lamp : interior->allBelow<Drawn>()) {
        // A lamp goes to the first room that contains it. One that stands in no room is not
        // switched from here.
        const auto room = std::ranges::find_if(
            _rooms, [&](const Room& each) { return each.light->contains(lamp->object().position()); });
        if (room != _rooms.end())
            room->lamps.emplace_back(lamp);
    }
}

void HomeLights::Switch()
{
    const ModelPtr<House> house = _house ? _house->House() : nullptr;
    // The controller is there but has no house yet, so all stays as it is until a later tick.
    if (_house && !house)
        return;
    const DateTime now = timeProvider->ScaledNow();
    const float night = the<Scenery>().look().lamps;
    // Without a house there are no tenants to ask, and darkness alone decides.
    _areOn = night > dusk && (!house || IsSomebodyUp(*house, now));

    for (const Ref<Object>& window : windows)
        if (window)
            for (Drawn* const lit : window->allBelow<Drawn>())
                lit->setLit(_areOn);
    for (const Room& room : _rooms) {
        // The interior may have been destroyed since the rooms were gathered; its lights are then
        // empty here until the next spawn.
        if (!room.light)
            continue;
        const bool isLit = _areOn && !IsAsleepIn(*room.light);
        // An unlit room gets less daylight the brighter the lamps outside are: at a night of 0.25
        // three quarters of it, at 1 none.
        room.light->setSoft(isLit ? room.soft : daylight * (1 - night));
        for (const Ref<Drawn>& lamp : room.lamps)
            if (lamp)
                lamp->setLit(isLit);
    }
}

bool HomeLights::IsSomebodyUp(House& house, DateTime now) const
{
    // _house can be used unchecked, because the house passed in came from it. Its own list of
    // tenants serves until the manager has set the house up.
    const std::vector<ModelPtr<NPC>> tenants =
        houseManager && houseManager->IsInitialized(house) ? houseManager->GetNPCs(house) : _house->Tenants();
    return std::ranges::any_of(tenants, [&](const ModelPtr<NPC>& each) { return each && IsUp(*each, now); });
}

/// Whoever is afraid or looks for a burglar gets up, and leaves the lights on when he runs out.
bool HomeLights::IsUp(const NPC& tenant, DateTime now) const
{
    const INPCController* const controller = npcManager ? npcManager->GetController(tenant) : nullptr;
    // A tenant whose object is switched off counts as not up, even if he is alarmed.
    if (controller && !controller->object().isActive())
        return false;
    // Comes before the questions of home and bed, so an alarmed tenant keeps the lights on from
    // anywhere and at any hour.
    if (tenant.alertnessLevel.get() != NPCAlertnessLevel::None)
        return true;
    // Where he really is beats his schedule; the hours count only while he has no controller. With
    // bed hours from 22 to 6, a calm tenant at home is up at 21 and not at 23.
    const bool isAtHome = controller ? !IsOnHisWay(*controller) : tenant.availabilityHours.Check(now).contains;
    return isAtHome && !tenant.bedHours.Check(now).contains;
}

/// Out of the house, or back to it.
bool HomeLights::IsOnHisWay(const INPCController& tenant) const
{
    const NPCWaypoint* const next = tenant.RecentWaypoint.get();
    return tenant.Model()->isHouseTransitioning.get() || (next && next->Place() == NPCWaypoint::WaypointPlace::Outside);
}

/// He sleeps with closed eyes.
bool HomeLights::IsAsleepIn(const LightRoom& room) const
{
    // Anyone active in the room with his sight cone off darkens it, tenant or not. Without a
    // manager no room counts as slept in.
    return npcManager && std::ranges::any_of(npcManager->Controllers().items(), [&](const Ref<INPCController>& each) {
               return each && each->object().isActive() && !each->Sensor().EnableSeeCone &&
                      room.contains(each->object().position());
           });
}

} // namespace nightlatch
