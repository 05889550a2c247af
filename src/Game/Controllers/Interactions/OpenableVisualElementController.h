#pragma once

#include "Binder/View.h"
#include "Data/World/Openable.h"

namespace nightlatch {

class SimplePrefabSpawner;

/// What comes and goes on a door by its state: a padlock, boards, splinters.
class OpenableVisualElementController final : public View<Openable>
{
public:
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<Openable>& openable) override;

private:
    void SpawnAll();
    void ClearAll();

    std::vector<Ref<SimplePrefabSpawner>> Spawners;
    bool spawnAlways = false, spawnOnBroken = false, spawnOnDisabled = false, spawnOnLocked = false;
    bool clearOnBreak = false, clearOnOpened = false, clearOnUnlocked = false;
};

} // namespace nightlatch
