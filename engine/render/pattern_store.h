#pragma once

#include "engine/render/gl.h"
#include "engine/render/tableau.h"

namespace engine {

/// The patterns as layers of one texture. Each is painted when a thing first has it.
class PatternStore
{
public:
    void bind(const Tableau& tableau);

private:
    gl::TextureName texture;
    std::vector<bool> painted;
};

/// The soft forms of sprites side by side, in the order of SoftSprite::Form.
Picture paintSoftForms();

} // namespace engine
