/*
 * Checks which of two offered projectors the minimap shows, and that a marker can be made, moved
 * and destroyed with no map on the screen. The fake projectors give the same neutral answers, so
 * only the isDefault flag and the override tell them apart.
 */
#include "TownTest.h"

#include "Game/Interfaces/World/IMinimapProjector.h"
#include "Game/Managers/World/MinimapManager.h"
#include "engine/ui/sprite.h"

using namespace nightlatch;

namespace {

struct FakeProjector final : Owner, IMinimapProjector
{
    bool isDefault = false;
    bool IsDefault() const override { return isDefault; }
    engine::Sprite Sprite() const override { return {}; }
    Vec2 SpriteSize() const override { return {}; }
    float UnitFactor() const override { return 1; }
    float TargetZoom() const override { return 1; }
    Vec2 Project(Vec3) const override { return {}; }
    float Rotate(Vec3) const override { return 0; }
    void describe(Description&) {}
};

TEST_F(Town, TheMinimapShowsTheCityUnlessAHouseHasAPlan)
{
    auto &house = offer<FakeProjector>(), &city = offer<FakeProjector>();
    // The house is offered first, so finding the city below shows that the flag decides and not
    // the order of offering.
    city.isDefault = true;
    auto& minimap = start<MinimapManager>();
    EXPECT_EQ(minimap.ActiveProjector().get(), &city);
    minimap.SetOverrideProjector(&house);
    EXPECT_EQ(minimap.ActiveProjector().get(), &house);
    // Null takes the override away, and the default counts again.
    minimap.SetOverrideProjector(nullptr);
    EXPECT_EQ(minimap.ActiveProjector().get(), &city);

    // Without a map on the screen, markers are kept all the same.
    const Ref<IBlip> blip = &minimap.CreateAreaBlip();
    minimap.MoveToBack(*blip);
    minimap.DestroyBlip(*blip);
    // The reference turns empty once its blip is destroyed.
    EXPECT_FALSE(blip);
}

} // namespace
