#pragma once

#include "Data/LiveOps/Generic.h"
#include "Database/TemplateModelFactory.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ITimeProvider;

/// Makes daily missions. They last for a day.
class GenericFactory final : public TemplateModelFactory<GenericTemplate, Generic>
{
public:
    // These throw std::out_of_range when there is none to choose from.
    ModelPtr<Generic> Random();
    /// One that the player does not have yet.
    ModelPtr<Generic> RandomUnique();

protected:
    void Initialize(GenericTemplate& sourceTemplate, Generic& mission) override;

private:
    Inject<ITimeProvider> _timeProvider;
};

} // namespace nightlatch
