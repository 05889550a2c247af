#pragma once

#include <cmath>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>

/// The numbers of the game's space: metres, seconds and degrees; x points right, y up, z forward (left-handed), and a
/// positive yaw turns right.
namespace engine {

class Description;

inline constexpr float pi = 3.14159265f;
constexpr float toRadians(float degrees)
{
    return degrees * (pi / 180);
}
constexpr float toDegrees(float radians)
{
    return radians * (180 / pi);
}

template <class T>
constexpr T clamp(T value, T low, T high)
{
    return value < low ? low : high < value ? high : value;
}
constexpr float lerp(float from, float to, float share)
{
    return from + (to - from) * share;
}

struct Vec2
{
    float x = 0, y = 0;
    bool operator==(const Vec2&) const = default;
};

struct Vec3
{
    float x = 0, y = 0, z = 0;
    bool operator==(const Vec3&) const = default;

    static const Vec3 zero, one, right, up, forward;
};
inline constexpr Vec3 Vec3::zero{0, 0, 0}, Vec3::one{1, 1, 1}, Vec3::right{1, 0, 0}, Vec3::up{0, 1, 0},
    Vec3::forward{0, 0, 1};

struct Vec4
{
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vec4&) const = default;
};

struct Vec2i
{
    std::int32_t x = 0, y = 0;
    bool operator==(const Vec2i&) const = default;
};

struct Vec3i
{
    std::int32_t x = 0, y = 0, z = 0;
    bool operator==(const Vec3i&) const = default;
};

constexpr Vec2 operator+(Vec2 a, Vec2 b)
{
    return {a.x + b.x, a.y + b.y};
}
constexpr Vec2 operator-(Vec2 a, Vec2 b)
{
    return {a.x - b.x, a.y - b.y};
}
constexpr Vec2 operator-(Vec2 a)
{
    return {-a.x, -a.y};
}
constexpr Vec2 operator*(Vec2 a, Vec2 b)
{
    return {a.x * b.x, a.y * b.y};
}
constexpr Vec2 operator*(Vec2 a, float s)
{
    return {a.x * s, a.y * s};
}
constexpr Vec2 operator*(float s, Vec2 a)
{
    return a * s;
}
constexpr Vec2 operator/(Vec2 a, float s)
{
    return {a.x / s, a.y / s};
}
constexpr Vec2& operator+=(Vec2& a, Vec2 b)
{
    return a = a + b;
}
constexpr Vec2& operator-=(Vec2& a, Vec2 b)
{
    return a = a - b;
}
constexpr Vec2& operator*=(Vec2& a, float s)
{
    return a = a * s;
}
constexpr float dot(Vec2 a, Vec2 b)
{
    return a.x * b.x + a.y * b.y;
}
inline float length(Vec2 a)
{
    return std::sqrt(dot(a, a));
}
constexpr Vec2 lerp(Vec2 a, Vec2 b, float share)
{
    return a + (b - a) * share;
}

