/*
 * Answers the notifiers from the saved notifications and passes on changes to them, whether a
 * request comes as a direct call or as one of the two signals.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "XGUI/Notifiers/INotifierManager.h"
#include "engine/core/owner.h"

namespace engine {
class Description;
}

namespace nightlatch {

struct HideUINotification;
struct ShowUINotification;

class XNotifierManager final : public Owner, public INotifierManager, public ILifetime
{
public:
    void Notify(const std::string& identifier) override;
    void Hide(const std::string& identifier) override;
    ModelPtr<Notification> IsActive(const std::string& identifier) const override;
    void Register(INotifier& notifier) override;

    Task<> Initialize() override;
    void Dispose() override {}
    void describe(Description& d);

private:
    void SignalNotify(const ShowUINotification& signal);
    void SignalHide(const HideUINotification& signal);
    void RefreshAll() const;

    // A destroyed notifier leaves an empty reference, which RefreshAll skips and the next Register
    // removes.
    std::vector<Ref<INotifier>> _notifiers;
};

} // namespace nightlatch
