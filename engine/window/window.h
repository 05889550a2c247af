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

/// The window that the game draws into with OpenGL ES 3, and what the player does to it. A hidden one needs no display,
/// and capture() shows the picture.
class Window : public Owner
{
public:
    ~Window() override;

    /// Also makes the graphics context. Throws std::runtime_error when there is none to be had. A window that is too
    /// large for the screen fills it.
    void open(const std::string& title, Vec2i size, bool isHidden = false);
    bool isOpen() const { return window != nullptr; }

    /// Hands out what has happened since the last call.
    void pump();
    /// Brings what was drawn to the screen, and waits for it: see keepPace().
    void present();
    /// From now on the screen shows about so many frames a second, each for the same time; 0 is as many as it can.
    /// Returns how many those are.
    float keepPace(int framesPerSecond);
    /// What was drawn since the last present().
    Picture capture() const;

    /// Else nobody looks: what draws may leave it out.
    bool isWatched = true;

    Vec2i size() const { return pixels; }
    /// The part that no notch or rounded corner covers, in pixels from the bottom left.
    Rect safeArea() const { return {0, 0, float(pixels.x), float(pixels.y)}; }
    /// While it is locked, the mouse is hidden and only its movement counts; then it is in the middle again. Whoever
    /// looks at another window has it meanwhile, and it does nothing here.
    void lockPointer(bool isLocked);

    /// What is printed on a key of the player's keyboard, by its scan code: where an American one has Q, a French one
    /// has A. 0 if it is no Latin sign.
    static char signOn(int key);

    Event<const PointerEvent&> pointer;
    Event<const KeyEvent&> key;
    Event<bool> focusChanged;
    /// False when it is minimised: nobody can see it.
    Event<bool> seenChanged;
    Event<> closed;

private:
    void fitScreen();
    void applyLock();
    bool hasFocus() const;

    SDL_Window* window = nullptr;
    void* context = nullptr;
    Vec2i pixels{1280, 720};
    bool isSeen = true, isLocked = false;
    std::uint32_t heldButtons = 0; // of the mouse: a bit for each, as SDL has them
    int screensPerFrame = 1;       // how often the screen shows each
};

} // namespace engine
