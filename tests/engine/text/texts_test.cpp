/*
 * Checks that texts are found by name and key in the chosen language and filled with values in
 * that language's number style. The fixture writes small JSON files into a folder of its own and
 * starts a runtime on them. A test can start another runtime on the same folder to see what
 * outlasts the first.
 */
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/text/texts.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace engine;

namespace {

struct TextsTest : testing::Test
{
    TextsTest()
    {
        // Set before start(), or the first language would depend on the machine that runs the
        // test.
        setenv("SDL_PREFERRED_LOCALES", "en", true);
        write("texts/languages.json", R"([{ "code": "en", "name": "English", "group": ",", "point": "." },
                                          { "code": "de", "name": "Deutsch", "group": ".", "point": "," }])");
        write("texts/en/Item.json",
              R"({ "keys": "You have {count} {count:key|keys}", "weight": "{kilos} kg {x} {", "only": "Only here" })");
        write("texts/de/Item.json", R"({ "keys": "Du hast {count} Schlüssel", "weight": "{kilos} kg" })");
        write("texts/de/Broken.json", R"({ "list": [] })");
        start();
    }
    ~TextsTest() override { std::filesystem::remove_all(folder); }

    void write(const std::string& file, std::string_view text) { replaceFile(folder + '/' + file, text); }
    void start()
    {
        runtime.reset();
        runtime = std::make_unique<Runtime>();
        the<Folders>().shipped = folder;
        the<Folders>().player = folder + "/player";
    }

    const std::string folder = testing::TempDir() + "texts_test." + std::to_string(getpid());
    std::unique_ptr<Runtime> runtime;
};

} // namespace

TEST_F(TextsTest, FollowTheChosenLanguage)
{
    const auto item = [](const char* key, const Value::Map& values = {}) {
        return the<Texts>().get("Item", key, values);
    };
    EXPECT_EQ(item("keys", {{"count", 1}}), "You have 1 key");
    EXPECT_EQ(item("keys", {{"count", 1200}}), "You have 1,200 keys");
    // Without a value the placeholder stays as written, and the choice falls to its first form.
    EXPECT_EQ(item("keys"), "You have {count} key");
    EXPECT_EQ(item("weight", {{"kilos", 2.5}}), "2.5 kg {x} {");
    EXPECT_EQ(item("weight", {{"kilos", 200.0}}), "200 kg {x} {");
    EXPECT_EQ(item("weight", {{"kilos", "many"}}), "many kg {x} {");

    Owner label;
    std::string shown;
    the<Texts>().changed.connect(label, [&] { shown = item("keys", {{"count", 1200}}); });
    the<Texts>().choose("de");
    EXPECT_EQ(shown, "Du hast 1.200 Schlüssel");
    EXPECT_EQ(item("weight", {{"kilos", 1234.567}}), "1.234,57 kg");
    EXPECT_EQ(item("only"), "Only here") << "the first language serves";
    EXPECT_EQ(item("none"), "Item.none");
    // A list is no text, so the key is answered like a missing one.
    EXPECT_EQ(the<Texts>().get("Broken", "list"), "Broken.list");
    EXPECT_THROW(the<Texts>().choose("xx"), std::invalid_argument);

    // The device still prefers en, so after the restart Deutsch can come only from what was
    // stored. The workers finish before the old runtime goes.
    the<Workers>().finish();
    start();
    EXPECT_EQ(the<Texts>().language().name, "Deutsch") << "remembered";
}

TEST_F(TextsTest, BeginInTheLanguageOfTheDevice)
{
    // fr is not on offer, so de_AT decides by its language; with fr alone, the first language
    // listed serves.
    for (const auto& [preferred, code] : {std::pair("fr_FR,de_AT,en_GB", "de"), {"fr", "en"}}) {
        setenv("SDL_PREFERRED_LOCALES", preferred, true);
        start();
        EXPECT_EQ(the<Texts>().language().code, code);
    }
}
