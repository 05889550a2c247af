#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"

namespace nightlatch {

/// The steps of somebody, as fast as he goes. Who he is decides how they sound. Needs a FootstepAudioController beside it.
class NPCAudioController final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;
};

} // namespace nightlatch
