#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Player/PlayerEnums.h"
#include "Database/LocalizedThing.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IToastsManager;

/// For buttons and events in content that say something.
class SimpleToastShower final : public ArchitectureBehaviour
{
public:
    void Show();
    void describe(Description& d);

private:
    Inject<IToastsManager> toastsManager;
    ToastType type = ToastType::Info;
    LocalizedThing text;
};

} // namespace nightlatch
