/*
 * Tests views of the HUD against fakes of the managers they listen to. A test offers the fakes it
 * needs, makes the view from content or by hand, then changes a property, fires a signal or lets
 * time pass, and reads the images, blips or panels that result. The fakes have to be offered
 * before the view is injected, since injection is what connects the two.
 */
#include "tests/src/Game/Managers/World/FakeRules.h"

#include "Binder/RegisterTypes.h"
#include "Configurations/MinimapConfiguration.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/Noise.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/IAlertManager.h"
#include "Game/Interfaces/World/IGateManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Managers/World/UnseenMinimap.h"
#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "Game/UI/HUD/EstateViews.h"
#include "Game/UI/HUD/MinimapAlertIndicatorHandler.h"
#include "Game/UI/HUD/NPCIndicators.h"
#include "Game/UI/HUD/NoiseMeterHandler.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "engine/stage/stage.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/text.h"

using namespace nightlatch;

namespace {

/// Nobody sees it, but it knows whom it marks.
struct FakeMinimap final : Owner, IMinimapManager
{
    UnseenMinimap blips;
    // The cone made last, for the test to look at. The Ref becomes empty when the blip is
    // destroyed, which shows that the handler has cleaned up after itself.
    Ref<IConeBlip> cone;
    Property<Ref<IMinimapProjector>> projector;
    ITextBlip& CreateTextBlip() override { return blips.CreateTextBlip(); }
    IIconBlip& CreateIconBlip() override { return blips.CreateIconBlip(); }
    IConeBlip& CreateConeBlip() override { return *(cone = &blips.CreateConeBlip()); }
    IAreaBlip& CreateAreaBlip() override { return blips.CreateAreaBlip(); }
    void DestroyBlip(IBlip& blip) override { blips.DestroyBlip(blip); }
    void ClearBlips() override { blips.ClearBlips(); }
    void MoveToBack(IBlip&) override {}
    void BringToFront(IBlip&) override {}
    const ReadOnlyProperty<Ref<IMinimapProjector>>& ActiveProjector() const override { return projector; }
    void SetOverrideProjector(IMinimapProjector*) override {}
    void describe(Description&) {}
};

struct FakeAlert final : Owner, IAlertManager
{
    Property<int> level;
    const ReadOnlyProperty<int>& AlertLevel() const override { return level; }
    void SingleAlertTrigger() override {}
    void FlashNPC(NPC&) override {}
    void describe(Description&) {}
};

/// One pass opens the gates, and is gone.
struct FakeGates final : Owner, IGateManager, IPremiumEstatePassManager
{
    int passes = 0;
    Property<bool> opened;
    const ReadOnlyProperty<bool>& GateOpened() const override { return opened; }
    // Takes a pass only when it opens closed gates. Further calls change nothing, so 2 passes
    // become 1 however often it is called.
    void OpenGates() override
    {
        if (passes > 0 && !opened.get())
            --passes, opened.set(true);
    }
    void RegisterController(IGateController&) override {}
    void UnregisterController(IGateController&) override {}
    ModelPtr<Item> GetPassForCity(const City&) const override { return {}; }
    int GetPassCountForCity(const City&) const override { return passes; }
    bool HasPassFor(const City&) const override { return passes > 0; }
    ModelPtr<Item> GetPassForCurrentCity() const override { return {}; }
    int GetPassCountForCurrentCity() const override { return passes; }
    int GetRequiredPassCountForCurrentCity() const override { return 1; }
    bool HasPassForCurrentCity() const override { return passes > 0; }
    void describe(Description&) {}
};

struct FakeToasts final : Owner, IToastsManager
{
    std::vector<ToastType> shown;
    void Custom(const std::string&, ToastType type) override { shown.push_back(type); }
    void describe(Description&) {}
};

struct Indicators : Town
{
    Indicators()
    {
        registerEngineTypes(types);
        the<Interface>(); // with the names of colours
        RegisterBinderTypes(types);
        RegisterHUDViews(types);
    }
    /// Made from content, and injected.
    template <class T>
    T& show(const char* content)
    {
        // Made inactive, because the view must be injected and subscribed before it is switched
        // on; otherwise it would start without its managers. The wait at the end gives it a first
        // frame.
        Object& object = createFrom(parseJson(content), "test", nullptr, false);
        T& view = *object.findBelow<T>();
        scope.inject(&view);
        bus.SubscribeHandlers(view, scope);
        object.setActive(true);
        wait(0.1f);
        return view;
    }
};

TEST_F(Indicators, TheNoiseMeterJumpsUpAndSinksBack)
{
    auto& meter = show<NoiseMeterHandler>(
        R"({ "name": "Canvas", "components": { "Canvas": {} }, "children": [{ "name": "Noise", "template": "ui/hud/noise" }] })");
    // Found by its place as the last child, so a change of order in the template breaks this test.
    const Image& fill = *meter.object().children().back()->find<Image>();
    const auto noise = make<Noise>();
    noise->loudness.set(NoiseLoudness::High);
    bus.Fire(NoiseOneShotSignal(noise));
    wait(0.1f);
    // The meter may have begun to sink within the frame, hence the wide margin.
    EXPECT_NEAR(fill.fillAmount, 1, 0.16f);
    wait(1);
    EXPECT_NEAR(fill.fillAmount, 0.45f, 0.1f);
    meter.JumpNoise(NoiseLoudness::Low); // quieter than what is still shown
    // About 0.45 is shown here, and the quiet noise must not pull it down at once. The meter loses
    // roughly half its range in a second, so it is still above 0.33 after a tenth, and at 0 a
    // second later.
    wait(0.1f);
    EXPECT_GT(fill.fillAmount, 0.33f);
    wait(1);
    EXPECT_EQ(fill.fillAmount, 0);
}

TEST_F(Indicators, TheRingTellsHowAlarmedTheStreetIsUntilThePoliceDrive)
{
    auto& alert = offer<FakeAlert>();
    auto& colors = offer<MinimapConfiguration>();
    // The same red twice, so the expected colour holds whichever of the two the ring shows at that
    // moment.
    colors.PoliceSearching.ring1 = colors.PoliceSearching.ring2 = {1, 0, 0, 1};
    const auto& ring =
        show<MinimapAlertIndicatorHandler>(R"({ "name": "Canvas", "components": { "Canvas": {} }, "children": [
        { "name": "Ring", "components": { "Image": {} } },
        { "name": "Sign", "components": { "Image": {} }, "children": [{ "name": "Text", "components": { "Text": {}, "LocalText": {} } }] },
        { "name": "Handler", "components": { "MinimapAlertIndicatorHandler": {
            "minimapRingFill": "Ring", "spottedIndicator": "Sign", "spottedIndicatorText": "Sign/Text" } } }] })");
    const Image& fill = *the<Scenes>().findPath("Canvas/Ring")->find<Image>();
    const Object& sign = *the<Scenes>().findPath("Canvas/Sign");
    alert.level.set(40);
    // The level counts to 100, so 40 fills 0.4 of the ring.
    EXPECT_FLOAT_EQ(fill.fillAmount, 0.4f);
    EXPECT_FALSE(sign.isActive());

    Global().PoliceState.set(PoliceState::Called);
    EXPECT_TRUE(sign.isActive());
    // The call alone brings up the sign; the ring goes on showing the level.
    EXPECT_FLOAT_EQ(fill.fillAmount, 0.4f);
    Global().PoliceState.set(PoliceState::Searching);
    alert.level.set(10);
    wait(0.1f);
    // During the search the ring is full and no longer follows the level, which would make it 0.1.
    EXPECT_FLOAT_EQ(fill.fillAmount, 1);
    EXPECT_EQ(fill.color, (Color{1, 0, 0, 1}));
    Global().PoliceState.set(PoliceState::Leaving); // as it was
    EXPECT_TRUE(sign.isActive());

    Global().PoliceState.set(PoliceState::None);
    EXPECT_EQ(ring.State.get(), PoliceState::None);
    EXPECT_FALSE(sign.isActive());
    // Without police the ring returns to the level, and takes the 10 that was set during the
    // search.
    EXPECT_FLOAT_EQ(fill.fillAmount, 0.1f);
}

