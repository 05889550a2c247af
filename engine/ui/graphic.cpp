/*
 * Finds or adds the rectangle that an element needs when it is first asked for, and gives graphics
 * a tint that can fade.
 */
#include "engine/ui/graphic.h"

namespace engine {

RectTransform& UiComponent::rect() const
{
    if (!known)
        known = find<RectTransform>();
    if (!known)
        known = &object().add<RectTransform>();
    return *known;
}

void Graphic::fadeTint(Color to, float seconds)
{
    // While a fade runs, an equal tint may be just passing through, so the fade still has to be
    // replaced.
    if (!fade.isRunning() && tint == to)
        return;
    fade.kill();
    fade = tween(*this,
                 change(
                     *this, [this] { return tint; }, [this](Color now) { tint = now; }, to),
                 seconds, {.pace = Pace::Real});
}

void Graphic::sumUp(Checksum& sum) const
{
    sum.addLook(color);
    sum.addLook(tint);
    sum.addLook(std::uint64_t(ignoresMask));
}

void Graphic::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(color, catchesPointer, ignoresMask));
}

} // namespace engine
