/*
 * Hangs a nametag with the given words on its object, raises the point it is attached to, and
 * destroys the object when the time is up.
 */
#include "Game/UI/HUD/FloatingText.h"

#include "XGUI/Names/XNametagNames.h"
#include "XGUI/Nametags/XNametag.h"
#include "XGUI/Nametags/XNametagManager.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/tween/tween.h"
#include "engine/ui/text.h"

namespace nightlatch {

void FloatingText::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(height, duration));
    d.operation<&FloatingText::Show>();
}

// The text is taken by value because Show() detaches the task, which can outlive the caller's
// string.
Task<> FloatingText::Rise(std::string text)
{
    const Ref<XNametag> nametag = co_await the<XNametagManager>().Get(object(), XNametagNames::FloatingText);
    if (nametag)
        nametag->object().findBelow<Text>()->text = text;
    // The object must have an XAttacher3D, as it is used unchecked.
    auto& place = *object().find<XAttacher3D>();
    const auto lift = [&place] { return place.offset3D.y; };
    tween(*this,
          change(
              place, lift, [&place](float y) { place.offset3D.y = y; }, height),
          duration, {.ease = Ease::OutQuad});
    // As long as the tween takes, so the object goes when the rise ends.
    co_await seconds(duration);
    object().destroy(); // the nametag goes with it
}

} // namespace nightlatch
