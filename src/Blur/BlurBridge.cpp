#include "Blur/BlurBridge.h"

#include "engine/render/scenery.h"

namespace nightlatch {

BlurBridge::BlurBridge()
{
    the<Scenery>().renderer.pictureDrawn.connect(*this, [this] { Execute(); });
}

void BlurBridge::Execute()
{
    if (_BlurRenderCount == 0)
        return;
    if (_BlurRenderCount > 0)
        --_BlurRenderCount;
    _BlurRenderTexture.set({the<Scenery>().renderer.blur({}), {}});
}

} // namespace nightlatch
