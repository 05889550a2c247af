#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Binder/Binder.h"
#include "Binder/IView.h"
#include "Database/DB.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Shows a model of class T: an item of the bag, a mission, an offer. What is plain to see stands in content, as
/// Binders that read from the model or from the view's own properties; the class does the rest in ModelBound():
///
///     class ItemView final : public View<Item>
///     {
///     protected:
///         void ModelBound(const ModelPtr<Item>& item) override
///         {
///             if (item)
///                 item->count.observe(Disposables, [this](int count) { total.set(count * price); });
///         }
///         Property<int> total; // described with d.runtime(NAMED(total)), so that binders find it
///     };
template <class T>
class View : public ArchitectureBehaviour, public IView
{
public:
    /// None when nothing is bound, or it is not to be found.
    ModelPtr<T> Model() const { return model.Model(); }
    ModelPtr<nightlatch::Model> BoundModel() const override { return Model(); }

    /// None shows nothing. The same model again does nothing, unless it is forced.
    void Bind(const ModelPtr<T>& newModel, bool forceRebind = false)
    {
        if (!forceRebind && (newModel ? newModel->Id() : std::string()) == model.Id())
            return;
        Prepare();
        Disposables.clear();
        model.SetModel(newModel);
        ModelBound(newModel);
        for (const Ref<ILocalViewListener<T>>& listener : _viewListeners)
            if (listener)
                listener->ModelBound(Model());
        OnModelBound.raise(Model());
        RefreshBinders(*this);
    }
    /// With each bind, after the view has taken the model.
    Event<const ModelPtr<T>&> OnModelBound;

    void describe(Description& d)
    {
        Component::describe(d);
        d.authored(NAMED(model, forceBindOnStart, bindAsRuntime));
    }

protected:
    /// Draws what binders can't, or for none the empty state.
    virtual void ModelBound(const ModelPtr<T>&) {}
    /// For all that is observed about the model: they end with the next bind.
    Subscriptions Disposables{*this};

    // Overrides call these.
    void onCreated() override { Prepare(); }
    void onStarted() override
    {
        ModelPtr<T> authored = Model();
        if (authored && forceBindOnStart && bindAsRuntime)
            authored = ModelExtensions::Runtime(*authored);
        Bind(authored, forceBindOnStart);
        ArchitectureBehaviour::onStarted();
    }
    /// What was to come later in this frame finds nobody.
    void onDestroyed() override { Disposables.clear(); }

private:
    /// Finds those who listen. It may be bound before it is first active.
    void Prepare()
    {
        if (std::exchange(_isPrepared, true))
            return;
        BinderSourceContainer::Of(object());
        for (ILocalViewListener<T>* const listener : object().template allBelow<ILocalViewListener<T>>())
            _viewListeners.emplace_back(listener);
    }

    ModelReference<T> model;
    bool forceBindOnStart = false; // to show the authored model without a call of Bind()
    bool bindAsRuntime = false;    // then the player's own instance of it
    std::vector<Ref<ILocalViewListener<T>>> _viewListeners;
    bool _isPrepared = false;
};

/// Shows a template, which is found like any other model.
template <class T>
using TemplateView = View<T>;

} // namespace nightlatch
