#pragma once

namespace nightlatch {

/// The player's hands, as he sees them.
class IFirstPersonHandsController
{
public:
    virtual ~IFirstPersonHandsController() = default;

    // The empty hands, which make room for something large.
    virtual void Hide() = 0;
    virtual void Show() = 0;

    // With all that is in them. These also move while the world's time stands still.
    virtual void HideCompletely() = 0;
    virtual void ShowCompletely() = 0;
};

} // namespace nightlatch
