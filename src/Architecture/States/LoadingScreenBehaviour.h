#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

#include <set>

namespace nightlatch {

class SignalBus;
struct HideLoadingSignal;
struct ShowLoadingSignal;

/// What covers the game while it loads. It is up as long as somebody shows a key, so that requests may overlap. The
/// game derives its own from this.
class LoadingScreenBehaviour : public Component
{
public:
    static LoadingScreenBehaviour* Instance();

    /// From then on it follows the signals.
    void Install(SignalBus& signalBus);

    // A key that is shown or hidden twice is ignored, with a warning; so is what would have been called for it.
    void Show(const ShowLoadingSignal& request);
    void Hide(const HideLoadingSignal& request);
    bool IsKeyShown(const std::string& key) const { return _keys.contains(key); }
    bool IsShowed() const { return _isShowed; }

    /// Up, whatever the keys say. Hide() ends that, unless somebody shows a key.
    void Show();
    void Hide();

protected:
    virtual void Initialize() = 0;
    virtual void ShowLoading() = 0;
    virtual void HideLoading() = 0;
    /// True if it takes time until it covers the game, and it then calls LoadingScreenReady().
    virtual bool WaitForLoadingScreenReady() const = 0;
    void LoadingScreenReady();

    void onCreated() override;

private:
    std::set<std::string> _keys;
    std::vector<std::function<void()>> _loadingReadyActions;
    bool _isShowed = false, _isLoadingReady = false;
};

} // namespace nightlatch
