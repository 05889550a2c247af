#pragma once

#include "engine/assets/assets.h"
#include "engine/picture/picture.h"

/// The kinds of asset that need no window: pictures in memory, and JSON.
namespace engine {

template <>
struct AssetLoader<Picture>
{
    static constexpr const char* endings[] = {".png", ".jpg"};
    static Picture read(const std::string& file);
};

/// A part is a member of the file's object: "texts/errors#disk".
template <>
struct AssetLoader<Value>
{
    static constexpr const char* endings[] = {".json"};
    static Value read(const std::string& file, const std::string& part);
};

} // namespace engine
