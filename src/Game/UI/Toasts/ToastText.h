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

/// A message that rises, stays until it can have been read, fades and is gone, and its object with it. The next one
/// stands below it meanwhile, and is read after it.
class ToastText final : public ArchitectureBehaviour
{
public:
    void Show(const ToastData& data, const Ref<ToastText>& above);
    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    void Bind(const ToastData& data);
    int Row() const;
    float Place() const;
    /// The first of those that stand there stays no longer.
    void MakeWay();

    Inject<SpritesConfiguration> _spritesConfiguration;
    Ref<Image> background;
    Ref<Text> text;
    Ref<CanvasGroup> canvasGroup;
    Ref<ToastText> _above;
    float _stay = 0; // seconds, once it is the first
};

} // namespace nightlatch
