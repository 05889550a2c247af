#include "Game/UI/Toasts/ToastText.h"

#include "Configurations/SpritesConfiguration.h"
#include "engine/scene/object.h"
#include "engine/ui/motions.h"

namespace nightlatch {

namespace {

constexpr float RisingTime = 0.8f, LettersPerSecond = 20;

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

} // namespace

void ToastText::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(background, text, canvasGroup));
}

void ToastText::Bind(const ToastData& data)
{
    const auto& colors = _spritesConfiguration->ToastBackgroundColors;
    if (const auto color = colors.find(data.toastType); color != colors.end())
        background->color = color->second;
    text->text = "<sprite name=" + std::string(SpriteOf(data.toastType)) + ">  " + data.message;
}

void ToastText::Show(const ToastData& data)
{
    Bind(data);
    RectTransform& place = *find<RectTransform>();
    place.setAnchoredPosition({0, 70});
    canvasGroup->alpha = 1;
    _stay = std::max(0.f, float(data.message.size()) / LettersPerSecond - RisingTime);
    tween(*this, toAnchoredPosition(place, {0, 150}), RisingTime,
          {.ease = Ease::Linear, .pace = Pace::Real, .completed = [this] { Fade(); }});
}

void ToastText::Fade()
{
    _fading =
        tween(*this, toAlpha(*canvasGroup, 0), 0.25f,
              {.ease = Ease::Linear, .delay = _stay, .pace = Pace::Real, .completed = [this] { object().destroy(); }});
}

void ToastText::MakeWay()
{
    _stay = 0;
    if (!_fading.isRunning())
        return;
    _fading.kill();
    Fade();
}

} // namespace nightlatch
