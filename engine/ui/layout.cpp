/*
 * Measures and places interface elements in two opposite passes through the tree. Wishes come from
 * below: wishOf() asks an object's components, and a LineLayout among them asks its children
 * through wishOf() again. Sizes go down from above: settle() fits an object to its wish, lets its
 * layout groups set the spans of the children, and only then visits those children. settleLayout()
 * does this for the whole tree along axis 0, the width, before axis 1, the height. Wishes are not
 * kept between calls but worked out anew, so the RectTransforms carry the result.
 */
#include "engine/ui/layout.h"

namespace engine {

namespace {

float alongAxis(Vec2 v, int axis)
{
    return axis == 0 ? v.x : v.y;
}

/// How far from the left or top a line of this length begins.
float offsetOf(const Alignment& align, int axis, float room)
{
    // Spans are counted from the top while align.at.y grows upwards, hence the 1 - y: with 40
    // units of room, at.y = 1 gives 0 and at.y = 0 gives 40. Negative room gives a negative
    // offset, so what is too long sticks out on the side away from the alignment.
    return room * (axis == 0 ? align.at.x : 1 - align.at.y);
}

float paddingBefore(const Padding& p, int axis)
{
    return axis == 0 ? p.left : p.top;
}
float paddingOf(const Padding& p, int axis)
{
    return axis == 0 ? p.left + p.right : p.top + p.bottom;
}

} // namespace

void Padding::describe(Description& d)
{
    d.authored(NAMED(left, right, top, bottom));
}

// -------------------------------------------------------------------------------------------------------------- wishes

Wish wishOf(const Object& object, int axis)
{
    Wish wish;
    const LayoutElement* element = nullptr;
    for (const auto& component : object.components()) {
        // The pointer comes back as void*, so the type in the cast below must be the very one
        // whose id was asked for. Disabled components have no say in the wish.
        const void* const seen = component->isEnabled() ? Object::as(*component, idOf<UiComponent>()) : nullptr;
        if (!seen)
            continue;
        static_cast<const UiComponent*>(seen)->wish(axis, wish);
        if (const void* found = Object::as(*component, idOf<LayoutElement>()))
            element = static_cast<const LayoutElement*>(found);
    }
    // Comes after the loop so that its values replace the wishes of all other components, wherever
    // it stands among them. Of several enabled ones the last counts.
    if (element)
        element->override(axis, wish);
    // LineLayout::arrange() blends from least to preferred and relies on preferred not being the
    // smaller one. A minimum of 80 with a preferred 50 becomes 80 and 80.
    wish.preferred = std::max(wish.preferred, wish.least);
    return wish;
}

// Each value replaces its counterpart by itself; 0 counts as a value, and only a negative one
// leaves the wish as the other components made it.
void LayoutElement::override(int axis, Wish& wish) const
{
    const auto take = [](float mine, float& into) {
        if (mine >= 0)
            into = mine;
    };
    take(axis == 0 ? minWidth : minHeight, wish.least);
    take(axis == 0 ? preferredWidth : preferredHeight, wish.preferred);
    take(axis == 0 ? flexibleWidth : flexibleHeight, wish.flexible);
}

void LayoutElement::describe(Description& d)
{
    Component::describe(d);
    d.authored(
        NAMED(minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight, ignoresLayout));
}

void LayoutElement::sumUp(Checksum& sum) const
{
    sum.add(Vec2{minWidth, minHeight});
    sum.add(Vec2{preferredWidth, preferredHeight});
    sum.add(Vec2{flexibleWidth, flexibleHeight});
    sum.add(std::uint64_t(ignoresLayout));
}

void ContentSizeFitter::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(fitsWidth, fitsHeight));
}

void ContentSizeFitter::sumUp(Checksum& sum) const
{
    // Each flag has a bit of its own, so no two combinations give the same number.
    sum.add(std::uint64_t(fitsWidth) << 1 | std::uint64_t(fitsHeight));
}

// -------------------------------------------------------------------------------------------------------------- groups

void LayoutGroup::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(padding, align));
}

void LayoutGroup::sumUp(Checksum& sum) const
{
    sum.add(Vec2{padding.left, padding.right});
    sum.add(Vec2{padding.top, padding.bottom});
    sum.add(align.at);
}

// The order of the children is kept, since it decides their places. A disabled LayoutElement
// cannot take its object out of the layout, and a child without a RectTransform is passed over.
std::vector<RectTransform*> LayoutGroup::elements() const
{
    std::vector<RectTransform*> found;
    for (const auto& child : object().children()) {
        if (!child->isActive())
            continue;
        const LayoutElement* const element = child->find<LayoutElement>();
        if (element && element->isEnabled() && element->ignoresLayout)
            continue;
        if (RectTransform* rect = child->find<RectTransform>())
            found.push_back(rect);
    }
    return found;
}

