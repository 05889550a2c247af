#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

/// Numbers as people read them. The process's locale never counts: without a style they read 1,234.5 everywhere, and with
/// the<Texts>().numberStyle() they follow the language that the player has chosen.
namespace engine {

struct NumberStyle
{
    std::string group = ","; // between thousands
    std::string point = ".";
};

std::string numberText(std::int64_t value, const NumberStyle& style = {});              // 1,234
std::string numberText(double value, int decimals, const NumberStyle& style = {});      // 1,234.50
std::string percentText(double share, int decimals = 0, const NumberStyle& style = {}); // 0.25 gives 25%
std::string fixedText(double value, int decimals);                                      // 1234.50

/// Puts texts in the place of {0}, {1} and so on: fillIn("{0} of {1}", {"3", "5"}). What has no text stays.
std::string fillIn(std::string_view pattern, std::initializer_list<std::string_view> texts);

} // namespace engine
