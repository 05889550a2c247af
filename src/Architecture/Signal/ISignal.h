#pragma once

#include "Utils/Engine.h"

namespace engine {
class Description;
}

namespace nightlatch {

/// An occurrence that others want to hear of, with its data: LevelUpSignal, SaveGameSignal ...
struct ISignal
{
    virtual ~ISignal() = default;
};

/// The same for what only concerns one door, item or car: see LocalSignalBus.
struct ILocalSignal
{
    virtual ~ILocalSignal() = default;
};

} // namespace nightlatch
