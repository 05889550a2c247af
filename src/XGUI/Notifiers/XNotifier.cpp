/*
 * Keeps a badge in step with what the notifier manager holds for this element's path. Starting
 * registers the element, which brings a first Refresh; later changes arrive the same way, and
 * Refresh asks IsActive and then switches the badge or has it made. A press goes in the other
 * direction: Hide asks the manager to drop the entry, and the badge changes only when the manager
 * calls Refresh again.
 */
#include "XGUI/Notifiers/XNotifier.h"

#include "Architecture/States/EnginePrefabSpawner.h"
#include "XGUI/Core/XSelectable.h"
#include "XGUI/XIdentifier.h"

namespace nightlatch {

void XNotifier::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(notificationObject, notificationAsset, notificationContainer, selectable, customIdentifier));
    d.operation<&XNotifier::Hide, &XNotifier::SetCustomIdentifier>();
}

void XNotifier::onStarted()
{
    if (!selectable)
        selectable = find<XSelectable>();
    if (selectable)
        selectable->onPointerDown.engineEvent.connect(*this, [this] { Hide(); });
    // Switched off before Register, because that calls Refresh at once and may switch it on again.
    if (notificationObject)
        notificationObject->setActive(false);
    _notifierManager->Register(*this);
}

std::string XNotifier::IdentifierName() const
{
    if (!customIdentifier.empty())
        return customIdentifier;
    const XIdentifier* const identifier = find<XIdentifier>();
    return identifier ? identifier->identifierName.Name() : "";
}

void XNotifier::SetCustomIdentifier(std::string identifier)
{
    customIdentifier = std::move(identifier);
    Refresh();
}

void XNotifier::Hide()
{
    if (_isShown.get())
        _notifierManager->Hide(IdentifierName());
}

void XNotifier::Refresh()
{
    _isShown.set(bool(_notifierManager->IsActive(IdentifierName())));
    if (notificationObject)
        notificationObject->setActive(_isShown.get());
    else if (_isShown.get() && !notificationAsset.empty() && !_isMaking)
        MakeBadge().detach();
}

Task<> XNotifier::MakeBadge()
{
    _isMaking = true;
    Object& container = notificationContainer ? *notificationContainer : object();
    try {
        notificationObject = co_await EnginePrefabSpawner::Instance()->Spawn(notificationAsset, &container);
    } catch (const std::exception&) { // the spawner has logged it; the next one may work
    }
    // From here on a Refresh may try again if the spawn failed.
    _isMaking = false;
    // The state may have changed during the wait, so the present value counts, not the one that
    // started the spawn.
    if (notificationObject)
        notificationObject->setActive(_isShown.get());
}

} // namespace nightlatch
