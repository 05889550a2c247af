#pragma once

namespace nightlatch {

/// A mark of a saved field: what tools call it, where that is not its own name.
struct CustomName
{
    const char* value;
};

} // namespace nightlatch
