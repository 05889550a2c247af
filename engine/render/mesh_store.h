#pragma once

#include "engine/render/batches.h"
#include "engine/render/gl.h"

namespace engine {

/// The shapes in the graphics processor's memory, and the calls that draw things with them.
class MeshStore
{
public:
    /// Sends the places and looks for the calls that follow.
    void setInstances(const std::vector<Instance>& instances);
    void draw(Catalogue& catalogue, const Batch& batch);

private:
    struct Range
    {
        std::uint32_t firstVertex = 0, firstIndex = 0, count = 0;
    };
    const Range& rangeOf(Catalogue& catalogue, int shape);

    gl::VertexArray layout;
    gl::Buffer vertices, indices, instances;
    std::vector<Vertex> allVertices;
    std::vector<std::uint16_t> allIndices;
    std::vector<Range> ranges;
};

} // namespace engine
