#pragma once

#include "engine/core/value.h"

namespace engine {

/// What the device remembers beside the saved game, as keys and values: the<Settings>(). They stand in settings.json in
/// the player's folder. A change reaches the file within a second, and at the latest in Workers::finish().
class Settings : public Owner
{
public:
    Settings();

    /// The stored value, or the other one if there is none. A stored value of another kind is logged and does not
    /// count.
    bool get(std::string_view key, bool otherwise) const;
    std::int64_t get(std::string_view key, std::int64_t otherwise) const;
    int get(std::string_view key, int otherwise) const { return int(get(key, std::int64_t(otherwise))); }
    double get(std::string_view key, double otherwise) const;
    std::string get(std::string_view key, const std::string& otherwise) const;
    std::string get(std::string_view key, const char* otherwise) const { return get(key, std::string(otherwise)); }
    /// None if there is none.
    const Value* find(std::string_view key) const;

    void set(std::string_view key, Value value);
    void remove(std::string_view key);

private:
    template <class T>
    T read(std::string_view key, T (*convert)(const Value&), const T& otherwise) const;
    void changed();
    void write();

    std::string path;
    std::map<std::string, Value, std::less<>> values;
    bool isChanged = false;
};

} // namespace engine
