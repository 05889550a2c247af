#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// A behaviour in a scene that takes part in its state: it is injected before it is first enabled, hears signals, and
/// is enabled when the state's services run.
class ArchitectureBehaviour : public Component
{
protected:
    /// Comes with the end of the start, and from then on each time it is enabled: fill here what may have changed.
    virtual void OnEnableStarted() {}

    // Overrides that want OnEnableStarted() call these, onStarted() last.
    void onStarted() override
    {
        _afterStart = true;
        OnEnableStarted();
    }
    void onEnabled() override
    {
        if (_afterStart)
            OnEnableStarted();
    }

private:
    bool _afterStart = false;
};

} // namespace nightlatch
