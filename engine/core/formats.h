#pragma once

#include <cstdint>
#include <string>

/// Numbers as people read them. The process's locale never counts: the<NumberStyle>() is that of the language that the
/// player has chosen.
namespace engine {

struct NumberStyle
{
    std::string group = ","; // between thousands
    std::string point = ".";
    bool hasHalfDays = true; // 6:30pm, else 18:30
};

std::string numberText(std::int64_t value); // 1,234
std::string numberText(std::int64_t value, const NumberStyle& style);
std::string numberText(double value, int decimals); // 1,234.50
std::string fixedText(double value, int decimals);  // 1234.50, in every language

} // namespace engine
