#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Binder/Binder.h"
#include "Binder/IView.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/core/task.h"

namespace nightlatch {

class SignalBus;
class XBaseView;
class XFrame;
class XPopup;
class XTooltip;

/// What the game's own windows have in common. The window itself, an XFrame, XPopup or XTooltip, is another component
/// of the same object and does the showing and hiding. What to do when:
///
///     LateStart()         once, a frame after the window was first seen: all below it has started and has its place
///     OnEnableStarted()   after that, and again each time the window comes back: fill it here
///     onDisabled()        when it goes
///
/// What is plain to see are its properties, described with d.runtime(NAMED(title)): Binders below the window read them.
class XBaseViewBehaviour : public ArchitectureBehaviour, public IView
{
public:
    XBaseView* BaseView() const;

    ModelPtr<Model> BoundModel() const override { return nullptr; }

    /// Layouts settle by themselves before anything is drawn. This is for code that needs their outcome at once.
    void RefreshLayouts();

    /// Gives the setter the present value and each new one, for as long as the view exists.
    template <class T, class Setter>
    void BindProperty(const ReadOnlyProperty<T>& property, Setter setter)
    {
        property.observe(*this, std::move(setter));
    }
    /// The same with what the evaluator makes of it.
    template <class T, class Evaluator, class Setter>
    void BindProperty(const ReadOnlyProperty<T>& property, Evaluator evaluator, Setter setter)
    {
        property.observe(*this, [evaluator = std::move(evaluator), setter = std::move(setter)](const T& value) {
            setter(evaluator(value));
        });
    }

protected:
    // Overrides call these, and that of onEnabled().
    void onCreated() override { BinderSourceContainer::Of(object()); }
    void onStarted() override;
    virtual void LateStart() {}

    Inject<SignalBus> signalBus;

private:
    Task<> StartLate();
};

class XFrameBehaviour : public XBaseViewBehaviour
{
public:
    XFrame* Frame() const;
};

class XPopupBehaviour : public XBaseViewBehaviour
{
public:
    XPopup* Popup() const;
};

class XTooltipBehaviour : public XBaseViewBehaviour
{
public:
    XTooltip* Tooltip() const;
};

} // namespace nightlatch
