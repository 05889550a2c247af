#include "Configurations/RegisterTypes.h"
#include "Data/RegisterTypes.h"
#include "Database/ContentCompiler.h"
#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/ui/styles.h"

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

/// content_compiler CONTENT TARGET: makes the tables of CONTENT/database, whose README.md says how, and checks
/// CONTENT/configurations.
int main(int count, char** arguments)
{
    if (count != 3) {
        std::cerr << "content_compiler CONTENT TARGET\n";
        return 2;
    }
    const std::string content = arguments[1], target = arguments[2];
    const engine::Runtime runtime;
    the<Folders>().shipped = content;
    RegisterDataTypes(the<Types>());
    RegisterConfigurations(the<Types>());
    auto errors = CompileContent(content + "/database", target);
    if (errors.empty()) {
        errors = CheckConfigurations();
        if (!errors.empty())
            deleteFile(target + "/Static.bin"); // the next build shall try again
    }
    for (const std::string& error : errors)
        std::cerr << error << '\n';
    return errors.empty() ? 0 : 1;
}