TEST_F(Indicators, ResidentsAreOnTheMapWhileThePlayerIsInTheirHouseOrTheyAreAlarmed)
{
    auto& houses = offer<FakeHouses>();
    auto& minimap = offer<FakeMinimap>();
    const auto home = make<House>(), other = make<House>();
    const auto npc = make<NPC>();
    npc->house.SetModel(home);

    // Inactive until the model is set and the handler injected, since the handler needs both when
    // it starts.
    Object& object = Object::create("Somebody", nullptr, false);
    auto& body = object.add<FakeNPC>();
    body.model = npc;
    auto& handler = object.add<NPCBlipHandler>();
    scope.inject(&handler);
    object.setActive(true);
    wait(0.1f);
    EXPECT_FALSE(minimap.cone->enabled);
    // Being switched on again must not show the cone by itself: nobody is alarmed, and the player
    // is in no house.
    handler.setEnabled(false);
    handler.setEnabled(true);
    EXPECT_FALSE(minimap.cone->enabled) << "the rule still counts";

    npc->alertnessLevel.set(NPCAlertnessLevel::Medium);
    EXPECT_TRUE(minimap.cone->enabled);
    EXPECT_EQ(minimap.cone->color, BlipConeColor::Yellow);
    npc->alertnessLevel.set(NPCAlertnessLevel::None);
    // The alarm is over, so only the house counts now: another one keeps the cone hidden, and his
    // own shows it.
    houses.entered.set(other);
    EXPECT_FALSE(minimap.cone->enabled);
    houses.entered.set(home);
    EXPECT_TRUE(minimap.cone->enabled);
    EXPECT_FALSE(minimap.cone->isBlind);
    body.EnableSeeCone = false;
    // This change is expected after a frame, unlike those of alertness and house, which show at
    // once.
    wait(0.1f);
    EXPECT_TRUE(minimap.cone->isBlind) << "he sleeps";

    object.destroyNow();
    EXPECT_FALSE(minimap.cone);
}

