#include "Backend/Config/ConfigKeys.h"

namespace nightlatch {

const std::map<std::string_view, ConfigKeys::Default>& ConfigKeys::Defaults()
{
    static const std::map<std::string_view, Default> defaults{
#define KEY_AS(constant, key, ...) {key, {__VA_ARGS__}},
#include "Backend/Config/ConfigKeys.inc"
    };
    return defaults;
}

} // namespace nightlatch
