#pragma once

#include "Utils/Engine.h"
#include "engine/core/value.h"

#include <tuple>

/// Marks with which a class tells designers more of its fields. The game itself reads none of them.
namespace nightlatch {

struct Default
{
    Value DefaultValue;
};

struct Note
{
    std::string NoteText;
};

/// Another mark, to be made when it is asked for.
template <class attributeType, class... Args>
struct TransferAttr
{
    std::tuple<Args...> args;
    attributeType GetAttribute() const { return std::make_from_tuple<attributeType>(args); }
};

} // namespace nightlatch
