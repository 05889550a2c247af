#include "Database/JsonExtensions.h"

#include "Database/ObjectStream.h"
#include "engine/files/files.h"
#include "engine/files/packing.h"

#include <ostream>
#include <stdexcept>

namespace nightlatch {

namespace {

constexpr std::size_t mostBytes = 256 << 20;

Bytes pack(const Value& value)
{
    const std::string json = toJson(value);
    return packGzip({reinterpret_cast<const std::uint8_t*>(json.data()), json.size()});
}

} // namespace

void JsonExtensions::SerializeCompressed(const Value& value, std::ostream& stream)
{
    stream << viewOf(pack(value));
    if (!stream)
        throw std::runtime_error("the stream takes no more");
}

Value JsonExtensions::DeserializeCompressed(std::istream& stream)
{
    return parseJson(viewOf(unpackGzip(ReadAll(stream), mostBytes)));
}

void JsonExtensions::SerializeToFileCompressed(const Value& value, const std::string& path)
{
    replaceFile(path, pack(value));
}

Value JsonExtensions::DeserializeFromFileCompressed(const std::string& path)
{
    return parseJson(viewOf(unpackGzip(readFileNow(path), mostBytes)), path);
}

std::string JsonExtensions::JsonEscape(const std::string& text)
{
    return text.size() > 1 && text.front() == '"' && text.back() == '"' ? text : toJson(text);
}

Value JsonModelConverter::WriteJson(const Value& value) const
{
    if (value.as<Value::Reference>()) {
        const Model* const model = value.object<Model>();
        return model ? Value(serializer.ToDictionary(*model)) : value;
    }
    if (const auto* const list = value.as<Value::List>()) {
        Value::List written;
        for (const Value& element : *list)
            written.push_back(WriteJson(element));
        return written;
    }
    if (const auto* const map = value.as<Value::Map>()) {
        Value::Map written;
        for (const auto& [name, member] : *map)
            written.emplace_back(name, WriteJson(member));
        return written;
    }
    return value;
}

ModelPtr<Model> JsonModelConverter::ReadJson(const Value& value, const Class& type) const
{
    return value.isNone() ? nullptr : serializer.Deserialize(value.map(), type);
}

} // namespace nightlatch
