/*
 * Compares the text tables of all languages with each other, and with the content that refers to
 * them. The first language is the yardstick: its files tell which tables exist, and its entries
 * are what the others must have. A table is named by its file up to the first dot. The helpers
 * reach folders and texts through the<>(), so each test holds a Runtime while it calls them.
 */
#include <gmock/gmock.h>

#include "Game/UI/Views/Computer/MissionViews.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/text/texts.h"

#include <filesystem>
#include <regex>
#include <set>

using namespace engine;

namespace {

/// "Toasts.you_bought {ItemName}" and so on: what a language has to have.
std::set<std::string> entriesOf(const std::string& language)
{
    std::set<std::string> entries;
    const std::string folder = the<Folders>().shipped + "/texts/" + language;
    for (const std::string& file : filesIn(folder)) {
        const Value table = readJson(folder + '/' + file);
        for (const auto& [key, text] : table.map()) {
            // Matches only up to the end of the name, so whatever may follow it inside the braces
            // makes no difference.
            static const std::regex parameter("\\{\\w+");
            const std::string& words = *text.as<std::string>();
            // Sorted and without duplicates, so a translation may reorder or repeat its
            // parameters: "{B}, {A}, {B}" gives " {A} {B}".
            std::set<std::string> parameters;
            for (std::sregex_iterator found(words.begin(), words.end(), parameter), end; found != end; ++found)
                parameters.insert(found->str() + '}');
            std::string entry = file.substr(0, file.find('.')) + '.' + key;
            for (const std::string& name : parameters)
                entry += ' ' + name;
            entries.insert(entry);
        }
    }
    return entries;
}

/// All that looks like "Toasts.you_bought" and is none, in the content of a folder.
void findUnknown(const Value& value, const std::string& file, const std::set<std::string>& tables,
                 std::vector<std::string>& unknown)
{
    // The whole string has to match, so a sentence that merely contains such a name is passed
    // over. It is reported only if its table exists and the lookup gives back the string itself,
    // which is what a missing text looks like.
    static const std::regex name("([A-Z]\\w*)\\.([a-z0-9_]+)");
    std::smatch parts;
    if (const auto* const map = value.as<Value::Map>()) {
        // Only the values are searched, not the keys.
        for (const auto& [key, each] : *map)
            findUnknown(each, file, tables, unknown);
    } else if (const auto* const list = value.as<Value::List>()) {
        for (const Value& each : *list)
            findUnknown(each, file, tables, unknown);
    } else if (const auto* const text = value.as<std::string>();
               text && std::regex_match(*text, parts, name) && tables.contains(parts[1]) &&
               the<Texts>().get(parts[1].str(), parts[2].str()) == *text)
        unknown.push_back(file + ':' + std::to_string(value.line) + ": " + *text);
}

} // namespace

TEST(Languages, HaveAllThatTemplatesAndScenesName)
{
    const Runtime runtime;
    const std::string content = the<Folders>().shipped;
    std::set<std::string> tables;
    for (const std::string& file : filesIn(content + "/texts/" + the<Texts>().languages()[0].code))
        tables.insert(file.substr(0, file.find('.')));
    std::vector<std::string> unknown;
    using std::filesystem::directory_options, std::filesystem::recursive_directory_iterator;
    // The text tables themselves are left out, as what they contain are the words and not
    // references to them.
    for (const auto& file : recursive_directory_iterator(content, directory_options::follow_directory_symlink))
        if (file.path().extension() == ".json" && !file.path().string().starts_with(content + "/texts/"))
            findUnknown(readJson(file.path()), file.path(), tables, unknown);
    EXPECT_THAT(unknown, testing::IsEmpty());
}

TEST(Languages, SayTheSameThings)
{
    const Runtime runtime;
    const auto& languages = the<Texts>().languages();
    const auto expected = entriesOf(languages[0].code);
    for (const Texts::Language& language : languages) {
        const auto entries = entriesOf(language.code);
        std::vector<std::string> onlyInOne;
        // Needs both sides sorted, which sets are. A translation that lost a parameter shows up
        // twice, once in each form; the first language is compared with itself and gives nothing.
        std::ranges::set_symmetric_difference(expected, entries, std::back_inserter(onlyInOne));
        EXPECT_THAT(onlyInOne, testing::IsEmpty()) << language.name;
    }
}

TEST(Languages, TheBoardCutsJobsBetweenWords)
{
    const Runtime runtime;
    // Where char is signed, bytes beyond ASCII are negative. They belong to letters of several
    // bytes in UTF-8 and count as part of a word; the cast is there because isalnum does not take
    // negative values.
    const auto isInWord = [](char letter) { return std::isalnum(static_cast<unsigned char>(letter)) || letter < 0; };
    for (const Texts::Language& language : the<Texts>().languages()) {
        const Value jobs = readJson(the<Folders>().shipped + "/texts/" + language.code + "/Missions.json");
        for (const auto& [key, text] : jobs.map()) {
            const std::string& words = *text.as<std::string>();
            const std::string shown = nightlatch::MissionTexts::Shorten(words);
            // "Find the..." has 11 bytes, so end is 8, and the cut lies between the "e" at 7 and
            // whatever stands at 8 in the full text. A text that was not shortened equals words,
            // and then end is not used, even if the subtraction wrapped around.
            const std::size_t end = shown.size() - 3; // of what stands before the dots
            EXPECT_FALSE(shown != words && isInWord(words[end - 1]) && isInWord(words[end]))
                << language.code << ' ' << key << ": " << words.substr(0, end);
        }
    }
}
