/*
 * Tries the small helpers for freezing time, switching render layers, shuffling lists and deleting
 * child objects. Freezes and layer overrides keep state between calls, so those tests check above
 * all that repeated calls are undone correctly.
 */
#include "TestData.h"

#include "Data/Utility/EngineEx.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/Utility/ListExtensions.h"
#include "Data/Utility/TimeUtility.h"
#include "engine/core/frame.h"
#include "engine/render/mesh_renderer.h"

using namespace nightlatch;

namespace {

using Utility = Data;

} // namespace

TEST_F(Utility, TheWorldStandsStillUntilAllHaveLetGo)
{
    const float& scale = the<Frame>().timeScale;
    TimeUtility::PushFreeze();
    TimeUtility::PushFreeze();
    // Freezes are counted: after two pushes the first pop leaves the scale at 0, and only the
    // second starts time again.
    TimeUtility::PopFreeze();
    EXPECT_EQ(scale, 0);
    TimeUtility::PopFreeze();
    EXPECT_EQ(scale, 1);
    TimeUtility::PushFreeze();
    // A reset ends the freeze without a matching pop.
    TimeUtility::ResetFreeze();
    EXPECT_EQ(scale, 1);
}

TEST_F(Utility, HeldThingsGetTheirLayersBack)
{
    Object& hand = Object::create("hand");
    Object& radio = Object::create("radio", &hand);
    Object& knob = Object::create("knob", &radio);
    for (Object* part : {&radio, &knob})
        part->add<MeshRenderer>();
    radio.layer = 3;
    knob.layer = 4;
    LayerHelper::SetRenderLayerOverride(radio, 1);
    // The second override must not take layer 1 for the original; clearing has to bring back 3 and
    // 4.
    LayerHelper::SetRenderLayerOverride(radio, 2);
    EXPECT_EQ(knob.layer, 2);
    knob.setParent(nullptr); // it came off
    // The knob is no longer a child here and still gets its layer back, so the clearing can't rely
    // on the present children alone.
    LayerHelper::ClearRenderLayerOverride(radio);
    EXPECT_EQ(radio.layer, 3);
    EXPECT_EQ(knob.layer, 4);

    EXPECT_FALSE(LayerHelper::DropRaycastLayerMask & the<LayerNames>().mask({"Traps", "No Raycast"}));
    EXPECT_TRUE(LayerHelper::DropRaycastLayerMask & the<LayerNames>().mask({"Default"}));
}

TEST_F(Utility, ListsAreMixedAndDrawnFrom)
{
    std::vector<int> list{1, 2, 3, 4};
    EXPECT_THAT(ListExtensions::Shuffle(list), testing::UnorderedElementsAre(1, 2, 3, 4));
    int sum = 0;
    while (!list.empty())
        sum += ListExtensions::PopRandom(list);
    // Each number is drawn exactly once: 1 + 2 + 3 + 4 = 10. An empty list then gives 0.
    EXPECT_EQ(sum, 10);
    EXPECT_EQ(ListExtensions::PopRandom(list), 0);
}

TEST_F(Utility, ChildrenGoAtOnce)
{
    Object& parent = Object::create("parent");
    for (const char* name : {"a", "b", "c"})
        Object::create(name, &parent);
    // The condition picks the children that go, so "b" is the one that stays.
    EngineEx::DestroyImmediateAllChilds(parent, [](const Object& child) { return child.name != "b"; });
    ASSERT_EQ(parent.children().size(), 1u);
    EXPECT_EQ(parent.children()[0]->name, "b");
}
