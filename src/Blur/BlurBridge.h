#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"
#include "engine/ui/painter.h"

namespace nightlatch {

/// The blurred picture of the world that windows have behind them: the<BlurBridge>(). It is made anew only when
/// somebody asks, as that takes several steps over the whole screen.
class BlurBridge : public Owner
{
public:
    BlurBridge();

    /// Once more, with the next picture of the world. Requests add up; one that comes during constant rendering ends it
    /// after that picture.
    void RenderOnce() { BlurRenderCount = std::max(BlurRenderCount, 0) + 1; }
    /// In each frame, until StopRendering().
    void StartRendering() { BlurRenderCount = -1; }
    /// What was asked for once is still made.
    void StopRendering() { BlurRenderCount = BlurRenderCount > 0 ? 1 : 0; }

    /// Without a name until the first one is made.
    const ReadOnlyProperty<Texture>& BlurRenderTexture() const { return _BlurRenderTexture; }

private:
    void Execute();

    int BlurRenderCount = 1; // -1: endless
    Property<Texture> _BlurRenderTexture;
};

} // namespace nightlatch
