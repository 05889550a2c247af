#pragma once

#include "Utils/Engine.h"
#include "engine/files/packing.h"

/// The outermost layer of a save file: a header byte, how much longer the contents are than the payload, and the
/// payload, packed unless that would make it longer. Slow: call these on a worker.
namespace nightlatch {

/// Level 0 is fast, 12 packs most.
Bytes PackContainer(ByteView contents, int level);
/// Throws std::runtime_error for anything that is no container.
Bytes UnpackContainer(ByteView container);

} // namespace nightlatch
