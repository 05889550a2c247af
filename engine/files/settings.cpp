/*
 * Keeps the settings in a sorted map in memory and writes the whole map to a JSON file after
 * changes. The constructor fills the map. Reading goes through find() and a conversion, while
 * set() and remove() end in changed(), which books one write() for later. isChanged links the two:
 * it is true while a write is due, so many changes share one.
 */
#include "engine/files/settings.h"

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"

namespace engine {

Settings::Settings() : path(the<Folders>().player + "/settings.json")
{
    the<Workers>().finishing.connect(*this, [this] { write(); });
    const auto take = [this](const Value& file) {
        for (const auto& [key, value] : file.map())
            values.emplace(key, value);
    };
    // An empty path turns write() off: after a failed restore, changes last only as long as this
    // object, and it doesn't overwrite the file.
    if (!restoreJson(path, take))
        path.clear();
}

template <class T>
T Settings::read(std::string_view key, T (*convert)(const Value&), const T& otherwise) const
{
    const Value* value = find(key);
    try {
        return value ? convert(*value) : otherwise;
    } catch (const std::invalid_argument& error) {
        logWarning(std::string(key) + ": " + error.what(), "stored settings");
        return otherwise;
    }
}

bool Settings::get(std::string_view key, bool otherwise) const
{
    return read<bool>(
        key, [](const Value& value) { return value.boolean(); }, otherwise);
}

std::int64_t Settings::get(std::string_view key, std::int64_t otherwise) const
{
    return read<std::int64_t>(
        key, [](const Value& value) { return value.integer(); }, otherwise);
}

double Settings::get(std::string_view key, double otherwise) const
{
    return read<double>(
        key, [](const Value& value) { return value.real(); }, otherwise);
}

std::string Settings::get(std::string_view key, const std::string& otherwise) const
{
    return read<std::string>(
        key, [](const Value& value) { return value.text(); }, otherwise);
}

// The pointer outlives other insertions and shows a later set() of its key, but remove() of that
// key leaves it dangling.
const Value* Settings::find(std::string_view key) const
{
    const auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

void Settings::set(std::string_view key, Value value)
{
    const auto found = values.find(key);
    // An equal value causes no write.
    if (found != values.end() && found->second == value)
        return;
    if (found == values.end())
        values.emplace(key, std::move(value));
    else
        found->second = std::move(value);
    changed();
}

void Settings::remove(std::string_view key)
{
    const auto found = values.find(key);
    if (found == values.end())
        return;
    values.erase(found);
    changed();
}

void Settings::changed()
{
    if (!std::exchange(isChanged, true))
        the<Frame>().after(
            1, *this, [this] { write(); }, Pace::Real);
}

void Settings::write()
{
    // The timer and Workers::finishing both end here. Whichever comes first clears the flag, and
    // the other then returns at once.
    if (!std::exchange(isChanged, false) || path.empty())
        return;
    const std::string text = toJson(Value::Map(values.begin(), values.end()), 4) + '\n';
    writeFile(path, Bytes(text.begin(), text.end())).detach();
}

} // namespace engine
