#pragma once

#include "Utils/Engine.h"
#include "engine/core/types.h"

namespace nightlatch {

/// For the<ContentChecks>().value: throws std::invalid_argument for a text that is in no table, and for a picture,
/// sound, template or other file that was not shipped.
void CheckReferences(const Type& type, const void* value);

} // namespace nightlatch
