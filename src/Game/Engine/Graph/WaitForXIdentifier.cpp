/*
 * Holds a flow until the interface has an element with the given name and index, then puts it into
 * the object output and leaves by the exit.
 */
#include "Game/Engine/Graph/WaitForXIdentifier.h"

#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/XIdentifier.h"
#include "engine/core/frame.h"
#include "engine/graph/flow.h"

namespace nightlatch {

void WaitForXIdentifier::define(Ports& ports)
{
    WaitUnit::define(ports);
    ports.add(identifier, "XGUI Identifier", XIdentifierNames::Computer_RuzuvOda.text);
    ports.add(index, "XGUI Identifier Index", 0);
    ports.add(object, "XIdentifier Object");
}

Task<const ControlOutput*> WaitForXIdentifier::wait(Flow& flow, const ControlInput&) const
{
    const XIdentifierName name = flow.read<std::string>(identifier);
    // A negative index counts as 0; converted as it is, it would become a huge number.
    const auto number = std::size_t(std::max(0, flow.read<int>(index)));
    const auto isThere = [&] { return XIdentifier::Get(name, number) != nullptr; };
    // An element that is there already costs no frame.
    if (!isThere()) {
        co_await until(isThere);
        co_await nextFrame();
    }
    // Asked again, because the element may have gone during the extra frame; the output is then
    // empty.
    XIdentifier* const found = XIdentifier::Get(name, number);
    flow.set(object, found ? Value::of(*found) : Value());
    co_return &exit;
}

} // namespace nightlatch
