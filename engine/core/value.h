#pragma once

#include "engine/core/owner.h"
#include "engine/core/type.h"

#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace engine {

/// What content files, graphs and view binders pass around: nothing, a truth, a number, a text, a list or a map of
/// values, an object that somebody else owns, or a record that the value holds.
class Value
{
public:
    using List = std::vector<Value>;
    /// In the order in which it was written.
    using Map = std::vector<std::pair<std::string, Value>>;

    /// Reads as none once the object is destroyed.
    struct Reference
    {
        void* object = nullptr;
        TypeId type = nullptr;
        Life life;
        bool operator==(const Reference&) const = default;
    };

    /// A signal, a text with its parameters, or whatever else has no owner; copies of the value share it.
    struct Shared
    {
        std::shared_ptr<void> object;
        TypeId type = nullptr;
        bool operator==(const Shared&) const = default;
    };

    Value() = default;
    Value(bool value) : data(value) {}
    template <class T>
    requires(std::is_integral_v<T> && !std::is_same_v<T, bool>) Value(T value) : data(std::int64_t(value)) {}
    Value(double value) : data(value) {}
    Value(std::string value) : data(std::move(value)) {}
    Value(std::string_view value) : data(std::string(value)) {}
    Value(const char* value) : data(std::string(value)) {}
    Value(List value) : data(std::move(value)) {}
    Value(Map value) : data(std::move(value)) {}
    template <class T>
    requires(!std::is_same_v<std::remove_cv_t<T>, char>) Value(T* object)
        : data(Reference{object, idOf<T>(), object ? lifeOf(*object) : Life()})
    {
    }
    Value(Reference reference) : data(std::move(reference)) {}
    Value(Shared shared) : data(std::move(shared)) {}
    template <class T>
    static Value share(std::shared_ptr<T> object)
    {
        return Shared{std::move(object), idOf<T>()};
    }
    /// Of the object's own class, whatever it is seen as.
    static Value of(const Owner& object);

    bool isNone() const { return std::holds_alternative<std::monostate>(data); }

    /// None if it is of another kind. A whole number also serves as a real one.
    template <class T>
    const T* as() const
    {
        return std::get_if<T>(&data);
    }

    // These throw std::invalid_argument if the value is of another kind.
    bool boolean() const;
    std::int64_t integer() const;
    double real() const;
    const std::string& text() const;
    const List& list() const;
    const Map& map() const;
    /// None when the object is destroyed, was none or is no T.
    template <class T>
    T* object() const
    {
        return static_cast<T*>(object(idOf<T>()));
    }
    void* object(TypeId type) const;

    /// An entry of a map, or none. Anything but a map has no entries.
    const Value* find(std::string_view key) const;

    bool operator==(const Value& other) const { return data == other.data; }

    /// Where it stands in its file; 0 for a value that comes from none.
    std::uint32_t line = 0;

private:
    std::variant<std::monostate, bool, std::int64_t, double, std::string, List, Map, Reference, Shared> data;
};

/// As a field, it takes whatever content says.
void describe(Value&, Description&);

/// Comments are allowed. Throws std::invalid_argument: "house.json:12: ...".
Value parseJson(std::string_view text, const std::string& file = "json");

/// Objects have no JSON form and give null. With an indent it is made for people to read.
std::string toJson(const Value& value, int indent = -1);

} // namespace engine
