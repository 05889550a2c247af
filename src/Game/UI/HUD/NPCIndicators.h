#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelPtr.h"
#include "engine/core/inject.h"
#include "engine/ui/sprite.h"

#include <vector>

namespace engine {
class SpriteRenderer;
}

namespace nightlatch {

class IConeBlip;
class IHouseManager;
class IMinimapManager;
class INPCController;
class NPC;
class SpritesConfiguration;

/// Over somebody's head: a question while he wonders, an alarm once he is sure.
class NPCAlertnessIndicatorHandler final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    void Follow(const ModelPtr<NPC>& npc);
    void Show(const NPC* npc);
    void Pulse(SpriteRenderer& sprite);
    void Rotate();

    Inject<SpritesConfiguration> spritesConfiguration;
    Ref<SpriteRenderer> circleSprite;
    std::vector<Ref<SpriteRenderer>> animationSprites;
    Ref<Object> animationContainer;
    Sprite heardSprite; // in place of the question when it was a noise

    Ref<SpriteRenderer> _spriteRenderer; // beside this
    Subscriptions _disposables{*this};   // to the NPC that is bound
    Subscriptions _animations{*this};
};

/// Somebody on the minimap, and where he looks. Residents of houses that the player is not in are shown only while they
/// are alarmed.
class NPCBlipHandler final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onEnabled() override { UpdateVisibility(); }
    void onUpdate() override;
    void onDisabled() override;
    void onDestroyed() override;

private:
    void Follow(const ModelPtr<NPC>& npc);
    void UpdateVisibility();

    InjectOptional<IMinimapManager> _minimapManager;
    InjectOptional<IHouseManager> _houseManager;

    Ref<INPCController> controller; // beside this
    Ref<IConeBlip> _blip;
    Subscriptions _disposables{*this}; // to the NPC that is bound
};

} // namespace nightlatch
