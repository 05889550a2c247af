/*
 * Names the input action that counts as a click on things of the world, and registers the object
 * for the Boot state.
 */
#include "Game/Engine/Clickable3DProcessorConfig.h"

#include "Architecture/Input/InputConsts.h"
#include "Architecture/States/Binding.h"

namespace nightlatch {

int Clickable3DProcessorConfig::PrimaryActionInputID() const
{
    return InputConsts::Action::World::Select;
}

void Clickable3DProcessorConfig::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
}

} // namespace nightlatch
