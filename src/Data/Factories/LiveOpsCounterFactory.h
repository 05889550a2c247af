/*
 * Makes counters from their templates: a new one is linked to its template and starts in progress.
 */
#pragma once

#include "Data/LiveOps/LiveOpsCounter.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

class LiveOpsCounterFactory final : public TemplateModelFactory<LiveOpsCounterTemplate, LiveOpsCounter>
{
protected:
    void Initialize(LiveOpsCounterTemplate& sourceTemplate, LiveOpsCounter& counter) override
    {
        // The link lets a counter be traced back to the template it came from.
        counter.Model::baseModel.SetModel(&sourceTemplate);
        counter.State.set(CounterState::InProgress);
    }
};

} // namespace nightlatch
