/*
 * Declares the one place through which markers on the minimap are made, ordered and removed, and
 * where the projector in force can be watched. Creation returns references, so callers have no
 * null to check. The projector is shown as a read-only property, while the writable one stays
 * private.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "engine/core/inject.h"

namespace engine {
class Types;
}

namespace nightlatch {

class IMinimapController;

/// Without a minimap in the scene, whoever asks for a marker gets std::logic_error.
class MinimapManager final : public Owner, public IMinimapManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    ITextBlip& CreateTextBlip() override;
    IIconBlip& CreateIconBlip() override;
    IConeBlip& CreateConeBlip() override;
    IAreaBlip& CreateAreaBlip() override;
    void DestroyBlip(IBlip& blip) override;
    void ClearBlips() override;
    void MoveToBack(IBlip& blip) override;
    void BringToFront(IBlip& blip) override;

    const ReadOnlyProperty<Ref<IMinimapProjector>>& ActiveProjector() const override { return _activeProjector; }
    void SetOverrideProjector(IMinimapProjector* projector) override;

    void describe(Description& d);

private:
    IMinimapController& Controller() const;

    // Optional, so the manager itself can exist in a scene that has no minimap.
    InjectOptional<IMinimapController> _controller;
    InjectAll<IMinimapProjector> _projectors;
    Ref<IMinimapProjector> DefaultProjector;
    // Callers see this only through ActiveProjector, as a value that they can't set.
    Property<Ref<IMinimapProjector>> _activeProjector;
};

void RegisterMinimapManagers(Types& types);

} // namespace nightlatch
