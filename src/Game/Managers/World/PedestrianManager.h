#pragma once

#include "Game/Interfaces/World/IPedestrianManager.h"
#include "Utils/Engine.h"
#include "engine/core/inject.h"
#include "engine/scene/component.h"

#include <vector>

namespace nightlatch {

class INPCManager;
class NPCConfiguration;
class NPCPath;
class NPCPathGroup;

/// Puts people into the streets when the scene starts: at most one on each path, and none on about every second.
class PedestrianManager final : public Component, public IPedestrianManager
{
public:
    std::vector<Ref<NPCPathGroup>> pathGroups; // the first ones fill up first
    int MaxNPCCount = 5;

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void CreatePedestrian(NPCPath& path);

    Inject<INPCManager> _npcManager;
    Inject<NPCConfiguration> _configuration;
};

} // namespace nightlatch
