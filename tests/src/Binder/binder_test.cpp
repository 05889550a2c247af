/*
 * Checks how a view takes on a model, how a binder below it carries members of the model or the
 * view into texts, images, toggles and operations, and how a pool lends such views out. Create
 * loads a small scene from JSON, a test binds a Gadget to the view, and the outcome is read from
 * the Part object below it. ModelBound calls, price changes and log entries append words to one
 * string in Told, so the expected strings fix the order of these events as well as their number.
 * TakeLog empties that string between steps.
 */
#include "Binder/RegisterTypes.h"
#include "Binder/ViewPool.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "XGUI/RegisterTypes.h"
#include "XGUI/XToggle.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"
#include "engine/text/texts.h"
#include "engine/ui/components.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

#include <gmock/gmock.h>

using namespace nightlatch;

namespace {

enum class Wear { New, Used, Broken };

struct Gadget : Model
{
    Property<int> price = 1234567;
    Property<Wear> wear;
    Property<float> charge = 0.5f;
    LocalizedThing title = LocalizedThing::MakeCustom("Radio");
    RemoteSpriteRef picture;
    void describe(Description& d)
    {
        Model::describe(d);
        d.authored(NAMED(price, wear, charge, title, picture));
    }
};

struct Told
{
    std::string log;
};

struct GadgetView final : View<Gadget>
{
    Property<bool> isHot;
    int rang = 0;
    void Ring() { ++rang; }
    void describe(Description& d)
    {
        View::describe(d);
        d.runtime(NAMED(isHot));
        // Makes Ring known by name, so that a binder can give it as its targetMember and call it.
        d.operation<&GadgetView::Ring>();
    }

protected:
    void ModelBound(const ModelPtr<Gadget>& gadget) override
    {
        the<Told>().log += gadget ? gadget->name.get() + ' ' : "none ";
        // The subscription belongs to Disposables, which has to be emptied when another model is
        // bound or the view is destroyed. Otherwise a change of an earlier model would still add
        // "price ".
        if (gadget)
            gadget->price.onChange(Disposables, [](int) { the<Told>().log += "price "; });
    }
};

// Sits on an inactive child in the scenes here, so "heard " in the log shows that a new model is
// announced to sleeping children as well.
struct Listener final : Component, ILocalViewListener<Gadget>
{
    void ModelBound(const ModelPtr<Gadget>&) override { the<Told>().log += "heard "; }
    void describe(Description& d) { Component::describe(d); }
};

// A second view on the same object as GadgetView, with a member of its own but no model. A binder
// must look through both views to find its source.
struct Caption final : Component, IView
{
    Property<std::string> words = std::string("Sale");
    ModelPtr<Model> BoundModel() const override { return nullptr; }
    void describe(Description& d)
    {
        Component::describe(d);
        d.runtime(NAMED(words));
    }
};

struct GadgetPool final : ViewPool<GadgetView, Gadget>
{
};

struct BinderTest : testing::Test
{
    // Declared first, so it is built before the models and destroyed after them and the observer.
    Runtime runtime;
    Owner observer;
    ModelPtr<Gadget> radio = Make("radio"), lamp = Make("lamp");

    BinderTest()
    {
        Types& types = the<Types>();
        registerInterfaceTypes(types);
        RegisterXGUITypes(types);
        RegisterBinderTypes(types);
        types.add<Caption, Gadget, GadgetView, GadgetPool, Listener>();
        the<Log>().shown = LogLevel(99);
        // Log entries go into the same string as the view's own words, so a test sees a complaint
        // of a binder in its place among the other events.
        the<Log>().written.connect(observer, [](const LogEntry& entry) { the<Told>().log += entry.text + ' '; });
    }
    // Runs before the members are destroyed, so the scenes end while the models, the observer and
    // the runtime still exist.
    ~BinderTest() override { the<Scenes>().end(); }

    static ModelPtr<Gadget> Make(const char* name)
    {
        const auto gadget = Model::Create<Gadget>();
        gadget->name.set(name);
        return gadget;
    }
    /// A view, and an element below it with a binder.
    GadgetView& Create(const std::string& binder, const std::string& components = R"("Text": {})")
    {
        // Both arguments are the inside of a JSON object, without the outer braces, since they are
        // pasted between braces here. The scene is loaded anew on each call, so fetch Part() and
        // its components again afterwards.
        the<Scenes>().loadNow(
            "test", parseJson(R"([{ "name": "View", "components": { "GadgetView": {}, "Caption": {} }, "children": [
            { "name": "Part", "components": { )" +
                              components + R"(, "Binder": {)" + binder + R"(} } },
            { "name": "Idle", "active": false, "components": { "Listener": {} } } ] }])"));
        return *the<Scenes>().findPath("View")->find<GadgetView>();
    }
    Object& Part() { return *the<Scenes>().findPath("View/Part"); }
    // Reading also empties the string, so the next expectation sees only what came after this
    // call.
    std::string TakeLog() { return std::exchange(the<Told>().log, {}); }
};

} // namespace

