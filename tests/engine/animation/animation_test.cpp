/*
 * Plays the shipped person animation on a figure with hips and one leg, and judges it mostly by
 * where those objects end up. Time passes only when a test advances the frame, in steps of 0.05
 * seconds, so every measurement also moves the animation on. The figure starts out inactive, which
 * lets a test fire a trigger before the animation runs. The last test checks that names inside an
 * animation can be resolved.
 */
#include "engine/animation/animator.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

struct AnimationTest : testing::Test
{
    Runtime runtime;
    Object& figure = Object::create("Figure", nullptr, false);
    // Each object needs its parent to exist, so the order of these members matters.
    Object& hips = Object::create("Hips", &figure);
    Object& leg = Object::create("LeftLeg", &hips);
    Animator& animator = figure.add<Animator>();

    AnimationTest()
    {
        hips.setLocalPosition({0, 0.9f, 0});
        animator.animation.address = "animations/person";
    }
    // Runs before the members are destroyed, so the scenes end while the runtime is still there.
    ~AnimationTest() override { the<Scenes>().end(); }

    void pass(float seconds)
    {
        // The small margin keeps rounding from adding a step: 0.05 gives exactly one, and 1 gives
        // twenty.
        for (float t = 0; t < seconds - 0.001f; t += 0.05f)
            the<Frame>().advance(0.05f);
    }
    /// How far the foot swings back and forth within a second.
    float swing()
    {
        // The foot's direction has length one, so its z lies between -1 and 1 and the first sample
        // replaces both starting values.
        float low = 1, high = -1;
        for (int i = 0; i < 20; ++i) {
            pass(0.05f);
            const float forward = (leg.localRotation() * Vec3{0, -1, 0}).z;
            low = std::min(low, forward);
            high = std::max(high, forward);
        }
        return high - low;
    }
};

TEST_F(AnimationTest, AParameterLeadsFromStandingToRunning)
{
    figure.setActive(true);
    EXPECT_LT(swing(), 0.01f);
    animator.set("locomotion", 0.25f);
    const float slow = swing();
    animator.set("locomotion", 0.5f);
    const float walk = swing();
    animator.set("locomotion", 1);
    EXPECT_EQ(animator.get("locomotion"), 1);
    EXPECT_GT(slow, 0.2f);
    EXPECT_GT(walk, slow * 1.5f);
    EXPECT_GT(swing(), walk * 1.3f);
    EXPECT_THROW(animator.set("speed", 1), std::invalid_argument);
}

TEST_F(AnimationTest, TriggersLeadToStatesAndBack)
{
    Owner owner;
    std::vector<std::string> ended;
    animator.finished.connect(owner, [&](const std::string& state) { ended.push_back(state); });
    // The trigger has to be kept until the figure becomes active.
    animator.fire("Sit And Lay"); // before the figure is there
    figure.setActive(true);
    pass(1);
    EXPECT_NEAR(hips.localPosition().y, 0.47, 0.01);
    pass(2.5f);
    EXPECT_EQ(animator.state(), "Lie");
    EXPECT_GT((hips.rotation() * Vec3::forward).y, 0.99f) << "on the back";
    animator.fire("Wave");
    // A trigger that leads nowhere from this state leaves it as it is, without an error.
    EXPECT_EQ(animator.state(), "Lie");

    animator.fire("Abort State Animation");
    pass(0.05f);
    EXPECT_LT(hips.localPosition().y, 0.8f) << "it takes a moment to get up";
    pass(0.5f);
    EXPECT_NEAR(hips.localPosition().y, 0.9, 0.02);
    animator.fire("Die");
    pass(3);
    // What is reported is the name that was fired, not the state "Lie" that it led to, and the
    // ignored "Wave" leaves no entry.
    EXPECT_THAT(ended, ElementsAre("Sit And Lay", "Die"));
}

TEST(Animation, NamesMustLeadSomewhere)
{
    Runtime runtime;
    for (const std::string& address : assetsIn<Animation>("animations"))
        loadAssetNow<Animation>(address);

    Animation animation;
    // Goes from one gap to the next: the start names no state, then the state names no motion, and
    // finally a motion with a single default key is enough.
    animation.start = "Stand";
    EXPECT_THROW(animation.prepare(), std::invalid_argument);
    animation.states["Stand"].motions = {{0, "Breathe", nullptr}};
    EXPECT_THROW(animation.prepare(), std::invalid_argument);
    animation.motions["Breathe"].keys.resize(1);
    animation.prepare();
}

} // namespace
