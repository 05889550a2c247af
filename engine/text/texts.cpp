/*
 * Looks up texts by table and key and fills values into them. The constructor reads the list of
 * languages, loads the first as a fallback, and then picks the remembered language or one of the
 * device. Changing the language replaces its tables and the number style together, since filled-in
 * numbers are written in that style.
 */
#include "engine/text/texts.h"

#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"

#include <SDL_locale.h>
#include <SDL_stdinc.h>

namespace engine {

namespace {

constexpr std::string_view setting = "language";

std::string folder()
{
    return the<Folders>().shipped + "/texts/";
}

/// The favourite first.
std::vector<std::string> languagesOfTheDevice()
{
    std::vector<std::string> codes;
    // SDL may return null, and ends the list with an entry without a language. The array is one
    // block, so a single SDL_free releases it.
    const std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
    for (const SDL_Locale* locale = locales.get(); locale && locale->language; ++locale)
        codes.push_back(locale->language);
    return codes;
}

void appendValue(std::string& text, const Value& value)
{
    if (const auto* written = value.as<std::string>())
        text += *written;
    else if (const auto* whole = value.as<std::int64_t>())
        text += numberText(*whole);
    else if (const auto* real = value.as<double>()) {
        // Trims the decimals, so that "2.50" becomes "2.5" and "3.00" becomes "3". The point is
        // the language's own, and goes too once nothing follows it.
        text += numberText(*real, 2);
        for (int i = 0; i < 2 && text.back() == '0'; ++i)
            text.pop_back();
        const std::string& point = the<NumberStyle>().point;
        if (text.ends_with(point))
            text.resize(text.size() - point.size());
    } else
        text += toJson(value);
}

/// "key|keys" for 1 and for the rest.
std::string_view formFor(const Value& value, std::string_view forms)
{
    const auto* whole = value.as<std::int64_t>();
    const auto* real = value.as<double>();
    // Without a bar the line falls at the end, and the only form serves every number.
    const std::size_t line = std::min(forms.find('|'), forms.size());
    const bool isOne = (whole && *whole == 1) || (real && *real == 1);
    return isOne || line == forms.size() ? forms.substr(0, line) : forms.substr(line + 1);
}

const Value* valueOf(const Value::Map& values, std::string_view name)
{
    for (const auto& [key, value] : values)
        if (key == name)
            return &value;
    return nullptr;
}

/// What is in braces and names no value stays as it is.
std::string fillIn(std::string_view pattern, const Value::Map& values)
{
    // With a count of 3, "{count} {count:key|keys}" becomes "3 keys". Filled-in values go straight
    // to the result and are not searched for braces again.
    std::string text;
    text.reserve(pattern.size() + values.size() * 16);
    while (!pattern.empty()) {
        const std::size_t open = std::min(pattern.find('{'), pattern.size());
        text += pattern.substr(0, open);
        pattern.remove_prefix(open);
        if (pattern.empty())
            break;
        const std::size_t close = pattern.find('}');
        const std::string_view inside = close == pattern.npos ? std::string_view() : pattern.substr(1, close - 1);
        const std::size_t colon = std::min(inside.find(':'), inside.size());
        const Value* value = valueOf(values, inside.substr(0, colon));
        // Only the brace itself is copied, and the search goes on right behind it. So in "{a
        // {count}" the inner name is still filled in.
        if (!value && colon == inside.size()) {
            text += '{';
            pattern.remove_prefix(1);
            continue;
        }
        // Forms without a value are chosen as for 1, which gives the first.
        if (colon < inside.size())
            text += formFor(value ? *value : Value(1), inside.substr(colon + 1));
        else
            appendValue(text, *value);
        pattern.remove_prefix(close + 1);
    }
    return text;
}

} // namespace

void Texts::Language::describe(Description& d)
{
    d.authored(NAMED(code, name, group, point, hasHalfDays));
}

Texts::Texts()
{
    const std::string file = folder() + "languages.json";
    try {
        readValue(typeOf<std::vector<Language>>, &known, readJson(file), file, "languages");
    } catch (...) {
        logException("texts");
    }
    // At least one language has to be known, since language() and the next line index the list
    // without asking.
    if (known.empty())
        known.push_back({{}, "en", "English"});
    first = read(known[0].code);

    const std::string last = the<Settings>().get(setting, "");
    // A remembered language stands alone: if it is no longer listed, the first one stays, and the
    // device is not asked.
    for (const std::string& code : last.empty() ? languagesOfTheDevice() : std::vector{last}) {
        const auto found = std::ranges::find(known, code, &Language::code);
        if (found == known.end())
            continue;
        // Not choose(), so that the device's language is not stored as if the player had picked
        // it.
        use(std::size_t(found - known.begin()));
        break;
    }
}

Texts::Tables Texts::read(const std::string& code)
{
    Tables tables;
    for (const std::string& name : filesIn(folder() + code)) {
        if (!name.ends_with(".json"))
            continue;
        const std::string file = folder() + code + '/' + name;
        // Each file is tried by itself, so a damaged one costs only its own table. It is added
        // after it was read whole.
        try {
            ByName<std::string> texts;
            readValue(typeOf<ByName<std::string>>, &texts, readJson(file), file, "texts");
            // Cuts off ".json": "Item.json" holds the table "Item".
            tables.emplace(name.substr(0, name.size() - 5), std::move(texts));
        } catch (...) {
            logException("texts");
        }
    }
    return tables;
}

void Texts::use(std::size_t language)
{
    chosen = language;
    // The first language is loaded already, and get() falls back to it, so a second copy is not
    // needed.
    own = language == 0 ? Tables() : read(known[language].code);
    // Copies only the NumberStyle part of the language.
    the<NumberStyle>() = known[language];
}

void Texts::choose(std::string_view code)
{
    for (std::size_t i = 0; i < known.size(); ++i) {
        if (known[i].code != code)
            continue;
        if (i == chosen)
            return;
        use(i);
        the<Settings>().set(setting, code);
        // Raised last, so that listeners who ask for their texts already get the new ones.
        changed.raise();
        return;
    }
    throw std::invalid_argument("no language is called \"" + std::string(code) + '"');
}

std::string Texts::get(std::string_view table, std::string_view key, const Value::Map& values) const
{
    if (table.empty() && key.empty())
        return {};
    // The chosen language goes first. A missing key falls through just as a missing table does, so
    // a partly translated table still works.
    for (const Tables* tables : {&own, &first}) {
        const auto found = tables->find(table);
        if (found == tables->end())
            continue;
        if (const auto text = found->second.find(key); text != found->second.end())
            return fillIn(text->second, values);
    }
    std::string name;
    name.reserve(table.size() + 1 + key.size());
    return name.append(table).append(".").append(key);
}

} // namespace engine
