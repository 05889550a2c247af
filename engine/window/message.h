#pragma once

#include <string>

namespace engine {

/// For when there is no window yet: waits until the player has read it.
void showMessage(const std::string& title, const std::string& text);

} // namespace engine
