#pragma once

#include "XGUI/Internal/XIdleViews.h"
#include "XGUI/Names/XNames.h"
#include "engine/core/task.h"
#include "engine/scene/object.h"

#include <deque>

namespace nightlatch {

class IXAttacher3D;
class XNametag;

/// Puts nametags over things of the world: at most one of each kind over a thing. Content lists the kinds in
/// ui/windows/nametags.json.
///
///     the<XNametagManager>().Get(chest, XNametagNames::IndicatorNametag).detach();
///     ...
///     the<XNametagManager>().Clear(chest, XNametagNames::IndicatorNametag);
///
/// They are used again until the state ends, and go by themselves when the thing is destroyed.
class XNametagManager : public Owner
{
public:
    /// Gives the nametag, or none if it was cleared before it was there. Throws std::out_of_range "Cannot find nametag:
    /// NAME". An object without an anchor gets an XAttacher3D.
    Task<Ref<XNametag>> Get(IXAttacher3D& attacher, const XNametagName& nametagName);
    Task<Ref<XNametag>> Get(Object& object, const XNametagName& nametagName);

    void Clear(XNametag& nametag);
    void Clear(const IXAttacher3D& attacher, const XNametagName& nametagName);
    void Clear(const Object& object, const XNametagName& nametagName);
    void ClearAll(const IXAttacher3D& attacher);
    void ClearAll(const Object& object);

    /// In the order in which they were asked for.
    std::vector<XNametag*> ActiveNametags() const;

private:
    struct Active
    {
        int number;
        Ref<IXAttacher3D> attacher;
        XNametagName name;
        Ref<XNametag> nametag; // none while it is being made
        Task<Ref<XNametag>> task;
    };
    Active* Find(int number);
    Task<Ref<XNametag>> Attach(int number, XNametagName nametagName);
    Task<Ref<XNametag>> GetNametag(XNametagName nametagName);
    void ReturnNametag(XNametag& nametag);
    template <class Condition>
    void ClearIf(Condition condition);

    int _lastNumber = 0;
    std::vector<Active> _activeNametags;
    XIdleViews<XNametag> _nametagPools;
};

} // namespace nightlatch
