/*
 * Connects graph flows with popups, frames, named elements and the models of views. The wait units
 * are coroutines: they read inputs, start or look up something, suspend where they must, and
 * return the control output where the flow goes on. The popup that one unit shows is passed on as
 * a value, so that another can attach button callbacks and wait for the answer. OnModelBound
 * instead looks at a view in each update and begins flows itself.
 */
#include "GraphUtils/XGUI/WindowUnits.h"

#include "Binder/IView.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/Windows/XPopupQueue.h"
#include "XGUI/XIdentifier.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

/// The object that an input names, which has to exist.
template <class T>
T& ObjectOf(Flow& flow, const ValueInput& input)
{
    const Value value = flow.read(input);
    T* const object = value.object<T>();
    // Throws with the input's name, so that callers can use the reference without a check.
    return object ? *object : throw std::invalid_argument(input.name + " is missing");
}

/// Queues that graphs make by naming them.
struct NamedQueues
{
    // Shared by all graphs, so the same text means the same queue everywhere. A map keeps its
    // elements in place when others are added, so pointers to a queue stay valid.
    std::map<std::string, XPopupQueue> queues;
};

/// Does something with a list if the graph gives one.
template <class T, class Use>
void WithList(Flow& flow, const ValueInput& input, Use use)
{
    // None leaves the popup as it is, while an empty list still counts as given and reaches `use`.
    if (flow.read(input).isNone())
        return;
    // std::vector<bool> is packed and has no real bool elements to refer to, so its list is
    // converted one value at a time.
    if constexpr (std::is_same_v<T, bool>) {
        std::vector<bool> truths;
        // Kept in a variable because the loop runs over a list inside it, which a temporary would
        // not keep alive.
        const Value list = flow.read(input);
        for (const Value& each : list.list())
            truths.push_back(each.boolean());
        use(truths);
    } else
        use(flow.read<std::vector<T>>(input));
}

} // namespace

// -------------------------------------------------------------------------------------------------------------- popups

void ShowXPopupWaitUnit::define(Ports& ports)
{
    CoroutineWaitUnit::define(ports);
    ports.add(popupName, "Popup Name");
    // Only this mode has the port, and AwaitCoroutine reads it only in this mode.
    if (queueMode == QueueMode::Custom)
        ports.add(popupQueue, "Popup Queue");
    ports.add(labelsText, "Labels Text", {});
    ports.add(labelsVisibility, "Labels Visibility", {});
    ports.add(imagesSprite, "Images Sprite", {});
    ports.add(imagesVisibility, "Images Visibility", {});
    ports.add(buttonsInteractivity, "Buttons Interactivity", {});
    ports.add(buttonsVisibility, "Buttons Visibility", {});
    ports.add(popup, "XPopup");
}

Task<const ControlOutput*> ShowXPopupWaitUnit::AwaitCoroutine(Flow& flow) const
{
    XPopupCreator creator = XPopup::Create(flow, flow.read<XPopupName>(popupName));
    WithList<LocalizedThing>(flow, labelsText, [&](const std::vector<LocalizedThing>& things) {
        creator.SetLabelsTexts({things.begin(), things.end()});
    });
    WithList<bool>(flow, labelsVisibility, [&](const auto& visibility) { creator.SetLabelsVisibility(visibility); });
    WithList<SpriteRef>(flow, imagesSprite, [&](const std::vector<SpriteRef>& references) {
        std::vector<Sprite> sprites;
        for (const SpriteRef& reference : references)
            sprites.push_back(reference.Get());
        creator.SetImagesSprites(std::move(sprites));
    });
    WithList<bool>(flow, imagesVisibility, [&](const auto& visibility) { creator.SetImagesVisibility(visibility); });
    WithList<bool>(flow, buttonsInteractivity,
                   [&](const auto& isActive) { creator.SetButtonsInteractability(isActive); });
    WithList<bool>(flow, buttonsVisibility, [&](const auto& visibility) { creator.SetButtonsVisibility(visibility); });

    // Stays empty for NoQueue, which tells isShown below that there is no turn to wait for.
    Ref<XPopupQueue> queue;
    if (queueMode == QueueMode::NoQueue)
        creator.AddToSeparateQueue();
    else {
        // operator[] makes the queue when its name is first used.
        queue = queueMode == QueueMode::Custom ? &the<NamedQueues>().queues[flow.read<std::string>(popupQueue)]
                                               : &XPopupQueue::Default();
        creator.AddToQueue(*queue);
    }
    const auto isShown = [&] {
        // Being done is not enough in a queue: the popup may be ready while an earlier one is
        // still active. isDone() comes first, so that the popup is not compared before the creator
        // has finished.
        return creator.isDone().get() && (!queue || queue->activePopup() == creator.popup().get().get());
    };
    co_await until(isShown);
    const Ref<XPopup> made = creator.popup().get();
    flow.set(popup, made ? Value::of(*made) : Value());
    co_return &exit;
}

void ShowXPopupWaitUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Show X Popup", "Popup Name"});
    d.authored(NAMED(queueMode));
}

