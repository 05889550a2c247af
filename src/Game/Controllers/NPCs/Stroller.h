#pragma once

#include "Database/ModelReference.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace nightlatch {

class AudioModel;
class IAudioManager;

/// A friend who has time: walks from one place to the next, stays there for a while, and begins again. Needs a
/// NavigationAgent and an Animator beside it, a FootstepAudioController if he is to be heard, and a Voice to answer.
class Stroller final : public Component
{
public:
    std::vector<Vec3> places;          // in the world
    float stay = 4;                    // seconds
    std::vector<std::string> pastimes; // triggers of the animation, one at each place in turn
    ModelReference<AudioModel> steps;

    /// The player has spoken to the friend, who looks at him and asks what there is.
    void Greet();

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    Inject<IAudioManager> _audioManager;
    std::size_t _next = 0;
    float _stood = 0;
    bool _isWalking = false;
};

} // namespace nightlatch
