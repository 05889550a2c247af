#pragma once

#include "BehaviourTree/Node.h"
#include "engine/assets/assets.h"

namespace nightlatch::Tolvex {

/// What trees are made of, by the names that content gives it. Graphs have units of the same names.
struct NodeTypes : Types
{
};

/// Where a tree begins: asks its only child.
class RootNode final : public DecoratorNode
{
protected:
    State OnUpdate() override { return UpdateChild(); }
};

/// What somebody does, as content/behaviours/ tells it:
///
///     {
///       "blackboard": { "isSeeingPlayer": "BooleanKey", "patience": { "FloatKey": 4 } },
///       "root": { "node": "Selector", "children": [
///         { "node": "Wait", "duration": "{patience}" }, // the value of the key
///         "CallPolice" ] }
///     }
///
/// A node is an object with its class and its fields, or just the name of its class. The loaded tree is the pattern
/// from which each one who follows it gets a tree of his own.
class BehaviourTree : public Owner
{
public:
    BehaviourTree(std::string file, std::shared_ptr<const Value> content);
    ~BehaviourTree() override;

    std::unique_ptr<BehaviourTree> Clone() const { return std::make_unique<BehaviourTree>(_file, _content); }
    const std::string& File() const { return _file; }
    /// Its nodes work for whoever it is until it ends.
    void Bind(const Context& context);

    /// Once a frame. When the root is done, the tree is too.
    Node::State Update();

    RootNode rootNode;
    Blackboard blackboard;
    Node::State treeState = Node::State::Running;

private:
    std::unique_ptr<Node> ReadNode(const Value& content, int depth) const;

    std::string _file;
    std::shared_ptr<const Value> _content;
    Context _context;
};

} // namespace nightlatch::Tolvex

template <>
struct engine::AssetLoader<nightlatch::Tolvex::BehaviourTree>
{
    using File = std::pair<std::string, std::shared_ptr<const Value>>;
    static constexpr const char* endings[] = {".json"};
    static File read(const std::string& file);
    static Asset<nightlatch::Tolvex::BehaviourTree> finish(File file);
};
