/*
 * Holds the meshes of the built shapes in one vertex and one index buffer and draws batches of
 * instances from them. setInstances has to come before draw: it binds the vertex array and sends
 * the instances that a batch's first and count refer to. draw then asks rangeOf where its shape
 * lies, which may send the buffers again, and points the attributes at that shape and batch.
 */
#include "engine/render/mesh_store.h"

namespace engine {

namespace {

// While a buffer is bound, OpenGL reads these pointers as byte offsets into it.
const void* at(std::size_t offset)
{
    return reinterpret_cast<const void*>(offset);
}

} // namespace

const MeshStore::Range& MeshStore::rangeOf(Catalogue& catalogue, int shape)
{
    // A count of 0 means that the shape's triangles have not been copied yet. The returned
    // reference holds only until the next call, as resizing may move the ranges.
    if (std::size_t(shape) < ranges.size() && ranges[std::size_t(shape)].count)
        return ranges[std::size_t(shape)];

    // New shapes come while a scene loads; then all that are built go over together.
    ranges.resize(std::size_t(catalogue.shapeCount()));
    for (int i = 0; i < catalogue.shapeCount(); ++i)
        if (const auto& form = catalogue.builtForm(i); form.isBuilt && !ranges[std::size_t(i)].count) {
            // The starts are noted before the mesh is appended. Its indices are copied unchanged
            // and still count from its own first corner, so 16 bits are enough however many
            // corners all shapes have together.
            ranges[std::size_t(i)] = {std::uint32_t(allVertices.size()), std::uint32_t(allIndices.size()),
                                      std::uint32_t(form.mesh.indices.size())};
            allVertices.insert(allVertices.end(), form.mesh.vertices.begin(), form.mesh.vertices.end());
            allIndices.insert(allIndices.end(), form.mesh.indices.begin(), form.mesh.indices.end());
        }
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(allVertices.size() * sizeof(Vertex)), allVertices.data(), GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(allIndices.size() * 2), allIndices.data(), GL_STATIC_DRAW);
    return ranges[std::size_t(shape)];
}

void MeshStore::setInstances(const std::vector<Instance>& all)
{
    glBindVertexArray(layout);
    // Attributes 0 to 3 advance with each corner, 4 to 7 once for each instance.
    for (GLuint i = 0; i < 8; ++i) {
        glEnableVertexAttribArray(i);
        glVertexAttribDivisor(i, i < 4 ? 0 : 1);
    }
    // The vertex array remembers this binding, and the draw call takes its indices from it.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(all.size() * sizeof(Instance)), all.data(), GL_STREAM_DRAW);
}

// OpenGL ES 3.0 knows neither a first vertex nor a first instance for such a call, so the pointers move.
void MeshStore::draw(Catalogue& catalogue, const Batch& batch)
{
    const Range& range = rangeOf(catalogue, batch.shape);
    // This offset stands in for a first vertex: a shape stored after 100 corners starts 100 *
    // sizeof(Vertex) bytes in, while its indices begin at 0.
    const std::size_t vertex = range.firstVertex * sizeof(Vertex), instance = batch.first * sizeof(Instance);
    glBindBuffer(GL_ARRAY_BUFFER, vertices);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), at(vertex));
    // Normals and occlusion are normalized, so 127 and 255 arrive as 1; the inset below arrives as
    // the number it is.
    glVertexAttribPointer(1, 3, GL_BYTE, true, sizeof(Vertex), at(vertex + offsetof(Vertex, normal)));
    glVertexAttribPointer(2, 1, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(vertex + offsetof(Vertex, occlusion)));
    glVertexAttribPointer(3, 3, GL_BYTE, false, sizeof(Vertex), at(vertex + offsetof(Vertex, inset)));
    glBindBuffer(GL_ARRAY_BUFFER, instances);
    // Attributes 4 to 6 read the first three Vec4 of an Instance, so these have to stay at its
    // start.
    for (GLuint row = 0; row < 3; ++row)
        glVertexAttribPointer(4 + row, 4, GL_FLOAT, false, sizeof(Instance), at(instance + row * sizeof(Vec4)));
    glVertexAttribIPointer(7, 4, GL_UNSIGNED_INT, sizeof(Instance), at(instance + offsetof(Instance, color)));
    // The offset is in bytes and an index has 2: index 300 is at 600.
    glDrawElementsInstanced(GL_TRIANGLES, GLsizei(range.count), GL_UNSIGNED_SHORT, at(range.firstIndex * 2),
                            GLsizei(batch.count));
}

} // namespace engine
