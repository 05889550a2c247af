/*
 * Makes one object of each ITemplateModelFactory class, owns it, and adds it to the manager and
 * the scope. Injection waits for OnContainerBuilt, when all of them have been added. The manager
 * holds bare pointers, so the destructor removes them before the factories go.
 */
#include "Database/TemplateFactoryInstaller.h"

#include "engine/core/runtime.h"
#include "engine/scope/scope.h"

namespace nightlatch {

TemplateFactoryInstaller::~TemplateFactoryInstaller()
{
    for (const auto& factory : factories)
        the<TemplateFactoryManager>().Remove(*factory);
}

void TemplateFactoryInstaller::Install(Scope& scope)
{
    for (const Class* type : the<Types>().allOf<ITemplateModelFactory>()) {
        auto& factory = *factories.emplace_back(the<Types>().make<ITemplateModelFactory>(type->name));
        the<TemplateFactoryManager>().Add(factory);
        scope.add(&factory, Scope::As::Self);
    }
}

void TemplateFactoryInstaller::OnContainerBuilt(Scope& scope)
{
    for (const auto& factory : factories)
        scope.inject(factory.get());
}

} // namespace nightlatch
