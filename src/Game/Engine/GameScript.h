#pragma once

#include "Utils/Engine.h"

namespace engine {
class Script;
}

namespace nightlatch {

/// What scripts can do in this game, beside the steps of engine/app/script.h and those of ScriptMoves.h and
/// ScriptMinigames.h:
///
///     scene scenes/hideout            goes there and waits until he sees it
///     signal SaveGameSignal           fires it, with the values that its class gives
///     set Player.money 120            any member of anything that has a name
///     print AudioManager              services are found by the names of their classes
///     expect Global.PlayerState == Normal   what goes on now; Saved is what he has behind him
///     expect Item 3.price > 20        so are the player's models: the third item of his table
///     frame "Shop New"                shows a full-screen window
///     popup "Generic Ok" Title Text   puts a window into the queue, with the texts of its labels
///     mission "The ugly vase"         takes it, as on the mission board
///     learn "Lockpicking 1"           as from the skill tree, for nothing
///     reward "1 master pick"          gives it, and shows that
///     item Stethoscope                puts it into the bag
///     seed 7                          what chance brings from now on
///     point Door                      shows the way to a thing
///     graph try.json                  goes through the steps of a graph beside the script; its Result is a failure
void TeachScript(Script& script);

} // namespace nightlatch
