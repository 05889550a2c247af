#pragma once

#include "Architecture/States/StateScope.h"

namespace nightlatch {

/// The root of the running program: it holds the services of Boot, which last as long as it does, and everything that
/// installers offer to all states. It comes from the object template "Project Context" and survives all scenes.
class ProjectLifetimeScope final : public StateScope
{
public:
    /// Called once, before the first scene is loaded: makes the root and starts the services of Boot. Any failure
    /// before that start ends the program.
    static void OnRuntimeInitialize();
    /// None before.
    static ProjectLifetimeScope* Instance();

    StateLifetime& Lifetime() override { return _lifetimeBinder; }
    void Dispose() override { _lifetimeBinder.Dispose(); }

    /// Object templates that come alive below the root before anything can be injected, among them the
    /// GameStateManager.
    std::vector<std::string> singletonPrefabs;

    void describe(Description& d);

    static constexpr const char* PrefabPath = "Project Context";
    static constexpr const char* ProjectContextName = "ProjectContext";

protected:
    void onDisabled() override { Dispose(); }

private:
    void Initialize();
    Task<> Start();
};

} // namespace nightlatch
