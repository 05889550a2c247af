#pragma once

#include "engine/input/input.h"
#include "engine/ui/taps.h"

namespace engine {

/// Brings what the player does with fingers and mouse to the elements of the interface, and knows which one is
/// selected: the<Pointers>().
class Pointers : public Owner, public PointerLayer
{
public:
    Pointers();

    /// Whether the finger, or the mouse without a number, is over an element; then it does not mean the world.
    bool isOverInterface(std::int64_t finger = -1) const;

    /// None while nothing is. Pressing elsewhere deselects.
    Object* selected() const { return chosen.get(); }
    void select(Object* object);

    /// What the player has just tapped has happened: goods changed hands, or a window came or went. The second half of
    /// a double tap clicks nothing then, for it isn't meant for whatever lies there now.
    void finishTap() { taps.finish(); }
    /// The same, but it also goes from a list that closes up: what follows it there moves away under the next finger.
    void finishTap(const Object& gone) { taps.finish(gone); }

    void handle(const PointerEvent& event);

    // What the<Input>() asks, before the world gets a pointer.
    bool takePointer(const PointerEvent& event) override;
    bool covers(Vec2 position) const override;
    bool hasSelection() const override { return bool(chosen); }

private:
    struct Hover
    {
        bool isTouch;
        std::int64_t finger; // -1: the mouse
        Pointer last;
        std::vector<Ref<Object>> entered; // from the one that was hit upwards
        bool isOver;
    };
    struct Press
    {
        Pointer last;
        Ref<Object> pressed, clicked, dragged;
        bool beganHere, isDragging, mayClick;
        bool mayWait = beganHere;      // for a stick that is not there yet: it has dragged nothing so far
        const Class* steady = nullptr; // of the control that goes on with it
        Ref<Object> early = {};        // what does not take its tap yet
        double downAt = 0;
    };
    void hover(const Pointer& pointer, Object* hit);
    void leave(const Pointer& pointer);
    void down(const Pointer& pointer);
    /// Presses it, now or as soon as it takes a tap.
    void begin(Press& press, Object* meant);
    void move(Press& press);
    bool isDragged(const Object& object) const;
    void letGo(Press& press);
    bool getsHold(Press& press);
    void hold(Press& press, Object& control);
    void takeOver(Press& press);
    void endWait(Press& press);
    void up(const Pointer& pointer, bool isCancelled);
    Hover& hoverOf(const Pointer& pointer);

    std::vector<Hover> hovers;
    std::vector<std::unique_ptr<Press>> presses;
    Taps taps;
    Ref<Object> chosen;
    bool selecting = false; // inside of select()
};

} // namespace engine
