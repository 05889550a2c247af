/*
 * Makes daily missions from templates, either any at all or one that the player lacks. Both ways
 * end in Create, and Initialize sets the link to the template, the expiry and the state.
 */
#include "Data/Factories/GenericFactory.h"

#include "Database/ITimeProvider.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void GenericFactory::Initialize(GenericTemplate& sourceTemplate, Generic& mission)
{
    // RandomUnique recognizes by this link which templates are already in use.
    mission.Model::baseModel.SetModel(&sourceTemplate);
    mission.ExpireTime.set(_timeProvider->Now() + TimeSpan::days(1));
    mission.State.set(CounterState::InProgress);
}

ModelPtr<Generic> GenericFactory::Random()
{
    auto templates = Templates();
    return Create(*the<engine::Random>().pick(templates));
}

ModelPtr<Generic> GenericFactory::RandomUnique()
{
    const auto missions = DB::Dynamic().GetModels<Generic>();
    auto templates = Templates();
    // Drops templates without a base or with type None, and those that already have a mission,
    // whatever its state. Random does not filter like this.
    std::erase_if(templates, [&](const ModelPtr<GenericTemplate>& each) {
        const ModelPtr<Generic> base = each->baseModel.Model();
        return !base || base->Type.get() == CounterType::None ||
               std::ranges::any_of(missions, [&](const ModelPtr<Generic>& mission) {
                   return mission->Model::baseModel.IsInstanceOf(*each);
               });
    });
    return Create(*the<engine::Random>().pick(templates));
}

} // namespace nightlatch
