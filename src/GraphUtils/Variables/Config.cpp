/*
 * Resolves a kind and a designer's name to a live object and one of its fields. ConvertToProperty
 * turns the name into a type path and a property name; FindVariable takes the root object from
 * GraphNames and walks the path through nested records. NameVariablesForGraphs has to run first,
 * as it fills the names that the search starts from.
 */
#include "GraphUtils/Variables/Config.h"

#include "Configurations/Constants.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "GraphUtils/Variables/KnownObjects.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/graph/graph.h"

namespace nightlatch {

ReactivePropertyInfo ConvertToProperty(const std::string& kind, std::string variableName)
{
    std::erase(variableName, ' ');
    ReactivePropertyInfo info{"GraphUtils." + kind, variableName};
    // Each slash moves one group from the name to the type: "A/B/C" of Constants ends as
    // "GraphUtils.Constants+A+B" and "C".
    for (std::size_t slash; (slash = info.PropertyName.find('/')) != std::string::npos;) {
        info.PropertyType += '+' + info.PropertyName.substr(0, slash);
        info.PropertyName.erase(0, slash + 1);
    }
    return info;
}

std::optional<FoundVariable> FindVariable(const std::string& kind, const std::string& variableName)
{
    const ReactivePropertyInfo info = ConvertToProperty(kind, variableName);
    const auto* const root = the<GraphNames>().find(kind);
    std::optional<Described> owner;
    if (root)
        owner.emplace(&(*root)());
    // The part before the first '+' stands for the root, which is found already, so the loop
    // starts behind it. For "GraphUtils.Constants+A+B" it enters A, then B.
    std::string_view path = info.PropertyType;
    for (std::size_t plus; owner && (plus = path.find('+')) != path.npos;) {
        path.remove_prefix(plus + 1);
        const Field* const group = owner->type.field(path.substr(0, path.find('+')));
        // Only a record lies inside its owner, so that its address is the owner's plus the offset.
        // Any other field ends the search.
        if (group && group->type->kind == Kind::Record)
            owner.emplace(owner->at(group->offset), group->type->record());
        else
            owner.reset();
    }
    if (!owner) {
        logInfo("Unable to find type: " + info.PropertyType + " in GraphUtils assembly.");
        return {};
    }
    const Field* const field = owner->type.field(info.PropertyName);
    if (!field) {
        logError("Unable to find property " + info.PropertyName + " in type " + info.PropertyType);
        return {};
    }
    // `field` stays a reference into the type's description; only the owner is copied.
    return FoundVariable{*owner, *field};
}

void NameVariablesForGraphs()
{
    // Functions are stored instead of objects, so each object is fetched when a name is looked up
    // and not while names are being added. The texts are what graphs write, and they may differ
    // from the C++ type, as with BackButtonBridge and BackButtonHelper.
    GraphNames& names = the<GraphNames>();
    names.add("Constants", []() -> Owner& { return AbstractGameConfiguration::GetInstance<Constants>(); });
    names.add("Global", []() -> Owner& { return Global(); });
    names.add("Saved", []() -> Owner& { return Saved(); });
    names.add("BackButtonBridge", []() -> Owner& { return the<BackButtonHelper>(); });
    names.add("EnumExtensions", []() -> Owner& { return the<EnumExtensions>(); });
    names.add("MissionObjectiveEx", []() -> Owner& { return the<MissionObjectiveExHelper>(); });
    names.add("Lessons", []() -> Owner& { return the<LessonsHelper>(); });
    names.add("LoadingScreenBehaviour", []() -> Owner& { return the<LoadingScreenHelper>(); });
}

} // namespace nightlatch
