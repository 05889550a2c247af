#pragma once

namespace nightlatch {

/// A mark of a field: the name under which it is shown or copied, where that is not its own.
struct CustomName
{
    const char* value;
};

} // namespace nightlatch
