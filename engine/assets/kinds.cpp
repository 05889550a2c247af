/*
 * Reads pictures and JSON as assets, and puts the file's name before whatever goes wrong with a
 * picture.
 */
#include "engine/assets/kinds.h"

namespace engine {

Picture AssetLoader<Picture>::read(const std::string& file)
{
    try {
        return decodePicture(readFileNow(file));
    } catch (const std::exception& error) {
        throw std::runtime_error(file + ": " + error.what());
    }
}

Value AssetLoader<Value>::read(const std::string& file, const std::string& part)
{
    Value value = readJson(file);
    if (part.empty())
        return value;
    const Value* member = value.find(part);
    if (!member)
        throw std::invalid_argument(file + " has no " + part);
    // The member is copied out, since value ends with this call.
    return *member;
}

} // namespace engine
