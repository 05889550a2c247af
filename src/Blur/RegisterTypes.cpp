/*
 * Adds the image with the blurred background to the type registry.
 */
#include "Blur/RegisterTypes.h"

#include "Blur/BackgroundBlurImage.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterBlurTypes(engine::Types& types)
{
    types.add<BackgroundBlurImage>();
}

} // namespace nightlatch
