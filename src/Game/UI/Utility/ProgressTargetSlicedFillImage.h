#pragma once

#include "Utils/Engine.h"
#include "engine/ui/image.h"
#include "engine/ui/progressor.h"

namespace nightlatch {

enum class TargetProgress { Progress, InverseProgress };

/// Shows a Progressor's progress as a bar.
class ProgressTargetSlicedFillImage final : public ProgressTarget
{
public:
    void onProgress(float progress) override;
    void describe(Description& d);

private:
    Ref<engine::Image> Image; // the one beside it if none is named
    nightlatch::TargetProgress TargetProgress = nightlatch::TargetProgress::Progress;
};

} // namespace nightlatch
