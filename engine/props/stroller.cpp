/*
 * Sends its object round a list of places by way of the NavigationAgent, and sets the Animator to
 * match. `stood` is the one clock for both states: it measures the stay at a place, and while
 * walking how long he has been held up.
 */
#include "engine/props/stroller.h"

#include "engine/animation/animator.h"
#include "engine/core/frame.h"
#include "engine/navigation/agent.h"

namespace engine {

namespace {

constexpr float strideSpeed = 1.4f; // metres a second at which the walking legs don't slide
constexpr float patience = 2;       // seconds until somebody in the way makes him turn back

} // namespace

void Stroller::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(places, stay, pastimes));
}

void Stroller::onUpdate()
{
    auto* const agent = find<NavigationAgent>();
    auto* const animator = find<Animator>();
    if (!agent || !animator || places.empty())
        return;
    const float speed = length(agent->velocity());
    animator->set("locomotion", speed > 0.1f ? 0.5f : 0);
    // Plays the legs at the pace of the feet: 2.1 metres a second gives 1.5.
    animator->set("locomotionMultiplier", speed > 0.1f ? speed / strideSpeed : 1);
    // Walking at more than 0.2 resets the clock; slower than that counts as being stuck.
    stood = isWalking && speed > 0.2f ? 0 : stood + the<Frame>().seconds();
    if (isWalking && agent->hasReachedEndOfPath()) {
        isWalking = false;
        stood = 0;
        if (!pastimes.empty())
            animator->fire(pastimes[next % pastimes.size()]);
    }
    if (stood < (isWalking ? patience : stay))
        return;
    stood = 0;
    isWalking = true;
    animator->fire("Finish State Animation");
    // Steps on before it is used, so of three places the first trip goes to number 1, then 2, then
    // 0. One who is stuck gives up his place and heads for the next.
    next = (next + 1) % places.size();
    agent->setDestination(places[next]);
}

} // namespace engine
