#pragma once

#include "Binder/View.h"
#include "XGUI/XElementPool.h"

namespace nightlatch {

/// Shows models in rows or cards, one view each. A view that showed the model before is taken first, and then keeps
/// what it has drawn:
///
///     pool.Hide();
///     for (const auto& item : bag->items)
///         pool.Rent(*this, item);
template <class TV, class TM>
class ViewPool : public XElementPool<TV>
{
public:
    /// The view comes after all that are shown, at once or when it is made.
    void Rent(const Owner& owner, const ModelPtr<TM>& model, std::function<void(TV&)> onRent = {})
    {
        if (TV* const view = Reuse(model)) {
            if (onRent)
                onRent(*view);
            return;
        }
        XElementPool<TV>::Rent(owner, [model, onRent = std::move(onRent)](TV& view) {
            view.Bind(model);
            if (onRent)
                onRent(view);
        });
    }

    void Return(TV& view) override
    {
        view.Bind(nullptr);
        XElementPool<TV>::Return(view);
    }

private:
    /// The first idle view that shows nothing, or this model.
    TV* Reuse(const ModelPtr<TM>& model)
    {
        for (Object* const element : this->Elements()) {
            TV* const view = element->isActive() ? nullptr : element->template find<TV>();
            if (!view)
                continue;
            const ModelPtr<TM> shown = view->Model();
            if (shown && shown != model)
                continue;
            this->Activate(*element);
            if (shown)
                RefreshBinders(*view);
            else
                view->Bind(model);
            return view;
        }
        return nullptr;
    }
};

} // namespace nightlatch
