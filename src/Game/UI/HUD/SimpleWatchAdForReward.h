#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"

namespace engine {
class Text;
}

namespace nightlatch {

class IAdsService;
class IPlayerResourcesManager;
class IToastsManager;
class ITrade;

/// A button that pays diamonds for watching an advertisement, while there is one.
class SimpleWatchAdForReward final : public ArchitectureBehaviour
{
public:
    Property<bool> IsAdAvailable;

    void OnClick();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<IPlayerResourcesManager> _resourcesManager;
    Inject<ITrade> _trade;
    InjectOptional<IToastsManager> _toastsManager;
    InjectOptional<IAdsService> _adsService;
    int rewardInDiamonds = 0;
    Ref<Text> rewardText;
};

} // namespace nightlatch