void LineLayout::describe(Description& d)
{
    LayoutGroup::describe(d);
    d.authored(NAMED(spacing, controlsWidth, controlsHeight, expandsWidth, expandsHeight));
}

void LineLayout::sumUp(Checksum& sum) const
{
    LayoutGroup::sumUp(sum);
    sum.add(spacing);
    sum.add(std::uint64_t(controlsWidth) << 3 | std::uint64_t(controlsHeight) << 2 | std::uint64_t(expandsWidth) << 1 |
            std::uint64_t(expandsHeight));
}

// For a length that the layout does not control, least and preferred are both the child's present
// size, so it is never squeezed. Expanding raises the flexible part to at least 1 but keeps a
// larger one, so children can still share unevenly.
Wish LineLayout::wishOfChild(const RectTransform& child, int axis) const
{
    Wish wish;
    if (axis == 0 ? controlsWidth : controlsHeight)
        wish = wishOf(child.object(), axis);
    else
        wish.least = wish.preferred = alongAxis(child.size(), axis);
    if (axis == 0 ? expandsWidth : expandsHeight)
        wish.flexible = std::max(wish.flexible, 1.f);
    return wish;
}

void LineLayout::wish(int axis, Wish& wish) const
{
    Wish all;
    int count = 0;
    for (const RectTransform* child : elements()) {
        const Wish one = wishOfChild(*child, axis);
        // Along the line lengths add up, with a gap before each child but the first; across it the
        // largest child decides. Three children of 50 with spacing 10 come to 170 along and 50
        // across.
        if (axis == along) {
            const float gap = count++ > 0 ? spacing : 0;
            all.least += one.least + gap;
            all.preferred += one.preferred + gap;
            all.flexible += one.flexible;
        } else {
            all.least = std::max(all.least, one.least);
            all.preferred = std::max(all.preferred, one.preferred);
            all.flexible = std::max(all.flexible, one.flexible);
        }
    }
    // Only ever raises what other components of the same object have already wished for.
    wish.least = std::max(wish.least, all.least + paddingOf(padding, axis));
    wish.preferred = std::max(wish.preferred, all.preferred + paddingOf(padding, axis));
    wish.flexible = std::max(wish.flexible, all.flexible);
}

void LineLayout::arrange(int axis)
{
    const std::vector<RectTransform*> children = elements();
    if (children.empty())
        return;
    const float room = alongAxis(rect().size(), axis) - paddingOf(padding, axis);
    const float begin = paddingBefore(padding, axis);
    const bool controls = axis == 0 ? controlsWidth : controlsHeight;

    if (axis != along) {
        for (RectTransform* child : children) {
            const Wish wish = wishOfChild(*child, axis);
            // Across the line each child has the whole room to itself: a flexible one fills it,
            // another takes what it prefers as far as that fits. Neither goes below its least,
            // even if it then sticks out.
            const float length = !controls           ? wish.preferred
                                 : wish.flexible > 0 ? std::max(wish.least, room)
                                                     : clamp(wish.preferred, wish.least, std::max(wish.least, room));
            child->setSpan(axis, begin + offsetOf(align, axis, room - length), length);
        }
        return;
    }

    std::vector<Wish> wishes;
    Wish all;
    for (const RectTransform* child : children) {
        wishes.push_back(wishOfChild(*child, axis));
        all.least += wishes.back().least;
        all.preferred += wishes.back().preferred;
        all.flexible += wishes.back().flexible;
    }
    // For a least of 50 each and preferred lengths of 100 and 200, 200 free units give a share of
    // (200 - 100) / (300 - 100) = 0.5, so the cells are 75 and 125. With 400 free the share is 1
    // and the remaining 100 are split by flexible. Equal sums of least and preferred skip the
    // division and count as 1.
    const float free = room - spacing * float(children.size() - 1);
    // Below what they would like, all give way alike; what is left over goes to those that want it.
    const float share =
        all.preferred > all.least ? clamp((free - all.least) / (all.preferred - all.least), 0.f, 1.f) : 1;
    const float rest = std::max(0.f, free - all.preferred);
    // Flexible children use up the room that is left over, so alignment only matters where there
    // are none.
    float at = begin + (all.flexible > 0 ? 0 : offsetOf(align, axis, free - lerp(all.least, all.preferred, share)));
    for (std::size_t i = 0; i < children.size(); ++i) {
        const float cell = lerp(wishes[i].least, wishes[i].preferred, share) +
                           (all.flexible > 0 ? rest * wishes[i].flexible / all.flexible : 0);
        if (controls)
            children[i]->setSpan(axis, at, cell);
        else {
            // The child keeps its own length and is aligned within its cell, which may have grown
            // through the flexible part.
            const float length = wishes[i].preferred;
            children[i]->setSpan(axis, at + offsetOf(align, axis, cell - length), length);
        }
        at += cell + spacing;
    }
}

