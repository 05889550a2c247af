#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "engine/core/dates.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"

#include <vector>

namespace engine {
class Drawn;
class LightRoom;
} // namespace engine

namespace nightlatch {

class House;
class IHouseManager;
class INPCController;
class INPCManager;
class InteriorAsyncLoader;
class NPC;
class RealTimeProvider;

/// The lamps of a home burn when it is dark outside and somebody is up, but not where somebody sleeps. So its windows
/// tell from afar who is at home. Where nobody can go in, they burn all night.
class HomeLights final : public ArchitectureBehaviour
{
public:
    std::vector<Ref<Object>> windows;   // that look lit from outside
    Color daylight{0.2f, 0.17f, 0.13f}; // what comes through the curtains by day

    bool AreOn() const { return _areOn; }

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    struct Room
    {
        Ref<LightRoom> light;
        Color soft;                    // while its lamps burn
        std::vector<Ref<Drawn>> lamps; // and whatever else shines by itself
    };
    void FindRooms();
    void Switch();
    bool IsSomebodyUp(House& house, DateTime now) const;
    bool IsUp(const NPC& tenant, DateTime now) const;
    bool IsOnHisWay(const INPCController& tenant) const;
    bool IsAsleepIn(const LightRoom& room) const;

    Inject<RealTimeProvider> timeProvider;
    InjectOptional<IHouseManager> houseManager;
    InjectOptional<INPCManager> npcManager;
    Ref<IHouseController> _house;
    Ref<InteriorAsyncLoader> _loader;
    std::vector<Room> _rooms;
    bool _areOn = true;
};

} // namespace nightlatch
