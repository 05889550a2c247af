#pragma once

#include "Game.Common/Interfaces/IClickable3DProcessor.h"
#include "engine/core/owner.h"
#include "engine/physics/queries.h"

namespace engine {
class Description;
}

namespace nightlatch {

/// With what things of the world are clicked in this game.
class Clickable3DProcessorConfig final : public Owner, public IClickable3DProcessorConfig
{
public:
    int PrimaryActionInputID() const override;
    int SecondaryActionInputID() const override { return -1; }
    const std::vector<LayerMask>& RaycastLayerMasks() const override { return masks; }

    void describe(Description& d);

private:
    const std::vector<LayerMask> masks{rayLayers};
};

} // namespace nightlatch
