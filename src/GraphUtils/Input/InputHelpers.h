#pragma once

#include "Architecture/Input/IInput.h"
#include "engine/core/describe.h"

/// What "Get Input" gives to graphs. They call actions by the names or numbers of content/input/actions.json.
namespace nightlatch {

/// Throws std::invalid_argument for an action that does not exist.
const InputAction& ActionOf(const InputPlayer& player, const std::string& nameOrNumber);

/// What the player does in this frame.
class PlayerHelper
{
public:
    PlayerHelper() = default;
    explicit PlayerHelper(InputPlayer* player) : player(player) {}

    bool isHeld(const std::string& action) const { return player->isHeld(IdOf(action)); }
    bool wentDown(const std::string& action) const { return player->wentDown(IdOf(action)); }
    bool wentUp(const std::string& action) const { return player->wentUp(IdOf(action)); }
    bool negativeWentDown(const std::string& action) const { return player->negativeWentDown(IdOf(action)); }
    float axis(const std::string& action) const { return player->axis(IdOf(action)); }
    void describe(Description& d);

private:
    int IdOf(const std::string& action) const { return ActionOf(*player, action).id; }
    Ref<InputPlayer> player;
};

/// What he plays with.
class ControllerHelper
{
public:
    bool IsMobile() const; // fingers on the screen, else mouse and keys
    void describe(Description& d) { d.computed<&ControllerHelper::IsMobile>(); }
};

/// Which keys do what.
class MapHelper
{
public:
    MapHelper() = default;
    explicit MapHelper(InputPlayer* player) : player(player) {}

    /// The first one, as the player reads it: "L SHIFT". Empty for what only fingers do.
    std::string KeyOf(const std::string& action) const;
    void describe(Description& d) { d.operation<&MapHelper::KeyOf>(); }

private:
    Ref<InputPlayer> player;
};

} // namespace nightlatch
