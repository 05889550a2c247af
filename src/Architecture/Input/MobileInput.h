#pragma once

#include "Architecture/Input/IMobileInput.h"
#include "Architecture/States/ILifetime.h"

#include <map>

namespace nightlatch {

class MobileInput final : public Owner, public IMobileInput, public ILifetime
{
public:
    float pcZoomSpeed = 60;      // pixels for one notch of the wheel
    float pcRotationSpeed = 100; // degrees a second
    Key rotateLeftKey = Key::LeftArrow, rotateRightKey = Key::RightArrow;

    Task<> Initialize() override;
    void Dispose() override;

    const std::vector<engine::Touch>& Touch() const override;
    bool IsOverUI() const override { return _isOverUI; }
    void RegisterOverUI(const Owner& owner, std::function<bool()> test) override;
    Vec2 GetPosition() const override;
    bool IsDown() const override;
    bool GetDown() const override;
    bool GetUp() const override;
    Vec2 FixedTouchDelta(const engine::Touch& touch) const override;
    float ViewX() const override { return View().x; }
    float ViewY() const override { return View().y; }

    void describe(Description& d);

private:
    void UpdateInput();
    void UpdateFingers();
    void UpdateMouse();
    void UpdateTwoFingers(const engine::Touch& first, const engine::Touch& second);
    bool IsInterfaceTouched() const;
    Vec2 View() const;

    struct OverUITest
    {
        Life owner;
        std::function<bool()> test;
    };
    std::vector<OverUITest> _getOverUIHandlers;
    bool _isOverUI = false;

    std::map<int, Vec2> _previousTouchPositions; // at the end of the last frame
    float previousAngle = 0, previousZoom = 0;   // of the two fingers, where the next change starts
    bool previousOverUI = false;                 // when they began
    Subscriptions _inputUpdate{*this};
};

} // namespace nightlatch
