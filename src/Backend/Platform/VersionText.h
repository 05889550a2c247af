#pragma once

#include <string>

namespace nightlatch {

class IAuthorizationService;

/// What a player who asks for help is asked for: the game's version, and his own id once he is signed in.
std::string VersionText(const IAuthorizationService* authorization);

} // namespace nightlatch
