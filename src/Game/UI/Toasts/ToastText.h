#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/UI/Toasts/ToastsManager.h"
#include "engine/core/inject.h"

namespace engine {
class CanvasGroup;
class Image;
class Text;
} // namespace engine

namespace nightlatch {

class SpritesConfiguration;

/// A message that rises, fades and is gone, and its object with it.
class ToastText final : public ArchitectureBehaviour
{
public:
    void Show(const ToastData& data);
    void describe(Description& d);

private:
    void Bind(const ToastData& data);

    Inject<SpritesConfiguration> _spritesConfiguration;
    Ref<Image> background;
    Ref<Text> text;
    Ref<CanvasGroup> canvasGroup;
};

} // namespace nightlatch
