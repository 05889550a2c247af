#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/AssetReferences.h"
#include "engine/core/inject.h"
#include "engine/core/task.h"
#include "engine/ui/sprite.h"

namespace engine {
class Image;
class Text;
class TweenAnimation;
} // namespace engine

namespace nightlatch {

class ICarManager;
class IPlayerController;

/// Shows the way to its object as long as it is active: a sign over it, or an arrow at the edge of the screen.
class TutorialIndicator3D final : public ArchitectureBehaviour
{
public:
    void ShowIndicator() { Show().detach(); }
    void HideIndicator();
    void describe(Description& d);

protected:
    void onEnabled() override { ShowIndicator(); }
    void onDisabled() override { HideIndicator(); }

private:
    Task<> Show();
    Object& Anchor() const;

    InjectOptional<IPlayerController> _playerController;
    Ref<Object> optionalAnchor;  // instead of this object
    SpriteRef indicator;         // for the two below
    bool isOptional = false;     // its picture in place of the usual one
    bool customTutorial = false; // only its picture, larger, without an arrow or how far it is
};

/// The sign itself.
class TutorialIndicator3DHandler final : public ArchitectureBehaviour
{
public:
    bool shouldDisplayDistance = true;
    void SetUp(Object& thing, Object* player, bool isOptional, const SpriteRef* sprite);
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    InjectOptional<ICarManager> carManager;
    Ref<Object> objectTransform, playerTransform;
    Ref<Text> distanceText;
    Ref<Image> indicatorImage;
    Ref<Object> arrowGroup;
    Ref<TweenAnimation> tween; // the pulse of a custom picture
    Sprite _defaultSprite;
    int _shownDistance = -1; // tenths of a metre
};

} // namespace nightlatch
