/*
 * Turns an authored animation and the resting state of an element into tweens, one for each part
 * that is played. play() works out the end values of the part and picks how to read and write it,
 * then playChange() completes an older tween of the same kind and starts one that suits the type.
 * The presets are read once from content and afterwards only looked up.
 */
#include "engine/ui/ui_animation.h"

#include "engine/core/content.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/ui/canvas.h"

namespace engine {

namespace {

using PlayType = UiAnimation::Type;
using Part = UiAnimation::Part;

// `owner` is whom the tween belongs to, `changed` is what it writes to. `from`, `to` and `rest`
// are final values here, already combined with the start.
template <class T, class Get, class Set>
Tween playChange(const Owner& owner, const Owner& changed, PlayType type, Part part,
                 const UiAnimation::Change<T>& change, T from, T to, T rest, Get get, Set set, bool isInstant,
                 std::function<void()> ended)
{
    // Four parts to a type give each pair an id of its own, and none is 0: Hide (2) with Rotate
    // (1) is 1 + 8 + 1 = 10. A Show and a Hide therefore do not complete each other here.
    const int id = 1 + int(type) * 4 + int(part);
    // This has to precede the new tween, which carries the same id and would be completed with it.
    completeTweens(changed, id);
    TweenOptions options{.ease = change.ease,
                         .delay = isInstant ? 0 : change.delay,
                         .pace = Pace::Real,
                         .id = id,
                         .ended = std::move(ended)};
    const float seconds = isInstant ? 0 : change.duration;
    switch (type) {
    case PlayType::Loop:
        options.loops = endless;
        options.isBackAndForth = true;
        // A loop keeps its duration even if it is instant; only the delay falls away.
        return tween(owner, engine::change(changed, from, to, set), change.duration, std::move(options));
    case PlayType::Punch: {
        // The wave below is the whole movement, so the authored ease is not used for a punch.
        options.ease = Ease::Linear;
        const auto swing = [set, rest, to](float share) {
            // One and a half waves that fade out, with 0 at both ends, so it finishes at rest. The
            // peaks are about 0.69, -0.25 and 0.03 at shares of 1/6, 1/2 and 5/6: a scale at rest
            // of 1 with a `to` of 1.2 reaches about 1.14, 0.95 and 1.006.
            const float wave = std::sin(share * 3 * pi) * (1 - share) * (1 - share);
            set(rest + (to - rest) * wave);
        };
        return tween(owner, engine::change(changed, 0.f, 1.f, swing), seconds, std::move(options));
    }
    case PlayType::State:
        // Given a getter in place of a first value, it starts from what the element is like now
        // and ignores `from`.
        return tween(owner, engine::change(changed, get, set, to), seconds, std::move(options));
    default:
        if (!isInstant)
            set(from); // so that it is never drawn as it was before
        return tween(owner, engine::change(changed, from, to, set), seconds, std::move(options));
    }
}

CanvasGroup& groupOf(Object& element)
{
    CanvasGroup* const group = element.find<CanvasGroup>();
    return group ? *group : element.add<CanvasGroup>();
}

Vec3 times(Vec3 a, Vec3 b)
{
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

} // namespace

bool UiAnimation::isEnabled() const
{
    // A fade has no punch, so a punch with nothing else enabled counts as empty.
    return type != PlayType::Undefined &&
           (move.isEnabled || rotate.isEnabled || scale.isEnabled || (fade.isEnabled && type != PlayType::Punch));
}

void UiAnimation::describe(Description& d)
{
    d.authored(NAMED(type, move, rotate, scale, fade));
}

UiState stateOf(const Object& element)
{
    const CanvasGroup* const group = element.find<CanvasGroup>();
    // Only looks for a group and adds none; without one the element counts as fully opaque.
    return {element.localPosition(), eulerOf(element.localRotation()), element.localScale(), group ? group->alpha : 1};
}

// Does not look at the isEnabled of the part or of the animation: the caller decides which parts
// to play.
Tween play(const Owner& owner, Object& element, const UiAnimation& animation, Part part, const UiState& start,
           bool isInstant, std::function<void()> ended)
{
    const auto move = [&element](Vec3 to) { element.setLocalPosition(to); };
    const auto turn = [&element](Vec3 to) { element.setLocalRotation(Quat::euler(to)); };
    const auto scale = [&element](Vec3 to) { element.setLocalScale(to); };
    const PlayType type = animation.type;
    const UiAnimation& a = animation;
    switch (part) {
    case Part::Move:
        return playChange(
            owner, element, type, part, a.move, start.position + a.move.from, start.position + a.move.to,
            start.position, [&element] { return element.localPosition(); }, move, isInstant, std::move(ended));
    case Part::Rotate:
        return playChange(
            owner, element, type, part, a.rotate, start.rotation + a.rotate.from, start.rotation + a.rotate.to,
            start.rotation, [&element] { return eulerOf(element.localRotation()); }, turn, isInstant, std::move(ended));
    case Part::Scale:
        return playChange(
            owner, element, type, part, a.scale, times(start.scale, a.scale.from), times(start.scale, a.scale.to),
            start.scale, [&element] { return element.localScale(); }, scale, isInstant, std::move(ended));
    default:
        break;
    }
    // The group, not the element, is what changes here, so earlier fades are looked up on it too.
    // The alphas are used as authored; the start matters only as the rest value.
    CanvasGroup& group = groupOf(element);
    return playChange(
        owner, group, type, part, a.fade, a.fade.from, a.fade.to, start.alpha, [&group] { return group.alpha; },
        [&group](float to) { group.alpha = to; }, isInstant, std::move(ended));
}

UiAnimationPresets::UiAnimationPresets()
{
    const std::string file = the<Folders>().shipped + "/ui/animations.json";
    readValue(typeOf<decltype(presets)>, &presets, readJson(file), file, "presets");
    // The outermost key decides the type and replaces whatever an entry says of itself.
    for (auto& [type, categories] : presets)
        for (auto& [category, names] : categories)
            for (auto& [name, animation] : names)
                animation.type = type;
}

const UiAnimation* UiAnimationPresets::find(UiAnimation::Type type, const std::string& category,
                                            const std::string& name) const
{
    const auto ofType = presets.find(type);
    if (ofType == presets.end())
        return nullptr;
    const auto names = ofType->second.find(category);
    if (names == ofType->second.end())
        return nullptr;
    const auto found = names->second.find(name);
    // Points into the map, so it holds only as long as these presets do.
    return found == names->second.end() ? nullptr : &found->second;
}

} // namespace engine
