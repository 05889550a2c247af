#include "engine/props/types.h"

#include "engine/core/types.h"
#include "engine/props/footsteps.h"
#include "engine/props/prop_collider.h"
#include "engine/props/stroller.h"
#include "engine/props/usables.h"

namespace engine {

void registerPropTypes(Types& types)
{
    types.add<Footsteps, Ground, Handle, PropCollider, Radio, Stroller, SwingDoor>();
}

} // namespace engine
