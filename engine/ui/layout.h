#pragma once

#include "engine/ui/rect_transform.h"

namespace engine {

struct Padding
{
    float left = 0, right = 0, top = 0, bottom = 0;
    bool operator==(const Padding&) const = default;
    void describe(Description& d);
};

/// Arranges the active children of its object in their order. The outcome is settled before anything is drawn, and
/// whenever Interface::settle() is called.
class LayoutGroup : public UiComponent
{
public:
    Padding padding;
    Alignment align{{0, 1}}; // of all of them, where there is room left over

    /// Places the children along one axis; what they wish for is known.
    virtual void arrange(int axis) = 0;

    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

protected:
    LayoutGroup() : UiComponent(Role::Layout) {}
    std::vector<RectTransform*> elements() const;
};

/// A row or a column.
class LineLayout : public LayoutGroup
{
public:
    float spacing = 0;
    /// Gives the children the lengths that they wish for; else they keep their own.
    bool controlsWidth = true, controlsHeight = true;
    /// Lets them share all the room there is.
    bool expandsWidth = false, expandsHeight = false;

    void arrange(int axis) override;
    void wish(int axis, Wish& wish) const override;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

protected:
    explicit LineLayout(int along) : along(along) {}

private:
    Wish wishOfChild(const RectTransform& child, int axis) const;
    const int along;
};

struct HorizontalLayout final : LineLayout
{
    HorizontalLayout() : LineLayout(0) {}
};
struct VerticalLayout final : LineLayout
{
    VerticalLayout() : LineLayout(1) {}
};

/// Rows of equal cells, filled from the top left.
class GridLayout final : public LayoutGroup
{
public:
    Vec2 cellSize{100, 100}, spacing;
    int columns = 0; // 0: as many as fit

    void arrange(int axis) override;
    void wish(int axis, Wish& wish) const override;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

private:
    int columnsIn(float width, int count) const;
};

/// What an element wishes for in place of what its text or picture would; below 0 leaves it to them.
class LayoutElement final : public UiComponent
{
public:
    LayoutElement() : UiComponent(Role::Layout) {}
    float minWidth = -1, minHeight = -1;
    float preferredWidth = -1, preferredHeight = -1;
    float flexibleWidth = -1, flexibleHeight = -1;
    bool ignoresLayout = false;

    void override(int axis, Wish& wish) const;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d);
};

/// Gives its own element the size that its text or layout wishes for.
class ContentSizeFitter final : public UiComponent
{
public:
    ContentSizeFitter() : UiComponent(Role::Layout) {}
    bool fitsWidth = false, fitsHeight = false;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d);
};

/// What all components of an element wish for together.
Wish wishOf(const Object& object, int axis);

/// Settles all layouts of the object and below, from its present size.
void settleLayout(Object& object);

} // namespace engine
