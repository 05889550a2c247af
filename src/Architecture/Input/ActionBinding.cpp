/*
 * Builds the key names that hints on the screen show, such as "L SHIFT+A". Modifiers come first,
 * each with its side if one is set, then the key: a letter as the player's keyboard has it,
 * anything else by a fixed table or by the name of its enum value. The methods of Key read its
 * map, so they need a Key that isValid().
 */
#include "Architecture/Input/ActionBinding.h"

namespace nightlatch {

std::string ActionBinding::GetFriendlyKeyCodeName(engine::Key key)
{
    using engine::Key;
    static constexpr std::pair<Key, const char*> names[] = {
        {Key::Escape, "ESC"},
        {Key::DoubleQuote, "\""},
        {Key::Plus, "+"},
        {Key::Comma, ","},
        {Key::Minus, "-"},
        {Key::Period, "."},
        {Key::Slash, "/"},
        {Key::Semicolon, ";"},
        {Key::LeftBracket, "["},
        {Key::RightBracket, "]"},
        {Key::Pipe, "|"},
        {Key::Tilde, "~"},
        {Key::Delete, "DEL"},
        {Key::KeypadPeriod, "NUM ."},
        {Key::KeypadDivide, "NUM /"},
        {Key::KeypadMultiply, "NUM *"},
        {Key::KeypadMinus, "NUM -"},
        {Key::KeypadPlus, "NUM +"},
        {Key::UpArrow, "UP"},
        {Key::DownArrow, "DOWN"},
        {Key::RightArrow, "RIGHT"},
        {Key::LeftArrow, "LEFT"},
        {Key::Insert, "INS"},
        {Key::PageUp, "PG UP"},
        {Key::PageDown, "PG DN"},
        {Key::CapsLock, "CAPS LOCK"},
        {Key::RightShift, "R SHIFT"},
        {Key::LeftShift, "L SHIFT"},
        {Key::RightControl, "R CTRL"},
        {Key::LeftControl, "L CTRL"},
        {Key::RightAlt, "R ALT"},
        {Key::LeftAlt, "L ALT"},
        {Key::RightCommand, "R CMD"},
        {Key::LeftCommand, "L CMD"},
    };
    for (const auto& [known, name] : names)
        if (known == key)
            return name;

    // Keys outside the table are named after their enum value: "Alpha7" becomes "7".
    std::string name = textOf(key);
    if (name.starts_with("Alpha"))
        return name.substr(5);
    // Seven letters are "Keypad" and one sign, so "Keypad7" becomes "NUM7". Longer names are only
    // put in capitals below.
    if (name.starts_with("Keypad") && name.size() == 7)
        return "NUM" + name.substr(6);
    for (char& letter : name)
        letter = letter >= 'a' && letter <= 'z' ? char(letter - 'a' + 'A') : letter;
    return name;
}

std::string ActionBinding::Key::GetModiffierName(Modifier modifier) const
{
    static constexpr const char* names[] = {"", "CTRL", "ALT", "SHIFT", "CMD"};
    if (modifier == Modifier::None)
        return "";
    // Two bits for each modifier, the first one lowest: 1 is left, 2 is right, and 0 or 3 names no
    // side. For SHIFT, the third, the shift is 4, so sides of 16 give 1 and "L SHIFT".
    const int sides = map->modifierSides >> 2 * (int(modifier) - 1) & 3;
    return (sides == 1 ? "L " : sides == 2 ? "R " : "") + std::string(names[int(modifier)]);
}

std::string ActionBinding::Key::GetModiffiersPrefix(bool withEndingPlus) const
{
    std::string prefix;
    // The first None ends the list; what stands after it is not read.
    for (const Modifier modifier : map->modifiers) {
        if (modifier == Modifier::None)
            break;
        prefix += (prefix.empty() ? "" : "+") + GetModiffierName(modifier);
    }
    // No plus is added to an empty prefix, else a plain key would read "+A".
    return withEndingPlus && !prefix.empty() ? prefix + '+' : prefix;
}

std::string ActionBinding::Key::GetFullFriendlyName() const
{
    // Keys are known by their place, and on other keyboards another letter is there.
    const char sign =
        map->key >= engine::Key::A && map->key <= engine::Key::Z ? engine::Window::signOn(int(map->key)) : '\0';
    // Without a Latin sign, signOn() gives 0 and the name of the key itself is used. On a French
    // keyboard, Key::Q with left SHIFT reads "L SHIFT+A".
    return GetModiffiersPrefix(true) + (sign ? std::string(1, sign) : GetFriendlyKeyCodeName(map->key));
}

} // namespace nightlatch
