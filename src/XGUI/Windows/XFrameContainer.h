#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Architecture/States/ILifetime.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "XGUI/Names/XNames.h"
#include "engine/core/inject.h"

namespace nightlatch {

class XFrame;

/// Shows one frame at a time, below its own object, and knows the way back. Frames are asked for by name; content lists
/// them in ui/windows/frames.json. The first request for a frame makes it, which takes some frames of time:
///
///     XFrameContainer::Default()->ShowFrame(XFrameNames::Computer).detach();
///
///     const Ref<Shop> shop = co_await XFrameContainer::Default()->ShowFrame<Shop>(XFrameNames::ShopNew);
///     if (shop)
///         shop->SelectTab(2);
class XFrameContainer final : public ArchitectureBehaviour, public ILifetime
{
public:
    /// The one for the whole screen; none where there is none.
    static XFrameContainer* Default();

    /// Gives the frame once it begins to show, or none if another one was asked for in the meantime. Throws
    /// std::out_of_range "Cannot find frame: NAME". Nothing happens to a frame that is shown already.
    Task<Ref<XFrame>> ShowFrame(XFrameName frameName, bool instant = false);
    /// Gives a component of the frame's object.
    template <class T>
    Task<Ref<T>> ShowFrame(XFrameName frameName, bool instant = false)
    {
        const Ref<Object> frame = co_await ShowFrameObject(std::move(frameName), instant);
        co_return frame ? frame->find<T>() : nullptr;
    }
    void HideFrame(bool instant = false) { SetActiveFrame(nullptr, instant); }
    /// Hides the frame if none was shown before it.
    void BackToPreviousFrame(bool instant = false);

    /// None hides all and forgets the way back; so does a frame that hides itself.
    void SetActiveFrame(XFrame* frame, bool instant = false);
    XFrame* activeFrame() const { return _activeFrame.get(); }
    /// Of the frame that is shown, or of the one that is being made to be shown; or empty.
    const XFrameName& currentFrameName() const { return _currentFrameName; }

    /// Makes the frame ahead of use, with all that happens when it is first seen.
    Task<> WarmUpFrame(XFrameName frameName);

    Task<> Initialize() override;
    void Dispose() override {}
    bool IsInitialized() const { return _isInitialized; }

    void describe(Description& d);

protected:
    void onCreated() override;

private:
    Task<Ref<Object>> ShowFrameObject(XFrameName frameName, bool instant);
    Task<Ref<XFrame>> CreateFrame(XFrameName frameName, std::string prefab);
    XFrame* FindFrame(const XFrameName& frameName) const;
    void OnCurrentHide();

    Inject<IPrefabSpawner> _prefabSpawner;

    bool isDefaultContainer = false;
    std::vector<XFrameName> warmUpFrames; // while the state starts
    bool showStartupFrame = false;
    XFrameName startupFrame;

    std::unordered_map<std::string, Ref<XFrame>> _frames;
    std::unordered_map<std::string, Task<Ref<XFrame>>> _creations;
    Ref<XFrame> _activeFrame;
    XFrameName _currentFrameName;
    std::vector<XFrameName> _historyStack; // with the active one
    Subscriptions _untilItHides{*this};
    bool _isInitialized = false;
};

} // namespace nightlatch
