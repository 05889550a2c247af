#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelReference.h"
#include "engine/core/property_list.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

class GameOverride;
class GameOverrideTemplate;
class IItemSpawnpoint;
class IOpenableController;
class ITrapSpawnpoint;

/// A door or a spawn point that can become another one. It says which override slot it belongs to; what is in the slot
/// is up to IGameOverrideManager.
class GameOverrideController final : public ArchitectureBehaviour
{
public:
    /// All that are active.
    static const PropertyList<Ref<GameOverrideController>>& Instances();

    ModelPtr<GameOverride> Base() const { return BaseOverrideModel.Model(); }
    /// What is in effect; none before anything was.
    ModelPtr<GameOverrideTemplate> Current() const { return OverrideModel; }

    bool IsSpawnPointOverride() const { return bool(spawnPoint); }
    bool IsOpenableOverride() const { return bool(openableController); }
    /// Looks for the parts that are not named, on the object and below it.
    void WholeUpdate();

    /// What does not fit is logged and changes nothing more.
    void Rebind(GameOverrideTemplate& model);

    AuthoredEvent onOverride;

    void describe(Description& d);

protected:
    void onCreated() override { WholeUpdate(); }
    void onEnabled() override;
    void onDisabled() override;

private:
    ModelReference<GameOverride> BaseOverrideModel;
    Ref<IOpenableController> openableController;
    Ref<IItemSpawnpoint> spawnPoint;
    Ref<ITrapSpawnpoint> trapSpawn;

    ModelPtr<GameOverrideTemplate> OverrideModel;
};

} // namespace nightlatch
