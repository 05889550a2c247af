#pragma once

#include "engine/core/values.h"

#include <vector>

/// Triangles that things are drawn with. A thing's colour, pattern and lights are its own; the mesh brings the form and
/// how much daylight reaches each corner.
namespace engine {

struct Vertex
{
    Vec3 position;
    std::int8_t normal[3];  // 127 is 1
    std::uint8_t occlusion; // 255 is open to the sky, 0 the deepest corner
    std::int8_t inset[3];   // which way a soft edge moves it, so that the edge is as wide on a stretched thing
    std::int8_t unused = 0;
};

struct Mesh
{
    std::vector<Vertex> vertices;
    std::vector<std::uint16_t> indices;

    Bounds bounds() const;
    std::size_t triangles() const { return indices.size() / 3; }
};

/// The box around both.
Bounds around(const Bounds& a, const Bounds& b);

/// Puts triangles together. Their order follows from the side that the normal is on, so callers need not care.
class MeshBuilder
{
public:
    std::uint16_t vertex(Vec3 position, Vec3 normal, Vec3 inset = {});
    void triangle(std::uint16_t a, std::uint16_t b, std::uint16_t c, Vec3 normal);
    void triangle(Vec3 a, Vec3 b, Vec3 c, Vec3 normal);
    void quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 normal); // corners in order around it

    const std::vector<Vertex>& vertices() const { return mesh.vertices; }
    /// `openness` tells from 0 to 1 how much light from all around reaches a place.
    Mesh finish(const std::function<float(Vec3)>& openness);

private:
    Mesh mesh;
};

} // namespace engine
