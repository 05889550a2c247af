/*
 * Moves a single toast through its life: it rises, stays, fades and destroys its object. Each
 * toast holds a reference to the one above it, keeps a row below that one, and lets its own
 * reading time run only when that one is gone. So they fade one after another, and those below
 * move up.
 */
#include "Game/UI/Toasts/ToastText.h"

#include "Configurations/SpritesConfiguration.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace nightlatch {

namespace {

// Above the Toasts Canvas of content/ui/windows/canvases.json.
constexpr float Start = 70, Top = 150, RowHeight = 30, RisingSpeed = 100;
// The rise from 70 to 150 at 100 a second takes 0.8 seconds.
constexpr float RisingTime = (Top - Start) / RisingSpeed, FadingTime = 0.25f, LettersPerSecond = 20;

const char* SpriteOf(ToastType type)
{
    switch (type) {
    case ToastType::Info:
        return "info";
    case ToastType::Warning:
        return "warning";
    case ToastType::Error:
    case ToastType::SpecialError:
        return "error";
    case ToastType::Reward:
    case ToastType::Success:
        return "reward";
    }
    throw std::out_of_range("no such kind of toast: " + textOf(type));
}

std::string TextOf(const ToastData& data)
{
    return "<sprite name=" + std::string(SpriteOf(data.toastType)) + ">  " + data.message;
}

} // namespace

void ToastText::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(background, text, canvasGroup));
}

void ToastText::Bind(const ToastData& data)
{
    const auto& colors = _spritesConfiguration->ToastBackgroundColors;
    // A kind without a colour of its own leaves the background as it is.
    if (const auto color = colors.find(data.toastType); color != colors.end())
        background->color = color->second;
    text->text = TextOf(data);
}

bool ToastText::Says(const ToastData& data) const
{
    // Fading lowers alpha from its first step, so only a toast at exactly 1 still counts. Error
    // and SpecialError share a sprite, so with the same message they are the same here.
    return canvasGroup->alpha == 1 && text->text == TextOf(data);
}

void ToastText::Show(const ToastData& data, const Ref<ToastText>& above)
{
    Bind(data);
    _above = above;
    // 40 letters stay for 2 seconds; 10 would have only 0.5 and get the 0.8 of the rise instead.
    _readingTime = std::max(RisingTime, float(data.message.size()) / LettersPerSecond);
    StayAnew();
    canvasGroup->alpha = 1;
    // Starts at 70, or lower if the one above has not risen far: with that at 70, this begins at
    // 40.
    find<RectTransform>()->setAnchoredPosition({0, std::min(Start, Place())});
}

float ToastText::Place() const
{
    return _above ? _above->find<RectTransform>()->anchoredPosition().y - RowHeight : Top;
}

void ToastText::onUpdate()
{
    const float passed = the<Frame>().realSeconds();
    RectTransform& place = *find<RectTransform>();
    // Place is asked anew each time, because the toast above may still be moving or may have gone.
    place.setAnchoredPosition({0, std::min(place.anchoredPosition().y + RisingSpeed * passed, Place())});
    if (_above)
        return;
    _stay -= passed;
    if (_stay > 0)
        return;
    canvasGroup->alpha -= passed / FadingTime;
    if (canvasGroup->alpha <= 0)
        object().destroy();
}

} // namespace nightlatch