void GridLayout::describe(Description& d)
{
    LayoutGroup::describe(d);
    d.authored(NAMED(cellSize, spacing, columns));
}

void GridLayout::sumUp(Checksum& sum) const
{
    LayoutGroup::sumUp(sum);
    sum.add(cellSize);
    sum.add(spacing);
    sum.add(std::uint64_t(columns));
}

int GridLayout::columnsIn(float width, int count) const
{
    if (columns > 0)
        return columns;
    // Keeps the division below from meeting zero or a negative step.
    const float step = std::max(1.f, cellSize.x + spacing.x);
    // The last column needs no gap after it, so one spacing is added to the width: 320 units with
    // cells of 100 and gaps of 10 give 330 / 110 = 3. The 0.01 keeps rounding from losing a column
    // that fits exactly. The result is at least 1, since callers divide by it.
    return clamp(int((width - paddingOf(padding, 0) + spacing.x + 0.01f) / step), 1, std::max(1, count));
}

void GridLayout::wish(int axis, Wish& wish) const
{
    const int count = int(elements().size());
    const auto lengthOf = [&](int cells) {
        return paddingOf(padding, axis) + float(cells) * alongAxis(cellSize, axis) +
               float(std::max(0, cells - 1)) * alongAxis(spacing, axis);
    };
    // With free columns the wished width is that of a single row and must not depend on the
    // present width. The height does depend on it, so the width has to be settled first.
    const int inRow = axis == 0 && columns <= 0 ? count : columnsIn(rect().size().x, count);
    // Rows are rounded up: 5 children in rows of 3 give (5 + 2) / 3 = 2.
    const float length = lengthOf(axis == 0 ? std::min(inRow, count) : (count + inRow - 1) / inRow);
    wish.preferred = std::max(wish.preferred, length);
    // A grid with free columns can wrap down to one column, so one cell is its least width; in the
    // other cases nothing can give way.
    wish.least = std::max(wish.least, axis == 0 && columns <= 0 ? lengthOf(std::min(1, count)) : length);
}

void GridLayout::arrange(int axis)
{
    const std::vector<RectTransform*> children = elements();
    const int count = int(children.size()), inRow = columnsIn(rect().size().x, count);
    const int cells = axis == 0 ? std::min(inRow, count) : (count + inRow - 1) / inRow;
    const float cell = alongAxis(cellSize, axis), gap = alongAxis(spacing, axis);
    // The cells are aligned as one block, so a last row that is not full still begins at the
    // block's left.
    const float used = float(cells) * cell + float(cells - 1) * gap;
    const float begin = paddingBefore(padding, axis) +
                        offsetOf(align, axis, alongAxis(rect().size(), axis) - paddingOf(padding, axis) - used);
    for (int i = 0; i < count; ++i)
        children[std::size_t(i)]->setSpan(axis, begin + float(axis == 0 ? i % inRow : i / inRow) * (cell + gap), cell);
}

// ------------------------------------------------------------------------------------------------------------ settling

namespace {

void settle(Object& object, int axis)
{
    if (!object.isActive())
        return;
    for (const auto& component : object.components()) {
        if (!component->isEnabled())
            continue;
        if (void* found = Object::as(*component, idOf<ContentSizeFitter>())) {
            const auto& fitter = *static_cast<ContentSizeFitter*>(found);
            if (axis == 0 ? fitter.fitsWidth : fitter.fitsHeight) {
                // Measured before this object's groups arrange, as they read the size that is set
                // here.
                const float length = wishOf(object, axis).preferred;
                axis == 0 ? fitter.rect().setWidth(length) : fitter.rect().setHeight(length);
            }
        }
    }
    for (const auto& component : object.components())
        if (component->isEnabled())
            if (void* found = Object::as(*component, idOf<LayoutGroup>()))
                static_cast<LayoutGroup*>(found)->arrange(axis);
    // The children go last, because arrange() has just given them the size from which they lay out
    // their own contents.
    for (const auto& child : object.children())
        settle(*child, axis);
}

} // namespace

void settleLayout(Object& object)
{
    // Heights follow from widths: a text that has found its width knows how many lines it takes.
    settle(object, 0);
    settle(object, 1);
}

} // namespace engine
