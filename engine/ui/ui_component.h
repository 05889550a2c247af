#pragma once

#include "engine/scene/object.h"

#include <bit>

namespace engine {

class RectTransform;

/// Sums up what a canvas shows, so that it is laid out and built anew only after a change.
class Checksum
{
public:
    void add(std::uint64_t value) { sum = (sum ^ value) * 0x9e3779b97f4a7c15u, sum ^= sum >> 29; }
    void add(float value) { add(std::uint64_t(std::bit_cast<std::uint32_t>(value))); }
    void add(Vec2 v)
    {
        add(std::uint64_t(std::bit_cast<std::uint32_t>(v.x)) << 32 | std::bit_cast<std::uint32_t>(v.y));
    }
    void add(Color c) { add(Vec2{c.r, c.g}), add(Vec2{c.b, c.a}); }
    void add(std::string_view text) { add(std::uint64_t(std::hash<std::string_view>()(text))); }
    void add(const void* pointer) { add(std::uint64_t(std::uintptr_t(pointer))); }
    /// What can be seen of it but moves no layout: a colour, a turn.
    template <class T>
    void addLook(const T& value)
    {
        std::swap(sum, look);
        add(value);
        std::swap(sum, look);
    }
    std::uint64_t ofLayout() const { return sum; }
    std::uint64_t ofAll() const { return sum ^ look * 31; }

private:
    std::uint64_t sum = 1, look = 1;
};

/// The length that an element would like to have in a layout.
struct Wish
{
    float least = 0, preferred = 0;
    float flexible = 0; // its share of what is left over
};

/// A component of an element of the interface. Its fields may be changed at any time; the picture follows in the same
/// frame.
class UiComponent : public Component
{
public:
    enum class Role : std::uint8_t { Rectangle, Graphic, Canvas, CanvasGroup, Mask, Layout };
    const Role role;

    /// The element's rectangle, which is added if content names none.
    RectTransform& rect() const;

    /// Adds all that the look and the layout follow from.
    virtual void sumUp(Checksum&) const {}
    /// What the element would like along the x (0) or y axis (1): only raise what is there.
    virtual void wish(int /*axis*/, Wish&) const {}

protected:
    explicit UiComponent(Role role) : role(role) {}
    void onCreated() override { rect(); }

private:
    mutable RectTransform* known = nullptr;
};

} // namespace engine
