#pragma once

#include "engine/core/values.h"

#include <vector>

namespace engine {

/// A picture in memory: red, green, blue and alpha bytes, row after row from the top.
struct Picture
{
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), pixels(std::size_t(width) * std::size_t(height) * 4)
    {
    }
    bool isEmpty() const { return pixels.empty(); }
    Color32 at(int x, int y) const; // transparent outside
};

/// Reads PNG and JPEG. Throws std::runtime_error for anything else, and for pictures above 8192 pixels a side. Slow:
/// call it on a worker.
Picture decodePicture(const std::vector<std::uint8_t>& file);
std::vector<std::uint8_t> encodePng(const Picture& picture);

} // namespace engine
