/*
 * Links a behaviour node to the NPC whose tree it belongs to.
 */
#include "Game/Controllers/NPCs/Behaviour/NPCNode.h"

#include "Data/World/NPC.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace nightlatch {

NPCController& NPCNode::Controller() const
{
    // Looked up at first use and then kept; a failed search is not remembered, so the next call
    // tries again.
    if (!_controller && _context && _context->sceneObject)
        _controller = _context->sceneObject->find<NPCController>();
    return _controller ? *_controller : throw std::logic_error("a behaviour for people is followed by nobody");
}

NPC& NPCNode::NPC() const
{
    return *Controller().Model();
}

} // namespace nightlatch
