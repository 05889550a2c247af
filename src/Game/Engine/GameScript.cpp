#include "Game/Engine/GameScript.h"

#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "engine/app/script.h"
#include "engine/core/frame.h"

namespace nightlatch {

namespace {

bool IsLoading()
{
    return LoadingScreenBehaviour::Instance()->IsShowed();
}

Task<> GoToScene(Script&, std::string scene)
{
    co_await until([] { return !IsLoading() && GameStateManager::Instance()->CurrentState() != GameState::Boot; });
    GameStateManager::Instance()->ChangeScene(std::move(scene));
    co_await until([] { return !IsLoading(); });
}

} // namespace

void TeachScript(Script& script)
{
    script.add("scene", GoToScene);
    script.addSource([](std::string_view name) -> std::optional<Described> {
        if (Owner* const service = GameStateManager::Instance()->FindService(name))
            return service;
        return {};
    });
}

} // namespace nightlatch
