#pragma once

#include "Binder/View.h"
#include "Data/Player/MinigameEnums.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
}

namespace nightlatch {

class IOpenableManager;

/// One layer of a lock. Binders show its state.
class LockpickLayerView final : public View<Model>
{
public:
    Property<LockpickLayerState> State{LockpickLayerState::Locked};
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<nightlatch::Model>&) override {}
};

/// Writes how many lockpicks the player has.
class LockpicksAmountUpdater final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<IOpenableManager> openableManager;
    Ref<Text> lockpicksAmountText;
};

} // namespace nightlatch
