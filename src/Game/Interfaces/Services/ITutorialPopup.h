#pragma once

#include "Configurations/TutorialConfiguration.h"

namespace nightlatch {

/// The window that shows an explanation slide by slide: a component of the popup "Tutorial Popup".
class ITutorialPopup
{
public:
    virtual ~ITutorialPopup() = default;
    /// Only once.
    virtual void SetTutorial(const TutorialConfiguration::Tutorial& tutorial) = 0;
};

} // namespace nightlatch
