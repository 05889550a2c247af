#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/UI/Toasts/ToastsManager.h"
#include "engine/core/inject.h"
#include "engine/tween/tween.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
} // namespace engine

namespace nightlatch {

class SpritesConfiguration;

/// A message that rises, stays until it can have been read, fades and is gone, and its object with it.
class ToastText final : public ArchitectureBehaviour
{
public:
    void Show(const ToastData& data);
    /// It stays no longer: the next one rises to the same place.
    void MakeWay();
    void describe(Description& d);

private:
    void Bind(const ToastData& data);
    void Fade();

    Inject<SpritesConfiguration> _spritesConfiguration;
    Ref<Image> background;
    Ref<Text> text;
    Ref<CanvasGroup> canvasGroup;
    float _stay = 0; // seconds, once it is up
    Tween _fading;
};

} // namespace nightlatch
