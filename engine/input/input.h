#pragma once

#include "engine/core/owner.h"
#include "engine/input/keys.h"
#include "engine/window/window.h"

#include <bitset>

namespace engine {

/// A finger on the screen, as it is during one frame. Each touch is seen beginning in one frame and ending in a later
/// one, however short it was.
struct Touch
{
    enum class Phase : std::uint8_t { Began, Moved, Stationary, Ended, Cancelled };

    int finger; // the lowest number that no other finger has
    Phase phase;
    Vec2 position;       // in pixels from the bottom left
    Vec2 delta;          // since the last frame
    float seconds;       // that the delta took
    bool isTaken;        // by the user interface
    std::int64_t device; // the window's name for the finger
};

/// Those on whose behalf something is held back, until they release it or end.
class Holders
{
public:
    void add(const Owner& who)
    {
        remove(who);
        lives.push_back(who.life());
    }
    void remove(const Owner& who)
    {
        std::erase_if(lives, [&](const Life& life) { return !life || life.owner() == &who; });
    }
    bool areAny()
    {
        std::erase_if(lives, [](const Life& life) { return !life; });
        return !lives.empty();
    }

private:
    std::vector<Life> lives;
};

/// What lies between the screen and the world and gets the pointers first: the user interface.
class PointerLayer
{
public:
    virtual ~PointerLayer() = default;
    /// True keeps the event from the world. The id of a touch is its `finger`.
    virtual bool takePointer(const PointerEvent& event) = 0;
    /// Whether something of it is there.
    virtual bool covers(Vec2 position) const = 0;
    /// Whether one of its controls is selected.
    virtual bool hasSelection() const = 0;
};

/// What the player's hands do. It changes in Phase::Input and then stays the same for the rest of the frame.
///
/// On a phone the first finger also counts as the left mouse button; elsewhere a finger is nothing but that.
class Input : public Owner
{
public:
    Input();

    /// A phone is played with fingers. main() may say so on a desktop too, before the game begins: the left mouse
    /// button is then a finger.
    bool isMobile = false;

    /// Gets the pointers before the world does.
    Ref<PointerLayer> interface;
    bool isInterfaceAt(Vec2 position) const { return interface && interface->covers(position); }

    // ------------------------------------------------------------------------------------------ fingers and mouse
    const std::vector<Touch>& touches() const { return fingers; }

    bool isHeld(MouseButton button) const { return mouse.held[int(button)]; }
    bool wentDown(MouseButton button) const { return mouse.held[int(button)] && mouse.changed[int(button)]; }
    bool wentUp(MouseButton button) const { return !mouse.held[int(button)] && mouse.changed[int(button)]; }
    /// Whether the press belongs to the user interface.
    bool isTaken(MouseButton button) const { return takenButtons[int(button)]; }

    /// Of the mouse or the last touch, in pixels from the bottom left. A locked pointer is in the middle of the screen.
    Vec2 pointerPosition() const;
    /// Of the mouse, in this frame; without what it did over the user interface.
    Vec2 mouseDelta() const { return moved; }
    Vec2 scroll() const { return scrolled; } // in notches

    /// While it is locked, the mouse is hidden, only its movement counts, and all of it goes to the world. The world
    /// says whether it wants that.
    void lockPointer(bool isWanted);
    bool isPointerLocked() const { return isLocked; }
    /// Also while somebody needs it on the screen, and will give it back.
    bool isPointerWanted() const { return isLockWanted; }
    /// Whatever the world wants, the mouse is on the screen as long as somebody needs it there: a window, a puzzle.
    void freePointer(const Owner& who);
    void releasePointer(const Owner& who);

    // ------------------------------------------------------------------------------------------------------- keys
    bool isHeld(Key key) const { return keys.held[int(key)]; }
    bool wentDown(Key key) const { return keys.held[int(key)] && keys.changed[int(key)]; }
    bool wentUp(Key key) const { return !keys.held[int(key)] && keys.changed[int(key)]; }

    // --------------------------------------------------------------------------------------------- for scripts and tests
    // As if the player had done it just before the next frame.
    void post(const PointerEvent& event) { pointerEvents.push_back(event); }
    void press(Key key) { keyEvents.push_back({int(key), true, false}); }
    void release(Key key) { keyEvents.push_back({int(key), false, false}); }

private:
    struct Buttons
    {
        std::bitset<256> held, changed; // at most once in a frame: a second change waits for the next
        bool change(int button, bool isDown);
    };

    void update();
    void applyLock();
    bool handle(const KeyEvent& event);
    bool handle(PointerEvent event);
    bool handleTouch(PointerEvent event);
    bool handleMouse(const PointerEvent& event);

    std::vector<PointerEvent> pointerEvents, laterPointers;
    std::vector<KeyEvent> keyEvents, laterKeys;
    std::vector<Touch> fingers;
    Buttons mouse, keys;
    std::bitset<256> takenButtons;
    Vec2 pointer, moved, scrolled;
    bool isLocked = false, isLockWanted = false;
    Holders needPointer;
};

} // namespace engine
