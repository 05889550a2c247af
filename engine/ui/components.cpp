/*
 * Adds the interface's component types to the registry through which content names them; a new
 * component needs its header included here and a place in one of these lists to be registered by
 * this call.
 */
#include "engine/ui/components.h"

#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"
#include "engine/ui/film_player.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "engine/ui/local_text.h"
#include "engine/ui/progressor.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/taps.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_controls.h"
#include "engine/ui/tween_animation.h"

namespace engine {

void registerInterfaceTypes(Types& types)
{
    types.add<RectTransform, Canvas, CanvasGroup, Mask>();
    types.add<Image, RawImage, Text, LocalText>();
    types.add<HorizontalLayout, VerticalLayout, GridLayout, LayoutElement, ContentSizeFitter>();
    types.add<Slider, ScrollView, PointerTrigger, TapOnPurpose>();
    types.add<TweenAnimation, Progressor, FilmPlayer>();
    types.add<TouchButton, TouchStick, TouchLook>();
}

} // namespace engine
