#pragma once

#include "Binder/View.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "engine/core/inject.h"

namespace nightlatch {

class BackpackItemViewNewPool;
class ISavegameManager;
struct InteractionSignal;

/// Large things, each in its place, and the places that are left. Whoever opens the trunk binds its car.
class TrunkView final : public View<Car>
{
public:
    void OnInteraction(const InteractionSignal& signal) const; // the player has taken something out
    void describe(Description& d);

protected:
    void OnEnableStarted() override { Refresh(); }
    void ModelBound(const ModelPtr<Car>&) override { Refresh(); }

private:
    void Refresh();
    Ref<BackpackItemViewNewPool> viewPool;
};

/// The same in the locker at the hideout.
class PlayerStorageLockerView final : public View<Player>
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void OnEnableStarted() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Ref<BackpackItemViewNewPool> viewPool;
};

} // namespace nightlatch
