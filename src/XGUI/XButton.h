#pragma once

#include "XGUI/Core/XPressable.h"

namespace nightlatch {

/// A push button: button.onClick.engineEvent.connect(*this, [this] { Buy(); }).
class XButton final : public XPressable
{
public:
    /// A press also counts as one of the back button.
    bool executeBackButtonOnPress = false;

    void describe(Description& d);

protected:
    void OnPress() override;
};

} // namespace nightlatch
