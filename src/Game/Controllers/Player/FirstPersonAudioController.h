#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class FootstepAudioController;
class IItemController;
class IItemManager;
class IPlayerController;
class WorldConfiguration;

/// The player's steps, which are heavier when he carries something large. A FootstepAudioController beside it plays
/// them.
class FirstPersonAudioController final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void ChooseSounds(const IItemController* inHands);

    Inject<WorldConfiguration> _worldConfiguration;
    Inject<IPlayerController> _playerController;
    Inject<IItemManager> _itemManager;
    Ref<FootstepAudioController> _controller;
};

} // namespace nightlatch
