/*
 * Adds the toast manager, the toast itself and the content-driven shower to the caller's type
 * registry.
 */
#include "Game/UI/Toasts/RegisterTypes.h"

#include "Game/UI/Toasts/SimpleToastShower.h"
#include "Game/UI/Toasts/ToastText.h"
#include "Game/UI/Toasts/ToastsManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterToasts(engine::Types& types)
{
    types.add<SimpleToastShower, ToastText, ToastsManager>();
}

} // namespace nightlatch
