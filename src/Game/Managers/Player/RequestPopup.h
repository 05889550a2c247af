#pragma once

#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/runtime.h"

namespace nightlatch {

/// For rules that hold whether or not the player is told: without such a window in the content, nothing shows and the
/// game goes on.
///
///     RequestPopup(*this, XPopupNames::BannedPopup, [](XPopupCreator popup) { popup.AddToQueue(); });
template <class Use>
void RequestPopup(const Owner& owner, const XPopupName& name, Use use)
{
    if (the<XPopupInternalDatabase>().Entries.contains(name.Name()))
        use(XPopup::Create(owner, name));
}

} // namespace nightlatch