TEST_F(BinderTest, AViewShowsOneModelAtATime)
{
    GadgetView& view = Create(R"("sourceMember": "title", "targetMember": "text")");
    view.OnModelBound.connect(observer, [](const ModelPtr<Gadget>&) { the<Told>().log += "event "; });
    the<Frame>().advance(0.1f);
    view.Bind(nullptr);
    EXPECT_EQ(TakeLog(), "") << "it shows nothing already";
    view.Bind(radio);
    // The second Bind with the same model must do nothing: the log below has each word once. The
    // order is the view itself, then the listeners below it, then OnModelBound.
    view.Bind(radio);
    EXPECT_EQ(TakeLog(), "radio heard event ");
    EXPECT_EQ(Part().find<Text>()->text, "Radio");
    radio->title = LocalizedThing::MakeCustom("Radio (Deutsch)");
    // The text is read again after this signal, which stands for new translations; the binder has
    // to fetch the title anew.
    the<Texts>().changed.raise();
    EXPECT_EQ(Part().find<Text>()->text, "Radio (Deutsch)");
    view.Bind(radio, true);
    view.Bind(lamp);
    TakeLog();
    // Both prices really change here, radio to 1 and lamp to 2, yet one "price " is expected. It
    // comes from lamp, because the subscription to radio ended when lamp was bound.
    radio->price.set(1);
    lamp->price.set(2);
    EXPECT_EQ(TakeLog(), "price ") << "only of the present one";
    view.Bind(nullptr);
    EXPECT_EQ(TakeLog(), "none heard event ");
    view.Bind(lamp);
    TakeLog();
    view.object().destroyNow();
    lamp->price.set(3);
    EXPECT_EQ(TakeLog(), "") << "it is gone, though the frame goes on";
}

TEST_F(BinderTest, WhatSleepsIsShownToo)
{
    // A badge that nobody has seen yet, of a view that only has members of its own.
    const auto make = [](const char* state) -> GadgetView& {
        // The state is pasted in as the bare JSON word true or false, so the same scene can start
        // with its view awake or asleep.
        the<Scenes>().loadNow(
            "test",
            parseJson(
                std::string(R"([{ "name": "View", "active": )") + state +
                R"(, "components": { "GadgetView": {} }, "children": [{ "name": "Badge", "active": false, "components": { "Image": {},
                "Listener": {}, "Binder": { "sourceMember": "isHot", "targetMember": "active", "oppositeBoolValue": true } } }] }])"));
        return *the<Scenes>().findPath("View")->find<GadgetView>();
    };
    make("true");
    the<Frame>().advance(0.1f);
    // isHot starts as false and oppositeBoolValue turns it round, so the badge becomes active
    // although no model was ever bound.
    EXPECT_TRUE(the<Scenes>().findPath("View/Badge")->isActive());

    GadgetView& view = make("false");
    // Drops what loading may have logged, so that only the effects of Bind are compared. No frame
    // passes between Bind and the checks.
    TakeLog();
    view.Bind(radio);
    EXPECT_EQ(TakeLog(), "radio heard ") << "before it is first active";
    EXPECT_TRUE(the<Scenes>().findPath("View/Badge")->isActive());
}

TEST_F(BinderTest, ABinderFollowsTheModelAndTheViewsOwnMembers)
{
    GadgetView& view = Create(R"("sourceMember": "price", "targetMember": "text", "formatterString": "{0} $")");
    view.Bind(radio);
    EXPECT_EQ(Part().find<Text>()->text, "1,234,567 $");
    radio->price.set(40);
    EXPECT_EQ(Part().find<Text>()->text, "40 $");
    view.Bind(lamp);
    radio->price.set(50);
    EXPECT_EQ(Part().find<Text>()->text, "1,234,567 $") << "no longer of the first one";

    // radio still has the price 50 from the step above, which equals comparisonValue, so Part is
    // active at once. The change to 1 then makes it inactive.
    Create(R"("sourceMember": "price", "targetMember": "active", "comparisonValue": 50)").Bind(radio);
    EXPECT_TRUE(Part().isActive());
    radio->price.set(1);
    EXPECT_FALSE(Part().isActive());

    GadgetView& next = Create(R"("sourceMember": "isHot", "targetMember": "active", "oppositeBoolValue": true)");
    the<Frame>().advance(0.1f);
    EXPECT_TRUE(Part().isActive());
    next.isHot.set(true);
    EXPECT_FALSE(Part().isActive());
    // Part was switched off by its own binder one step earlier. The binder must keep listening
    // while inactive, or nothing could switch Part on again.
    next.isHot.set(false);
    EXPECT_TRUE(Part().isActive()) << "also while it is inactive";
}

