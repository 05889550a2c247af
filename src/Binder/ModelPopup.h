#pragma once

#include "Binder/View.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

/// A popup that shows the model, in the first view for such models that its template has:
///
///     CreatePopup(*this, XPopupNames::Trunk, car).AddToQueue();
template <class T>
XPopupCreator CreatePopup(const Owner& owner, const XPopupName& popupName, const ModelPtr<T>& model)
{
    return XPopup::Create(owner, popupName).OnCreated([model](XPopup& popup) {
        if (auto* const view = popup.object().findBelow<View<T>>())
            view->Bind(model);
    });
}

} // namespace nightlatch
