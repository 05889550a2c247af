#include "Game/Engine/ScriptMinigames.h"

#include "Game/UI/Minigames/CircleTouchRotator.h"
#include "Game/UI/Minigames/HackingViews.h"
#include "Game/UI/Minigames/SafeCrackingViews.h"
#include "engine/app/script.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/named.h"
#include "engine/ui/controls.h"

namespace nightlatch {

namespace {

constexpr float Radius = 130;  // pixels from the middle of a dial
constexpr float Patience = 10; // seconds

/// What there is of this kind on the screen of the minigame.
template <class T>
T& Shown()
{
    const Named canvas = findNamed("Minigames/Minigame Canvas");
    T* const found = canvas ? canvas.object->findBelow<T>(true) : nullptr;
    if (!found)
        throw std::runtime_error("this is not what is played");
    return *found;
}

/// How far the line in the middle says that the dial is from its number.
int DistanceOnLines()
{
    const auto lines = Shown<SafeTopBarNotches>().object().allBelow<SafeTopBarLine>(true);
    return lines.at(lines.size() / 2)->DistanceToUnlock.get();
}

Task<> Dial(Script&, std::string rest)
{
    const int wanted = rest.empty() ? 0 : int(Script::takeNumber(rest));
    const Vec3 middle = Shown<CircleTouchRotator>().object().position();
    const auto finger = [&](float degrees) {
        const float angle = toRadians(degrees);
        return Vec2{middle.x, middle.y} + Vec2{std::cos(angle), std::sin(angle)} * Radius;
    };
    constexpr float step = 4; // degrees: less than from one number to the next
    float angle = 90;
    Script::point(PointerEvent::Down, finger(angle));
    co_await frames(2);
    for (float turned = 0; DistanceOnLines() != wanted; turned += step, angle += step) {
        if (turned > 400)
            throw std::runtime_error("the lines show no such number");
        Script::point(PointerEvent::Move, finger(angle + step), finger(angle + step) - finger(angle));
        co_await frames(2);
    }
    Script::point(PointerEvent::Up, finger(angle));
    co_await seconds(1.3f, Pace::Real); // until it has turned back
}

Task<> Breach(Script& script, std::string rest)
{
    const bool isBeside = Script::takeWord(rest) == "beside";
    Vec3 place = Shown<Slider>().handle->worldCenter();
    const auto isThere = [&] {
        const Slider& pointer = Shown<Slider>();
        if (isBeside)
            return pointer.share() > 0.97f; // no gate opens there
        const Vec3 before = std::exchange(place, pointer.handle->worldCenter());
        const Object* const perfect = findNamed("Perfect", pointer.object().parent()).object;
        return std::ranges::any_of(perfect->children(), [&](const auto& range) {
            const RectTransform& mark = *range->template find<RectTransform>();
            const float middle = mark.worldCenter().x;
            const bool isPassed = (before.x < middle) != (place.x < middle); // between two pictures
            return isPassed || mark.contains({place.x, place.y});
        });
    };
    for (float waited = 0; !isThere(); waited += the<Frame>().realSeconds()) {
        if (waited > Patience)
            throw std::runtime_error("the pointer does not get there");
        co_await nextFrame();
    }
    const Task<> tap = script.tapAt(script.findElement("Breach").value());
    co_await tap;
    co_await seconds(0.6f, Pace::Real); // until the screen has flashed
}

} // namespace

void TeachMinigames(Script& script)
{
    script.add("dial", Dial);
    script.add("breach", Breach);
}

} // namespace nightlatch
