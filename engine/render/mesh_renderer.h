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

    /// Shows all of it in this one material, whatever its parts are made of and painted; an empty name shows them
    /// again.
    void coverWith(const std::string& material);

    /// What it has on the tableau, for outlines.
    const std::vector<Tableau::Id>& things() const { return shown; }
    Bounds bounds() const; // in the world; empty while it is disabled

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;
    void follow(Tableau& tableau) override;

private:
    std::string cover;
    std::vector<Tableau::Id> shown;
    std::vector<Mat4> places; // of the parts within the object
};

} // namespace engine
