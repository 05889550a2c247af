/*
 * Does the arithmetic of angles, rotations, matrices and colours, and lets the small value types
 * serve as fields. Products of rotations and of matrices apply the right factor first. A matrix is
 * stored column by column, so the entry at a row and column is m[column * 4 + row] and the
 * translation fills the last four. Rotation code expects unit quaternions, which the functions
 * that build or blend them keep up by normalizing. Colours also have a short text form, where
 * Color goes through the bytes of Color32.
 */
#include "engine/core/values.h"

#include "engine/core/describe.h"
#include "engine/core/runtime.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

float angleBetween(Vec3 a, Vec3 b)
{
    const float size = length(a) * length(b);
    // Rounding can push the quotient just past 1, where acos gives NaN, hence the clamp. Vectors
    // too short to have a direction give 0.
    return size > 1e-10f ? toDegrees(std::acos(clamp(dot(a, b) / size, -1.f, 1.f))) : 0;
}

double roundHalfEven(double value)
{
    // 2.5 has 2 below it, which is even, and gives 2; 3.5 has 3 below it and gives 4. Flooring
    // makes it hold for negatives too: -2.5 lies above -3 and gives -2.
    const double down = std::floor(value), rest = value - down;
    if (rest != 0.5)
        return std::floor(value + 0.5);
    return std::fmod(down, 2) == 0 ? down : down + 1;
}

Color32 toColor32(Color color)
{
    // Clamped before the conversion, since a byte can't hold what lies outside 0 to 255. A part of
    // 0.5 is 127.5 and becomes 128.
    const auto byte = [](float part) { return std::uint8_t(roundHalfEven(clamp(part, 0.f, 1.f) * 255)); };
    return {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
}

// ---------------------------------------------------------------------------------------------------- rotations

Quat operator*(Quat a, Quat b)
{
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

Vec3 operator*(Quat q, Vec3 v)
{
    const Vec3 axis{q.x, q.y, q.z};
    // Gives the same as q * v * inverse(q) with two cross products, as long as q has length 1. A
    // quarter turn about y takes (1, 0, 0) to (0, 0, -1).
    const Vec3 t = cross(axis, v) * 2;
    return v + t * q.w + cross(axis, t);
}

Quat Quat::axisAngle(Vec3 axis, float degrees)
{
    // A quaternion holds the sine and cosine of half the angle.
    const float half = toRadians(degrees) / 2;
    const Vec3 part = normalized(axis) * std::sin(half);
    return {part.x, part.y, part.z, std::cos(half)};
}

Quat Quat::euler(Vec3 degrees)
{
    // Rolls about forward first, then pitches about right, then yaws about up. eulerOf() relies on
    // this order.
    return axisAngle(Vec3::up, degrees.y) * axisAngle(Vec3::right, degrees.x) * axisAngle(Vec3::forward, degrees.z);
}

namespace {

// The axes are the columns of a rotation matrix, so they must have length 1 and stand at right
// angles.
Quat fromAxes(Vec3 right, Vec3 up, Vec3 forward)
{
    // The largest of the four parts is found from the diagonal, the others from their products with it.
    const float xx = right.x, yy = up.y, zz = forward.z;
    Quat q;
    // In each branch s is four times the largest part, which keeps the divisor away from zero.
    // Without any turn the sum is 3, s is 4 and w is 1. Half a turn about x has the diagonal 1,
    // -1, -1, so the next branch finds x = 1 and w = 0.
    if (xx + yy + zz > 0) {
        const float s = 2 * std::sqrt(1 + xx + yy + zz);
        q = {(up.z - forward.y) / s, (forward.x - right.z) / s, (right.y - up.x) / s, s / 4};
    } else if (xx > yy && xx > zz) {
        const float s = 2 * std::sqrt(1 + xx - yy - zz);
        q = {s / 4, (up.x + right.y) / s, (forward.x + right.z) / s, (up.z - forward.y) / s};
    } else if (yy > zz) {
        const float s = 2 * std::sqrt(1 + yy - xx - zz);
        q = {(up.x + right.y) / s, s / 4, (forward.y + up.z) / s, (forward.x - right.z) / s};
    } else {
        const float s = 2 * std::sqrt(1 + zz - xx - yy);
        q = {(forward.x + right.z) / s, (forward.y + up.z) / s, s / 4, (right.y - up.x) / s};
    }
    return normalized(q);
}

} // namespace

Quat Quat::look(Vec3 forward, Vec3 up)
{
    forward = normalized(forward);
    if (forward == Vec3::zero)
        return {};
    // The given up is just a hint: it fixes the side axis, and the true up is computed again from
    // forward and right.
    Vec3 right = normalized(cross(up, forward));
    if (right == Vec3::zero) // straight up or down
        right = normalized(cross(std::abs(forward.y) > 0.9f ? Vec3::forward * -forward.y : Vec3::up, forward));
    // In this order the cross product gives an up at right angles to both, even if the given one
    // leaned.
    return fromAxes(right, cross(forward, right), forward);
}

Quat normalized(Quat q)
{
    const float size = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    // A quaternion close to zero has no direction to keep, so the default one replaces it.
    return size > 1e-10f ? Quat{q.x / size, q.y / size, q.z / size, q.w / size} : Quat{};
}

Vec3 eulerOf(Quat q)
{
    const Vec3 forward = q * Vec3::forward, up = q * Vec3::up, right = q * Vec3::right;
    // Brings an angle into the range from 0 up to 360: -90 becomes 270.
    const auto turn = [](float radians) {
        const float degrees = std::fmod(toDegrees(radians) + 360, 360.f);
        return degrees >= 360 ? 0.f : degrees;
    };
    // Looking down gives a positive pitch. It stays within 90 degrees of level, so angles given to
    // euler() with a steeper pitch come back as another triple for the same rotation.
    const float pitch = std::asin(clamp(-forward.y, -1.f, 1.f));
    if (std::abs(forward.y) > 0.99999f) // looking straight up or down, yaw and roll are one turn: call it yaw
        return {turn(pitch), turn(std::atan2(-right.z, right.x)), 0};
    // Both arguments of each atan2 carry the cosine of the pitch as a factor, which cancels out.
    // Near the vertical it approaches zero, hence the case above.
    return {turn(pitch), turn(std::atan2(forward.x, forward.z)), turn(std::atan2(right.y, up.y))};
}

Quat nlerp(Quat a, Quat b, float share)
{
    // q and -q are the same rotation. Flipping b when the dot product is negative takes the
    // shorter way round.
    const float side = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w < 0 ? -1 : 1;
    const auto mix = [=](float from, float to) { return from * (1 - share) + to * side * share; };
    return normalized(Quat{mix(a.x, b.x), mix(a.y, b.y), mix(a.z, b.z), mix(a.w, b.w)});
}

Quat slerp(Quat a, Quat b, float share)
{
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    const float side = cosine < 0 ? -1 : 1;
    cosine *= side;
    // Here the sine is too close to zero to divide by. The rotations are less than 4 degrees
    // apart, so nlerp() hardly differs; it finds the sign of b by itself.
    if (cosine > 0.9995f)
        return nlerp(a, b, share);
    const float angle = std::acos(cosine), sine = std::sin(angle);
    // These weights keep the turning speed even, which nlerp() doesn't. For rotations 90 degrees
    // apart the angle is 45, and halfway both weights are about 0.54.
    const float from = std::sin((1 - share) * angle) / sine, to = std::sin(share * angle) / sine * side;
    return {a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to};
}

// ----------------------------------------------------------------------------------------------------- matrices

Mat4 Mat4::of(const Pose& pose)
{
    // Scales along the object's own axes before rotating, so each column is a rotated axis with
    // the length of its scale.
    const Vec3 x = pose.rotation * Vec3{pose.scale.x, 0, 0}, y = pose.rotation * Vec3{0, pose.scale.y, 0},
               z = pose.rotation * Vec3{0, 0, pose.scale.z}, p = pose.position;
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.x, p.y, p.z, 1}};
}

