#pragma once

#include "engine/render/assembly.h"
#include "engine/render/drawn.h"

namespace engine {

/// Shows its object: a list of parts, each with a shape, a material and a colour. See Assembly for how content writes
/// them.
class MeshRenderer : public Drawn, public Assembly
{
public:
    void describe(Description& d);

    /// One for each part. Setting fewer leaves the others as they are.
    std::vector<std::string> materials() const;
    void setMaterials(const std::vector<std::string>& materials);

    /// What it has on the tableau, for outlines.
    const std::vector<Tableau::Id>& things() const { return shown; }
    Bounds bounds() const; // in the world; empty while it is disabled

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;
    void follow(Tableau& tableau) override;

private:
    std::vector<Tableau::Id> shown;
    std::vector<Mat4> places; // of the parts within the object
};

} // namespace engine
