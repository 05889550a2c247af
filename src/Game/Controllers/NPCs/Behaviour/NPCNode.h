#pragma once

#include "BehaviourTree/Node.h"
#include "Database/ModelPtr.h"

namespace nightlatch {

class IHouseController;
class IHouseManager;
class NPC;
class NPCController;

/// What all nodes know that were made for the people of the city: whose tree they belong to.
class NPCNode
{
public:
    explicit NPCNode(const Tolvex::Context* const& context) : _context(context) {}
    /// Throws std::logic_error when nobody has this tree.
    NPCController& Controller() const;
    /// Throws std::logic_error before the controller is bound to an NPC.
    nightlatch::NPC& NPC() const;

private:
    const Tolvex::Context* const& _context; // of the node
    mutable Ref<NPCController> _controller;
};

struct NPCActionNode : Tolvex::ActionNode, NPCNode
{
    NPCActionNode() : NPCNode(context) {}
};

struct NPCDecoratorNode : Tolvex::DecoratorNode, NPCNode
{
    NPCDecoratorNode() : NPCNode(context) {}
};

} // namespace nightlatch
