#pragma once

#include "Architecture/Base/IInstaller.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

/// Makes one of each template factory and offers it to all states.
class TemplateFactoryInstaller final : public IInstaller
{
public:
    ~TemplateFactoryInstaller() override;
    void Install(Scope& scope) override;
    void OnContainerBuilt(Scope& scope) override;
    void describe(Description& d) { d.mark(InstallWithProjectContext()); }

private:
    std::vector<std::unique_ptr<ITemplateModelFactory>> factories;
};

} // namespace nightlatch
