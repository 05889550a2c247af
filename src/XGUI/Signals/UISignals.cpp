/*
 * Lists the fields of the signals for the engine; BaseUISignal and SelectableUISignal describe
 * their base first, so the latter gives Identifier, Name and State in that order.
 */
#include "XGUI/Signals/UISignals.h"

#include "engine/core/describe.h"

namespace nightlatch {

void BaseIdentifierSignal::describe(Description& d)
{
    d.authored(NAMED(Identifier));
}

void BaseUISignal::describe(Description& d)
{
    BaseIdentifierSignal::describe(d);
    d.authored(NAMED(Name));
}

void SelectableUISignal::describe(Description& d)
{
    BaseUISignal::describe(d);
    d.authored(NAMED(State));
}

void FrameShowSignal::describe(Description& d)
{
    d.runtime(NAMED(FrameName));
}

void MenuMenubuttonClickedSignal::describe(Description& d)
{
    d.runtime(NAMED(button));
}

} // namespace nightlatch
