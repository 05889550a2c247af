#pragma once

#include "Utils/Engine.h"
#include "engine/core/value.h"

namespace nightlatch {

/// JSON for tools. The files are packed with gzip; call what has to do with them on a worker.
struct JsonExtensions
{
    static void SerializeToFileCompressed(const Value& value, const std::string& path);
    /// Throws std::runtime_error or std::invalid_argument for a file that holds no such thing.
    static Value DeserializeFromFileCompressed(const std::string& path);

    /// The text in quotes, as JSON writes it. One that is in quotes already stays as it is.
    static std::string JsonEscape(const std::string& text);
};

} // namespace nightlatch
