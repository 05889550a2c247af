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
    void RenderOnce() { _BlurRenderCount = std::max(_BlurRenderCount, 0) + 1; }
    /// In each frame, until StopRendering().
    void StartRendering() { _BlurRenderCount = -1; }
    /// What was asked for once is still made.
    void StopRendering() { _BlurRenderCount = _BlurRenderCount > 0 ? 1 : 0; }

    /// How many times it is still to be made; -1 without end.
    int BlurRenderCount() const { return _BlurRenderCount; }
    /// Without a name until the first one is made.
    const ReadOnlyProperty<Texture>& BlurRenderTexture() const { return _BlurRenderTexture; }

private:
    void Execute();

    int _BlurRenderCount = 1; // the first is made while the scene starts: it takes longer
    Property<Texture> _BlurRenderTexture;
};

} // namespace nightlatch
