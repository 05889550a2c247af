/*
 * Keeps two maps from a name to the components that bear it, one filled from creation to
 * destruction, the other only while they are enabled. Lookups read these lists and do not search
 * the scene. Each component enters and removes itself in its lifecycle callbacks, under the name
 * it has at that moment. The name must therefore stay the same in between, or the removal looks in
 * the wrong list and the old entry remains.
 */
#include "XGUI/XIdentifier.h"

#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "XGUI/XToggle.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

using Identifiers = std::vector<Ref<XIdentifier>>;

struct Registry
{
    std::unordered_map<std::string, Identifiers> registered, active;
};

} // namespace

void XIdentifier::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(identifierName));
    d.computed<&XIdentifier::XButton, &XIdentifier::XToggle, &XIdentifier::XSelectable, &XIdentifier::XPopup,
               &XIdentifier::XFrame>();
}

const std::vector<Ref<XIdentifier>>& XIdentifier::GetList(const XIdentifierName& name, bool includeInactive)
{
    Registry& registry = the<Registry>();
    // The [] adds an empty list for an unknown name, so there is always one to refer to. The
    // reference stays valid when other names are added later.
    return (includeInactive ? registry.registered : registry.active)[name.Name()];
}

XIdentifier* XIdentifier::Get(const XIdentifierName& name, std::size_t index, bool includeInactive)
{
    const Identifiers& all = GetList(name, includeInactive);
    return index < all.size() ? all[index].get() : nullptr;
}

std::string XIdentifier::NameOf(const Object& element)
{
    const XIdentifier* const identifier = element.find<XIdentifier>();
    return identifier ? identifier->identifierName.Name() : std::string();
}

XButton* XIdentifier::XButton() const
{
    // The namespace is needed, as inside this class the plain name means the method.
    return find<nightlatch::XButton>();
}
XToggle* XIdentifier::XToggle() const
{
    return find<nightlatch::XToggle>();
}
XSelectable* XIdentifier::XSelectable() const
{
    return find<nightlatch::XSelectable>();
}
XPopup* XIdentifier::XPopup() const
{
    return find<nightlatch::XPopup>();
}
XFrame* XIdentifier::XFrame() const
{
    return find<nightlatch::XFrame>();
}

void XIdentifier::onCreated()
{
    the<Registry>().registered[identifierName.Name()].push_back(this);
}

void XIdentifier::onEnabled()
{
    the<Registry>().active[identifierName.Name()].push_back(this);
}

void XIdentifier::onDisabled()
{
    std::erase(the<Registry>().active[identifierName.Name()], this);
}

void XIdentifier::onDestroyed()
{
    std::erase(the<Registry>().registered[identifierName.Name()], this);
}

} // namespace nightlatch
