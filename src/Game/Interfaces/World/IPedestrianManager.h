#pragma once

namespace nightlatch {

/// Stands for the people in the streets: nobody has to ask it for anything.
class IPedestrianManager
{
public:
    virtual ~IPedestrianManager() = default;
};

} // namespace nightlatch
