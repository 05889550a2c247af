#pragma once

#include <cstdint>
#include <string>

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

} // namespace engine
