#include "Blur/BlurBridge.h"

#include "engine/render/scenery.h"

namespace nightlatch {

BlurBridge::BlurBridge()
{
    the<Scenery>().renderer.pictureDrawn.connect(*this, [this] { Execute(); });
}

void BlurBridge::Execute()
{
    if (BlurRenderCount == 0)
        return;
    if (BlurRenderCount > 0)
        --BlurRenderCount;
    _BlurRenderTexture.set({the<Scenery>().renderer.blur({}), {}});
}

} // namespace nightlatch
