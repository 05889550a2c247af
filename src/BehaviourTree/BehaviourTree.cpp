/*
 * Builds a tree of nodes and its blackboard from parsed JSON, then runs it. The constructor reads
 * the keys first and the nodes after them, since fields of nodes look up their keys while they are
 * read. Bind must come before Update, as it hands the nodes their context and blackboard. The
 * parsed content is shared, and Clone reads it again to get separate nodes and keys.
 */
#include "BehaviourTree/BehaviourTree.h"

#include "engine/core/runtime.h"
#include "engine/files/files.h"

#include <stdexcept>

namespace nightlatch::Tolvex {

namespace {

[[noreturn]] void Fail(const std::string& file, const Value& at, const std::string& what)
{
    throw std::invalid_argument(file + ':' + std::to_string(at.line) + ": " + what);
}

/// "FloatKey", or with the value that it has at first: { "FloatKey": 4 }.
std::unique_ptr<BlackboardKey> ReadKey(const std::string& name, const Value& content, const std::string& file)
{
    const auto* const map = content.as<Value::Map>();
    // A map must hold exactly one entry, kind and first value; anything else must be plain text. {
    // "FloatKey": 4 } makes a FloatKey and then reads 4 into it.
    if (map ? map->size() != 1 : !content.as<std::string>())
        Fail(file, content, "expected the kind of the key \"" + name + '"');
    auto key = the<NodeTypes>().make<BlackboardKey>(map ? map->front().first : content.text());
    key->name = name;
    if (map)
        key->Read(map->front().second, file);
    return key;
}

} // namespace

BehaviourTree::BehaviourTree(std::string file, std::shared_ptr<const Value> content)
    : _file(std::move(file)), _content(std::move(content))
{
    if (const Value* const keys = _content->find("blackboard"))
        for (const auto& [name, kind] : keys->map())
            blackboard.keys.push_back(ReadKey(name, kind, _file));
    if (const Value* const root = _content->find("root"))
        rootNode.children.push_back(ReadNode(*root, 0));
}

BehaviourTree::~BehaviourTree()
{
    // Runs while the blackboard and the context are still alive, because OnCleanup of a node may
    // use both.
    rootNode.Cleanup();
}

std::unique_ptr<Node> BehaviourTree::ReadNode(const Value& content, int depth) const
{
    const Value* const kind = content.as<Value::Map>() ? content.find("node") : &content;
    if (!kind || !kind->as<std::string>())
        Fail(_file, content, "expected a node, found " + toJson(content).substr(0, 80));
    // The root has depth 0, so a node at depth 100 is still read and one at 101 is refused.
    if (depth > 100)
        Fail(_file, content, "nested too deeply");

    std::unique_ptr<Node> node;
    try {
        node = the<NodeTypes>().make<Node>(kind->text());
    } catch (const std::invalid_argument& error) {
        Fail(_file, content, error.what());
    }
    // A bare name has no fields to read.
    if (kind == &content)
        return node;

    const Described described(node.get());
    for (const auto& [name, value] : content.map()) {
        if (name == "node")
            continue;
        if (name == "child")
            node->children.push_back(ReadNode(value, depth + 1));
        else if (name == "children")
            for (const Value& child : value.list())
                node->children.push_back(ReadNode(child, depth + 1));
        else if (const Field* const field = described.type.field(name)) {
            void* const at = described.at(field->offset);
            const SeenAs* const bound =
                field->type->kind == Kind::Record ? field->type->record().view(idOf<BoundField>()) : nullptr;
            // The BoundField part need not lie at the start of the field's record, so its offset
            // is added before the cast. Such a field resolves keys itself; others are read
            // straight into their memory.
            if (bound)
                static_cast<BoundField*>(static_cast<void*>(static_cast<char*>(at) + bound->offset))
                    ->Read(value, blackboard, _file);
            else
                readValue(*field->type, at, value, _file, kind->text() + '.' + name);
        } else
            Fail(_file, value, kind->text() + " has no " + name);
    }
    if (node->children.size() > node->MostChildren())
        Fail(_file, content, kind->text() + " has too many children");
    return node;
}

void BehaviourTree::Bind(const Context& context)
{
    _context = context;
    _context.tree = this;
    // A runner passes a context without a tree, so this stays none for an outermost tree. For a
    // tree within a tree it points to the caller's context, which must then outlive this one.
    _context.outer = context.tree ? &context : nullptr;
    rootNode.Bind(_context, blackboard);
}

Node::State BehaviourTree::Update()
{
    // A result sticks: after Success or Failure the root is not asked again until somebody sets
    // treeState back to Running.
    if (treeState == Node::State::Running)
        treeState = rootNode.Update();
    return treeState;
}

} // namespace nightlatch::Tolvex

using nightlatch::Tolvex::BehaviourTree;

auto engine::AssetLoader<BehaviourTree>::read(const std::string& file) -> File
{
    return {file, std::make_shared<const Value>(readJson(file))};
}

engine::Asset<BehaviourTree> engine::AssetLoader<BehaviourTree>::finish(File file)
{
    return std::make_shared<const BehaviourTree>(std::move(file.first), std::move(file.second));
}
