#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace nightlatch {

/// Puts the arguments in place of {0}, {1} and so on; "{{" and "}}" stand for single braces. Throws
/// std::invalid_argument for a place without an argument.
std::string Format(std::string_view text, const std::vector<std::string>& arguments);

} // namespace nightlatch
