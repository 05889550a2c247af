#pragma once

#include "Utils/Engine.h"
#include "engine/ui/image.h"

namespace nightlatch {

/// A bar that can slide its picture in from one end in place of cutting it off, so that the tip stays in sight.
class ImageEx final : public Image
{
public:
    bool reverseTrimOnFill = false;
    /// From 0 to 1: how far the bar runs on past its end when it is full. From then on the picture is stretched.
    float extraStretchLevel = 0;

    void paint(Painter& painter) const override;
    void sumUp(Checksum& sum) const override;
    void describe(Description& d);
};

} // namespace nightlatch
