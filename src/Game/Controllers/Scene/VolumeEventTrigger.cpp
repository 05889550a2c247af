/*
 * Prepares the collider on creation: an assigned one wins over the object's own, and having
 * neither throws.
 */
#include "Game/Controllers/Scene/VolumeEventTrigger.h"

#include <stdexcept>

namespace nightlatch {

void VolumeEventTrigger::onCreated()
{
    if (!m_Collider)
        m_Collider = find<Collider>();
    if (!m_Collider)
        throw std::logic_error("A VolumeEventTrigger needs a collider");
    m_Collider->setTrigger(true);
}

} // namespace nightlatch
