#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
}

namespace nightlatch {

/// Draws attention to a button: its images fade out and in until it is switched off or hidden.
class HighlightButton final : public Component
{
public:
    void Highlight(bool isOn);
    void StopHighlight();
    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override { Highlight(_isHighlighted); }
    void onDisabled() override { StopHighlight(); }

private:
    bool _isHighlighted = false;
    bool overrideHighlight = false; // the XButton beside it looks highlighted too
    std::vector<Ref<Image>> images; // none: the one beside it
    std::vector<Tween> _pulse;
};

} // namespace nightlatch
