#pragma once

#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// How the world behind a window is blurred.
class BlurSettings : public AbstractGameConfiguration
{
public:
    int blurPasses = 5; // 1 to 8
    int downsample = 8; // 1 to 16: how many pixels of the world make one of the blurred picture, a side
    float radius = 1.5f,
          radiusPassStep = 1; // in blurred pixels: of the first pass, and by how much each next one is wider
    bool previewMode = false; // shows the blurred picture in place of the world

    void describe(Description& d) { d.authored(NAMED(blurPasses, downsample, radius, radiusPassStep, previewMode)); }
};

} // namespace nightlatch
