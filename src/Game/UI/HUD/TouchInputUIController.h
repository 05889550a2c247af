#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Utils/Engine.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
} // namespace engine

namespace nightlatch {

class IInteractionManager;
struct InteractionInfo;

/// Tells the player, around the middle of the screen, what he aims at, what he can do with it, and what that takes.
class TouchInputUIController final : public ArchitectureBehaviour
{
public:
    void UpdateInteractionView(const InteractionInfo& info);
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    InjectOptional<IInteractionManager> interactionManager;

    Ref<Object> interactionRaycastDot; // shown while he aims at nothing
    Ref<Text> interactionRaycastText;  // the name of the thing
    Ref<Object> interactionTapInfo;    // what holds both texts
    Ref<Text> interactionTapInfoText;  // what can be done
};

} // namespace nightlatch
