#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "BehaviourTree/BehaviourTree.h"

namespace nightlatch::Tolvex {

/// Follows a behaviour tree: asks it once a frame while this is enabled.
class BehaviourTreeRunner final : public ArchitectureBehaviour
{
public:
    /// From its beginning. None: does nothing any more. A call out of a node takes effect when the tree has been asked.
    void SetTree(Asset<BehaviourTree> tree);
    void RestartTree();

    const Asset<BehaviourTree>& AssetTree() const { return _assetTree; } // the last one, or none
    BehaviourTree* RuntimeTree() const { return _runtimeTree.get(); }    // of its own, or none

    // Without a tree these give none, the default, or do nothing.
    template <class T>
    BlackboardKeyOf<T>* FindBlackboardKey(std::string_view name) const
    {
        return _runtimeTree ? _runtimeTree->blackboard.Find<T>(name) : nullptr;
    }
    template <class T>
    T GetBlackboardValue(std::string_view name) const
    {
        return _runtimeTree ? _runtimeTree->blackboard.GetValue<T>(name) : T{};
    }
    template <class T>
    void SetBlackboardValue(std::string_view name, const T& value)
    {
        if (_runtimeTree)
            _runtimeTree->blackboard.SetValue<T>(name, value);
    }

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;
    void onDestroyed() override;

private:
    void EndTree();
    void Begin(const Asset<BehaviourTree>& tree);

    AssetRef<BehaviourTree> tree;                     // from the start, unless somebody sets another one before
    std::map<std::string, Value> blackboardOverrides; // those that a tree has

    Asset<BehaviourTree> _assetTree, _next;
    std::unique_ptr<BehaviourTree> _runtimeTree;
    bool _isUpdating = false, _hasNext = false;
};

} // namespace nightlatch::Tolvex