TEST_F(BinderTest, SeveralViewsOfOneObjectServeTogether)
{
    const auto shown = [&](const char* binder) {
        Create(binder).Bind(radio);
        the<Frame>().advance(0.1f);
        return Part().find<Text>()->text;
    };
    // "words" is found in Caption and "title" in the model of GadgetView, though both views sit on
    // one object. The disabled binder in the last case leaves the text empty.
    EXPECT_EQ(shown(R"("sourceMember": "words", "targetMember": "text")"), "Sale");
    EXPECT_EQ(shown(R"("sourceMember": "title", "targetMember": "text")"), "Radio");
    EXPECT_EQ(shown(R"("enabled": false, "sourceMember": "title", "targetMember": "text")"), "");
}

TEST_F(BinderTest, StatesNumbersAndTruthsBecomeWhatTheTargetTakes)
{
    // enumBools lists the states that count as true: New gives false, Broken gives true.
    Create(R"("sourceMember": "wear", "targetMember": "isOn", "enumBools": ["Used", "Broken"])",
           R"("Image": {}, "XToggle": {})")
        .Bind(radio);
    const XToggle& toggle = *Part().find<XToggle>();
    EXPECT_FALSE(toggle.isOn());
    radio->wear.set(Wear::Broken);
    EXPECT_TRUE(toggle.isOn());

    Create(R"("sourceMember": "charge", "targetMember": "fillAmount")", R"("Image": {})").Bind(radio);
    EXPECT_EQ(Part().find<Image>()->fillAmount, 0.5f);
    Create(R"("sourceMember": "picture", "targetMember": "sprite")", R"("Image": {})").Bind(radio);
    EXPECT_TRUE(Part().find<Image>()->sprite) << "without a picture it would be a plain block";

    const auto text = [this](const std::string& member, const std::string& format) {
        Create(R"("sourceMember": ")" + member + R"(", "targetMember": "text", "formatterString": ")" + format + '"')
            .Bind(radio);
        return Part().find<Text>()->text;
    };
    radio->charge.set(1234.56f);
    EXPECT_EQ(text("charge", "{0:0.0} kg"), "1234.6 kg");
    // Doubled braces stand for literal ones, so the first part becomes {1,234.56}. N1 groups and
    // rounds to 1,234.6, and F0 rounds 1234.56 to 1235.
    EXPECT_EQ(text("charge", "{{{0:#,##0.###}}} {0:N1}, {0:F0}"), "{1,234.56} 1,234.6, 1235");
    // A whole number reaches the formatter as finished text, so the 0.0 has no effect on it.
    EXPECT_EQ(text("price", "{0:0.0}"), "1,234,567") << "written by itself already";
    // Back below 1, because the Ring case further down needs its comparison to start out false.
    radio->charge.set(0.5f);

    // The part before the dot picks the component. The price 1234567 is not 1, so Image is
    // disabled while XToggle on the same object stays enabled.
    Create(R"("sourceMember": "price", "targetMember": "Image.enabled", "comparisonValue": 1)",
           R"("Image": {}, "XToggle": {})")
        .Bind(radio);
    EXPECT_FALSE(Part().find<Image>()->isEnabled());
    EXPECT_TRUE(Part().find<XToggle>()->isEnabled());

    // formatterText names a table and a key, divided by the dot, and the number is filled in under
    // the name "value".
    Create(R"("sourceMember": "price", "targetMember": "text", "formatterText": "UI.skilltree_required")").Bind(radio);
    EXPECT_EQ(Part().find<Text>()->text, the<Texts>().get("UI", "skilltree_required", {{"value", 1234567}}));

    // Part gets a GadgetView of its own and only that one is bound, so the binder works with the
    // view on its own object. With charge 0.5 the comparison is false and Ring is not called; at 1
    // it turns true and Ring runs once.
    Create(
        R"("sourceMember": "charge", "targetMember": "Ring", "comparisonOperator": "GreaterOrEqual", "comparisonValue": 1)",
        R"("GadgetView": {})");
    GadgetView& inner = *Part().find<GadgetView>();
    inner.Bind(radio);
    EXPECT_EQ(inner.rang, 0);
    radio->charge.set(1);
    EXPECT_EQ(inner.rang, 1) << "called when it becomes true";

    TakeLog();
    Create(R"("sourceMember": "title", "targetMember": "fillAmount")", R"("Image": {})").Bind(radio);
    EXPECT_EQ(TakeLog(), "radio heard Unable to cast title to fillAmount ");
    Create(R"("sourceMember": "weight", "targetMember": "text")").Bind(radio);
    EXPECT_EQ(TakeLog(), "radio heard neither GadgetView nor Gadget has weight ");
    Create(R"("sourceMember": "weight", "targetMember": "text")");
    // No model is bound, so Refresh is called by hand, and the message cannot name Gadget as it
    // does above.
    Part().find<Binder>()->Refresh();
    EXPECT_EQ(TakeLog(), "neither GadgetView nor what it shows has weight ") << "though it shows nothing yet";
}

