#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "engine/core/inject.h"

namespace engine {
class Canvas;
class Image;
class VirtualCamera;
} // namespace engine

namespace nightlatch {

class BackgroundBlurImage;
class IFirstPersonHandsController;
class IInteractionManager;
class IPrefabSpawner;
class MinigameConfiguration;
class SignalBus;
class XCanvas;

/// The place where locks, safes and terminals are worked at. It lies apart from the scene and has a camera of its own;
/// behind the minigame stands a blurred picture of the world, whose time stands still. One is played at a time.
class MinigameManager final : public ArchitectureBehaviour, public IMinigameManager
{
public:
    using IMinigameManager::Launch;
    /// Throws std::logic_error while there is one, until it has faded out.
    void Launch(Minigame minigame, const Owner& owner, std::function<void(IOpenableMinigame&)> onReady) override;
    /// Throws std::logic_error when there is none, or it is still coming.
    void Exit() override;

    /// The running minigame, or none.
    Object* ActiveController() const { return _isRunning ? _controller.get() : nullptr; }

    void describe(Description& d);

protected:
    void onStarted() override;
    void onLateUpdate() override;
    void onDestroyed() override;
    Minigame FindMinigame(const std::string& controller) const override;

private:
    void HoldBackButton();
    void FadeIn();
    void ShowMinigame();
    void FadeOut();
    void ShowWorld();
    void LetWorldGoOn();

    Inject<SignalBus> signalBus;
    Inject<IPrefabSpawner> prefabSpawner;
    Inject<IInteractionManager> interactionManager;
    Inject<MinigameConfiguration> minigameConfiguration;
    InjectOptional<IFirstPersonHandsController> firstPersonHandsController;

    Ref<VirtualCamera> virtualCamera; // its object is active while one is played
    Ref<Canvas> blurCanvas;
    Ref<BackgroundBlurImage> blurImage;
    Ref<Image> darkenImage;
    Ref<Object> controllerAnchor;

    struct FadedCanvas
    {
        Ref<XCanvas> canvas;
        bool wasEnabled;
    };
    std::vector<FadedCanvas> _savedFadedCanvases;
    Ref<XCanvas> MinigameCanvas;
    Ref<Object> _controller;
    std::function<void()> _onReady;
    float _fieldOfView = 0;
    bool _isRunning = false, _isFrozen = false;
    bool _isLeft = false; // by the back button, before it was there
};

} // namespace nightlatch
