#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"

namespace nightlatch {

class NPC;

/// How alarmed the neighbourhood is. Beyond a threshold somebody calls the police.
class IAlertManager
{
public:
    virtual ~IAlertManager() = default;

    virtual const ReadOnlyProperty<int>& AlertLevel() const = 0; // up to 100; may fall below 0
    /// Somebody has noticed something: more in a wealthy house.
    virtual void SingleAlertTrigger() = 0;
    /// Shows for a few seconds that somebody is alarmed.
    virtual void FlashNPC(NPC& npc) = 0;
};

} // namespace nightlatch
