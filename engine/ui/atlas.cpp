/*
 * Packs pictures side by side on shelves, which are stacked by rising y. A picture goes onto a
 * shelf of about its height or opens a new one at `bottom`; when no room is left, everything is
 * wiped and the version rises. Writes widen one range of changed rows, which takeChangedRows()
 * hands out and empties.
 */
#include "engine/ui/atlas.h"

#include <stdexcept>

namespace engine {

void Atlas::clear()
{
    all.assign(std::size_t(size) * size, Color32{0, 0, 0, 0});
    // white() points at the corner between the first pixels, so its neighbours have to be white
    // too, even with smooth filtering.
    for (int y = 0; y < 3; ++y)
        std::fill_n(all.begin() + y * size, 3, Color32{255, 255, 255, 255});
    shelves.clear();
    bottom = 4;
    firstChanged = 0;
    lastChanged = size;
}

Rect Atlas::add(int width, int height, const Color32* pixels)
{
    if (width > largest || height > largest)
        throw std::invalid_argument("a picture of this size does not belong into the atlas");
    if (width <= 0 || height <= 0)
        return {};
    // The lowest shelf that it fits on without wasting much.
    Shelf* best = nullptr;
    // A picture 20 high accepts shelves from 20 to 29 high (20 + 5 + 4); lower ones can't hold it,
    // higher ones would waste space.
    for (Shelf& shelf : shelves)
        if (shelf.x + width < size && shelf.height >= height && shelf.height <= height + height / 4 + 4 &&
            (!best || shelf.height < best->height))
            best = &shelf;
    if (!best) {
        // After the wipe even the largest picture fits, as 4 + 512 + 1 is far below 2048.
        if (bottom + height + 1 > size) {
            clear();
            ++restarts;
        }
        shelves.push_back({bottom, height, 1});
        best = &shelves.back();
        bottom += height + 1;
    }
    for (int row = 0; row < height; ++row)
        std::copy_n(pixels + row * width, width, all.begin() + (best->y + row) * size + best->x);
    const Rect place{float(best->x) / size, float(best->y) / size, float(width) / size, float(height) / size};
    best->x += width + 1;
    firstChanged = std::min(firstChanged, best->y);
    lastChanged = std::max(lastChanged, best->y + height);
    return place;
}

std::pair<int, int> Atlas::takeChangedRows()
{
    const std::pair<int, int> rows(firstChanged, std::max(0, lastChanged - firstChanged));
    // An empty range is first = size and last = 0, so that the next min and max take over the rows
    // of the next picture as they are.
    firstChanged = size;
    lastChanged = 0;
    return rows;
}

} // namespace engine
