#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/values.h"
#include "engine/tween/tween.h"
#include "engine/ui/sprite.h"

namespace engine {
class Image;
class TouchButton;
} // namespace engine

namespace nightlatch {

/// How a button on the screen shows that its state is on, and that it wants to be pressed. The same state can light
/// other pictures too, such as the sign beside the key for it.
class HUDButtonBase final : public ArchitectureBehaviour
{
public:
    struct StyleState
    {
        Ref<Image> image;
        Color colorOn{1, 1, 1, 1}, colorOff{1, 1, 1, 1};
        Sprite spriteOn, spriteOff; // used when both are there
        void describe(Description& d);
    };

    bool IsOn() const { return _isOn; }
    void SetIsOn(bool isOn);
    /// With what tells its key.
    void SetShown(bool isShown);
    TouchButton& Button() const;

    /// Pulses until it is stopped.
    void Highlight(bool isHighlighted);
    void StopHighlight() { Highlight(false); }
    bool IsHighlighted() const { return _isHighlighted; }

    void describe(Description& d);

private:
    void Restyle() const;

    std::vector<StyleState> styleState;
    Ref<Object> keyHint;
    std::vector<Tween> _pulse;
    bool _isOn = false, _isHighlighted = false;
};

} // namespace nightlatch
