#pragma once

#include "XGUI/Notifiers/INotifierManager.h"
#include "engine/core/inject.h"
#include "engine/core/property.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"

namespace nightlatch {

class XSelectable;

/// Shows a badge on an element while there is something new to be found there: see INotifierManager. A touch of the
/// element means that the player has seen it; what is new further on the way keeps the badge there.
class XNotifier final : public Component, public INotifier
{
public:
    /// Instead of the name of the object's XIdentifier.
    void SetCustomIdentifier(std::string identifier);
    std::string IdentifierName() const;

    /// Whether the badge is shown.
    const ReadOnlyProperty<bool>& IsShown() const { return _isShown; }
    void Hide();

    void Refresh() override;
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Task<> MakeBadge();

    Inject<INotifierManager> _notifierManager;

    Ref<Object> notificationObject; // the badge, or what makes and holds it:
    std::string notificationAsset;
    Ref<Object> notificationContainer;
    Ref<XSelectable> selectable; // whose touch clears the badge; that of the same object if none is named
    std::string customIdentifier;

    Property<bool> _isShown;
    bool _isMaking = false;
};

} // namespace nightlatch
