#pragma once

#include "Data/Utility/StringName.h"
#include "Data/World/WorldEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/values.h"

namespace nightlatch {

class Intel;
class NoiseTemplate;
class Openable;
class SkillTemplate;
class TrapSpawnInfo;
class TrapTemplate;

/// A floorboard that creaks, or a camera.
class Trap : public Model
{
public:
    LocalizedThing displayName;
    AssetReference prefab; // the object in a scene
    Property<TrapType> type;
    Property<bool> minimapOnTrap, highlightOnTrap; // how it is revealed when the player walks into it

    ModelReference<TrapSpawnInfo> SpawnpointInfo; // where it stands

    StringName SpawnpointId;
    Vec3i SpawnpointSourceHash;
    Property<bool> IsDiscoveredMinimap, IsDiscoveredHighlight;
    ModelReference<Openable> DisarmOpenable; // locked while the trap is armed

    void describe(Description& d);

    /// What it was made from.
    ModelPtr<TrapTemplate> Template() const;
    ReadOnlyProperty<bool> IsDisarmed() const;
};

class TrapTemplate : public Template<Trap>
{
public:
    Property<float> chance;      // that it creaks under the player
    Property<float> timeout;     // seconds until a camera's alarm is at its middle level; twice that to the top
    ModelReference<Intel> intel; // reveals it
    TemplateReference<NoiseTemplate> noise;       // the creak, or the alarm
    TemplateReference<SkillTemplate> disarmSkill; // needed to disarm it

    void describe(Description& d);
};

/// A place in a house where a trap stands.
class TrapSpawnInfo : public Model
{
public:
    TemplateReference<TrapTemplate> trapTemplate;
    Property<bool> missionActivable; // used only when a mission says so
    Property<bool> forceDisable;     // never used

    void describe(Description& d);
};

} // namespace nightlatch
