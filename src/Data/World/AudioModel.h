#pragma once

#include "Database/AssetReferences.h"
#include "Database/Model.h"

namespace nightlatch {

/// A sound, and how it is played.
class AudioModel : public Model
{
public:
    AudioClipRef clip;
    Property<float> volume = 1;
    Property<float> pitch = 1;
    Property<float> oneShotDistance3D = 1; // within which it has its full volume
    Property<float> oneShotDelay;          // seconds

    void describe(Description& d);
};

} // namespace nightlatch
