#pragma once

#include "engine/render/drawn.h"

namespace engine {

class MeshRenderer;

/// A line around an object.
class Outline : public Drawn
{
public:
    Color color{1, 0.97f, 0.86f, 1};
    Color fill{1, 0.97f, 0.86f, 0.12f};
    bool throughWalls = true; // it also shows where something stands before the object
    /// None: all of the object and below it.
    std::vector<Ref<MeshRenderer>> renderers;
    /// More of them, that stand elsewhere or come later.
    void add(const std::vector<Ref<MeshRenderer>>& more);
    /// All that the line goes around.
    std::vector<const MeshRenderer*> outlined() const;

    void describe(Description& d);

protected:
    void enter(Tableau& tableau) override;
    void leave(Tableau& tableau) override;
    void follow(Tableau&) override {} // the things move by themselves

private:
    friend class Scenery;
    void collect(Tableau& tableau); // before each picture
    std::vector<Ref<MeshRenderer>> added;
    std::uint32_t changesSeen = 0;
    Tableau::Id shown = Tableau::none;
};

} // namespace engine
