#pragma once

#include "Architecture/States/LoadingScreenBehaviour.h"
#include "engine/core/task.h"

namespace engine {
class Types;
}

namespace nightlatch {

/// The game's loading screen. Until it has a view, the log shows what the player would see.
class RovikLoadingScreen final : public LoadingScreenBehaviour
{
public:
    void describe(Description& d) { LoadingScreenBehaviour::describe(d); }

protected:
    void Initialize() override;
    void ShowLoading() override;
    void HideLoading() override;
    bool WaitForLoadingScreenReady() const override { return true; }

private:
    Task<> BecomeReady();
};

void RegisterGameEngineTypes(Types& types);

} // namespace nightlatch
