/*
 * Declares a listener that holds nothing but its injected analytics: signals come in through the
 * three handlers, and describe() ties each of them to its signal type. Initialize() and Dispose()
 * have no work of their own.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAnalytics;
struct HideWindowUISignal;
struct SelectableUISignal;
struct ShowWindowUISignal;

/// Reports which windows the player sees and which controls he uses.
class UIMonitor final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    void OnShowUIWindow(const ShowWindowUISignal& signal);
    void OnHideUIWindow(const HideWindowUISignal& signal);
    void OnSelectableInteraction(const SelectableUISignal& signal);
    void describe(Description& d);

private:
    Inject<IAnalytics> _analytics;
};

} // namespace nightlatch
