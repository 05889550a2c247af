#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "engine/core/inject.h"
#include "engine/tween/tween.h"

namespace engine {
class MeshRenderer;
class Outline;
} // namespace engine

namespace nightlatch {

class WorldConfiguration;

/// Fills a thing with a colour that comes and goes, so that nobody misses it.
class ColorFill final : public ArchitectureBehaviour, public IColorFill
{
public:
    void Highlight() override;
    void ForceHighglight() override;
    void StopHighlight() override;
    /// For what is made later.
    void AddRenderersToOutlineable(const std::vector<Ref<MeshRenderer>>& renderers);

    void describe(Description& d);

protected:
    void onStarted() override { FindOutline(); }
    void onDestroyed() override { StopHighlight(); }

private:
    void FindOutline();
    void LerpColor();

    Inject<WorldConfiguration> worldConfiguration;
    Ref<Outline> outline;            // or the first one below
    Ref<Object> tutorialIndicator3D; // there while it pulses
    bool colorState = false;         // which of the two colours comes next
    bool _forceOutline = false;      // also where somebody switches it off
    Tween _pulse;
};

} // namespace nightlatch
