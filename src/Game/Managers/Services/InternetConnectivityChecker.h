#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"

#include <string>

namespace nightlatch {

class XPopup;

/// For players whose setting `needsInternet` is on: while there is none, the world stands still behind a popup.
class InternetConnectivityChecker final : public Component
{
public:
    const ReadOnlyProperty<bool>& IsOnline() const { return _isOnline; }

    /// Whether the device has a network at all.
    std::function<bool()> isReachable;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override { SetFrozen(false); }

private:
    Task<> Probe();
    void UpdateStatus();
    void SetFrozen(bool isFrozen);

    std::string address = "https://example.com/"; // that always answers
    Ref<XPopup> offlinePopup;                     // its only button ends the program

    Property<bool> _isOnline = true;
    int _offlineCount = 1; // probes in a row without an answer
    bool _wasReachable = true, _isPushedFreeze = false, _isProbing = false;
};

} // namespace nightlatch
