/*
 * Shows the blurred texture of the shared BlurBridge while enabled, and asks the bridge for
 * pictures as autoRenderMode says. The three calls are also described as operations and only pass
 * the request on.
 */
#include "Blur/BackgroundBlurImage.h"

#include "Blur/BlurBridge.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void BackgroundBlurImage::describe(Description& d)
{
    RawImage::describe(d);
    d.authored(NAMED(autoRenderMode));
    d.operation<&BackgroundBlurImage::CallRenderOnce>();
    d.operation<&BackgroundBlurImage::CallStartRendering>();
    d.operation<&BackgroundBlurImage::CallStopRendering>();
}

void BackgroundBlurImage::CallRenderOnce()
{
    the<BlurBridge>().RenderOnce();
}
void BackgroundBlurImage::CallStartRendering()
{
    the<BlurBridge>().StartRendering();
}
void BackgroundBlurImage::CallStopRendering()
{
    the<BlurBridge>().StopRendering();
}

void BackgroundBlurImage::onEnabled()
{
    the<BlurBridge>().BlurRenderTexture().observe(_textureDisposable,
                                                  [this](const Texture& blurred) { texture = blurred; });
    if (autoRenderMode == AutoRenderMode::RenderOnce)
        CallRenderOnce();
    else if (autoRenderMode == AutoRenderMode::ConstantRender)
        CallStartRendering();
}

// Only ConstantRender has a request without end to take back; a single one runs out by itself in
// the bridge's counter.
void BackgroundBlurImage::onDisabled()
{
    _textureDisposable.clear();
    if (autoRenderMode == AutoRenderMode::ConstantRender)
        CallStopRendering();
}

} // namespace nightlatch
