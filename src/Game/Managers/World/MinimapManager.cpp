/*
 * Forwards marker calls to the scene's minimap controller and keeps track of which projector is in
 * use. The marker methods all go through Controller(), which chooses between the injected
 * controller and the built-in _unseen one, so callers get a blip reference whether or not the
 * scene has a minimap. Initialize has to find the default projector before it calls
 * SetOverrideProjector, because a null override falls back to that default.
 */
#include "Game/Managers/World/MinimapManager.h"

#include "Architecture/States/Binding.h"
#include "Game/Interfaces/World/IMinimapProjector.h"
#include "engine/core/log.h"

namespace nightlatch {

void MinimapManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.runtime(NAMED(DefaultProjector));
    d.computed<&MinimapManager::ActiveProjector>();
    d.operation<&MinimapManager::SetOverrideProjector, &MinimapManager::CreateTextBlip, &MinimapManager::CreateIconBlip,
                &MinimapManager::CreateConeBlip, &MinimapManager::CreateAreaBlip, &MinimapManager::DestroyBlip,
                &MinimapManager::ClearBlips, &MinimapManager::MoveToBack, &MinimapManager::BringToFront>();
}

Task<> MinimapManager::Initialize()
{
    // The first projector that reports itself as default wins; once DefaultProjector is set, the
    // others are passed over.
    for (IMinimapProjector* const projector : _projectors)
        if (!DefaultProjector && projector->IsDefault())
            DefaultProjector = projector;
    // Without both, this city simply has no minimap.
    if (_controller && !DefaultProjector)
        logError("There is no default minimap projector on scene!");
    if (!_controller && !_projectors.isEmpty())
        logError("There is no minimap controller on scene!");
    SetOverrideProjector(nullptr);
    return doneTask();
}

void MinimapManager::SetOverrideProjector(IMinimapProjector* projector)
{
    // Null ends an override. If no default was found either, the active projector becomes an empty
    // reference, so readers of ActiveProjector must check it.
    _activeProjector.set(projector ? Ref(projector) : DefaultProjector);
}

// -------------------------------------------------------------------------------------------------------- markers

IMinimapController& MinimapManager::Controller()
{
    return _controller ? *_controller : _unseen;
}

ITextBlip& MinimapManager::CreateTextBlip()
{
    return Controller().CreateTextBlip();
}

IIconBlip& MinimapManager::CreateIconBlip()
{
    return Controller().CreateIconBlip();
}

IConeBlip& MinimapManager::CreateConeBlip()
{
    return Controller().CreateConeBlip();
}

IAreaBlip& MinimapManager::CreateAreaBlip()
{
    return Controller().CreateAreaBlip();
}

void MinimapManager::DestroyBlip(IBlip& blip)
{
    Controller().DestroyBlip(blip);
}

void MinimapManager::ClearBlips()
{
    Controller().ClearBlips();
}

void MinimapManager::MoveToBack(IBlip& blip)
{
    Controller().MoveToBack(blip);
}

void MinimapManager::BringToFront(IBlip& blip)
{
    Controller().BringToFront(blip);
}

} // namespace nightlatch
