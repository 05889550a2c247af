#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"

namespace engine {
class RectTransform;
}

namespace nightlatch {

/// The part of the interface that is there for minigames. Each brings its own buttons, and they go with it.
class HUDMinigameCanvas final : public ArchitectureBehaviour
{
public:
    /// Takes over all that is directly below `subHUD`, which may be inactive.
    void SetSubHUD(Object& subHUD);
    void ClearSubHUD();

    void describe(Description& d);

private:
    Ref<RectTransform> subHUDContainer;
};

} // namespace nightlatch
