#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace nightlatch {

/// Puts the arguments in place of {0}, {1} and so on; "{{" and "}}" stand for single braces. Throws
/// std::invalid_argument for a place without an argument. "{0:0.0}" gives the argument to `write` together with "0.0",
/// or stands for it like {0} where there is no such function.
using FormatWriter = std::function<std::string(std::size_t argument, std::string_view format)>;
std::string Format(std::string_view text, const std::vector<std::string>& arguments, const FormatWriter& write = {});

/// In the style of the player's language: "0.0" has one decimal, "0.##" at most two, "#,##0" groups of thousands. "F1"
/// and "N1" stand for "0.0" and "#,##0.0".
std::string FormatNumber(double value, std::string_view format);

} // namespace nightlatch
