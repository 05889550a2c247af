#pragma once

#include "engine/assets/assets.h"
#include "engine/graph/unit.h"

/// What designers write about the order in which things happen, and what is decided on the way: tutorials, missions,
/// prices. content/graphs/README.md tells how a graph is written.
namespace engine {

class Graph
{
public:
    const std::string file;

    struct Variable
    {
        std::string name;
        Value initial;
    };
    std::vector<Variable> variables;
    std::vector<const EventUnit*> events;
    ControlOutput start; // of a graph that is called
    std::size_t placeCount = 0;

    /// Throws std::invalid_argument with the file, the line and the unit.
    Graph(const Value& content, std::string file);
    Graph(const Graph&) = delete;

private:
    friend class GraphReader;
    std::vector<std::unique_ptr<Unit>> units;
    std::vector<ExpressionPtr> values; // under their names
};

template <>
struct AssetLoader<Graph>
{
    static constexpr const char* endings[] = {".json"};
    struct Text
    {
        std::string file;
        Value content;
    };
    static Text read(const std::string& file);
    static std::shared_ptr<const Graph> finish(Text text);
};

/// Objects that every graph knows by name, such as "Saved". They are asked for when a graph first uses them.
class GraphNames
{
public:
    void add(std::string name, std::function<Owner&()> object) { objects[std::move(name)] = std::move(object); }
    /// None if there is none.
    const std::function<Owner&()>* find(std::string_view name) const;

private:
    std::map<std::string, std::function<Owner&()>, std::less<>> objects;
};

} // namespace engine
