/*
 * Each frame makes its CanvasGroup opaque and pointer-blocking while the input doesn't want the
 * pointer, and otherwise transparent and open to it.
 */
#include "Game/UI/HUD/OnlyWithPointer.h"

#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

void OnlyWithPointer::onUpdate()
{
    CanvasGroup& group = *find<CanvasGroup>();
    group.blocksPointer = !the<Input>().isPointerWanted();
    group.alpha = group.blocksPointer ? 1.f : 0.f;
}

} // namespace nightlatch
