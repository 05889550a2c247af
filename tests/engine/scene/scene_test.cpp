#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

/// What the hooks said since the last look.
struct Diary
{
    std::string text;
    std::string take() { return std::exchange(text, {}); }
};

/// Tells every hook as "name.hook ", and may do more in one.
struct Witness : Component
{
    std::map<std::string, std::function<void()>> also;

    void note(const std::string& hook)
    {
        the<Diary>().text += object().name + '.' + hook + ' ';
        if (const auto found = also.find(hook); found != also.end())
            found->second();
    }
    void onCreated() override { note("created"); }
    void onEnabled() override { note("enabled"); }
    void onStarted() override { note("started"); }
    void onUpdate() override { note("update"); }
    void onDisabled() override { note("disabled"); }
    void onDestroyed() override { note("destroyed"); }
    void describe(Description&) {}
};

struct EarlyWitness : Witness
{
    void describe(Description& d) { d.mark(ExecutionOrder{-10}); }
};

struct SceneTest : testing::Test
{
    Runtime runtime;
    static void frame() { the<Frame>().advance(0.01f); }
    static std::string diary() { return the<Diary>().take(); }
};

} // namespace

TEST_F(SceneTest, HooksComeInOrder)
{
    Object& room = Object::create("room", nullptr, false);
    Object& lamp = Object::create("lamp", &room);
    room.add<Witness>();
    lamp.add<EarlyWitness>();
    Witness& off = Object::create("off", &room).add<Witness>();
    off.setEnabled(false);

    const std::tuple<const char*, std::function<void()>, const char*> steps[] = {
        {"an inactive object has no hooks", frame, ""},
        {"activate", [&] { room.setActive(true); }, "lamp.created lamp.enabled room.created room.enabled off.created "},
        {"again", [&] { room.setActive(true); }, ""},
        {"first frame", frame, "lamp.started room.started lamp.update room.update "},
        {"enable", [&] { off.setEnabled(true); }, "off.enabled "},
        {"enabled for a moment only", [&] { off.setEnabled(false); }, "off.disabled "},
        {"was not started", frame, "lamp.update room.update "},
        {"deactivate", [&] { room.setActive(false); }, "room.disabled lamp.disabled "},
        {"still", frame, ""},
        {"reactivate", [&] { room.setActive(true); }, "lamp.enabled room.enabled "},
        {"started once", frame, "lamp.update room.update "},
        {"destroy", [&] { room.destroy(); }, ""},
        {"its last frame", frame,
         "lamp.update room.update room.disabled lamp.disabled room.destroyed lamp.destroyed off.destroyed "},
    };
    for (const auto& [what, act, hooks] : steps) {
        act();
        EXPECT_EQ(diary(), hooks) << what;
    }
    EXPECT_TRUE(the<Scenes>().current().objects().empty());
}
