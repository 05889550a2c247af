#pragma once

#include "Binder/View.h"
#include "engine/core/inject.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IEnergyManager;

/// How much strength the player has left to climb; hidden when there is none.
class AgilityEnergyUpdater final : public ArchitectureBehaviour
{
public:
    void UpdateFill(int energy);
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void Refresh();

    InjectOptional<IEnergyManager> _energyManager;
    Ref<Image> fill, bg;
};

/// One unit of energy, there or used up.
class EnergyIconView final : public View<Model>
{
public:
    Property<bool> IsAvailable;

    using View::Bind;
    void Bind(bool available) { IsAvailable.set(available); }
    /// Pulses until it is reset.
    void NoEnergyIndication();
    void Reset();

    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<nightlatch::Model>&) override {}

private:
    // Only those that are active pulse; how the others look is up to the template.
    Ref<Image> activeCircle, highlightedCircle, inactiveCircle, disabledCircle;
    Ref<Image> activeFrame, normalFrame, inactiveFrame, disabledFrame;
    std::vector<Tween> sequences;
};

} // namespace nightlatch
