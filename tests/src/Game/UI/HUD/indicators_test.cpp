#include "tests/src/Game/Managers/World/FakeRules.h"

#include "Configurations/MinimapConfiguration.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/Noise.h"
#include "Game/Interfaces/World/IAlertManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Managers/World/UnseenMinimap.h"
#include "Game/UI/HUD/MinimapAlertIndicatorHandler.h"
#include "Game/UI/HUD/NPCIndicators.h"
#include "Game/UI/HUD/NoiseMeterHandler.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "engine/stage/stage.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"

using namespace nightlatch;

namespace {

/// Nobody sees it, but it knows whom it marks.
struct FakeMinimap final : Owner, IMinimapManager
{
    UnseenMinimap blips;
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

struct Indicators : Town
{
    Indicators()
    {
        registerEngineTypes(types);
        the<Interface>(); // with the names of colours
        RegisterHUDViews(types);
    }
    /// Made from content, and injected.
    template <class T>
    T& show(const char* content)
    {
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
    const Image& fill = *meter.object().children().back()->find<Image>();
    const auto noise = make<Noise>();
    noise->loudness.set(NoiseLoudness::High);
    bus.Fire(NoiseOneShotSignal(noise));
    wait(0.1f);
    EXPECT_NEAR(fill.fillAmount, 1, 0.16f);
    wait(1);
    EXPECT_NEAR(fill.fillAmount, 0.45f, 0.1f);
    meter.JumpNoise(NoiseLoudness::Low); // quieter than what is still shown
    wait(0.1f);
    EXPECT_GT(fill.fillAmount, 0.33f);
    wait(1);
    EXPECT_EQ(fill.fillAmount, 0);
}

TEST_F(Indicators, TheRingTellsHowAlarmedTheStreetIsUntilThePoliceDrive)
{
    auto& alert = offer<FakeAlert>();
    auto& colors = offer<MinimapConfiguration>();
    colors.PoliceSearching.ring1 = colors.PoliceSearching.ring2 = {1, 0, 0, 1};
    const auto& ring =
        show<MinimapAlertIndicatorHandler>(R"({ "name": "Canvas", "components": { "Canvas": {} }, "children": [
        { "name": "Ring", "components": { "Image": {} } },
        { "name": "Sign", "components": { "Image": {} }, "children": [{ "name": "Text", "components": { "Text": {} } }] },
        { "name": "Handler", "components": { "MinimapAlertIndicatorHandler": {
            "minimapRingFill": "Ring", "spottedIndicator": "Sign", "spottedIndicatorText": "Sign/Text" } } }] })");
    const Image& fill = *the<Scenes>().findPath("Canvas/Ring")->find<Image>();
    const Object& sign = *the<Scenes>().findPath("Canvas/Sign");
    alert.level.set(40);
    EXPECT_FLOAT_EQ(fill.fillAmount, 0.4f);
    EXPECT_FALSE(sign.isActive());

    Global().PoliceState.set(PoliceState::Called);
    EXPECT_TRUE(sign.isActive());
    EXPECT_FLOAT_EQ(fill.fillAmount, 0.4f);
    Global().PoliceState.set(PoliceState::Searching);
    alert.level.set(10);
    wait(0.1f);
    EXPECT_FLOAT_EQ(fill.fillAmount, 1);
    EXPECT_EQ(fill.color, (Color{1, 0, 0, 1}));
    Global().PoliceState.set(PoliceState::Leaving); // as it was
    EXPECT_TRUE(sign.isActive());

    Global().PoliceState.set(PoliceState::None);
    EXPECT_EQ(ring.State.get(), PoliceState::None);
    EXPECT_FALSE(sign.isActive());
    EXPECT_FLOAT_EQ(fill.fillAmount, 0.1f);
}

TEST_F(Indicators, ResidentsAreOnTheMapWhileThePlayerIsInTheirHouseOrTheyAreAlarmed)
{
    auto& houses = offer<FakeHouses>();
    auto& minimap = offer<FakeMinimap>();
    const auto home = make<House>(), other = make<House>();
    const auto npc = make<NPC>();
    npc->house.SetModel(home);

    Object& object = Object::create("Somebody", nullptr, false);
    object.add<FakeNPC>().model = npc;
    auto& handler = object.add<NPCBlipHandler>();
    scope.inject(&handler);
    object.setActive(true);
    wait(0.1f);
    EXPECT_FALSE(minimap.cone->enabled);
    handler.setEnabled(false);
    handler.setEnabled(true);
    EXPECT_FALSE(minimap.cone->enabled) << "the rule still counts";

    npc->alertnessLevel.set(NPCAlertnessLevel::Medium);
    EXPECT_TRUE(minimap.cone->enabled);
    EXPECT_EQ(minimap.cone->color, BlipConeColor::Yellow);
    npc->alertnessLevel.set(NPCAlertnessLevel::None);
    houses.entered.set(other);
    EXPECT_FALSE(minimap.cone->enabled);
    houses.entered.set(home);
    EXPECT_TRUE(minimap.cone->enabled);

    object.destroyNow();
    EXPECT_FALSE(minimap.cone);
}

} // namespace
