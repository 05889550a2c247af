/*
 * Gives out nametags by attacher and name, and answers a repeated request with the task of the
 * first. Get puts a numbered record in the list before Attach waits for a view; Attach then finds
 * the record again by its number and joins the two. A record can be cleared during that wait, in
 * which case the view goes to the pool and the task yields null. Clearing removes the records
 * first, then hides the tags and pools them.
 */
#include "XGUI/Nametags/XNametagManager.h"

#include "XGUI/Internal/XInternalDatabases.h"
#include "XGUI/Nametags/XAttacher3D.h"
#include "XGUI/Nametags/XNametag.h"

namespace nightlatch {

Task<Ref<XNametag>> XNametagManager::Get(Object& object, const XNametagName& nametagName)
{
    IXAttacher3D* const attacher = object.find<IXAttacher3D>();
    return Get(attacher ? *attacher : object.add<XAttacher3D>(), nametagName);
}

Task<Ref<XNametag>> XNametagManager::Get(IXAttacher3D& attacher, const XNametagName& nametagName)
{
    // A finished record without a nametag has lost it; left in the list, it would answer the next
    // request with nothing.
    std::erase_if(_activeNametags, [](const Active& active) { return active.task.isDone() && !active.nametag; });
    for (const Active& active : _activeNametags)
        if (active.attacher == &attacher && active.name == nametagName)
            return active.task;
    const int number = ++_lastNumber;
    // Attach looks for this record, so it goes in before the call and holds a placeholder until
    // the real task is known.
    _activeNametags.push_back({number, &attacher, nametagName, nullptr, doneTask(Ref<XNametag>())});
    const Task<Ref<XNametag>> task = Attach(number, nametagName);
    // Looked up anew, as the list may have moved its records or lost this one during Attach.
    if (Active* const active = Find(number))
        active->task = task;
    return task;
}

XNametagManager::Active* XNametagManager::Find(int number)
{
    const auto found = std::find_if(_activeNametags.begin(), _activeNametags.end(),
                                    [&](const Active& active) { return active.number == number; });
    return found == _activeNametags.end() ? nullptr : &*found;
}

Task<Ref<XNametag>> XNametagManager::Attach(int number, XNametagName nametagName)
{
    Ref<XNametag> nametag;
    try {
        nametag = co_await GetNametag(nametagName);
    } catch (...) {
        // Without this, later requests would be given the failed task instead of a new try.
        std::erase_if(_activeNametags, [&](const Active& active) { return active.number == number; });
        throw;
    }
    // A pointer from before the wait could be stale by now; the number is not.
    Active* const active = Find(number);
    if (active && active->attacher) {
        // Recorded before SetAttacher, because Place may call Clear, which finds the record by its
        // nametag.
        active->nametag = nametag;
        nametag->SetAttacher(active->attacher.get());
        co_return nametag;
    }
    // The attacher was destroyed during the wait, so the record goes as well.
    if (active)
        _activeNametags.erase(_activeNametags.begin() + (active - _activeNametags.data()));
    ReturnNametag(*nametag);
    co_return nullptr;
}

// --------------------------------------------------------------------------------------------------------------- pools

Task<Ref<XNametag>> XNametagManager::GetNametag(XNametagName nametagName)
{
    const Ref<XNametag> nametag = co_await _nametagPools.Get(the<XNametagInternalDatabase>(), nametagName);
    // ReturnNametag takes this name as the key of the pool, so it has to match the one used for
    // Get.
    nametag->nametagName = nametagName;
    co_return nametag;
}

void XNametagManager::ReturnNametag(XNametag& nametag)
{
    _nametagPools.Return(nametag.nametagName, nametag);
}

// ------------------------------------------------------------------------------------------------------------ clearing

template <class Condition>
void XNametagManager::ClearIf(Condition condition)
{
    // Tags are touched only after the list is settled, so that code run by hiding them can use the
    // list. A record still waiting has no tag here; Attach finds it missing and pools the view.
    std::vector<Ref<XNametag>> cleared;
    std::erase_if(_activeNametags, [&](const Active& active) {
        if (!condition(active))
            return false;
        cleared.push_back(active.nametag);
        return true;
    });
    for (const Ref<XNametag>& nametag : cleared)
        if (nametag) {
            nametag->SetAttacher(nullptr);
            ReturnNametag(*nametag);
        }
}

void XNametagManager::Clear(XNametag& nametag)
{
    ClearIf([&](const Active& active) { return active.nametag == &nametag; });
}

void XNametagManager::Clear(const IXAttacher3D& attacher, const XNametagName& nametagName)
{
    ClearIf([&](const Active& active) { return active.attacher == &attacher && active.name == nametagName; });
}

void XNametagManager::ClearAll(const IXAttacher3D& attacher)
{
    ClearIf([&](const Active& active) { return active.attacher == &attacher; });
}

void XNametagManager::Clear(const Object& object, const XNametagName& nametagName)
{
    // Does not add an attacher as Get does: an object without one has no tags to clear.
    if (const IXAttacher3D* const attacher = object.find<IXAttacher3D>())
        Clear(*attacher, nametagName);
}

void XNametagManager::ClearAll(const Object& object)
{
    if (const IXAttacher3D* const attacher = object.find<IXAttacher3D>())
        ClearAll(*attacher);
}

std::vector<XNametag*> XNametagManager::ActiveNametags() const
{
    std::vector<XNametag*> nametags;
    // Requests that still wait for their view are left out.
    for (const Active& active : _activeNametags)
        if (active.nametag)
            nametags.push_back(active.nametag.get());
    return nametags;
}

} // namespace nightlatch
