#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "engine/core/inject.h"

namespace engine {
class MeshRenderer;
class Outline;
} // namespace engine

namespace nightlatch {

class ColorFill;
class WorldConfiguration;

/// The line around a thing that the player aims at. Aiming wins over a highlight.
class OutlineSelectionProvider final : public ArchitectureBehaviour, public ISelectionProvider
{
public:
    bool Selected() const override { return _selected; }
    void Select() override;
    void Deselect() override;
    bool Highlighted() const override { return _highlighted; }
    void SetHighlight(bool highlighted) override;

    /// For what is made later.
    void AddRenderersToOutlineable(const std::vector<Ref<MeshRenderer>>& renderers);

    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void FindOutline();
    void UpdateOutline();

    Inject<WorldConfiguration> worldConfiguration;
    Ref<Outline> outline;     // or the one on the object
    Ref<ColorFill> colorFill; // pulses while it is highlighted
    bool _highlighted = false, _selected = false;
};

} // namespace nightlatch
