#pragma once

#include "Database/ModelProcessor.h"

#include <iosfwd>

namespace nightlatch {

/// JSON for tools, packed with gzip; call it on a worker. Reading throws std::runtime_error or std::invalid_argument
/// for bytes that hold no such thing.
struct JsonExtensions
{
    static void SerializeCompressed(const Value& value, std::ostream& stream);
    static Value DeserializeCompressed(std::istream& stream);
    static void SerializeToFileCompressed(const Value& value, const std::string& path);
    static Value DeserializeFromFileCompressed(const std::string& path);

    /// The text in quotes, as JSON writes it. One that is in quotes already stays as it is.
    static std::string JsonEscape(const std::string& text);
};

/// Lets models stand in JSON, as their rows.
class JsonModelConverter
{
public:
    explicit JsonModelConverter(ModelProcessor serializer) : serializer(serializer) {}

    static bool CanConvert(const Class& type) { return type.view(idOf<Model>()); }
    /// The same value with rows in the place of models, however deep they are in it.
    Value WriteJson(const Value& value) const;
    /// None for none. Throws std::invalid_argument for what is no row.
    ModelPtr<Model> ReadJson(const Value& value, const Class& type) const;

private:
    ModelProcessor serializer;
};

} // namespace nightlatch