Mat4 Mat4::view(Vec3 position, Quat rotation)
{
    const Quat back = inverse(rotation);
    // The inverse of the camera's pose: the position is negated and then turned back, because the
    // matrix rotates before it moves. A camera at z = -5 without rotation sees the origin at z =
    // 5.
    return of({back * -position, back, Vec3::one});
}

Mat4 Mat4::perspective(float fieldOfView, float aspect, float near, float far)
{
    // The field of view is the vertical one, in degrees. The 1 in the third column copies z into w
    // for the later division, after which near lands on -1 and far on 1. With near 1 and far 3, z
    // becomes 2z - 3: -1 / 1 and 3 / 3.
    const float f = 1 / std::tan(toRadians(fieldOfView) / 2), depth = far - near;
    return {{f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (far + near) / depth, 1, 0, 0, -2 * far * near / depth, 0}};
}

Mat4 Mat4::orthographic(float left, float right, float bottom, float top, float near, float far)
{
    // Maps the box to -1 to 1 on each axis and leaves w alone. With left 0 and right 10, x becomes
    // 0.2x - 1. Opposite sides must differ.
    return {{2 / (right - left), 0, 0, 0, 0, 2 / (top - bottom), 0, 0, 0, 0, 2 / (far - near), 0,
             (left + right) / (left - right), (bottom + top) / (bottom - top), (near + far) / (near - far), 1}};
}

Mat4 operator*(const Mat4& a, const Mat4& b)
{
    Mat4 result;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row) {
            float sum = 0;
            for (int i = 0; i < 4; ++i)
                sum += a.m[i * 4 + row] * b.m[column * 4 + i];
            result.m[column * 4 + row] = sum;
        }
    return result;
}

Vec4 operator*(const Mat4& a, Vec4 v)
{
    // There is no division by w; a projected point still needs it.
    const auto row = [&](int i) { return a.m[i] * v.x + a.m[4 + i] * v.y + a.m[8 + i] * v.z + a.m[12 + i] * v.w; };
    return {row(0), row(1), row(2), row(3)};
}

