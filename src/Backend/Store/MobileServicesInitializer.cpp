/*
 * Starts the store at boot, if there is one, and lets the program go on after a while even without
 * an answer.
 */
#include "Backend/Store/MobileServicesInitializer.h"

#include "Architecture/States/Binding.h"
#include "engine/core/log.h"
#include "engine/core/outside.h"
#include "engine/services/services.h"
#include "engine/services/store.h"

namespace nightlatch {

void MobileServicesInitializer::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{-2});
}

Task<> MobileServicesInitializer::Initialize()
{
    Store* const store = the<Services>().store.get();
    if (!store)
        co_return;
    try {
        const Task<> start = store->start();
        co_await waitAWhile(*this, start);
        // The waiting does not tell how the start went, so get() raises its exception for the log.
        if (start.isDone())
            start.get();
    } catch (...) {
        logException("the store");
    }
}

} // namespace nightlatch
