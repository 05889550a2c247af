#pragma once

#include "engine/core/task.h"

namespace engine {

/// Hears that the program was started, so that its advertisements there can be counted.
class SocialNetwork
{
public:
    virtual ~SocialNetwork() = default;

    virtual bool isStarted() const = 0;
    virtual Task<bool> start() = 0;
    virtual void reportActivation() = 0;
};

} // namespace engine
