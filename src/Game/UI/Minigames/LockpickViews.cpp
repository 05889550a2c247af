#include "Game/UI/Minigames/LockpickViews.h"

#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "engine/ui/text.h"

namespace nightlatch {

void LockpickLayerView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(State));
}

void LockpicksAmountUpdater::onStarted()
{
    openableManager->GetUsableCounter(ToolType::Lockpick).observe(*this, [this](int count) {
        if (lockpicksAmountText)
            lockpicksAmountText->text = "x" + std::to_string(count);
    });
}

void LockpicksAmountUpdater::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(lockpicksAmountText));
}

} // namespace nightlatch
