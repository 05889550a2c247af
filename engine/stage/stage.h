#pragma once

#include <string>

/// All rooms of the engine as one, for programs that show the world.
namespace engine {

class Types;

/// The components that content may name.
void registerEngineTypes(Types& types);

/// Opens the window as the program's arguments say, with the world in it, the interface above, and sound.
void openStage(const std::string& title);

} // namespace engine
