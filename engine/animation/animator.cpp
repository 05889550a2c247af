/*
 * Moves the objects of a figure as its Animation says. prepare loads the data, pairs part names
 * with objects and enters the first state; it runs on creation or when a parameter or trigger is
 * used earlier. A change of state or of an exact motion goes through begin, which keeps the poses
 * shown last, and onLateUpdate advances the motion and fades from those poses to the new ones. The
 * parts here stand in the order of Animation::parts, so one index serves both.
 */
#include "engine/animation/animator.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

#include <cmath>
#include <stdexcept>

namespace engine {

namespace {

// Goes depth first, so a match deep below an earlier child wins over a later direct child. Returns
// null if there is none.
Object* findPart(const Object& figure, const std::string& name)
{
    for (const auto& child : figure.children()) {
        if (child->name == name)
            return child.get();
        if (Object* part = findPart(*child, name))
            return part;
    }
    return nullptr;
}

} // namespace

void Animator::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(animation, parameters));
}

void Animator::onCreated()
{
    prepare();
}

void Animator::prepare()
{
    if (data)
        return;
    data = loadAssetNow<Animation>(animation.address);
    if (!data)
        throw std::runtime_error(object().name + " has no animation \"" + animation.address + '"');
    // insert leaves existing entries alone, so values from content win over the animation's first
    // values.
    parameters.insert(data->parameters.begin(), data->parameters.end());
    for (const std::string& name : data->parts) {
        Object* part = findPart(object(), name); // a figure may lack some
        // A part without an object still takes its slot, or the indices after it would shift. The
        // rest pose is read before any motion has moved the part.
        parts.push_back({part, part ? part->localPose() : Pose(), {}, {}});
    }
    enter(data->start);
    // enter has just started a fade, but there is nothing to fade from yet.
    fadeLeft = 0;
}

float& Animator::valueOf(std::string_view parameter)
{
    prepare();
    const auto found = parameters.find(parameter);
    if (found == parameters.end())
        throw std::invalid_argument(animation.address + " has no parameter \"" + std::string(parameter) + '"');
    return found->second;
}

void Animator::fire(const std::string& trigger)
{
    prepare();
    for (const auto* triggers : {&present->triggers, &data->triggers})
        if (const auto found = triggers->find(trigger); found != triggers->end()) {
            enter(found->second);
            return;
        }
}

void Animator::enter(const std::string& state)
{
    stateName = state;
    present = &data->states.at(state);
    // Otherwise the next update of an exact state would take the old motion for a change and begin
    // again.
    chosen = nullptr;
    begin();
}

void Animator::begin()
{
    share = 0;
    isOver = false;
    fadeLeft = present->fadeSeconds;
    // The pose as it is shown, even in the middle of a fade, so that nothing jumps.
    for (Part& part : parts)
        part.before = part.shown;
}

void Animator::onLateUpdate()
{
    if (!present)
        return; // there is no such animation
    // The motions on both sides of the chosen value, and how far it is on the way from one to the other.
    const auto& motions = present->motions;
    const float choice = present->choice.empty() ? 0 : valueOf(present->choice);
    std::size_t next = 0;
    while (next < motions.size() && motions[next].at <= choice)
        ++next;
    const AnimationState::Choice& low = motions[next == 0 ? 0 : next - 1];
    const AnimationState::Choice& high = present->isExact || next == motions.size() ? low : motions[next];
    // With motions at 0 and 0.5, a choice of 0.2 gives a mix of 0.4. Below the first or from the
    // last one on, low and high are the same and the mix is 0.
    const float mix = high.at > low.at ? clamp((choice - low.at) / (high.at - low.at), 0.f, 1.f) : 0;
    const Motion &first = *low.data, &second = *high.data;
    if (present->isExact && chosen && chosen != &first)
        begin();
    chosen = &first;

    const float seconds = the<Frame>().seconds();
    // Both motions run at one common share, so their steps stay together. At a mix of 0.4, lengths
    // of 3 and 1 seconds make 2.2, and 0.1 seconds advance the share by about 0.045.
    share +=
        seconds * (present->speed.empty() ? 1 : valueOf(present->speed)) / lerp(first.seconds, second.seconds, mix);
    // True in one frame only, as isOver then stays set until the next begin.
    const bool isEnd = !first.isLoop && share >= 1 && !isOver;
    isOver = isOver || isEnd;
    // A loop keeps what is beyond the end: 1.05 becomes 0.05, and with a negative speed -0.1
    // becomes 0.9.
    share = first.isLoop ? share - std::floor(share) : std::min(share, 1.f);

    fadeLeft = std::max(fadeLeft - seconds, 0.f);
    // Falls smoothly from 1 to 0 during the fade; with a quarter of the time left, the old pose
    // still has a share of about 0.16.
    const float rest = fadeLeft > 0 ? fadeLeft / present->fadeSeconds : 0, old = rest * rest * (3 - 2 * rest);
    for (std::size_t i = 0; i < parts.size(); ++i) {
        Part& part = parts[i];
        PartPose pose = first.poseOf(i, share);
        if (mix > 0)
            pose = lerp(pose, second.poseOf(i, share), mix);
        part.shown = lerp(pose, part.before, old);
        if (!part.object)
            continue;
        const PartPose& shown = part.shown;
        part.object->setLocalPose({part.rest.position + Vec3{shown.moveX, shown.moveY, shown.moveZ},
                                   part.rest.rotation * Quat::euler({shown.turnX, shown.turnY, shown.turnZ}),
                                   part.rest.scale});
    }

    if (isEnd) {
        // A copy, since enter overwrites stateName. The new state is entered before the event, so
        // a listener sees it, and a trigger that it fires is not undone.
        const std::string ended = stateName;
        if (!present->then.empty())
            enter(present->then);
        finished.raise(ended);
    }
}

void registerAnimationTypes(Types& types)
{
    types.add<Animator>();
}

} // namespace engine
