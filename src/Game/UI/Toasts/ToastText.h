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
    /// And does not fade yet.
    bool Says(const ToastData& data) const;
    void StayAnew() { _stay = _readingTime; }
    void MakeWay() { _stay = 0; }
    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    void Bind(const ToastData& data);
    float Place() const; // as high as it may rise by now

    Inject<SpritesConfiguration> _spritesConfiguration;
    Ref<Image> background;
    Ref<Text> text;
    Ref<CanvasGroup> canvasGroup;
    Ref<ToastText> _above;
    float _readingTime = 0; // seconds
    float _stay = 0;        // what is left of it, once it is the first
};

} // namespace nightlatch
