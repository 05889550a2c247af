/*
 * Runs a private clone of a tree asset and replaces it on demand. SetTree and RestartTree lead to
 * Begin, at once or, during an update, after it.
 */
#include "BehaviourTree/BehaviourTreeRunner.h"

#include "Architecture/States/GameStateManager.h"
#include "engine/scene/object.h"

namespace nightlatch::Tolvex {

void BehaviourTreeRunner::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(tree, blackboardOverrides));
    d.operation<&BehaviourTreeRunner::RestartTree>();
}

void BehaviourTreeRunner::onStarted()
{
    if (tree && !_assetTree)
        loadAsset<BehaviourTree>(*this, tree.address, [this](const Asset<BehaviourTree>& loaded) {
            // Asked again, because another tree may have been set while this one was loading.
            if (!_assetTree)
                SetTree(loaded);
        });
}

void BehaviourTreeRunner::onUpdate()
{
    if (!_runtimeTree)
        return;
    _isUpdating = true;
    try {
        _runtimeTree->Update();
    } catch (...) {
        // Left set, it would make later calls from outside an update wait too.
        _isUpdating = false;
        throw;
    }
    _isUpdating = false;
    if (std::exchange(_hasNext, false))
        Begin(std::exchange(_next, nullptr));
}

void BehaviourTreeRunner::onDestroyed()
{
    EndTree();
}

void BehaviourTreeRunner::SetTree(Asset<BehaviourTree> next)
{
    if (_isUpdating) { // its nodes are still at work
        _next = std::move(next);
        // A flag of its own, since a waiting none is a request too: it ends the tree.
        _hasNext = true;
    } else
        Begin(next);
}

void BehaviourTreeRunner::RestartTree()
{
    if (_assetTree)
        SetTree(_assetTree);
}

void BehaviourTreeRunner::EndTree()
{
    if (_runtimeTree)
        _runtimeTree->rootNode.Abort();
    _runtimeTree.reset();
}

void BehaviourTreeRunner::Begin(const Asset<BehaviourTree>& next)
{
    EndTree();
    // Leaves _assetTree as it was, so RestartTree can still begin the last one.
    if (!next)
        return;
    _assetTree = next;
    _runtimeTree = next->Clone();
    const GameStateManager* const states = GameStateManager::Instance();
    _runtimeTree->Bind({&object(), this, states ? states->CurrentContainer() : nullptr});
    // Comes after Bind, so OnInit of the nodes still sees the values from the tree's content.
    // Names that the tree lacks are skipped.
    for (const auto& [name, value] : blackboardOverrides)
        if (BlackboardKey* const key = _runtimeTree->blackboard.Find(name))
            key->Read(value, object().name);
}

} // namespace nightlatch::Tolvex
