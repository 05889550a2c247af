/*
 * Gives a component its identifier: an authored one is kept, otherwise onCreated() takes the one
 * on the same object, and without either the name is empty.
 */
#include "XGUI/Core/XBaseBehaviour.h"

#include "XGUI/XIdentifier.h"
#include "engine/scene/object.h"

namespace nightlatch {

void XBaseBehaviour::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(SelfIdentifier));
}

void XBaseBehaviour::onCreated()
{
    if (!SelfIdentifier)
        SelfIdentifier = find<XIdentifier>();
}

std::string XBaseBehaviour::IdentifierName() const
{
    return SelfIdentifier ? SelfIdentifier->identifierName.Name() : std::string();
}

} // namespace nightlatch
