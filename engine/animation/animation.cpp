/*
 * Reads a figure's animation from JSON, checks it and works out the pose of a part at any point of
 * a motion. The describe functions name the fields that content may fill; prepare then checks the
 * names, turns motion names into pointers and gives each key an array of poses in the order of
 * Animation::parts. From then on poseOf finds a part by index instead of by name. prepare has to
 * run exactly once, after the fields are read, because it appends to those arrays.
 */
#include "engine/animation/animation.h"

#include "engine/core/content.h"
#include "engine/core/values.h"

#include <stdexcept>

namespace engine {

void PartPose::describe(Description& d)
{
    d.authored(NAMED(turnX, turnY, turnZ, moveX, moveY, moveZ));
}

void Motion::Key::describe(Description& d)
{
    d.authored(NAMED(at, parts));
}

void Motion::describe(Description& d)
{
    d.authored(NAMED(seconds, isLoop, keys));
}

void AnimationState::Choice::describe(Description& d)
{
    // Content may write a choice as a pair such as [0.5, "Walk"], so the order counts. The pointer
    // is left out because prepare fills it.
    d.authored(NAMED(at, motion));
}

void AnimationState::describe(Description& d)
{
    d.authored(NAMED(choice, isExact, motions, speed, fadeSeconds, then, triggers));
}

void Animation::describe(Description& d)
{
    d.authored(NAMED(parameters, motions, states, start, triggers));
}

PartPose lerp(const PartPose& a, const PartPose& b, float share)
{
    // Angles are mixed as plain numbers, not along the shorter way round: halfway between 350 and
    // 10 degrees is 180.
    return {lerp(a.turnX, b.turnX, share), lerp(a.turnY, b.turnY, share), lerp(a.turnZ, b.turnZ, share),
            lerp(a.moveX, b.moveX, share), lerp(a.moveY, b.moveY, share), lerp(a.moveZ, b.moveZ, share)};
}

// Finds the first key after the share and blends the two keys on either side of it. The keys have
// to stand in ascending order, as nothing sorts them, and there must be at least one.
PartPose Motion::poseOf(std::size_t part, float share) const
{
    const int count = int(keys.size());
    int next = 0;
    while (next < count && keys[std::size_t(next)].at <= share)
        ++next;
    const auto keyAt = [&](int i) -> const PartPose& {
        // The curve also asks for neighbours beyond the ends. In a loop of 3 keys, -1 is key 2 and
        // 3 is key 0; without a loop the first or last key is repeated.
        return keys[std::size_t(isLoop ? (i + count) % count : clamp(i, 0, count - 1))].poses[part];
    };
    if (!isLoop && (next == 0 || next == count))
        return keyAt(next);

    // From the last key it goes on to the first one, a round later.
    const float from = next == 0 ? keys.back().at - 1 : keys[std::size_t(next - 1)].at;
    // With keys at 0 and 0.5 in a loop, a share of 0.75 lies between 0.5 and 1, so t is 0.5.
    const float to = next == count ? keys.front().at + 1 : keys[std::size_t(next)].at;
    const float t = to > from ? (share - from) / (to - from) : 0;

    // A curve through all keys that has no corners.
    const float t2 = t * t, t3 = t2 * t;
    // Catmull-Rom weights, doubled; they add up to 2. At t = 0 only the second key counts and at t
    // = 1 only the third, so the curve meets its keys. At t = 0.5 the halved weights are -0.0625,
    // 0.5625, 0.5625 and -0.0625, so it may swing a little beyond them.
    const float weights[] = {-t3 + 2 * t2 - t, 3 * t3 - 5 * t2 + 2, -3 * t3 + 4 * t2 + t, t3 - t2};
    PartPose sum;
    for (int i = 0; i < 4; ++i) {
        const PartPose& key = keyAt(next - 2 + i);
        const float weight = weights[i] / 2;
        sum.turnX += key.turnX * weight, sum.turnY += key.turnY * weight, sum.turnZ += key.turnZ * weight;
        sum.moveX += key.moveX * weight, sum.moveY += key.moveY * weight, sum.moveZ += key.moveZ * weight;
    }
    return sum;
}

void Animation::prepare()
{
    const auto need = [](const auto& things, const std::string& name, const char* kind) {
        if (!things.contains(name))
            throw std::invalid_argument("there is no " + std::string(kind) + " \"" + name + '"');
    };
    const auto needStates = [&](const std::map<std::string, std::string>& triggers) {
        for (const auto& [trigger, state] : triggers)
            need(states, state, "state");
    };
    need(states, start, "state");
    needStates(triggers);
    for (auto& [name, state] : states) {
        needStates(state.triggers);
        if (!state.choice.empty())
            need(parameters, state.choice, "parameter");
        if (!state.speed.empty())
            need(parameters, state.speed, "parameter");
        if (!state.then.empty())
            need(states, state.then, "state");
        if (state.motions.empty())
            throw std::invalid_argument("the state \"" + name + "\" has no motion");
        for (AnimationState::Choice& choice : state.motions) {
            need(motions, choice.motion, "motion");
            // Elements of a std::map stay where they are, so the pointer holds as long as this
            // Animation does. A copy of the Animation would still point into the original.
            choice.data = &motions[choice.motion];
        }
    }

    for (const auto& [name, motion] : motions) {
        // Written with a negation so that NaN is refused too. Animator divides by the seconds, and
        // poseOf needs a key.
        if (!(motion.seconds > 0) || motion.keys.empty())
            throw std::invalid_argument("the motion \"" + name + "\" has no key or takes no time");
        for (const Motion::Key& key : motion.keys)
            for (const auto& [part, pose] : key.parts)
                if (std::find(parts.begin(), parts.end(), part) == parts.end())
                    parts.push_back(part);
    }
    // A second pass, since the list of parts must be complete first. The lookup adds a pose of
    // zeros for a part that the key doesn't name, which leaves it at rest.
    for (auto& [name, motion] : motions)
        for (Motion::Key& key : motion.keys)
            for (const std::string& part : parts)
                key.poses.push_back(key.parts[part]);
}

std::shared_ptr<Animation> AssetLoader<Animation>::read(const std::string& file)
{
    const auto animation = std::make_shared<Animation>();
    readFields(animation.get(), readJson(file), file, "animation");
    try {
        animation->prepare();
    } catch (const std::invalid_argument& error) {
        // prepare doesn't know the file, so its name is put in front here.
        throw std::invalid_argument(file + ": " + error.what());
    }
    return animation;
}

} // namespace engine
