#pragma once

#include "engine/scene/object.h"

namespace engine {

/// A person who has time: walks from one place to the next, stays there for a while, and begins again. Needs a
/// NavigationAgent and an Animator beside it.
class Stroller : public Component
{
public:
    std::vector<Vec3> places; // in the world
    float stay = 4;           // seconds
    std::vector<std::string> pastimes; // triggers of the animation, one at each place in turn

    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    std::size_t next = 0;
    float stood = 0;
    bool isWalking = false;
};

} // namespace engine