constexpr Vec3 operator+(Vec3 a, Vec3 b)
{
    return {a.x + b.x, a.y + b.y, a.z + b.z};
}
constexpr Vec3 operator-(Vec3 a, Vec3 b)
{
    return {a.x - b.x, a.y - b.y, a.z - b.z};
}
constexpr Vec3 operator-(Vec3 a)
{
    return {-a.x, -a.y, -a.z};
}
constexpr Vec3 operator*(Vec3 a, Vec3 b)
{
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}
constexpr Vec3 operator*(Vec3 a, float s)
{
    return {a.x * s, a.y * s, a.z * s};
}
constexpr Vec3 operator*(float s, Vec3 a)
{
    return a * s;
}
constexpr Vec3 operator/(Vec3 a, float s)
{
    return {a.x / s, a.y / s, a.z / s};
}
constexpr Vec3& operator+=(Vec3& a, Vec3 b)
{
    return a = a + b;
}
constexpr Vec3& operator-=(Vec3& a, Vec3 b)
{
    return a = a - b;
}
constexpr Vec3& operator*=(Vec3& a, float s)
{
    return a = a * s;
}
constexpr float dot(Vec3 a, Vec3 b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vec3 cross(Vec3 a, Vec3 b)
{
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float length(Vec3 a)
{
    return std::sqrt(dot(a, a));
}
inline float distance(Vec3 a, Vec3 b)
{
    return length(a - b);
}
constexpr Vec3 lerp(Vec3 a, Vec3 b, float share)
{
    return a + (b - a) * share;
}

/// A vector too short to have a direction gives the zero vector.
inline Vec2 normalized(Vec2 a)
{
    const float size = length(a);
    return size > 1e-5f ? a / size : Vec2{};
}
inline Vec3 normalized(Vec3 a)
{
    const float size = length(a);
    return size > 1e-5f ? a / size : Vec3{};
}

/// Degrees between two directions; 0 to a vector without one.
float angleBetween(Vec3 a, Vec3 b);

/// Linear light from 0 to 1 and above.
struct Color
{
    float r = 0, g = 0, b = 0, a = 1;
    bool operator==(const Color&) const = default;
};
constexpr Color operator*(Color c, float s)
{
    return {c.r * s, c.g * s, c.b * s, c.a * s};
}
constexpr Color operator*(Color a, Color b)
{
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}
constexpr Color lerp(Color a, Color b, float share)
{
    return {lerp(a.r, b.r, share), lerp(a.g, b.g, share), lerp(a.b, b.b, share), lerp(a.a, b.a, share)};
}

struct Color32
{
    std::uint8_t r = 0, g = 0, b = 0, a = 255;
    bool operator==(const Color32&) const = default;
};
Color32 toColor32(Color color); // clamped, and half a step rounds to even
constexpr Color toColor(Color32 c)
{
    return {c.r / 255.f, c.g / 255.f, c.b / 255.f, c.a / 255.f};
}

struct Rect
{
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;

    /// The lower edges count as inside, the upper ones do not.
    constexpr bool contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
    constexpr Vec2 center() const { return {x + width / 2, y + height / 2}; }
};

struct Ray
{
    Vec3 origin;
    Vec3 direction = Vec3::forward; // of length 1
    constexpr Vec3 at(float distance) const { return origin + direction * distance; }
};

/// A box along the axes.
struct Bounds
{
    Vec3 min, max;
    constexpr Vec3 center() const { return (min + max) * 0.5f; }
    constexpr Vec3 size() const { return max - min; }
    constexpr bool contains(Vec3 p) const
    {
        return p.x >= min.x && p.y >= min.y && p.z >= min.z && p.x <= max.x && p.y <= max.y && p.z <= max.z;
    }
    bool operator==(const Bounds&) const = default;
};

/// A rotation.
struct Quat
{
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quat&) const = default;

    /// Turns by roll (around z) first, then pitch (x; positive looks down), then yaw (y; positive turns right).
    static Quat euler(Vec3 degrees);
    static Quat axisAngle(Vec3 axis, float degrees);
    /// Faces along `forward`, with its top as near to `up` as can be.
    static Quat look(Vec3 forward, Vec3 up = Vec3::up);
};
Quat operator*(Quat a, Quat b); // b first, then a
Vec3 operator*(Quat q, Vec3 v);
constexpr Quat inverse(Quat q)
{
    return {-q.x, -q.y, -q.z, q.w};
}
Quat normalized(Quat q);
Vec3 eulerOf(Quat q); // each from 0 up to, but not, 360
/// The shortest way, for shares from 0 to 1.
Quat slerp(Quat a, Quat b, float share);
Quat nlerp(Quat a, Quat b, float share);

/// Where something is, how it is turned, and its size.
struct Pose
{
    Vec3 position;
    Quat rotation;
    Vec3 scale = Vec3::one;
    bool operator==(const Pose&) const = default;
};

/// Column after column, as the graphics library takes it.
struct Mat4
{
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    bool operator==(const Mat4&) const = default;

    static Mat4 of(const Pose& pose);
    /// The view of a camera: the inverse of its pose without scale.
    static Mat4 view(Vec3 position, Quat rotation);
    /// Clip space of OpenGL, with z from -1 to 1. `fieldOfView` is the vertical angle.
    static Mat4 perspective(float fieldOfView, float aspect, float near, float far);
    static Mat4 orthographic(float left, float right, float bottom, float top, float near, float far);

    Vec3 column(int i) const { return {m[i * 4], m[i * 4 + 1], m[i * 4 + 2]}; }
};
Mat4 operator*(const Mat4& a, const Mat4& b);
Vec4 operator*(const Mat4& a, Vec4 v);
Vec3 transformPoint(const Mat4& a, Vec3 point);
Vec3 transformDirection(const Mat4& a, Vec3 direction);
/// A matrix that flattens space has none, and gives the identity.
Mat4 inverse(const Mat4& a);

// As fields: content writes [1, 0.5, 2] or { "y": 0.5 }, and colours as #ffcc88 or #ffcc8880.
void describe(Vec2&, Description&);
void describe(Vec3&, Description&);
void describe(Vec4&, Description&);
void describe(Vec2i&, Description&);
void describe(Vec3i&, Description&);
void describe(Color&, Description&);
void describe(Color32&, Description&);
void describe(Rect&, Description&);
/// Names that colours go by in content, besides #ffcc88: the<ColorNames>()["amber"].
struct ColorNames : std::map<std::string, Color32, std::less<>>
{
};
void readShort(Color&, std::string_view text);
std::string shortOf(const Color&);
void readShort(Color32&, std::string_view text);
std::string shortOf(const Color32&);

/// To the nearest whole number; halves go to the even one.
double roundHalfEven(double value);

} // namespace engine
