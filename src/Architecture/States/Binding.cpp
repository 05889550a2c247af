/*
 * Tells the game's own components by their base classes, or by described needs or signal handlers;
 * one of these is enough.
 */
#include "Architecture/States/Binding.h"

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/ILifetime.h"

namespace nightlatch {

bool IsBehaviour(const Class& type)
{
    return type.view(idOf<ArchitectureBehaviour>()) || type.view(idOf<ILifetime>()) || !type.needs.empty() ||
           !type.handlers.empty();
}

} // namespace nightlatch
