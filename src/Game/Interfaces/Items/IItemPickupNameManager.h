#pragma once

namespace nightlatch {

/// Stands for the names over what was taken: nobody has to ask it for anything.
class IItemPickupNameManager
{
public:
    virtual ~IItemPickupNameManager() = default;
};

} // namespace nightlatch
