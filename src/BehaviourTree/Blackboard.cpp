/*
 * Holds the typed values that nodes share and ties fields of nodes to them. While a tree is read,
 * a field finds its key by name and keeps a plain pointer to it, so the blackboard must outlive
 * any use of that pointer. Types are compared by the address of their description.
 */
#include "BehaviourTree/Blackboard.h"

#include "Utils/Logger.h"
#include "engine/core/runtime.h"

#include <stdexcept>

namespace nightlatch::Tolvex {

namespace {

std::string NameOf(const Type& type)
{
    switch (type.kind) {
    case Kind::Boolean:
        return "Boolean";
    case Kind::Integer:
        return "Integer";
    case Kind::Real:
        return type.size == sizeof(double) ? "Double" : "Float";
    case Kind::Text:
        return "String";
    case Kind::Enumeration:
        return std::string(type.enumeration().name);
    case Kind::Record:
        return type.record().name;
    default:
        return "Object";
    }
}

[[noreturn]] void Fail(const Value& at, const std::string& file, const std::string& what)
{
    throw std::invalid_argument(file + ':' + std::to_string(at.line) + ": " + what);
}

} // namespace

std::string BlackboardKey::ValueText() const
{
    // Text is given as it stands; other values are written as JSON.
    const Value value = writeValue(UnderlyingType(), Data());
    return value.as<std::string>() ? value.text() : toJson(value);
}

void BlackboardKey::Read(const Value& value, const std::string& file)
{
    readValue(UnderlyingType(), Data(), value, file, name);
}

void LayerMaskKey::Read(const Value& value, const std::string& file)
{
    std::vector<std::string> layers;
    // Content gives names, so they are read into a list first and then turned into the mask.
    readValue(typeOf<std::vector<std::string>>, &layers, value, file, name);
    this->value = the<LayerNames>().mask(layers);
}

BlackboardKey* Blackboard::Find(std::string_view name) const
{
    // With two keys of one name, the first wins.
    for (const auto& key : keys)
        if (key->name == name)
            return key.get();
    return nullptr;
}

BlackboardKey* Blackboard::FindOf(std::string_view name, const Type& type) const
{
    BlackboardKey* const key = Find(name);
    if (!key)
        Logger::Log(Channel::AI, Priority::Warning,
                    "Failed to find blackboard key, invalid keyname:" + std::string(name));
    else if (&key->UnderlyingType() != &type)
        Logger::Log(Channel::AI, Priority::Warning, "Failed to find blackboard key, invalid keytype:{0}, Expected:{1}",
                    {NameOf(type), NameOf(key->UnderlyingType())});
    else
        return key;
    return nullptr;
}

void NodeProperty::Read(const Value& value, const Blackboard& blackboard, const std::string& file)
{
    const auto* const text = value.as<std::string>();
    // Text in braces is taken as a key, even where the field itself holds text; everything else
    // goes to ReadDefault.
    if (!text || !text->starts_with('{') || !text->ends_with('}'))
        return ReadDefault(value, file);
    // "{patience}" has 10 characters; the 8 from index 1 on are the name.
    const std::string name = text->substr(1, text->size() - 2);
    BlackboardKey* const key = blackboard.Find(name);
    if (!key)
        Fail(value, file, "the blackboard has no key \"" + name + '"');
    if (WantedType() && WantedType() != &key->UnderlyingType())
        Fail(value, file, "the key \"" + name + "\" is no " + NameOf(*WantedType()));
    // Virtual, so that NodePropertyOf can keep a typed pointer as well.
    SetReference(key);
}

void NodeProperty::ReadDefault(const Value& value, const std::string& file)
{
    Fail(value, file, "expected a key in braces, found " + toJson(value));
}

void BlackboardKeyValuePair::WriteValue() const
{
    if (key && value)
        key->CopyFrom(*value);
}

void BlackboardKeyValuePair::Read(const Value& pair, const Blackboard& blackboard, const std::string& file)
{
    const auto* const map = pair.as<Value::Map>();
    if (!map || map->size() != 1)
        Fail(pair, file, "expected one key and its value, found " + toJson(pair));
    key = blackboard.Find(map->front().first);
    if (!key)
        Fail(pair, file, "the blackboard has no key \"" + map->front().first + '"');
    // The value gets the same type as the key, because CopyFrom and Equals do nothing useful
    // across types. The name is copied before reading, which passes it on to readValue.
    value = key->MakeAlike();
    value->name = key->name;
    value->Read(map->front().second, file);
}

} // namespace nightlatch::Tolvex
