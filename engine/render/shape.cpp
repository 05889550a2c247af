/*
 * Turns the pieces of a Shape into one Mesh. build() hands each piece to the function for its
 * kind, and these all append to the same MeshBuilder, so a piece's vertices may start anywhere in
 * it. Input that can't be built ends in require(), whose exception passes out through build().
 * Once the last piece is in, the highest point is known, and finish() receives a function that
 * works out the light at a point from its position, that height and the Shade.
 */
#include "engine/render/shape.h"

#include "engine/core/describe.h"

#include <array>
#include <stdexcept>

namespace engine {

// Here, as in the other describe methods, the list names every field that the struct declares. A
// field added to a struct has to be added to its list as well.
void BoxPiece::describe(Description& d)
{
    d.authored(NAMED(min, max, soft));
}
void LathePiece::describe(Description& d)
{
    d.authored(NAMED(profile, sides, smooth));
}
void BallPiece::describe(Description& d)
{
    d.authored(NAMED(detail, lumps));
}
void WallPiece::describe(Description& d)
{
    d.authored(NAMED(width, height, thickness, holes, step, hasBack));
}
void OutlinePiece::describe(Description& d)
{
    d.authored(NAMED(points, front, back));
}
void SheetPiece::describe(Description& d)
{
    d.authored(NAMED(corners, cells, twoSided));
}
void Shade::describe(Description& d)
{
    d.authored(NAMED(foot, footStart, footHeight, top, topHeight, core, room));
}
void FarShape::describe(Description& d)
{
    d.authored(NAMED(beyond, shape));
}
void Shape::describe(Description& d)
{
    d.authored(NAMED(boxes, lathes, balls, walls, outlines, sheets, shade, far));
}

namespace {

// Lets loops go over the axes by number and write through the result. Any number but 0 and 1 means
// z.
float& axis(Vec3& v, int i)
{
    return i == 0 ? v.x : i == 1 ? v.y : v.z;
}

void require(bool isRight, const char* what)
{
    if (!isRight)
        throw std::invalid_argument(what);
}

// Each face brings four corners of its own, since a corner of the box belongs to three faces with
// different normals.
void addHardBox(MeshBuilder& mesh, const BoxPiece& box)
{
    for (int i = 0; i < 3; ++i)
        for (const bool isUpper : {false, true}) {
            Vec3 normal, a = isUpper ? box.max : box.min, low = box.min, high = box.max;
            axis(normal, i) = isUpper ? 1 : -1;
            // The two other axes, going round: for i = 1 (y), u is 2 (z) and v is 0 (x).
            const int u = (i + 1) % 3, v = (i + 2) % 3;
            axis(a, u) = axis(low, u);
            axis(a, v) = axis(low, v);
            // From a, b lies along u, d along v and c along both. The order is the same for the
            // lower and the upper face: only the normal tells which way each looks.
            Vec3 b = a, c = a, d = a;
            axis(b, u) = axis(c, u) = axis(high, u);
            axis(c, v) = axis(d, v) = axis(high, v);
            mesh.quad(a, b, c, d, normal);
        }
}

// Each corner exists three times, once for each face; the gaps between them are the rounded edges.
void addSoftBox(MeshBuilder& mesh, const BoxPiece& box)
{
    // First the axis of the face, then the corner: bit 0 is x, bit 1 y and bit 2 z, set for the
    // upper side. So 5 is max x, min y, max z.
    std::uint16_t corner[3][8];
    for (int i = 0; i < 3; ++i)
        for (int c = 0; c < 8; ++c) {
            const Vec3 side{c & 1 ? 1.f : -1.f, c & 2 ? 1.f : -1.f, c & 4 ? 1.f : -1.f};
            Vec3 normal, inset = side;
            // Splits `side` in two: the part along i becomes the normal, the rest stays as the
            // inset. Corner 5 with i = 0 has the normal (1, 0, 0) and the inset (0, -1, 1).
            axis(normal, i) = axis(inset, i);
            axis(inset, i) = 0;
            const Vec3 place{c & 1 ? box.max.x : box.min.x, c & 2 ? box.max.y : box.min.y,
                             c & 4 ? box.max.z : box.min.z};
            // The three vertices of a corner share one place and differ in normal and inset only.
            // Edges and corners thus have no area yet, and their triangles must be told their
            // normals.
            corner[i][c] = mesh.vertex(place, normal, inset);
        }
    const auto sideOf = [](int c) { return Vec3{c & 1 ? 1.f : -1.f, c & 2 ? 1.f : -1.f, c & 4 ? 1.f : -1.f}; };
    const auto quad = [&](std::uint16_t a, std::uint16_t b, std::uint16_t c, std::uint16_t d, Vec3 normal) {
        mesh.triangle(a, b, c, normal);
        mesh.triangle(a, c, d, normal);
    };
    for (int i = 0; i < 3; ++i) {
        const int along = 1 << i, u = (i + 1) % 3, v = (i + 2) % 3, ub = 1 << u, vb = 1 << v;
        for (const int face : {0, along}) {
            Vec3 normal;
            axis(normal, i) = face ? 1 : -1;
            quad(corner[i][face], corner[i][face | ub], corner[i][face | ub | vb], corner[i][face | vb], normal);
        }
        // The four edges that run along axis i, each joining a face across u to one across v. For
        // i = 1, edge 5 is the upright one at max x and max z: it goes from corners 5 to corners 7
        // with the normal (1, 0, 1).
        for (const int edge : {0, ub, vb, ub | vb}) {
            Vec3 normal = sideOf(edge);
            axis(normal, i) = 0;
            quad(corner[u][edge], corner[v][edge], corner[v][edge | along], corner[u][edge | along], normal);
        }
    }
    // What is still open at each corner is the triangle between its three vertices, which looks
    // out along the diagonal.
    for (int c = 0; c < 8; ++c)
        mesh.triangle(corner[0][c], corner[1][c], corner[2][c], sideOf(c));
}

void addLathe(MeshBuilder& mesh, const LathePiece& lathe)
{
    const auto& profile = lathe.profile;
    require(profile.size() >= 2 && profile.size() <= 64, "a lathe's profile has 2 to 64 points");
    require(lathe.sides >= 3 && lathe.sides <= 64, "a lathe has 3 to 64 sides");
    // The profile's direction turned a quarter to the right: a piece going straight up, (0, 1),
    // gives (1, 0), away from the axis. It reads point i + 1, so the last point has no normal.
    const auto normalOf = [&](std::size_t i) {
        const Vec2 along = profile[i + 1] - profile[i];
        return normalized(Vec2{along.y, -along.x});
    };
    const auto turned = [](Vec2 point, float angle) {
        return Vec3{std::cos(angle) * point.x, point.y, std::sin(angle) * point.x};
    };
    const float step = 2 * pi / float(lathe.sides);
    for (std::size_t i = 0; i + 1 < profile.size(); ++i) {
        const Vec2 lower = profile[i], upper = profile[i + 1], normal = normalOf(i);
        // Bent towards the neighbour, unless there is an edge between them.
        Vec2 lowerNormal = normal, upperNormal = normal;
        // Above 0.6 means a bend of less than about 53 degrees. The piece below adds the same two
        // normals for its upper end, so both agree along the rim they share.
        if (lathe.smooth && i > 0 && dot(normalOf(i - 1), normal) > 0.6f)
            lowerNormal += normalOf(i - 1);
        if (lathe.smooth && i + 2 < profile.size() && dot(normalOf(i + 1), normal) > 0.6f)
            upperNormal += normalOf(i + 1);
        for (int side = 0; side < lathe.sides; ++side) {
            const float from = float(side) * step, to = from + step, middle = from + step / 2;
            // Taken at the middle of the side. It tells the triangles which way to look, and
            // without `smooth` it is the normal of all four corners too.
            const Vec3 flat = turned(normal, middle);
            const auto vertex = [&](Vec2 point, Vec2 n, float angle) {
                return mesh.vertex(turned(point, angle), lathe.smooth ? turned(n, angle) : flat);
            };
            const auto a = vertex(lower, lowerNormal, from), b = vertex(upper, upperNormal, from),
                       c = vertex(upper, upperNormal, to), d = vertex(lower, lowerNormal, to);
            // At radius 0, b and c meet on the axis and this triangle would have no area. The same
            // holds for a and d in the next one.
            if (upper.x > 0)
                mesh.triangle(a, b, c, flat);
            if (lower.x > 0)
                mesh.triangle(a, c, d, flat);
        }
    }
    // Flat lids at both ends, as fans from angle 0: 12 sides take 10 triangles. An end on the axis
    // needs none, and a ring has no ends.
    for (const bool isTop : {false, true}) {
        const Vec2 rim = isTop ? profile.back() : profile.front();
        if (rim.x > 0 && profile.front() != profile.back())
            for (int side = 1; side + 1 < lathe.sides; ++side)
                mesh.triangle(turned(rim, 0), turned(rim, float(side) * step), turned(rim, float(side + 1) * step),
                              {0, isTop ? 1.f : -1.f, 0});
    }
}

void addBall(MeshBuilder& mesh, const BallPiece& ball)
{
    require(ball.detail >= 0 && ball.detail <= 4, "a ball's detail is 0 to 4");
    using Face = std::array<int, 3>;
    // The golden ratio: with it the 12 points are the corners of a regular icosahedron, whose 20
    // faces follow.
    const float t = 1.618034f;
    std::vector<Vec3> points{{-1, t, 0},  {1, t, 0},  {-1, -t, 0}, {1, -t, 0}, {0, -1, t},  {0, 1, t},
                             {0, -1, -t}, {0, 1, -t}, {t, 0, -1},  {t, 0, 1},  {-t, 0, -1}, {-t, 0, 1}};
    std::vector<Face> faces{{0, 11, 5},  {0, 5, 1},  {0, 1, 7},  {0, 7, 10}, {0, 10, 11}, {1, 5, 9}, {5, 11, 4},
                            {11, 10, 2}, {10, 7, 6}, {7, 1, 8},  {3, 9, 4},  {3, 4, 2},   {3, 2, 6}, {3, 6, 8},
                            {3, 8, 9},   {4, 9, 5},  {2, 4, 11}, {6, 2, 10}, {8, 6, 7},   {9, 8, 1}};
    for (Vec3& point : points)
        point = normalized(point);
    // Detail 2 makes 320 triangles and 162 points of the first 20 and 12, detail 4 makes 5120 and
    // 2562.
    for (int level = 0; level < ball.detail; ++level) {
        // The edges already halved on this level. Two faces share each edge and may name its ends
        // in either order, so the key is sorted; otherwise one place would get two points.
        std::map<std::pair<int, int>, int> middles;
        const auto middle = [&](int a, int b) {
            // The size is the index that a new point is about to get, so it has to be appended
            // right after a successful insertion.
            const auto [found, isNew] = middles.insert({std::minmax(a, b), int(points.size())});
            if (isNew)
                points.push_back(normalized(points[std::size_t(a)] + points[std::size_t(b)]));
            return found->second;
        };
        std::vector<Face> finer;
        for (const auto [a, b, c] : faces) {
            const int ab = middle(a, b), bc = middle(b, c), ca = middle(c, a);
            // Three tips and the triangle between the new points, all going round as the old face
            // did.
            finer.insert(finer.end(), {{a, ab, ca}, {b, bc, ab}, {c, ca, bc}, {ab, bc, ca}});
        }
        faces = std::move(finer);
    }
    // Other pieces may have put vertices in before, so the ball's own indices are shifted by this.
    const int first = int(mesh.vertices().size());
    for (const Vec3 p : points) {
        // Lies between -1.5 and 1.5, so lumps of 0.1 keep the radius within 0.425 and 0.575 m. It
        // depends on the direction alone: the same ball comes out each time.
        const float lump =
            std::sin(p.x * 5.1f + p.y * 3) * std::cos(p.z * 4.3f + 1) + 0.5f * std::sin(p.y * 7 + p.z * 5);
        // The normal remains that of the even ball, whatever the lumps. Half a metre upwards puts
        // the foot of an even ball at 0.
        mesh.vertex(p * (0.5f * (1 + ball.lumps * lump)) + Vec3{0, 0.5f, 0}, p);
    }
    for (const auto [a, b, c] : faces)
        mesh.triangle(std::uint16_t(first + a), std::uint16_t(first + b), std::uint16_t(first + c),
                      points[std::size_t(a)] + points[std::size_t(b)] + points[std::size_t(c)]);
}

void addWall(MeshBuilder& mesh, const WallPiece& wall)
{
    const float half = wall.width / 2, top = wall.height, depth = wall.thickness;
    // With the smallest step of 0.1 m, the limit of 200 m keeps the steps to about 2000 each way.
    require(half > 0 && top > 0 && wall.width < 200 && top < 200, "a wall has a width and a height");
    require(wall.step == 0 || wall.step >= 0.1f, "a wall is cut into squares of 0.1 m or more");
    // Light is worked out at points, so these rows keep the darker bands at foot and top narrow. A
    // wall of 2.65 m is cut at 0, 0.6, 2.25 and 2.65; at 0.8 m or less the middle two meet at half
    // the height.
    const std::vector<float> shades{0, std::min(0.6f, top / 2), std::max(top - 0.4f, top / 2), top}; // see Shade
    std::vector<float> xs{-half, half}, ys = shades;
    for (const Rect& hole : wall.holes) {
        xs.insert(xs.end(), {hole.x, hole.x + hole.width});
        ys.insert(ys.end(), {hole.y, hole.y + hole.height});
    }
    if (wall.step > 0) {
        for (float x = -half + wall.step; x < half; x += wall.step)
            xs.push_back(x);
        for (float y = wall.step; y < top; y += wall.step)
            ys.push_back(y);
    }
    for (auto* cuts : {&xs, &ys}) {
        std::sort(cuts->begin(), cuts->end());
        // Of cuts less than 1 mm apart the lowest stays. Otherwise a hole that ends at another
        // cut, or a step that rounding sets beside one, would leave slivers.
        cuts->erase(std::unique(cuts->begin(), cuts->end(), [](float a, float b) { return b - a < 0.001f; }),
                    cuts->end());
    }
    for (std::size_t i = 0; i + 1 < xs.size(); ++i)
        for (std::size_t j = 0; j + 1 < ys.size(); ++j) {
            const float x = xs[i], y = ys[j], right = xs[i + 1], up = ys[j + 1];
            const Vec2 middle{(x + right) / 2, (y + up) / 2};
            // The edges of the holes are cuts themselves, so the middle can speak for the whole
            // cell. A 4 m wall without steps and with a hole of {-0.5, 0.9, 1, 1.2} has 3 by 5
            // cells, and only the one around (0, 1.5) is left out.
            if (std::any_of(wall.holes.begin(), wall.holes.end(),
                            [&](const Rect& hole) { return hole.contains(middle); }))
                continue;
            mesh.quad({x, y, 0}, {right, y, 0}, {right, up, 0}, {x, up, 0}, {0, 0, -1});
            if (wall.hasBack)
                mesh.quad({x, y, depth}, {right, y, depth}, {right, up, depth}, {x, up, depth}, {0, 0, 1});
        }
    // The sides across the thickness, around the holes and around the wall itself.
    const auto across = [&](Vec2 from, Vec2 to, Vec3 normal) {
        mesh.quad({from.x, from.y, 0}, {to.x, to.y, 0}, {to.x, to.y, depth}, {from.x, from.y, depth}, normal);
    };
    // These normals point into the opening: the left side of a hole looks to the right.
    for (const Rect& hole : wall.holes) {
        const float right = hole.x + hole.width, up = hole.y + hole.height;
        across({hole.x, hole.y}, {hole.x, up}, {1, 0, 0});
        across({right, hole.y}, {right, up}, {-1, 0, 0});
        across({hole.x, hole.y}, {right, hole.y}, {0, 1, 0});
        across({hole.x, up}, {right, up}, {0, -1, 0});
    }
    // The ends follow the shade rows alone, not the holes or steps. The wall gets no underside.
    for (std::size_t i = 0; i + 1 < shades.size(); ++i) {
        across({-half, shades[i]}, {-half, shades[i + 1]}, {-1, 0, 0});
        across({half, shades[i]}, {half, shades[i + 1]}, {1, 0, 0});
    }
    across({-half, top}, {half, top}, {0, 1, 0});
}

// The faces are cut into triangles by taking off one corner after the other that holds no other point.
void addOutline(MeshBuilder& mesh, const OutlinePiece& outline)
{
    const auto& points = outline.points;
    require(points.size() >= 3 && points.size() <= 256, "an outline has 3 to 256 points");
    const auto at = [&](std::size_t i, float z) { return Vec3{points[i].x, points[i].y, z}; };
    for (std::size_t i = 0; i < points.size(); ++i) {
        const std::size_t next = (i + 1) % points.size();
        // Going counter-clockwise, the outside is on the right: along the bottom, (1, 0) gives the
        // normal (0, -1).
        const Vec2 along = points[next] - points[i];
        mesh.quad(at(i, outline.front), at(next, outline.front), at(next, outline.back), at(i, outline.back),
                  {along.y, -along.x, 0});
    }
    const auto turn = [&](std::size_t a, std::size_t b, std::size_t c) { // above 0 to the left
        const Vec2 ab = points[b] - points[a], ac = points[c] - points[a];
        return ab.x * ac.y - ab.y * ac.x;
    };
    std::vector<std::size_t> rest(points.size());
    for (std::size_t i = 0; i < rest.size(); ++i)
        rest[i] = i;
    while (rest.size() > 2) {
        const auto isEar = [&](std::size_t i) {
            const std::size_t a = rest[(i + rest.size() - 1) % rest.size()], b = rest[i],
                              c = rest[(i + 1) % rest.size()];
            // An ear turns left and has no other remaining point inside it or on its border.
            // Points are told apart by index, so a second one at the same place as a, b or c
            // counts as inside.
            return turn(a, b, c) > 0 && std::none_of(rest.begin(), rest.end(), [&](std::size_t p) {
                       return p != a && p != b && p != c && turn(a, b, p) >= 0 && turn(b, c, p) >= 0 &&
                              turn(c, a, p) >= 0;
                   });
        };
        std::size_t ear = 0;
        while (ear < rest.size() && !isEar(ear))
            ++ear;
        // Without an ear `rest` would not shrink and the loop would never end. As each round takes
        // off one point, n points give n - 2 triangles for each face.
        require(ear < rest.size(), "an outline goes counter-clockwise and does not cross itself");
        const std::size_t a = rest[(ear + rest.size() - 1) % rest.size()], b = rest[ear],
                          c = rest[(ear + 1) % rest.size()];
        mesh.triangle(at(a, outline.front), at(b, outline.front), at(c, outline.front), {0, 0, -1});
        mesh.triangle(at(a, outline.back), at(b, outline.back), at(c, outline.back), {0, 0, 1});
        rest.erase(rest.begin() + std::ptrdiff_t(ear));
    }
}

void addSheet(MeshBuilder& mesh, const SheetPiece& sheet)
{
    require(sheet.corners.size() == 4, "a sheet has 4 corners");
    const int columns = sheet.cells.x, rows = sheet.cells.y;
    require(columns >= 1 && rows >= 1 && columns <= 128 && rows <= 128, "a sheet has 1 to 128 cells a side");
    const auto& c = sheet.corners;
    // The sum over both halves of the sheet. A bent one thus has a mean direction, which all its
    // cells share.
    const Vec3 normal = cross(c[1] - c[0], c[2] - c[0]) + cross(c[2] - c[0], c[3] - c[0]);
    const auto at = [&](int i, int j) {
        const float u = float(i) / float(columns), v = float(j) / float(rows);
        // Columns run from corner 0 to 3, rows from 0 to 1: with 2 columns, at(1, 0) is halfway
        // between corners 0 and 3. Corners that don't lie in one plane give a bent surface.
        return lerp(lerp(c[0], c[3], u), lerp(c[1], c[2], u), v);
    };
    for (int i = 0; i < columns; ++i)
        for (int j = 0; j < rows; ++j)
            for (const float side : {1.f, -1.f})
                if (side > 0 || sheet.twoSided)
                    mesh.quad(at(i, j), at(i, j + 1), at(i + 1, j + 1), at(i + 1, j), normal * side);
}

// Light that reaches a place at this distance from a wall.
float cornerLight(float distance)
{
    // A place beyond the wall counts as being at it, or the exponentials would grow. The light is
    // 0.38 at the wall, 0.73 at 0.28 m and 0.94 at 1 m.
    const float d = std::max(0.f, distance);
    return 1 - 0.50f * std::exp(-d / 0.28f) - 0.12f * std::exp(-d);
}

} // namespace

Mesh build(const Shape& shape)
{
    MeshBuilder mesh;
    for (const BoxPiece& box : shape.boxes)
        (box.soft ? addSoftBox : addHardBox)(mesh, box);
    for (const LathePiece& lathe : shape.lathes)
        addLathe(mesh, lathe);
    for (const BallPiece& ball : shape.balls)
        addBall(mesh, ball);
    for (const WallPiece& wall : shape.walls)
        addWall(mesh, wall);
    for (const OutlinePiece& outline : shape.outlines)
        addOutline(mesh, outline);
    for (const SheetPiece& sheet : shape.sheets)
        addSheet(mesh, sheet);
    // Has to come before front() below, which needs a vertex.
    require(!mesh.vertices().empty(), "a shape has at least one piece");

    float top = mesh.vertices().front().position.y;
    for (const Vertex& v : mesh.vertices())
        top = std::max(top, v.position.y);
    const Shade& shade = shape.shade;
    return mesh.finish([&](Vec3 p) {
        // By default 0.72 on the ground, 0.86 at half a metre and 1 from 1 m upwards. The 0.001
        // keeps a height of 0 from dividing by zero and makes a sharp step of it.
        float light =
            lerp(shade.foot, 1, clamp((p.y - shade.footStart) / std::max(shade.footHeight, 0.001f), 0.f, 1.f));
        light *= lerp(shade.top, 1, clamp((top - p.y) / std::max(shade.topHeight, 0.001f), 0.f, 1.f));
        // On the ground full light is reached about 0.45 m from the axis, further up sooner. A
        // core of 1 changes nothing.
        light *= lerp(shade.core, 1, clamp(std::hypot(p.x, p.z) * 2.2f + p.y * 0.3f, 0.f, 1.f));
        // x and z count from the middle of the room, so the nearer wall matters; y counts from the
        // floor, and floor and ceiling both matter. The factors multiply: where two walls meet,
        // 0.38 * 0.38 leaves 0.14.
        if (shade.room.x > 0)
            light *= cornerLight(shade.room.x / 2 - std::abs(p.x));
        if (shade.room.y > 0)
            light *= cornerLight(p.y) * cornerLight(shade.room.y - p.y);
        if (shade.room.z > 0)
            light *= cornerLight(shade.room.z / 2 - std::abs(p.z));
        return light;
    });
}

} // namespace engine
