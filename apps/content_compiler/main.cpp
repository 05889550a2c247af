#include "Configurations/RegisterTypes.h"
#include "Data/RegisterTypes.h"
#include "Database/ContentChecks.h"
#include "Database/ContentCompiler.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/bytes.h"
#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/ui/styles.h"

#include <filesystem>
#include <iostream>

using namespace nightlatch;

namespace {

/// With the models at hand, it shows whether those that the tuning values name are there.
std::vector<std::string> CheckConfigurations()
{
    the<Styles>(); // has the names of colours
    std::vector<std::string> errors;
    for (const Class* type : the<Types>().allOf<AbstractGameConfiguration>())
        try {
            AbstractGameConfiguration::GetInstance(*type);
        } catch (const std::exception& error) {
            errors.push_back(error.what());
        }
    return errors;
}

} // namespace

/// Changes with everything that the tables are made of: the content, and this program.
std::string StampOf(const std::string& content)
{
    namespace fs = std::filesystem;
    std::vector<std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(content))
        files.push_back(entry.path());
    std::ranges::sort(files);
    std::string all = std::to_string(fs::last_write_time("/proc/self/exe").time_since_epoch().count());
    for (const std::string& file : files) {
        all += file + '\n'; // records name files of all kinds
        for (const char* const folder :
             {"/database/", "/configurations/", "/texts/", "/ui/styles.json", "/ui/icons.json"})
            if (file.starts_with(content + folder) && file.ends_with(".json"))
                all += readText(file);
    }
    return hashOf(all);
}

/// content_compiler CONTENT TARGET: makes the tables of CONTENT/database, whose README.md says how, and checks
/// CONTENT/configurations, also whether the texts and files that they name are there. Does nothing if all is as it was
/// the last time.
int main(int count, char** arguments)
{
    if (count != 3) {
        std::cerr << "content_compiler CONTENT TARGET\n";
        return 2;
    }
    const std::string content = arguments[1], target = arguments[2];
    const std::string stamp = StampOf(content), stampFile = target + "/content.stamp";
    const auto isThere = [&](const char* table) { return fileExists(target + table); };
    if (isThere("/Static.bin") && isThere("/Templates.bin") && isThere("/DataLists.bin") && fileExists(stampFile) &&
        readText(stampFile) == stamp)
        return 0;

    const engine::Runtime runtime;
    the<Folders>().shipped = content;
    RegisterDataTypes(the<Types>());
    RegisterConfigurations(the<Types>());
    the<ContentChecks>().value = CheckReferences;
    auto errors = CompileContent(content + "/database", target);
    if (errors.empty())
        errors = CheckConfigurations();
    if (errors.empty())
        replaceFile(stampFile, stamp);
    else
        deleteFile(stampFile); // the next build shall try again
    for (const std::string& error : errors)
        std::cerr << error << '\n';
    return errors.empty() ? 0 : 1;
}