Vec3 transformPoint(const Mat4& a, Vec3 point)
{
    // The bottom row is ignored, so this suits poses and views but not a perspective matrix.
    return transformDirection(a, point) + a.column(3);
}

Vec3 transformDirection(const Mat4& a, Vec3 direction)
{
    return a.column(0) * direction.x + a.column(1) * direction.y + a.column(2) * direction.z;
}

// Calculates in double to lose less on the way. A matrix without an inverse gives a default Mat4
// instead of an error.
Mat4 inverse(const Mat4& a)
{
    // Gauss and Jordan: what turns `a` into the identity turns the identity into the inverse.
    double left[4][4], right[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            left[row][column] = a.m[column * 4 + row];
    for (int i = 0; i < 4; ++i) {
        // The largest entry left in the column becomes the divisor. This limits rounding errors
        // and also copes with a zero on the diagonal.
        int pivot = i;
        for (int row = i + 1; row < 4; ++row)
            if (std::abs(left[row][i]) > std::abs(left[pivot][i]))
                pivot = row;
        if (std::abs(left[pivot][i]) < 1e-12)
            return {};
        std::swap(left[i], left[pivot]);
        std::swap(right[i], right[pivot]);
        // Copied out first, because the loop overwrites left[i][i]; the same goes for part below.
        const double scale = 1 / left[i][i];
        for (int column = 0; column < 4; ++column) {
            left[i][column] *= scale;
            right[i][column] *= scale;
        }
        for (int row = 0; row < 4; ++row) {
            if (row == i)
                continue;
            const double part = left[row][i];
            for (int column = 0; column < 4; ++column) {
                left[row][column] -= part * left[i][column];
                right[row][column] -= part * right[i][column];
            }
        }
    }
    Mat4 result;
    for (int row = 0; row < 4; ++row)
        for (int column = 0; column < 4; ++column)
            result.m[column * 4 + row] = float(right[row][column]);
    return result;
}

// ----------------------------------------------------------------------------------------------------- as fields

void describe(Vec2& v, Description& d)
{
    d.authored(NAMED(v.x, v.y));
}
void describe(Vec3& v, Description& d)
{
    d.authored(NAMED(v.x, v.y, v.z));
}
void describe(Vec4& v, Description& d)
{
    d.authored(NAMED(v.x, v.y, v.z, v.w));
}
void describe(Vec2i& v, Description& d)
{
    d.authored(NAMED(v.x, v.y));
}
void describe(Vec3i& v, Description& d)
{
    d.authored(NAMED(v.x, v.y, v.z));
}
void describe(Color& c, Description& d)
{
    d.authored(NAMED(c.r, c.g, c.b, c.a));
}
void describe(Color32& c, Description& d)
{
    d.authored(NAMED(c.r, c.g, c.b, c.a));
}
void describe(Rect& r, Description& d)
{
    d.authored(NAMED(r.x, r.y, r.width, r.height));
}

void readShort(Color32& color, std::string_view text)
{
    // Names need a running Runtime to be looked up. An unknown name goes on to the error at the
    // end.
    if (Runtime::isRunning() && !text.starts_with('#')) {
        const ColorNames& names = the<ColorNames>();
        const auto named = names.find(text);
        if (named != names.end()) {
            color = named->second;
            return;
        }
    }
    std::uint32_t bits = 0;
    const bool fits = (text.size() == 7 || text.size() == 9) && text[0] == '#';
    for (std::size_t i = 1; fits && i < text.size(); ++i) {
        // The added bit turns C into c and leaves digits as they are.
        const auto digit = std::string_view("0123456789abcdef").find(char(text[i] | 0x20));
        if (digit == text.npos)
            throw std::invalid_argument("expected a colour like #ffcc88, found " + std::string(text));
        bits = bits << 4 | std::uint32_t(digit);
    }
    if (!fits)
        throw std::invalid_argument("expected a colour like #ffcc88, found " + std::string(text));
    // Without an alpha the colour is opaque: ffcc88 becomes ffcc88ff.
    if (text.size() == 7)
        bits = bits << 8 | 255;
    // Assigned last, so a text that is refused leaves the colour as it was.
    color = {std::uint8_t(bits >> 24), std::uint8_t(bits >> 16), std::uint8_t(bits >> 8), std::uint8_t(bits)};
}

std::string shortOf(const Color32& color)
{
    std::string text = "#";
    for (const std::uint8_t part : {color.r, color.g, color.b, color.a})
        text.append({"0123456789abcdef"[part >> 4], "0123456789abcdef"[part & 15]});
    // An alpha of 255 is left out, and readShort() puts it back: 255, 204, 136, 255 gives #ffcc88.
    return color.a == 255 ? text.substr(0, 7) : text;
}

void readShort(Color& color, std::string_view text)
{
    Color32 bytes;
    readShort(bytes, text);
    color = toColor(bytes);
}

std::string shortOf(const Color& color)
{
    // Precision is lost to bytes: 0.5 is written as 80, which is 128, and parts beyond 0 to 1 are
    // clamped.
    return shortOf(toColor32(color));
}

} // namespace engine
