#include "Database/JsonExtensions.h"

#include "engine/files/files.h"
#include "engine/files/packing.h"

namespace nightlatch {

namespace {

constexpr std::size_t mostBytes = 256 << 20;

}

void JsonExtensions::SerializeToFileCompressed(const Value& value, const std::string& path)
{
    const std::string json = toJson(value);
    replaceFile(path, packGzip({reinterpret_cast<const std::uint8_t*>(json.data()), json.size()}));
}

Value JsonExtensions::DeserializeFromFileCompressed(const std::string& path)
{
    return parseJson(viewOf(unpackGzip(readFileNow(path), mostBytes)), path);
}

std::string JsonExtensions::JsonEscape(const std::string& text)
{
    return text.size() > 1 && text.front() == '"' && text.back() == '"' ? text : toJson(text);
}

} // namespace nightlatch
