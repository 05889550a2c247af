/*
 * Makes a new blurred picture after the world is drawn, as long as the request counter isn't 0,
 * and publishes it through a property.
 */
#include "Blur/BlurBridge.h"

#include "Configurations/BlurSettings.h"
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
    // -1 is left alone and so goes on without end, while 2 becomes 1, then 0.
    if (_BlurRenderCount > 0)
        --_BlurRenderCount;
    const auto& settings = AbstractGameConfiguration::GetInstance<BlurSettings>();
    const Renderer::Blur blur{clamp(settings.blurPasses, 1, 8), clamp(settings.downsample, 1, 16), settings.radius,
                              settings.radiusPassStep, settings.previewMode};
    _BlurRenderTexture.set({the<Scenery>().renderer.blur(blur), {}});
}

} // namespace nightlatch
