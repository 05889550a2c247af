/*
 * Runs the program as its command line and a script would, and looks at the exit code and the
 * first message. The helper writes the steps to a temporary file, opens the app with it, builds a
 * small scene and runs until the script ends. Scripts reach the Walker by the path of its object
 * and the names it describes. Every play has a Runtime of its own, so nothing carries over from
 * one to the next.
 */
#include "engine/app/app.h"
#include "engine/app/script.h"
#include "engine/core/dates.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/scene/scenes.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace engine;

// What the graphics driver never gives back is not ours to find.
extern "C" const char* __asan_default_options();
// AddressSanitizer looks this function up by its plain C name, hence the extern "C". Only the
// search for leaks is turned off; its other checks stay on.
extern "C" const char* __asan_default_options()
{
    return "detect_leaks=0";
}

namespace {

struct Walker : Component
{
    int steps = 0;
    float speed = 0;
    // Taken from the simulated clock, so a script that sets the clock also changes the age.
    DateTime born = the<Clock>().now();
    double age() const { return (the<Clock>().now() - born).totalSeconds(); }
    void setSpeed(float to) { speed = to; }
    void onUpdate() override
    {
        steps += the<Input>().isHeld(Key::W);
        // Scaled by the length of the frame: speed 2 with steps of 0.02 seconds moves 0.04 per
        // frame, so z reaches 1 after about 25 frames.
        object().setPosition(object().position() + Vec3::forward * speed * the<Frame>().seconds());
    }
    void describe(Description& d)
    {
        // These are the names that the scripts below use in their paths: steps, age and setSpeed.
        d.runtime(NAMED(steps, speed));
        d.computed<&Walker::age>();
        d.operation<&Walker::setSpeed>();
    }
};

/// The exit code and the first error of a program that a script plays.
std::pair<int, std::string> play(const std::string& steps, const char* show = "--no-window")
{
    Runtime runtime;
    App& app = the<App>();
    // The process id keeps test programs that run at the same time out of each other's folder.
    const std::string folder = testing::TempDir() + std::to_string(getpid()) + '/', file = folder + "steps.txt";
    replaceFile(file, steps);
    // The fixed step makes the outcome independent of the machine's speed. The count passed below
    // has to match the number of entries.
    const char* arguments[] = {"program", show, "--size", "320x200", "--step", "0.02", "--script", file.c_str()};
    app.readArguments(8, arguments);
    app.open("test");
    std::string error;
    the<Log>().written.connect(app, [&](const LogEntry& entry) {
        // Only the first message is kept. Its context starts with the path of the script, and
        // cutting off the folder leaves "steps.txt:1: ...", which tests can compare.
        if (error.empty())
            error = (entry.context + ": " + entry.text).substr(folder.size());
    });
    Object::create("street");
    Object::create("old man", the<Scenes>().findPath("street")).add<Walker>();
    const int code = app.run();
    std::filesystem::remove_all(folder);
    return {code, error};
}

} // namespace

TEST(App, SaysWhatItUnderstands)
{
    const Runtime runtime;
    const auto read = [](std::vector<const char*> arguments) -> std::string {
        // The first argument is by custom the program's own name, so the real ones start after it.
        arguments.insert(arguments.begin(), "program");
        try {
            // Turns the three outcomes into strings that can be compared: true to go on, false
            // when the answer has been given, and an exception for bad input.
            return the<App>().readArguments(int(arguments.size()), arguments.data()) ? "starts" : "has told";
        } catch (const std::invalid_argument& error) {
            return error.what();
        }
    };
    EXPECT_EQ(read({"--phone", "--size", "1600x720"}), "starts");
    EXPECT_EQ(the<App>().size, (Vec2i{1600, 720}));
    // In turn: no second number, an empty one, a zero, and something left over after the number.
    for (const char* const size : {"1280", "1280x", "0x720", "1280x720p"})
        EXPECT_EQ(read({"--size", size}), std::string("--size: expected something like 1280x720, found ") + size);
    EXPECT_EQ(read({"--step", "0,05"}), "--step: expected something like 0.05, found 0,05");
    EXPECT_EQ(read({"--dance"}), "there is no --dance; --help says what there is");
    EXPECT_EQ(read({"--help"}), "has told");
}

TEST(Script, PlaysAProgram)
{
    // Indentation, blank lines and comments are part of the script on purpose. The bounds for the
    // age are one hour from setting the clock plus the 30 seconds waited, with two seconds to
    // spare. The unknown step after quit shows that nothing is run beyond it.
    const auto [code, error] = play(R"(
        # walks for a while
        call "street/old man.Walker.setSpeed" 2
        wait until street/old man.position.z > 1 within 2
        expect street/old man.position == [0, 0, 1]
        key W 0.1
        expect street/old man.steps > 3
        print street/old man
        call street.setActive false
        wait frames 2
        expect street/old man.isActiveInHierarchy == false

        # The clock goes by frames.
        clock 01:00
        wait 30
        expect street/old man.age > 3630
        expect street/old man.age < 3632
        quit
        dance
    )");
    EXPECT_EQ(error, "");
    EXPECT_EQ(code, 0);
}

TEST(Script, AFailedStepEndsTheProgramAndSaysWhatItFound)
{
    const std::pair<const char*, const char*> failures[] = {
        {"expect street/old man.steps == 3", "steps.txt:1: expect street/old man.steps == 3: found 0"},
        {"\nwait until street.Lamp.isLit == true within 0.1",
         "steps.txt:2: wait until street.Lamp.isLit == true within 0.1: waited in vain: street has no Lamp"},
        {"tap play", "steps.txt:1: tap play: no element is called play"},
        {"dance", "steps.txt:1: dance: there is no such step"},
    };
    for (const auto& [steps, message] : failures) {
        const auto [code, error] = play(steps);
        EXPECT_EQ(error, message);
        EXPECT_EQ(code, 1);
    }
}

TEST(Script, TakesPictures)
{
    // Lies beside the folder that play() removes, not in it, so the picture is still there to be
    // read and has to be deleted here.
    const std::string file = testing::TempDir() + std::to_string(getpid()) + ".png";
    const auto [code, error] = play("wait frames 2\npicture " + file + "\nquit", "--hidden");
    EXPECT_EQ(error, "");
    EXPECT_EQ(decodePicture(readFileNow(file)).width, 320);
    deleteFile(file);
}
