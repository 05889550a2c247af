#include "Data/RegisterTypes.h"
#include "Database/ContentCompiler.h"
#include "engine/core/runtime.h"
#include "engine/core/types.h"

#include <iostream>

using namespace nightlatch;

/// content_compiler SOURCE TARGET: see content/database/README.md.
int main(int count, char** arguments)
{
    if (count != 3) {
        std::cerr << "content_compiler SOURCE TARGET\n";
        return 2;
    }
    const engine::Runtime runtime;
    RegisterDataTypes(the<Types>());
    const auto errors = CompileContent(arguments[1], arguments[2]);
    for (const std::string& error : errors)
        std::cerr << error << '\n';
    return errors.empty() ? 0 : 1;
}
