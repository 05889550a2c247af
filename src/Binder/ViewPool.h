#pragma once

#include "Binder/View.h"
#include "XGUI/XElementPool.h"

#include <algorithm>

namespace nightlatch {

/// Shows models in rows or cards, one view each. A view that showed the model before is taken first, and then keeps
/// what it has drawn. All lists of the interface are made with it:
///
///     class ItemPool final : public ViewPool<ItemView, Item> {};
///     ...
///     pool->Follow(Disposables, player->inventoryItems);
template <class TV, class TM>
class ViewPool : public XElementPool<TV>
{
public:
    /// These models and no others, in this order: a list of models, of references to them, or of templates. Those that
    /// are not to be found are left out.
    template <class List>
    void Show(const Owner& owner, const List& models, const std::function<void(TV&)>& onRent = {})
    {
        std::vector<ModelPtr<TM>> shown; // renting may change the list
        for (const auto& each : models)
            if (ModelPtr<TM> model = ModelOf(each))
                shown.push_back(std::move(model));
        this->Hide();
        for (const ModelPtr<TM>& model : shown)
            Rent(owner, model, onRent);
    }
    /// The same, again after each change of the list, until the owner ends or is cleared.
    template <class T>
    void Follow(const Owner& owner, const PropertyList<T>& models, std::function<void(TV&)> onRent = {})
    {
        models.observe(owner, [pool = Ref<ViewPool>(this), who = owner.life(), onRent = std::move(onRent)](auto& now) {
            if (pool && who)
                pool->Show(*who.owner(), now, onRent);
        });
    }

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

    /// Those that show something, in their order on the screen.
    std::vector<Ref<TV>> List() const
    {
        std::vector<Ref<TV>> views;
        for (Object* const element : this->Elements())
            if (TV* const view = element->isActive() ? element->template find<TV>() : nullptr; view && view->Model())
                views.emplace_back(view);
        std::ranges::stable_sort(views, {}, [](const Ref<TV>& view) { return view->object().siblingIndex(); });
        return views;
    }

    void Return(TV& view) override
    {
        view.Bind(nullptr);
        XElementPool<TV>::Return(view);
    }

private:
    template <class T>
    static ModelPtr<TM> ModelOf(const T& each)
    {
        if constexpr (requires { each.Model(); })
            return each.Model().template as<TM>();
        else
            return each;
    }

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
