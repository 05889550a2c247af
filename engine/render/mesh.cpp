/*
 * Collects corners and triangles into a mesh and measures boxes. Corners come first, since
 * triangles refer to them by number; each triangle is turned to suit its normal as it is added.
 * finish comes last: it sets the occlusion of all corners and moves the mesh out of the builder.
 */
#include "engine/render/mesh.h"

#include <stdexcept>

namespace engine {

Bounds Mesh::bounds() const
{
    if (vertices.empty())
        return {};
    // Starting at a corner and not at an empty box keeps the origin out of the result.
    Bounds result{vertices[0].position, vertices[0].position};
    for (const Vertex& v : vertices)
        result = around(result, {v.position, v.position});
    return result;
}

Bounds around(const Bounds& a, const Bounds& b)
{
    return {{std::min(a.min.x, b.min.x), std::min(a.min.y, b.min.y), std::min(a.min.z, b.min.z)},
            {std::max(a.max.x, b.max.x), std::max(a.max.y, b.max.y), std::max(a.max.z, b.max.z)}};
}

std::uint16_t MeshBuilder::vertex(Vec3 position, Vec3 normal, Vec3 inset)
{
    // Checked before the corner is added, so the last number given out is 65535, the highest that
    // an index can hold.
    if (mesh.vertices.size() > 65535)
        throw std::invalid_argument("a shape has more than 65536 corners");
    // Rounding comes closer than cutting off: 0.7071 becomes 90, not 89. The inset is cut to whole
    // numbers and has to fit into -128 to 127.
    const Vec3 n = normalized(normal) * 127;
    mesh.vertices.push_back(
        {position,
         {std::int8_t(std::lround(n.x)), std::int8_t(std::lround(n.y)), std::int8_t(std::lround(n.z))},
         255,
         {std::int8_t(inset.x), std::int8_t(inset.y), std::int8_t(inset.z)}});
    return std::uint16_t(mesh.vertices.size() - 1);
}

void MeshBuilder::triangle(std::uint16_t a, std::uint16_t b, std::uint16_t c, Vec3 normal)
{
    // A soft edge has no width yet, so its corners are compared as if they were moved in already.
    const auto place = [&](std::uint16_t i) {
        const Vertex& v = mesh.vertices[i];
        return v.position - Vec3{float(v.inset[0]), float(v.inset[1]), float(v.inset[2])} * 0.01f;
    };
    // For corners (0,0,0), (1,0,0), (0,1,0) the cross product points along +z; with a normal of -z
    // the dot product is -1 and two corners change places.
    if (dot(cross(place(b) - place(a), place(c) - place(a)), normal) < 0)
        std::swap(b, c);
    mesh.indices.insert(mesh.indices.end(), {a, b, c});
}

void MeshBuilder::triangle(Vec3 a, Vec3 b, Vec3 c, Vec3 normal)
{
    const auto i = vertex(a, normal), j = vertex(b, normal), k = vertex(c, normal);
    triangle(i, j, k, normal);
}

void MeshBuilder::quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 normal)
{
    const auto i = vertex(a, normal), j = vertex(b, normal), k = vertex(c, normal), l = vertex(d, normal);
    triangle(i, j, k, normal);
    triangle(i, k, l, normal);
}

Mesh MeshBuilder::finish(const std::function<float(Vec3)>& openness)
{
    // The clamp comes before the byte, which could not hold 1.1 * 255.
    for (Vertex& v : mesh.vertices)
        v.occlusion = std::uint8_t(clamp(openness(v.position), 0.f, 1.f) * 255);
    return std::move(mesh);
}

} // namespace engine
