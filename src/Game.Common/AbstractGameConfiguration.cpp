/*
 * Makes each configuration object on first request and hands out the same one afterwards.
 * GetInstance looks in a map by class and calls Load on a miss, which lays the JSON values over a
 * fresh object.
 */
#include "Game.Common/AbstractGameConfiguration.h"

#include "Utils/EnginePath.h"
#include "engine/core/content.h"

namespace nightlatch {

namespace {

struct Instances
{
    std::unordered_map<const Class*, std::unique_ptr<AbstractGameConfiguration>> byClass;
};

std::unique_ptr<AbstractGameConfiguration> Load(const Class& type)
{
    auto configuration = the<Types>().make<AbstractGameConfiguration>(type.name);
    const std::string path = EnginePath::StreamingAssets() + "configurations/" + type.name + ".json";
    if (fileExists(path))
        readFields(configuration.get(), readJson(path), path, type.name, {}, the<ContentChecks>().value);
    return configuration;
}

} // namespace

AbstractGameConfiguration& AbstractGameConfiguration::GetInstance(const Class& type)
{
    auto& instances = the<Instances>().byClass;
    auto found = instances.find(&type);
    // The map holds pointers, so references given out earlier stay valid when it grows.
    if (found == instances.end())
        found = instances.emplace(&type, Load(type)).first;
    return *found->second;
}

} // namespace nightlatch
