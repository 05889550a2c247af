/*
 * Checks how tweens move a number over time and when they call back. Lamp offers its light as a
 * getter, a setter and a target value; the tests advance the frame by hand and then compare the
 * light and a log that the callbacks write. The runtime is declared before the lamp, so the lamp
 * is destroyed while the runtime still lives.
 */
#include "engine/core/enums.h"
#include "engine/core/runtime.h"
#include "engine/tween/tween.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::FloatNear;

struct Lamp : Owner
{
    float light = 0;
    int steps = 0;
    TweenMotion toLight(float to)
    {
        return change(
            *this, [this] { return light; }, [this](float value) { light = value, ++steps; }, to);
    }
};

struct TweenTest : testing::Test
{
    Runtime runtime;
    Lamp lamp;
    std::string log;
    std::function<void()> note(const char* text)
    {
        return [this, text] { log += text; };
    }
    // Quarters of a second are exact in binary, so frames add up to a duration without rounding
    // and the tests may compare ends exactly.
    void run(int frames, float seconds = 0.25f)
    {
        for (int i = 0; i < frames; ++i)
            the<Frame>().advance(seconds);
    }
};

TEST(Ease, RunsFromZeroToOne)
{
    for (const auto& [name, value] : enumerationOf<Ease>().members) {
        const Ease ease = Ease(value);
        EXPECT_EQ(eased(ease, 0), 0) << name;
        EXPECT_EQ(eased(ease, 1), 1) << name;
        EXPECT_NEAR(eased(ease, 0.0001f), 0, 0.01) << name;
        EXPECT_NEAR(eased(ease, 0.9999f), 1, 0.01) << name;
    }
    EXPECT_FLOAT_EQ(eased(Ease::Default, 0.5f), 0.75f);
}

TEST_F(TweenTest, WaitsStartsStepsAndCompletes)
{
    tween(lamp, lamp.toLight(8), 1,
          {.ease = Ease::Linear,
           .delay = 0.5f,
           .started = note("start "),
           .completed = note("complete "),
           .ended = note("end")});
    run(1);
    lamp.light = 4; // it starts from what is there after the delay
    // One frame uses up the delay and two make half of the second: 4 + (8 - 4) * 0.5 = 6.
    run(3);
    EXPECT_FLOAT_EQ(lamp.light, 6);
    EXPECT_EQ(log, "start ");
    run(4);
    EXPECT_EQ(lamp.light, 8);
    EXPECT_EQ(log, "start complete end");
}

TEST_F(TweenTest, WithoutDurationItAppliesAtOnce)
{
    const Tween done = tween(lamp, lamp.toLight(3), 0, {.completed = note("complete")});
    EXPECT_EQ(lamp.light, 3);
    EXPECT_EQ(log, "complete");
    EXPECT_FALSE(done.isRunning());
}

TEST_F(TweenTest, FollowsGameTimeOrRealTime)
{
    Lamp other;
    the<Frame>().timeScale = 0;
    tween(lamp, lamp.toLight(1), 1);
    tween(other, other.toLight(1), 1, {.pace = Pace::Real});
    run(4);
    EXPECT_EQ(lamp.light, 0);
    EXPECT_EQ(other.light, 1);
}

TEST_F(TweenTest, TheLaterOfTwoWins)
{
    tween(lamp, lamp.toLight(100), 1);
    tween(lamp, lamp.toLight(10), 0.5f, {.ease = Ease::Linear});
    run(1);
    // From a start of 0 the later tween would show exactly 5 here. More than that means it set out
    // from a light the earlier one had already raised.
    EXPECT_GT(lamp.light, 5);
    EXPECT_LT(lamp.light, 60);
    run(1);
    EXPECT_EQ(lamp.light, 10);
    run(2);
    EXPECT_EQ(lamp.light, 100);
}

TEST_F(TweenTest, EndsWithItsTargetOrItsOwner)
{
    auto target = std::make_unique<Lamp>();
    auto owner = std::make_unique<Owner>();
    // The first belongs to the lamp and moves the target, the second belongs to the owner and
    // moves the lamp. Losing the target still calls ended, but not completed; losing the owner
    // calls nothing.
    const Tween first = tween(lamp, target->toLight(1), 1, {.completed = note("wrong"), .ended = note("end")});
    const Tween second = tween(*owner, lamp.toLight(1), 1, {.ended = note("wrong")});
    target.reset();
    owner.reset();
    run(2);
    EXPECT_FALSE(first.isRunning() || second.isRunning());
    EXPECT_EQ(log, "end") << "for the owner that is still there";
}

TEST_F(TweenTest, KillsAndCompletesByTarget)
{
    tween(lamp, lamp.toLight(1), 1, {.id = 1, .completed = note("one "), .ended = note("end ")});
    tween(lamp, lamp.toLight(2), 1, {.id = 2, .completed = note("two "), .ended = note("end ")});
    // Completing id 2 jumps to its end value and calls both of its callbacks. The kill then ends
    // id 1 where it is, with ended alone.
    completeTweens(lamp, 2);
    EXPECT_EQ(lamp.light, 2);
    killTweens(lamp);
    EXPECT_EQ(log, "two end end ");
    run(4);
    EXPECT_EQ(lamp.light, 2);

    // An endless tween has no last loop to jump to, so completed stays silent.
    tween(lamp, lamp.toLight(5), 1, {.loops = endless, .completed = note("never")});
    completeTweens(lamp);
    EXPECT_EQ(log, "two end end ");
}

TEST_F(TweenTest, SequencesLoopAndSwing)
{
    std::vector<float> seen;
    const auto look = [&](float) { seen.push_back(lamp.light); };
    // One loop takes 0.5 + 0.25 + 0.25 s, four frames: up to 4 by way of 2, down to 0, and a rest
    // at 0. The call lies between the two moves and so comes once in each loop.
    Sequence()
        .append(lamp.toLight(4), 0.5f, Ease::Linear)
        .call(note("call "))
        .append(lamp.toLight(0), 0.25f, Ease::Linear)
        .pause(0.25f)
        .play(lamp, {.loops = 2, .stepped = look, .completed = note("complete")});
    run(9);
    EXPECT_THAT(seen, ElementsAre(2, 4, 0, 0, 2, 4, 0, 0));
    EXPECT_EQ(log, "call call complete");

    seen.clear();
    // One way counts as one loop, so three loops go up, down and up, and end at 1 after six
    // frames.
    tween(lamp, lamp.toLight(1), 0.5f, {.ease = Ease::Linear, .loops = 3, .isBackAndForth = true, .stepped = look});
    run(7);
    EXPECT_THAT(seen, ElementsAre(0.5f, 1, 0.5f, 0, 0.5f, 1));
}

TEST_F(TweenTest, RewindsToTheStart)
{
    lamp.light = 3;
    Tween running = tween(lamp, lamp.toLight(7), 1, {.delay = 0.25f});
    run(3);
    EXPECT_GT(lamp.light, 3);
    running.rewind();
    EXPECT_EQ(lamp.light, 3);
    running.pause();
    run(8);
    EXPECT_EQ(lamp.light, 3);
    running.resume();
    // Five frames are enough for the delay of 0.25 s and the whole second.
    run(5);
    EXPECT_EQ(lamp.light, 7);
}
