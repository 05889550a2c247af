#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class ICarManager;
class IConeBlip;
class IMinimapManager;
class IPlayerController;
struct InteractionSignal;

/// Marks the player on the minimap, on foot or in his car, and where he looks. Not while he hides.
class PlayerConeMinimapBlipController final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    void OnInteractionSignal(const InteractionSignal& signal);

    InjectOptional<IMinimapManager> _minimapManager;
    Inject<ICarManager> _carManager;
    InjectOptional<IPlayerController> _playerController; // scenes that only show windows have none
    Ref<IConeBlip> _blip;
};

} // namespace nightlatch
