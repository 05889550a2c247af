/*
 * Declares the minimap service of the city: markers are created, ordered and destroyed through one
 * controller, and the projector in use is published as a read-only property. An override projector
 * stays in force until another one, or null, is set.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Managers/World/UnseenMinimap.h"
#include "engine/core/inject.h"

namespace nightlatch {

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
    IMinimapController& Controller();

    InjectOptional<IMinimapController> _controller;
    InjectAll<IMinimapProjector> _projectors;
    UnseenMinimap _unseen; // for a scene without a minimap
    // Filled once in Initialize and stays empty if no projector reports itself as default.
    Ref<IMinimapProjector> DefaultProjector;
    // Holds either the override or DefaultProjector, and is written only by SetOverrideProjector.
    Property<Ref<IMinimapProjector>> _activeProjector;
};

} // namespace nightlatch
