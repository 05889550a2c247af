#pragma once

#include "engine/core/event.h"
#include "engine/core/formats.h"
#include "engine/core/value.h"

#include <unordered_map>

namespace engine {

/// The texts that the player reads, in the chosen language: the<Texts>().get("Item", "weight", {{"kilos", 2.5}}).
///
/// content/texts/languages.json lists the languages, and content/texts/LANGUAGE/TABLE.json holds a table of texts by
/// their keys. A text names the values that it wants: "You have {count} {count:key|keys}". A number reads as the
/// language writes it, and chooses the first of several forms when it is 1 or not given: "{count:key|keys}" is a key.
///
/// Who has never chosen gets the language of the device, or the first one.
class Texts : public Owner
{
public:
    Texts();

    /// Where the chosen language lacks a text, the first language serves. Where that lacks it too, or the whole table
    /// is wrong, the answer is "TABLE.KEY". What names neither table nor key is empty.
    std::string get(std::string_view table, std::string_view key, const Value::Map& values = {}) const;

    struct Language : NumberStyle
    {
        std::string code, name; // "de", "Deutsch"
        void describe(Description& d);
    };
    const std::vector<Language>& languages() const { return known; }
    const Language& language() const { return known[chosen]; }

    /// Reads the language's tables, and remembers the choice for the next start. Throws std::invalid_argument for an
    /// unknown code.
    void choose(std::string_view code);
    /// The language is another one now; whoever shows texts gets them anew.
    Event<> changed;

private:
    struct Hash
    {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    template <class T>
    using ByName = std::unordered_map<std::string, T, Hash, std::equal_to<>>;
    using Tables = ByName<ByName<std::string>>;

    static Tables read(const std::string& code);
    void use(std::size_t language);

    std::vector<Language> known;
    std::size_t chosen = 0;
    Tables first, own; // the latter is empty while the first language is chosen
};

} // namespace engine
