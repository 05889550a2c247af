#pragma once

#include "Data/Utility/TimeUtility.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// On a window, in its template: while that is shown, the world stands still.
class FreezesWorld final : public engine::Component
{
protected:
    void onEnabled() override { TimeUtility::PushFreeze(); }
    void onDisabled() override { TimeUtility::PopFreeze(); }
};

} // namespace nightlatch
