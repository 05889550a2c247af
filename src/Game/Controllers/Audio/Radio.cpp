/*
 * Toggles the enabled state of the AudioModelPlayer that find returns, so a second Use undoes the
 * first; without one nothing happens.
 */
#include "Game/Controllers/Audio/Radio.h"

#include "Game/Controllers/Audio/AudioModelPlayer.h"
#include "engine/scene/object.h"

namespace nightlatch {

void Radio::describe(Description& d)
{
    Component::describe(d);
    d.operation<&Radio::Use>();
}

void Radio::Use()
{
    if (auto* const programme = find<AudioModelPlayer>())
        programme->setEnabled(!programme->isEnabled());
}

} // namespace nightlatch
