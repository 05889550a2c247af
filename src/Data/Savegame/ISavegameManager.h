#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/task.h"

namespace nightlatch {

class Player;

/// The player's progress: whoever wants to know what he owns or can do asks for it here. Fire a SaveGameSignal to save,
/// at any time: whoever starts from what was saved during a night has given that night up (Player::hasGivenUp).
class ISavegameManager
{
public:
    virtual ~ISavegameManager() = default;

    /// There from the start of the program on.
    virtual ModelPtr<nightlatch::Player> Player() const = 0;
    /// For whoever has to know whether it is on the disk.
    virtual Task<bool> SaveGame() = 0;
    /// Begins anew. The old game stays in its file until the next save.
    virtual Task<> ForceInitializeNew() = 0;
    virtual void ClearCarTrunk() = 0;
};

} // namespace nightlatch