namespace {

/// A closed panel with a pool of three views, which are there already.
struct PoolTest : BinderTest
{
    // Initialised after the base class, whose constructor registers the types that Load needs, and
    // before pool, which is looked up in it.
    Object& panel = Load();
    GadgetPool& pool = *panel.find<GadgetPool>();

    static Object& Load()
    {
        // The rest of one child after its name, including its closing brace, shared by A, B and C.
        const std::string view = R"("active": false, "components": { "RectTransform": {}, "GadgetView": {} } })";
        the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Pool", "active": false, "components": { "GadgetPool": {
            "prefabReference": "ui/parts/slot", "startElements": ["Pool/A", "Pool/B", "Pool/C"] } }, "children": [
            { "name": "A", )" + view + R"(, { "name": "B", )" +
                                                view + R"(, { "name": "C", )" + view + "] }]"));
        Object& panel = *the<Scenes>().findPath("Pool");
        panel.setActive(true);
        the<Frame>().advance(0.1f);
        return panel;
    }
    static void Note(GadgetView& view) { the<Told>().log += view.object().name + ' '; }
    // Names the models of the active views in the order of the children, so it checks order as
    // well as content.
    std::string Shown() const
    {
        std::string shown;
        for (const auto& view : panel.children())
            if (view->isActive())
                shown += view->find<GadgetView>()->Model()->name.get() + ' ';
        return shown;
    }
};

} // namespace

TEST_F(PoolTest, PrefersTheViewThatShowedTheModel)
{
    pool.Rent(observer, radio, Note);
    pool.Rent(observer, lamp, Note);
    // Binding logs the model's name and Note then adds the view's name. A later rent that logs the
    // view alone has therefore not bound anything anew.
    EXPECT_EQ(TakeLog(), "radio A lamp B ");
    panel.setActive(false);
    pool.Hide();
    // lamp is asked for first on purpose: taking simply the first free view would give A, but B
    // still shows lamp after Hide.
    pool.Rent(observer, lamp, Note);
    EXPECT_EQ(TakeLog(), "B ") << "as it was; also while the panel is closed";
    pool.Rent(observer, radio, Note);
    EXPECT_EQ(TakeLog(), "A ") << "and not the same one twice";
    // A rented view moves to the end of the children, so A now comes after B.
    EXPECT_EQ(panel.children().back()->name, "A");
    // Return unbinds the view, hence "none ", whereas Hide left the models in place.
    pool.Return(*panel.children().back()->find<GadgetView>());
    EXPECT_EQ(TakeLog(), "none ");
}

TEST_F(PoolTest, FollowsAList)
{
    // The null entry gets no view but still counts as a position: the cup is added at index 3 and
    // moved from there to 0.
    const PropertyList<ModelPtr<Gadget>> bag({radio, nullptr, lamp});
    auto follower = std::make_unique<Owner>();
    pool.Follow(*follower, bag);
    EXPECT_EQ(Shown(), "radio lamp ");
    bag.add(Make("cup"));
    bag.move(3, 0);
    EXPECT_EQ(Shown(), "cup radio lamp ");
    bag.replace(1, Make("vase"));
    EXPECT_EQ(Shown(), "cup vase lamp ");
    bag.remove(lamp);
    EXPECT_EQ(Shown(), "cup vase ");
    // Destroying the owner ends the following, so clear no longer reaches the pool and its views
    // stay as they were.
    follower.reset();
    bag.clear();
    EXPECT_EQ(Shown(), "cup vase ") << "nobody follows any more";
}
