#include <gmock/gmock.h>

#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/text/texts.h"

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
            static const std::regex parameter("\\{\\w+");
            const std::string& words = *text.as<std::string>();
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

} // namespace

TEST(Languages, SayTheSameThings)
{
    const Runtime runtime;
    const auto& languages = the<Texts>().languages();
    const auto expected = entriesOf(languages[0].code);
    for (const Texts::Language& language : languages) {
        const auto entries = entriesOf(language.code);
        std::vector<std::string> onlyInOne;
        std::ranges::set_symmetric_difference(expected, entries, std::back_inserter(onlyInOne));
        EXPECT_THAT(onlyInOne, testing::IsEmpty()) << language.name;
    }
}
