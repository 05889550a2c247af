/*
 * Registers the fields of the interaction contexts as runtime values. The contexts that carry
 * models first call the base version, which adds Type and its text.
 */
#include "Data/Interactions/InteractionContexts.h"

#include "engine/core/describe.h"

namespace nightlatch {

template <class E>
void InteractionContext<E>::describe(Description& d)
{
    d.runtime(NAMED(Type));
    d.computed<&InteractionContext::GetInteractionType>();
}
// The template body is visible only in this file, so enums whose contexts have no describe of
// their own are instantiated here.
template class InteractionContext<CarInteractionType>;
template class InteractionContext<EnterableInteractionType>;
template class InteractionContext<HidingSpotInteractionType>;
template class InteractionContext<ComputerInteractionType>;
template class InteractionContext<NPCInteractionType>;

void OpenableInteractionContext::describe(Description& d)
{
    InteractionContext::describe(d);
    d.runtime(NAMED(OpenablePrototype));
}

void ItemInteractionContext::describe(Description& d)
{
    InteractionContext::describe(d);
    d.runtime(NAMED(Openable, RelatedIten));
}

void CarTrunkInteractionContext::describe(Description& d)
{
    InteractionContext::describe(d);
    d.runtime(NAMED(Item));
}

} // namespace nightlatch
