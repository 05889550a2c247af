/*
 * Keeps the list of canvases, settles their layout, paints them into draw lists and finds what
 * lies under a pixel. All but the list goes through walk(), which visits active elements from back
 * to front and hands down what groups and canvases impose. settle() stores a checksum for each
 * canvas drawn alone and lays out the roots where its layout part changed. paint() then renews the
 * lists whose sum differs from the one painted last, or all of them if the atlas changed, so
 * changes show only after a settle().
 */
#include "engine/ui/interface.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout.h"
#include "engine/ui/pointers.h"
#include "engine/window/window.h"

#include <span>

namespace engine {

namespace {

/// What holds for everything below a canvas or a group.
struct Above
{
    float alpha = 1;
    bool blocksPointer = true;
    bool isHidden = false;
    bool isArranged = false; // by a layout on the object right above
};

void apply(const CanvasGroup& group, Above& above)
{
    // The reset comes first, so the group's own values still count. Below an alpha of 0.5, a group
    // of 0.8 gives 0.4, or 0.8 if it ignores its parents.
    if (group.ignoresParents)
        above.alpha = 1, above.blocksPointer = true;
    above.alpha *= group.alpha;
    above.blocksPointer = above.blocksPointer && group.blocksPointer;
}

Above aboveOf(const Canvas& canvas)
{
    Above result;
    std::vector<const CanvasGroup*> groups;
    // The way leads upwards, but groups have to be applied from the outermost inwards, because one
    // that ignores its parents discards what lies outside it. So they are gathered first and then
    // taken from the back.
    for (const Object* object = canvas.object().parent(); object; object = object->parent()) {
        if (const Canvas* outer = object->find<Canvas>(); outer && !outer->isEnabled())
            result.isHidden = true;
        if (const CanvasGroup* group = object->find<CanvasGroup>(); group && group->isEnabled())
            groups.push_back(group);
    }
    while (!groups.empty()) {
        apply(*groups.back(), result);
        groups.pop_back();
    }
    return result;
}

/// The parts of one element that take part in drawing.
struct Element
{
    Object& object;
    const RectTransform* rect = nullptr;
    const Graphic* graphic = nullptr;
    const Mask* mask = nullptr;
    std::span<const UiComponent* const> parts = {};
    bool isArranged = false;
};

/// Walks over what a canvas shows, from back to front. Canvases that are drawn alone are left out.
template <class Enter, class Leave>
void walk(Object& object, const Canvas& canvas, Above above, const Enter& enter, const Leave& leave)
{
    if (!object.isActive())
        return;
    Element element{object};
    // The mark holds for the children right below a layout. Taking it out here keeps it from the
    // grandchildren, unless this object has a layout of its own.
    element.isArranged = std::exchange(above.isArranged, false);
    const UiComponent* parts[16];
    std::size_t count = 0;
    for (const auto& component : object.components()) {
        void* const seen = Object::as(*component, idOf<UiComponent>());
        if (!seen)
            continue;
        const UiComponent& part = *static_cast<UiComponent*>(seen);
        // A disabled inner canvas, or one with its own sorting, ends the walk for its whole
        // branch. The canvas that the walk began with is exempt, or one with its own sorting would
        // never be drawn.
        if (part.role == UiComponent::Role::Canvas && &part != &canvas) {
            const Canvas& inner = static_cast<const Canvas&>(part);
            if (!inner.isEnabled() || inner.overridesSorting)
                return;
        }
        if (!part.isEnabled())
            continue;
        switch (part.role) {
        case UiComponent::Role::Rectangle:
            element.rect = static_cast<const RectTransform*>(&part);
            break;
        case UiComponent::Role::Graphic:
            element.graphic = static_cast<const Graphic*>(&part);
            break;
        case UiComponent::Role::Mask:
            element.mask = static_cast<const Mask*>(&part);
            break;
        // `above` is a copy for each call, so a group affects this object and what is below it,
        // but not its siblings.
        case UiComponent::Role::CanvasGroup:
            apply(static_cast<const CanvasGroup&>(part), above);
            break;
        case UiComponent::Role::Layout:
            above.isArranged = true;
            break;
        default:
            break;
        }
        if (count < std::size(parts))
            parts[count++] = &part;
    }
    element.parts = {parts, count};
    // An object without an enabled rectangle is passed over, yet its children are still visited.
    // If enter() returns false, the branch is left out and leave() isn't called for it.
    if (element.rect && !enter(element, above))
        return;
    for (std::size_t i = 0; i < object.children().size(); ++i)
        walk(*object.children()[i], canvas, above, enter, leave);
    if (element.rect)
        leave(element);
}

Checksum sumOf(const Canvas& canvas)
{
    Checksum sum;
    const Above above = aboveOf(canvas);
    if (above.isHidden)
        return sum;
    sum.addLook(above.alpha);
    walk(
        canvas.object(), canvas, above,
        [&](const Element& element, const Above&) {
            element.object.matrix(); // only a place that is known has versions
            sum.add(static_cast<const void*>(&element.object));
            sum.addLook(std::uint64_t(element.object.placeVersion()));
            // For an element that a layout places, the position itself counts as well, not just
            // its version.
            if (const Vec3 place = element.object.localPosition(); element.isArranged)
                sum.add(Vec2{place.x, place.y});
            for (const UiComponent* part : element.parts) {
                sum.add(static_cast<const void*>(part));
                part->sumUp(sum);
            }
            return true;
        },
        [](const Element&) {});
    return sum;
}

void paint(Canvas& canvas, DrawList& list, Screen& screen)
{
    // Cleared before the test, so a hidden canvas ends up with an empty list and not with its last
    // picture.
    list.clear();
    const Above above = aboveOf(canvas);
    if (above.isHidden)
        return;
    Painter painter(list, screen);
    const float unit = canvas.scaleFactor();
    std::vector<int> clips;
    walk(
        canvas.object(), canvas, above,
        [&](const Element& element, const Above& above) {
            // Elements that can't be seen are still walked over, since a group further down that
            // ignores its parents may bring the alpha back.
            const bool isSeen = above.alpha > 0.001f;
            if (isSeen)
                painter.setPlace(element.object.matrix(), unit);
            if (element.graphic && isSeen) {
                painter.setTint({1, 1, 1, above.alpha});
                // Kept and put back, so that ignoring the mask holds for this one graphic and not
                // for those below it.
                const int clip = painter.currentClip();
                if (element.graphic->ignoresMask)
                    painter.setClip(-1);
                element.graphic->paint(painter);
                painter.setClip(clip);
            }
            // The mask is set after the element's own graphic is painted, so it cuts only what
            // comes below. The stack lets masks nest, and leave() restores the clip from before.
            if (element.mask)
                clips.push_back(painter.clip(element.rect->rect(), element.mask->radius()));
            return true;
        },
        [&](const Element& element) {
            if (element.mask) {
                painter.setClip(clips.back());
                clips.pop_back();
            }
        });
}

} // namespace

Interface::Interface()
{
    the<Styles>();
    // Settling twice a frame costs little when nothing has changed: the second run finds the same
    // sums and returns in its first round.
    the<Frame>().on(Phase::Routines, *this, [this] { settle(); });
    the<Frame>().on(Phase::Layout, *this, [this] { settle(); });
    the<Frame>().on(Phase::Draw, *this, [this] {
        if (the<Window>().isOpen() && the<Window>().isWatched)
            draw();
    });
    the<Pointers>();
}

Interface::~Interface() = default;

float Interface::pixelsPerUnit()
{
    const Vec2i pixels = the<Window>().size();
    // Chosen so that at least 960 x 720 units fit: 1920 x 1080 pixels give 1080 / 720 = 1.5, and
    // 1200 x 1200 give 900 / 720 = 1.25. The floor of one pixel keeps the result above zero for a
    // window without a size.
    return std::max(1.f, std::min(float(pixels.y), float(pixels.x) * 720 / 960)) / 720;
}

void Interface::add(Canvas& canvas)
{
    canvas.list = std::make_unique<DrawList>();
    // With equal sums nothing is painted until settle() has stored another one in shownSum.
    canvas.settledSum = canvas.shownSum = canvas.paintedSum = 0;
    canvases.push_back(&canvas);
}

void Interface::remove(Canvas& canvas)
{
    // The list holds plain pointers, so a canvas has to be removed before it is destroyed.
    std::erase(canvases, &canvas);
    canvas.list.reset();
}

std::vector<Canvas*> Interface::drawn() const
{
    std::vector<Canvas*> result;
    for (Canvas* canvas : canvases)
        if (canvas->isDrawnAlone())
            result.push_back(canvas);
    // A stable sort keeps canvases of the same order as they were added, so they don't change
    // places between frames.
    std::stable_sort(result.begin(), result.end(),
                     [](const Canvas* a, const Canvas* b) { return a->sortOrder < b->sortOrder; });
    return result;
}

void Interface::settle()
{
    for (std::size_t i = 0; i < canvases.size(); ++i)
        if (&canvases[i]->root() == canvases[i])
            canvases[i]->fitScreen();
    // A layout may change what another one follows from; a few rounds are always enough, or else it has no rest.
    for (int round = 0; round < 3; ++round) {
        std::vector<const Canvas*> roots;
        for (Canvas* canvas : drawn()) {
            const Checksum sum = sumOf(*canvas);
            // Stored before the test of the layout, so a change that leaves the layout alone still
            // reaches paint().
            canvas->shownSum = sum.ofAll();
            if (sum.ofLayout() == canvas->settledSum)
                continue;
            canvas->settledSum = sum.ofLayout();
            // Several canvases may share a root, which is then settled once a round.
            if (const Canvas* root = &canvas->root(); std::find(roots.begin(), roots.end(), root) == roots.end())
                roots.push_back(root);
        }
        if (roots.empty())
            return;
        for (const Canvas* root : roots)
            settleLayout(root->object());
    }
}

void Interface::paint()
{
    const std::vector<Canvas*> shown = drawn();
    // The first attempt paints what has changed. The second paints every canvas, and happens only
    // if the atlas got a new version during the first.
    for (int attempt = 0; attempt < 2; ++attempt) {
        const std::uint32_t atlas = painted.atlas.version();
        for (Canvas* canvas : shown)
            if (canvas->paintedSum != canvas->shownSum || attempt > 0) {
                engine::paint(*canvas, *canvas->list, painted);
                canvas->paintedSum = canvas->shownSum;
            }
        if (painted.atlas.version() == atlas)
            break; // else what was painted earlier points to places that are no more
    }
}

void Interface::draw()
{
    paint();
    for (Canvas* canvas : drawn())
        if (canvas->planeDistance <= 0)
            painted.draw(*canvas->list, the<Window>().size());
}

void Interface::drawInWorld(float near, float far)
{
    paint();
    // The depth that a perspective projection gives to this distance, from -1 at near to 1 at far.
    // With near 1, far 3 and distance 1.5 it is (4 - 4) / 2 = 0.
    for (Canvas* canvas : drawn())
        if (const float distance = canvas->planeDistance; distance > 0)
            painted.draw(*canvas->list, the<Window>().size(), (far + near - 2 * far * near / distance) / (far - near));
}

Object* Interface::hit(Vec2 pixel) const
{
    const std::vector<Canvas*> shown = drawn();
    // Canvases are asked from front to back and the first with a find wins. Within a canvas the
    // walk goes from back to front, so there the last find counts.
    for (std::size_t i = shown.size(); i-- > 0;) {
        Canvas& canvas = *shown[i];
        const Above above = aboveOf(canvas);
        if (!canvas.catchesPointer || above.isHidden)
            continue;
        Object* found = nullptr;
        int outside = 0; // of so many masks
        walk(
            canvas.object(), canvas, above,
            [&](const Element& element, const Above& above) {
                if (element.graphic && element.graphic->catchesPointer && above.blocksPointer &&
                    (outside == 0 || element.graphic->ignoresMask) && element.rect->contains(pixel))
                    found = &element.object;
                // Counts the masks around the current element that the pixel misses. leave() takes
                // each one back after its children, so the siblings that follow are not affected.
                if (element.mask && !element.rect->contains(pixel))
                    ++outside;
                return true;
            },
            [&](const Element& element) {
                if (element.mask && !element.rect->contains(pixel))
                    --outside;
            });
        if (found)
            return found;
    }
    return nullptr;
}

std::optional<Vec2> Interface::findElement(std::string_view name) const
{
    std::optional<Vec2> found;
    bool isReached = false;
    const std::size_t slash = name.rfind('/');
    const std::string_view last = name.substr(slash == name.npos ? 0 : slash + 1);
    // Compares a path from its end. For "Menu/Play" the object must be called "Play" and its
    // parent "Menu"; what lies above that doesn't matter, so a path may start anywhere in the
    // tree.
    const auto isMeant = [&](const Object& object) {
        if (object.name != last)
            return false;
        const Object* above = object.parent();
        std::string_view rest = slash == name.npos ? std::string_view() : name.substr(0, slash);
        while (!rest.empty()) {
            const std::size_t cut = rest.rfind('/');
            if (!above || above->name != rest.substr(cut == rest.npos ? 0 : cut + 1))
                return false;
            above = above->parent();
            rest = rest.substr(0, cut == rest.npos ? 0 : cut);
        }
        return true;
    };
    for (Canvas* canvas : drawn()) {
        const Above above = aboveOf(*canvas);
        if (above.isHidden)
            continue;
        walk(
            canvas->object(), *canvas, above,
            [&](const Element& element, const Above&) {
                if (!isMeant(element.object))
                    return true;
                const Vec3 center = element.rect->worldCenter();
                const Vec2 pixel{center.x, center.y};
                const Object* const reached = hit(pixel);
                const bool isThisReached = reached && reached->isBelow(element.object);
                // Several elements may have the name. One whose centre a pointer reaches is
                // preferred, the last of them if there are more. Until one is reached, each match
                // replaces the one before, so a covered element still gives a place.
                if (isThisReached || !isReached)
                    found = pixel;
                isReached = isReached || isThisReached;
                return true;
            },
            [](const Element&) {});
    }
    return found;
}

} // namespace engine
