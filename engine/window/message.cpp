/*
 * Shows a blocking SDL error box without a parent, so no window is needed.
 */
#include "engine/window/message.h"

#include <SDL.h>

namespace engine {

void showMessage(const std::string& title, const std::string& text)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

} // namespace engine
