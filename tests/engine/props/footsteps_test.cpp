/*
 * Lets a person walk from a bare floor onto a carpet and listens to the recorded sound. Each frame
 * moves the person, waits for the workers and takes the same 0.02 s of audio, so sound and
 * movement keep step without a sound device's clock. Checked are the side the steps come from, the
 * clip for each ground and silence when standing.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/physics/collider.h"
#include "engine/scene/scenes.h"
#include "engine/props/footsteps.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Footsteps, AreHeardFromWhereSomebodyWalksOnWhatHeWalksOn)
{
    Runtime runtime;
    the<Audio>().openForRecording();
    Object::create("ears").add<AudioListener>();
    Object& floor = Object::create("floor");
    floor.add<BoxCollider>().setSize({20, 0.01f, 20});
    Object& carpet = Object::create("carpet");
    // The carpet covers z 5 to 15. The person starts at z -2, is at 1 after the first walk and at
    // 7 after the second.
    carpet.setPosition({0, 0.01f, 10});
    carpet.add<BoxCollider>().setSize({20, 0.01f, 10});
    carpet.add<Ground>().steps.walk.address = "sounds/walk_carpet";

    Object& person = Object::create("person");
    person.setPosition({-3, 0, -2});
    auto& source = person.add<AudioSource>();
    source.is3D = true;
    person.add<Footsteps>();
    double left = 0, right = 0;
    const auto walk = [&](float seconds, float speed) {
        for (float time = 0; time < seconds; time += 0.02f) {
            person.setPosition(person.position() + Vec3::forward * (speed * 0.02f));
            the<Frame>().advance(0.02f);
            the<Workers>().finish(); // loads the sound
            const Samples heard = the<Audio>().record(0.02f);
            // Left and right values alternate.
            for (std::size_t i = 0; i < heard.values.size(); i += 2) {
                left += std::abs(heard.values[i]);
                right += std::abs(heard.values[i + 1]);
            }
        }
    };
    walk(2, 1.5f);
    EXPECT_TRUE(source.isPlaying());
    EXPECT_GT(left, right * 2);
    EXPECT_EQ(source.clip(), loadedAsset<AudioClip>("sounds/walk_wood"));
    walk(4, 1.5f);
    EXPECT_EQ(source.clip(), loadedAsset<AudioClip>("sounds/walk_carpet"));
    walk(0.5f, 0);
    EXPECT_FALSE(source.isPlaying());
    the<Scenes>().end();
}
