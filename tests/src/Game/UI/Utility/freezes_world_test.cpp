/*
 * Checks that world time stands still while an active object has an enabled FreezesWorld, and runs
 * again when the last of them is hidden or destroyed.
 */
#include "Game/UI/Utility/FreezesWorld.h"
#include "Utils/Engine.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"

#include <gtest/gtest.h>

using namespace nightlatch;

TEST(FreezesWorld, UntilTheLastWindowHasGoneHoweverItGoes)
{
    Runtime runtime;
    registerEngineTypes(the<Types>());
    the<Types>().add<FreezesWorld>();
    the<Scenes>().loadNow("test", parseJson(R"([
        { "name": "Reward", "components": { "FreezesWorld": {} } },
        { "name": "Message", "components": { "FreezesWorld": { "enabled": false } } }])"));
    // Message starts disabled, so the first 0 comes from Reward alone.
    FreezesWorld& message = *the<Scenes>().findPath("Message")->find<FreezesWorld>();
    EXPECT_EQ(the<Frame>().timeScale, 0);
    message.setEnabled(true);
    the<Scenes>().findPath("Reward")->setActive(false);
    EXPECT_EQ(the<Frame>().timeScale, 0);
    message.object().destroy();
    // Time is checked only after a frame has followed destroy().
    the<Frame>().advance(1 / 60.f);
    EXPECT_EQ(the<Frame>().timeScale, 1);
    the<Scenes>().end();
}
