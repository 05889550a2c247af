#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Data/Interactions/InteractionContexts.h"
#include "Data/Interactions/InteractionEnums.h"
#include "Data/Utility/StringName.h"

namespace nightlatch {

/// The player, or something on his behalf, has used a thing:
///
///     Fire(InteractionSignal(id, InteractionType::Item, item, ItemInteractionContext(ItemInteractionType::PickUp)));
struct InteractionSignal : ISignal
{
    explicit InteractionSignal(StringName name = {}, InteractionType type = {}, ModelPtr<Model> data = {},
                               InteractionContextPtr context = {})
        : Name(std::move(name)), Type(type), Data(std::move(data)), Context(std::move(context))
    {
    }
    void describe(Description& d);

    StringName Name; // of the thing in the scene
    InteractionType Type;
    ModelPtr<Model> Data;
    InteractionContextPtr Context; // of the kind that belongs to the type; none for gates
};

} // namespace nightlatch
