/*
 * Keeps one saved Notification for each new thing and tells the registered notifiers when that set
 * changes. Signals and direct calls both end in Notify or Hide, which change the dynamic database
 * and then refresh all notifiers. Each notifier in turn asks IsActive, which searches the database
 * afresh, so there is no second copy of the state to keep in step.
 */
#include "XGUI/Notifiers/XNotifierManager.h"

#include "Architecture/States/Binding.h"
#include "Database/DB.h"
#include "XGUI/Notifiers/Notification.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/core/log.h"

namespace nightlatch {

namespace {

bool IsOnTheWay(const std::string& path, const std::string& to)
{
    // The slash test keeps similar names apart: "HUD/Phone" leads to "HUD/Phone/Missions" because
    // a slash follows its 9 characters, while "HUD/Pho" does not, because an "n" follows its 7.
    return !path.empty() && to.starts_with(path) && (to.size() == path.size() || to[path.size()] == '/');
}

ModelPtr<Notification> FindExact(const std::string& identifier)
{
    for (const auto& notification : DB::Dynamic().GetModels<Notification>())
        if (notification->identifier == identifier)
            return notification;
    return nullptr;
}

} // namespace

void XNotifierManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&XNotifierManager::SignalNotify>(1);
    d.on<&XNotifierManager::SignalHide>(-1);
    d.operation<&XNotifierManager::Notify>();
    d.operation<&XNotifierManager::Hide>();
    d.operation<&XNotifierManager::IsActive>();
}

Task<> XNotifierManager::Initialize()
{
    // Loading changes the entries without passing through Notify or Hide, so the badges have to
    // ask again.
    DB::OnDatabaseLoaded().connect(*this, [this] { RefreshAll(); });
    return doneTask();
}

void XNotifierManager::SignalNotify(const ShowUINotification& signal)
{
    Notify(signal.Identifier);
}

void XNotifierManager::SignalHide(const HideUINotification& signal)
{
    Hide(signal.Identifier);
}

void XNotifierManager::Notify(const std::string& identifier)
{
    if (identifier.empty()) {
        logError("[NotifierManager] Unable to Notify on empty XIdentifier!");
        return;
    }
    // An identifier is stored once: Hide deletes a single match, and a duplicate would keep the
    // badge on.
    if (FindExact(identifier))
        return;
    const ModelPtr<Notification> notification = Model::Create<Notification>();
    notification->identifier = identifier;
    DB::Dynamic().Insert(notification);
    RefreshAll();
}

void XNotifierManager::Hide(const std::string& identifier)
{
    if (identifier.empty()) {
        logError("[NotifierManager] Unable to Hide on empty XIdentifier!");
        return;
    }
    if (const ModelPtr<Notification> notification = FindExact(identifier)) {
        DB::Dynamic().Delete(*notification);
        RefreshAll();
    }
}

ModelPtr<Notification> XNotifierManager::IsActive(const std::string& identifier) const
{
    // Notifiers may register before a database is loaded; they get none for now and are refreshed
    // once it is there.
    if (DB::Dynamic().IsLoaded())
        for (const auto& notification : DB::Dynamic().GetModels<Notification>())
            if (IsOnTheWay(identifier, notification->identifier))
                return notification;
    return nullptr;
}

void XNotifierManager::Register(INotifier& notifier)
{
    std::erase_if(_notifiers, [](const Ref<INotifier>& each) { return !each; });
    _notifiers.push_back(&notifier);
    notifier.Refresh();
}

// Walks a copy, since a Register during a Refresh would change the vector under the loop.
void XNotifierManager::RefreshAll() const
{
    const auto notifiers = _notifiers; // badges may come and go meanwhile
    for (const Ref<INotifier>& notifier : notifiers)
        if (notifier)
            notifier->Refresh();
}

} // namespace nightlatch
