/*
 * Tells from classes alone, without reading a value, whether a binder's source can have the member
 * it names. CheckSource() gathers the possible source classes and asks MayShow() about each; one
 * that fits is enough.
 */
#include "Binder/BinderChecks.h"

#include "Binder/Binder.h"
#include "Binder/IView.h"
#include "Database/StoredTypes.h"
#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

bool MayShow(const Class& view, std::string_view member)
{
    if (view.field(member) || view.mark<ShowsAnyModel>())
        return true;
    const Field* const shown = view.field("model");
    if (!shown || shown->type->kind != Kind::Reference)
        return false;
    const TypeId model = shown->type->target();
    // A model class that is not known gets the benefit of the doubt. Otherwise a stored model
    // class that can be viewed as the declared one and has the member is enough, since the view
    // may be given such a model.
    const Class* const own = knownClass(model);
    return !own || own->field(member) || std::ranges::any_of(the<StoredTypes>().models(), [&](const Class* type) {
        return type->view(model) && type->field(member);
    });
}

void CheckSource(const Binder& binder)
{
    const std::string member = getMember(&binder, "sourceMember").text();
    const std::string service = getMember(&binder, "globalView").text();
    std::vector<const Class*> sources;
    // The order is service, named component, then all views on the nearest object above that has
    // one. An unknown service leaves a null entry and so fails, whereas an empty list passes.
    if (!service.empty())
        sources.push_back(the<Types>().find(service));
    else if (const auto* const named = liveMember(&binder, "sourceObject").object<Component>())
        sources.push_back(&named->type());
    else if (const auto* const nearest = dynamic_cast<const Component*>(binder.object().findAbove<IView>()))
        for (const auto& component : nearest->object().components())
            if (dynamic_cast<const IView*>(component.get()))
                sources.push_back(&component->type());
    const auto has = [&](const Class* source) { return source && MayShow(*source, member); };
    if (!sources.empty() && std::ranges::none_of(sources, has))
        throw std::invalid_argument((sources[0] ? sources[0]->name + " and what it shows have" : service + " has") +
                                    " no " + member);
}

} // namespace nightlatch
