#pragma once

#include "XGUI/Windows/XPopup.h"
#include "engine/core/log.h"

namespace nightlatch {

/// For rules that hold whether or not the player is told: a window that content lacks is logged, and the game goes on.
///
///     RequestPopup(*this, XPopupNames::BannedPopup, [](XPopupCreator popup) { popup.AddToQueue(); });
template <class Use>
void RequestPopup(const Owner& owner, const XPopupName& name, Use use)
{
    try {
        use(XPopup::Create(owner, name));
    } catch (const std::out_of_range& error) {
        logWarning(error.what());
    }
}

} // namespace nightlatch
