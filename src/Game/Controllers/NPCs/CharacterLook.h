#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

#include <vector>

namespace nightlatch {

/// Dresses a figure anew, so that no two are alike. Each of these lists is for the paint of that name, which the
/// figure's parts share.
class CharacterLook final : public Component
{
public:
    void Randomize();

    void describe(Description& d);

private:
    std::vector<Color32> skin, hair, coat, trousers; // an empty one changes nothing
};

} // namespace nightlatch
