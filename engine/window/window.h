#pragma once

#include "engine/core/event.h"
#include "engine/core/values.h"
#include "engine/picture/picture.h"

struct SDL_Window;

namespace engine {

/// A finger on the screen or the mouse. Positions are in pixels from the bottom left.
struct PointerEvent
{
    enum Kind : std::uint8_t { Down, Move, Up, Cancel, Scroll } kind;
    bool isTouch;
    std::int64_t id; // of the finger; of the mouse, its button: 0 left, 1 right, 2 middle, and -1 while none is held
    Vec2 position;
    Vec2 delta; // since the last event; of a scroll, the notches
};

struct KeyEvent
{
    int code; // the platform's scan code: see SDL_Scancode
    bool isDown;
    bool isRepeat;
};

/// The window that the game draws into with OpenGL ES 3, and what the player does to it. Without a display it draws all
/// the same, and capture() shows the picture.
class Window : public Owner
{
public:
    ~Window() override;

    /// Also makes the graphics context. Throws std::runtime_error when there is none to be had.
    void open(const std::string& title, Vec2i size, bool isHidden = false);
    bool isOpen() const { return window != nullptr; }

    /// Hands out what has happened since the last call.
    void pump();
    /// Brings what was drawn to the screen.
    void present();
    /// What was drawn since the last present().
    Picture capture() const;

    /// Else nobody looks: what draws may leave it out.
    bool isWatched = true;

    Vec2i size() const { return pixels; }
    /// The part that no notch or rounded corner covers, in pixels from the bottom left.
    Rect safeArea() const { return {0, 0, float(pixels.x), float(pixels.y)}; }
    /// While it is locked, the mouse is hidden and only its movement counts.
    void lockPointer(bool isLocked);

    Event<const PointerEvent&> pointer;
    Event<const KeyEvent&> key;
    Event<bool> focusChanged;
    Event<> closed;

private:
    SDL_Window* window = nullptr;
    void* context = nullptr;
    Vec2i pixels{1280, 720};
};

} // namespace engine