void WaitXPopupWaitUnit::define(Ports& ports)
{
    // Sized before the ports are added. The callbacks in AwaitCoroutine hold addresses of these
    // elements, so the vector must not be resized while a wait runs.
    buttons.resize(std::size_t(std::clamp(buttonsCount, 0, 100)));
    // Adds its ports itself and does not call CoroutineWaitUnit::define, so that `exit` can bear a
    // name of its own.
    ports.add(in, "enter");
    ports.add(popup, "XPopup");
    ports.addEach(buttons, "Button {0}", 1);
    ports.add(exit, "Popup Closed Otherwise");
    ports.add(onCancel, "onCancel", Ports::Then::End);
}

Task<const ControlOutput*> WaitXPopupWaitUnit::AwaitCoroutine(Flow& flow) const
{
    const auto shown = flow.read<Ref<XPopup>>(popup); // none if it has closed meanwhile
    // The popup may outlive this wait.
    const auto answer = std::make_shared<const ControlOutput*>(nullptr);
    std::vector<std::function<void()>> callbacks;
    // Callbacks stand in the order of the ports: the second one stores &buttons[1], which is
    // "Button 2".
    for (const ControlOutput& button : buttons)
        callbacks.emplace_back([answer, &button] { *answer = &button; });
    if (shown)
        shown->SetButtonsCallbacks(flow, callbacks);

    // A popup that is gone already ends the wait at once. `shown` is tested before isVisible(),
    // which needs a living popup.
    const auto isOver = [&] { return *answer || !shown || !shown->isVisible(); };
    co_await until(isOver);
    // The answer comes before the closed state, so a button that also closes the popup still leads
    // to its own steps.
    co_return *answer ? *answer : &exit;
}

void WaitXPopupWaitUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Wait for X Popup", "XPopup"});
    d.authored(NAMED(buttonsCount));
}

// -------------------------------------------------------------------------------------------------------------- frames

void ShowXFrameWaitUnit::define(Ports& ports)
{
    CoroutineWaitUnit::define(ports);
    ports.add(frameName, "Frame Name");
    if (!useDefaultContainer)
        ports.add(frameContainer, "Frame Container");
    ports.add(frame, "XFrame");
}

Task<const ControlOutput*> ShowXFrameWaitUnit::AwaitCoroutine(Flow& flow) const
{
    XFrameContainer* const container =
        useDefaultContainer ? XFrameContainer::Default() : &ObjectOf<XFrameContainer>(flow, frameContainer);
    // Only the default container can be null here, since ObjectOf throws by itself.
    if (!container)
        throw std::runtime_error("this scene shows no frames");
    // The task is kept in a local, so it lives in the coroutine's frame until the frame is shown.
    const Task<Ref<XFrame>> show = container->ShowFrame(flow.read<XFrameName>(frameName));
    const Ref<XFrame> shown = co_await show;
    flow.set(frame, shown ? Value::of(*shown) : Value());
    co_return &exit;
}

void ShowXFrameWaitUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Show X Frame", "Frame Name"});
    d.authored(NAMED(useDefaultContainer));
}

// ------------------------------------------------------------------------------------------------------------ elements

void GetXIdentifierWaitUnit::define(Ports& ports)
{
    CoroutineWaitUnit::define(ports);
    ports.add(identifierName, "Identifier Name");
    ports.add(identifier, "XIdentifier");
}

Task<const ControlOutput*> GetXIdentifierWaitUnit::AwaitCoroutine(Flow& flow) const
{
    const XIdentifierName name = flow.read<XIdentifierName>(identifierName);
    const XIdentifier* found = nullptr;
    // The check also stores what it finds, so `found` holds the element from the last look when
    // the wait ends.
    const auto isThere = [&] { return (found = XIdentifier::Get(name, 0, includeInactive)) != nullptr; };
    // An element that exists needs no wait. Without waitIfNotExistsYet the flow goes on at once,
    // with none if nothing was found.
    if (!isThere() && waitIfNotExistsYet)
        co_await until(isThere);
    flow.set(identifier, found ? Value::of(*found) : Value());
    co_return &exit;
}

void GetXIdentifierWaitUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Get X Identifier", "Identifier Name"});
    d.authored(NAMED(waitIfNotExistsYet, includeInactive));
}

void OnModelBound::define(Ports& ports)
{
    EventUnit::define(ports);
    ports.add(view, "view");
    ports.add(model, "model");
}

void OnModelBound::listen(GraphRun& run) const
{
    Flow flow(run.shared_from_this());
    // A missing view throws here, when listening begins, and not later in an update.
    IView& watched = ObjectOf<IView>(flow, view);
    // `last` starts with the model bound now, so that one begins no flow. The captured `watched`
    // is a Ref that can be tested, made from the reference outside.
    const auto look = [&run, this, watched = Ref(&watched), last = watched.BoundModel()]() mutable {
        // A view that is gone counts as unchanged, whereas a living view without a model begins a
        // flow with none. Models are compared once per update, so a change from A to B and back in
        // between goes unnoticed.
        const ModelPtr<Model> now = watched ? watched->BoundModel() : last;
        if (now == last)
            return;
        last = now;
        run.begin(exit, &model, now ? Value::of(*now) : Value());
    };
    the<Frame>().on(Phase::Update, run, look);
}

} // namespace nightlatch
