#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

#include <fstream>

namespace nightlatch {

/// Writes in each physics step where its car is, for scripts/plot_drive.py. A tool for tuning, not a part of the game.
class DriveLog final : public Component
{
public:
    void Begin(std::string name); // into a new file NAME.csv in the folder where the game was started
    void End() { file.close(); }
    void Place(Vec3 spot); // x, z and where it looks, in degrees
    void describe(Description& d);

protected:
    void onPhysicsStep() override;

private:
    std::ofstream file;
    float time = 0;
};

} // namespace nightlatch