TEST_F(Indicators, AGateOpensForAPassAndTakesNoOtherOne)
{
    auto& gates = offer<FakeGates>();
    auto& toasts = offer<FakeToasts>();
    int numbers = 0;
    // Takes the place of the template for the floating number, and counts how many the view asks
    // for.
    spawner.templates["ui/hud/floating_number"] = [&](Object& object) {
        ++numbers;
        object.add<Text>();
        object.add<FloatingNumber>();
    };
    auto& view = show<PremiumEstateHUDView>(
        R"({ "name": "Canvas", "components": { "Canvas": {} }, "children": [{ "name": "Gate", "template": "ui/hud/gate" }] })");
    // Joins the names of all the active panels, so two shown at once give a text that equals none
    // of the expected ones.
    const auto stateOf = [&] {
        std::string shown;
        for (const auto& panel : view.object().children().front()->children().back()->children())
            shown += panel->isActive() ? panel->name : "";
        return shown;
    };
    const auto tap = [&] {
        InteractionSignal signal;
        signal.Type = InteractionType::Gate;
        bus.Fire(signal);
    };
    tap();
    // The tap is answered at once with a check, and the verdict follows within the second.
    EXPECT_EQ(stateOf(), "Checking");
    wait(1);
    EXPECT_EQ(stateOf(), "Denied");
    EXPECT_EQ(toasts.shown, (std::vector{ToastType::Error, ToastType::Info}));

    gates.passes = 2;
    // The number of passes tells nobody when it changes, so the view is bound again to notice them
    // and leave Denied.
    view.Bind();
    EXPECT_EQ(stateOf(), "Closed");
    tap();
    // Opens the gates and takes the pass while the view is still checking. When the view then
    // finds them open, it must not conclude that they were so before the tap, or the number for
    // the pass would be missing.
    gates.OpenGates(); // the rules hear of the tap too, and are quicker
    wait(1);
    EXPECT_EQ(stateOf(), "Granted");
    EXPECT_EQ(numbers, 1);
    // Now the gates did stand open before the tap, so nothing may change: still one number, one
    // pass left of two, and no toast beyond the first two.
    tap();
    wait(1);
    EXPECT_EQ(stateOf(), "Granted");
    EXPECT_EQ(numbers, 1) << "nothing was taken";
    EXPECT_EQ(gates.passes, 1);
    EXPECT_EQ(toasts.shown.size(), 2u);
}

} // namespace
