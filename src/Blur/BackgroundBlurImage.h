#pragma once

#include "Utils/Engine.h"
#include "engine/ui/image.h"

namespace nightlatch {

enum class AutoRenderMode { None, RenderOnce, ConstantRender };

/// Shows the world behind a window, blurred: as it is when the window opens, or with ConstantRender as it goes on.
class BackgroundBlurImage final : public RawImage
{
public:
    AutoRenderMode autoRenderMode = AutoRenderMode::RenderOnce;

    // For whoever fades it in, and for content.
    void CallRenderOnce();
    void CallStartRendering();
    void CallStopRendering();

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    Subscriptions _textureDisposable{*this};
};

} // namespace nightlatch
