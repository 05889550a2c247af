#pragma once

#include "engine/core/values.h"

#include <vector>

namespace engine {

/// One big picture that holds all glyphs, icons and small pictures, so that the interface is drawn in a few calls. Its
/// colours are multiplied by their alpha.
class Atlas
{
public:
    static constexpr int size = 2048;
    /// What does not fit in here has a texture of its own.
    static constexpr int largest = 512;

    Atlas() { clear(); }

    /// Copies `width` x `height` pixels in, rows from the top, and tells where they are: from 0 to 1, y down. When the
    /// atlas is full it starts anew, and everything that was in it has to be put in again: see version().
    Rect add(int width, int height, const Color32* pixels);
    /// Changes whenever the atlas started anew.
    std::uint32_t version() const { return restarts; }
    /// A spot of plain white.
    Vec2 white() const { return {1.f / size, 1.f / size}; }

    const std::vector<Color32>& pixels() const { return all; }
    /// The rows that changed since the last call: the first, and how many.
    std::pair<int, int> takeChangedRows();

private:
    struct Shelf
    {
        int y, height, x;
    };
    void clear();

    std::vector<Color32> all;
    std::vector<Shelf> shelves;
    int bottom = 0;
    int firstChanged = 0, lastChanged = 0;
    std::uint32_t restarts = 0;
};

} // namespace engine
