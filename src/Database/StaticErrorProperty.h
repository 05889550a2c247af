#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"
#include "engine/core/value.h"

#include <stdexcept>

namespace nightlatch {

/// Stands in an authored model for a field that only the player's models have.
class StaticErrorProperty : public Property<engine::Value>
{
public:
    [[noreturn]] const engine::Value& get() const
    {
        throw std::logic_error("Unable to access dynamic fields on static model.");
    }
};

} // namespace nightlatch
