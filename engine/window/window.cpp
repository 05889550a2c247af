/*
 * Owns the SDL window and its OpenGL ES context, and turns SDL's events into the engine's own for
 * pointer, keys, focus and visibility. open() comes first; then pump() updates the size and
 * empties the event queue, and present() shows what was drawn. Pointer positions leave here in
 * drawable pixels, counted from the lower left. The wish for a locked pointer is kept apart from
 * SDL's actual mode, because the lock holds only while the window has the focus.
 */
#include "engine/window/window.h"

#include <GLES3/gl3.h>
#include <SDL2/SDL.h>
#include <cmath>
#include <stdexcept>

namespace engine {

void Window::open(const std::string& title, Vec2i size, bool isHidden)
{
    // The driver is chosen when the video system starts, so this hint has to come before it.
    if (isHidden)
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Keeps SDL from repeating each touch as a mouse event, which would report one finger twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // Makes Android's back button arrive as a key, which pump() passes on as Escape.
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    const auto fail = [](const char* what) { throw std::runtime_error(std::string(what) + ": " + SDL_GetError()); };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        fail("no window system");
    if (!isHidden && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") // it is taken when all others fail
        throw std::runtime_error("there is no display to show a window on");

    // These have to be set before the window is created, since its pixel format follows from them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 24);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                              SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window)
        fail("no window");
    context = SDL_GL_CreateContext(window);
    if (!context)
        fail("no OpenGL ES 3");
    // Acts on the current context, so it has to follow its creation. The value may come from an
    // earlier keepPace().
    SDL_GL_SetSwapInterval(screensPerFrame);
    if (!isHidden)
        fitScreen();
    // Comes after fitScreen(), which may have changed the size.
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
}

// Its title bar has to be within reach.
void Window::fitScreen()
{
    int width = 0, height = 0, top = 0, left = 0, bottom = 0, right = 0;
    SDL_Rect screen;
    SDL_PumpEvents(); // its borders come with them
    SDL_GetWindowSize(window, &width, &height);
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    // A window 1920 wide with borders of 8 on both sides needs 1936 and is maximized on a screen
    // of 1920. If the bounds cannot be had, the size stays.
    if (SDL_GetDisplayUsableBounds(std::max(0, SDL_GetWindowDisplayIndex(window)), &screen) == 0 &&
        (left + width + right > screen.w || top + height + bottom > screen.h))
        SDL_MaximizeWindow(window);
}

Window::~Window()
{
    // The context goes before its window, and the video system last.
    if (context)
        SDL_GL_DeleteContext(context);
    if (window) {
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    }
}

void Window::pump()
{
    if (!window)
        return;
    int width = 1, height = 1; // of the window, in its own units
    SDL_GetWindowSize(window, &width, &height);
    SDL_GL_GetDrawableSize(window, &pixels.x, &pixels.y);
    // On a dense screen a window of 800 units may have 1600 pixels, which makes the scale 2.
    const Vec2 scale{float(pixels.x) / float(width), float(pixels.y) / float(height)};
    // SDL counts y downwards: at 1200 pixels and a scale of 2, a y of 100 becomes 1000.
    const auto place = [&](float x, float y) { return Vec2{x * scale.x, float(pixels.y) - y * scale.y}; };
    const auto fromTouch = [&](PointerEvent::Kind kind, const SDL_TouchFingerEvent& finger) {
        // SDL gives fingers as shares of the window from 0 to 1, so they are multiplied by the
        // pixels. A position is flipped within the height, a movement only changes its sign.
        const Vec2 whole{float(pixels.x), float(pixels.y)};
        pointer.raise(
            {kind, true, finger.fingerId, Vec2{finger.x, 1 - finger.y} * whole, Vec2{finger.dx, -finger.dy} * whole});
    };
    const auto fromButton = [&](PointerEvent::Kind kind, int button, int x, int y) {
        // SDL numbers left, middle and right 1, 2 and 3; here they become 0, 2 and 1. Further
        // buttons keep their number.
        const int id = button == SDL_BUTTON_LEFT     ? 0
                       : button == SDL_BUTTON_RIGHT  ? 1
                       : button == SDL_BUTTON_MIDDLE ? 2
                                                     : button;
        pointer.raise({kind, false, id, place(float(x), float(y)), {}});
    };

    SDL_Event event;
    while (SDL_PollEvent(&event))
        switch (event.type) {
        case SDL_QUIT:
            closed.raise();
            break;
        case SDL_FINGERDOWN:
            fromTouch(PointerEvent::Down, event.tfinger);
            break;
        case SDL_FINGERMOTION:
            fromTouch(PointerEvent::Move, event.tfinger);
            break;
        case SDL_FINGERUP:
            fromTouch(PointerEvent::Up, event.tfinger);
            break;
        case SDL_MOUSEBUTTONDOWN:
            heldButtons |= SDL_BUTTON(event.button.button);
            fromButton(PointerEvent::Down, event.button.button, event.button.x, event.button.y);
            break;
        case SDL_MOUSEBUTTONUP:
            // SDL keeps back the press of a button that was let go elsewhere: to it, that is still held.
            if (!(heldButtons & SDL_BUTTON(event.button.button))) {
                // With the focus, the missing press is made up so that the release below has its
                // partner; without it, the release is dropped as well.
                if (!hasFocus())
                    break;
                fromButton(PointerEvent::Down, event.button.button, event.button.x, event.button.y);
            }
            heldButtons &= ~SDL_BUTTON(event.button.button);
            fromButton(PointerEvent::Up, event.button.button, event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION:
            // The lock is wanted but not in force, as when another window has the focus: such
            // movements are not meant for the game.
            if (isLocked && !SDL_GetRelativeMouseMode())
                break;
            // A movement belongs to pointer 0 while the left button is held, and to none (-1)
            // otherwise.
            pointer.raise({PointerEvent::Move, false, event.motion.state & SDL_BUTTON_LMASK ? 0 : -1,
                           place(float(event.motion.x), float(event.motion.y)),
                           Vec2{float(event.motion.xrel), -float(event.motion.yrel)} * scale});
            break;
        case SDL_MOUSEWHEEL:
            if (isLocked && !SDL_GetRelativeMouseMode())
                break;
            pointer.raise({PointerEvent::Scroll,
                           false,
                           -1,
                           place(float(event.wheel.mouseX), float(event.wheel.mouseY)),
                           {event.wheel.preciseX, event.wheel.preciseY}});
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // The back button of a phone is its Escape key.
            key.raise(
                {event.key.keysym.scancode == SDL_SCANCODE_AC_BACK ? SDL_SCANCODE_ESCAPE : event.key.keysym.scancode,
                 event.type == SDL_KEYDOWN, event.key.repeat != 0});
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED ||
                event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                // The focus is half of what decides the lock, so it is settled anew on each
                // change.
                applyLock();
                if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                    int x = 0, y = 0;
                    SDL_GetMouseState(&x, &y);
                    // The lowest bit stands for button 1, and each shift moves on to the next:
                    // bits 101 cancel buttons 1 and 3. The loop ends with no button held.
                    for (int button = 1; heldButtons; ++button, heldButtons >>= 1)
                        if (heldButtons & 1)
                            fromButton(PointerEvent::Cancel, button, x, y);
                } else
                    heldButtons = SDL_GetGlobalMouseState(nullptr, nullptr); // to let these go presses nothing
                // Raised last, so that listeners have had the cancelled presses before they hear
                // of the lost focus.
                focusChanged.raise(event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            }
            break;
        }
    const bool isSeenNow = !(SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
    // Stores the new value and compares the old one in one step, so the event comes only on a
    // change.
    if (std::exchange(isSeen, isSeenNow) != isSeenNow)
        seenChanged.raise(isSeen);
}

void Window::present()
{
    // While the window is minimized or hidden nothing is swapped, and so nothing here waits for
    // the screen.
    if (window && isSeen)
        SDL_GL_SwapWindow(window);
}

float Window::keepPace(int framesPerSecond)
{
    SDL_DisplayMode screen{};
    SDL_GetCurrentDisplayMode(std::max(0, SDL_GetWindowDisplayIndex(window)), &screen);
    const float rate = screen.refresh_rate > 0 ? float(screen.refresh_rate) : 60;
    // Only whole numbers of screen refreshes are possible, so the nearest is taken: 60 wanted at
    // 144 hertz gives 2, which is 72 frames a second. A wish of 0 or less means every refresh.
    const int wanted = framesPerSecond > 0 ? std::max(1, int(std::lround(rate / float(framesPerSecond)))) : 1;
    if (std::exchange(screensPerFrame, wanted) != wanted)
        SDL_GL_SetSwapInterval(wanted);
    // The pace really aimed at, which may differ from the one asked for.
    return rate / float(wanted);
}

void Window::lockPointer(bool isLocked)
{
    // Kept even without the focus; applyLock() makes it good once the focus comes.
    this->isLocked = isLocked;
    applyLock();
}

bool Window::hasFocus() const
{
    return SDL_GetWindowFlags(window) & SDL_WINDOW_INPUT_FOCUS;
}

void Window::applyLock()
{
    const bool isNow = isLocked && hasFocus();
    // Without this, each repeated call to unlock would throw the pointer back to the middle.
    if (isNow == SDL_GetRelativeMouseMode())
        return;
    SDL_SetRelativeMouseMode(isNow ? SDL_TRUE : SDL_FALSE);
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    if (!isNow && hasFocus()) // else it would bring him back from where he has gone
        SDL_WarpMouseInWindow(window, width / 2, height / 2);
}

char Window::signOn(int key)
{
    // Depends on the keyboard layout in use: the same place on the keyboard may carry another
    // letter.
    const SDL_Keycode sign = SDL_GetKeyFromScancode(SDL_Scancode(key));
    // Letters come back as capitals. The space, control keys and all beyond ASCII give '\0'.
    return sign >= 'a' && sign <= 'z' ? char(sign - 'a' + 'A') : sign > ' ' && sign < 127 ? char(sign) : '\0';
}

// Call it after drawing and before present(), since a swap may leave the back buffer undefined. It
// leaves framebuffer 0 bound.
Picture Window::capture() const
{
    Picture picture(pixels.x, pixels.y);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glReadPixels(0, 0, pixels.x, pixels.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    const std::size_t row = std::size_t(pixels.x) * 4; // the lowest comes first
    // Swaps rows from both ends towards the middle, so that the top row comes first; with an odd
    // height the middle row stays.
    for (std::size_t top = 0, low = std::size_t(pixels.y) - 1; top < low; ++top, --low)
        std::swap_ranges(&picture.pixels[top * row], &picture.pixels[top * row] + row, &picture.pixels[low * row]);
    // Every fourth byte is the alpha, which blending may have left at any value; the picture is
    // made opaque.
    for (std::size_t i = 3; i < picture.pixels.size(); i += 4)
        picture.pixels[i] = 255;
    return picture;
}

} // namespace engine
