#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game.Common/Interfaces/IClickable3DProcessor.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class ICameraHelper;
class IInput;
class IMobileInput;
class IPointerMonitor;

/// Looks in each frame what the pointer is on, and makes presses and clicks of what the player does. A click is a press
/// and a release of the same thing, with the pointer on it all the time; the action that is released decides which
/// click it is.
class Clickable3DProcessor final : public Owner, public IClickable3DProcessor, public ILifetime
{
public:
    Clickable3D* Hovered() const override { return _hovered.get(); }
    Clickable3D* Pressed() const override { return _pressed.get(); }

    Task<> Initialize() override;
    void Dispose() override;
    void describe(Description& d);

private:
    void UpdateHover();
    Clickable3D* FindHovered() const;
    Task<> HandleAction(int action, bool isDown);

    Inject<IInput> input;
    Inject<IPointerMonitor> _pointerMonitor;
    Inject<ICameraHelper> cameraHelper;
    InjectOptional<IClickable3DProcessorConfig> config;

    Ref<Clickable3D> _hovered, _pressed;
    Subscriptions _microUpdate{*this};
};

/// Fingers that are on a clickable thing do not move the camera meanwhile.
class Clickable3DProcessorMobileInputSupport final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _test.clear(); }
    void describe(Description& d);

private:
    Inject<IMobileInput> mobileInput;
    Inject<IClickable3DProcessor> processor;
    Subscriptions _test{*this};
};

} // namespace nightlatch
