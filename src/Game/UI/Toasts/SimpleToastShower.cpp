/*
 * Hands the text and kind set in content to the toasts manager each time Show is run.
 */
#include "Game/UI/Toasts/SimpleToastShower.h"

#include "Game/Interfaces/Services/IToastsManager.h"

namespace nightlatch {

void SimpleToastShower::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(type, text));
    d.operation<&SimpleToastShower::Show>();
}

void SimpleToastShower::Show()
{
    toastsManager->Custom(text, type);
}

} // namespace nightlatch
