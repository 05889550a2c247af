#pragma once

#include "engine/core/event.h"
#include "engine/core/value.h"
#include "engine/input/input.h"

#include <array>
#include <map>

/// What the player means, whatever it is done with. Content names the actions and binds keys, the mouse and on-screen
/// controls to them:
///
///     { "players": { "MainPlayer": 0 },
///       "actions": [
///         { "id": 0, "name": "Horizontal", "type": "Axis", "bindings": ["-A", "D", "Control 0"] },
///         { "id": 8, "name": "Rotate Horizontal", "type": "Axis", "bindings": ["Mouse X * 0.5"] },
///         { "id": 2, "name": "Sprint", "bindings": ["LeftShift", "LeftControl+R", "Control 4"] } ] }
namespace engine {

enum class ControllerType : std::uint8_t { Keyboard, Mouse, Joystick, Custom };
enum class Modifier : std::uint8_t { None, Control, Alt, Shift, Command };
enum class MouseElement : std::uint8_t { Left, Right, Middle, X, Y, Wheel };

/// One way to do an action: "-A", "LeftShift+F1", "Mouse Left", "Mouse Y * 0.5" or "Control 4", which is an element of
/// the on-screen controls. A leading minus makes it pull an axis down.
struct ElementMap
{
    ControllerType controller = ControllerType::Keyboard;
    Key key = Key::None;
    std::array<Modifier, 3> modifiers{}; // all of them must be held
    /// Two bits for each modifier, which of its two keys count: left Control 1, right Control 2, left Alt 4 and so on.
    std::uint8_t modifierSides = 0;
    bool isNegative = false;
    bool isEnabled = true;
    int element = 0; // a MouseElement, or the number of an on-screen control
    float scale = 1; // of what the mouse or an on-screen control moves
};
void describe(ElementMap&, Description&);
void readShort(ElementMap&, std::string_view text);
std::string shortOf(const ElementMap&);

struct InputAction
{
    enum class Type : std::uint8_t { Axis, Button };

    int id = -1;
    std::string name;
    std::string category = "Default";
    Type type = Type::Button;
    std::vector<ElementMap> bindings;
    void describe(Description& d);
};

/// Somebody who plays, and what he does in this frame. An id without an action is never done.
class InputPlayer : public Owner
{
public:
    InputPlayer(int id, std::string name, const std::vector<InputAction>& actions);

    const int id;
    const std::string name;

    /// A key gives -1 or 1, an on-screen control what was set, and the mouse what it moved, in pixels in a 60th of a
    /// second.
    float axis(int action) const { return stateOf(action).value; }
    bool isHeld(int action) const { return stateOf(action).isHeld; }
    bool wentDown(int action) const { return stateOf(action).isHeld && !stateOf(action).wasHeld; }
    bool wentUp(int action) const { return !stateOf(action).isHeld && stateOf(action).wasHeld; }
    /// Whether somebody pauses it in this frame: then nothing tells what the player wants.
    bool isPaused(int action) const { return stateOf(action).isPaused; }
    /// The same where an axis is pulled down.
    bool negativeWentDown(int action) const { return stateOf(action).isNegative && !stateOf(action).wasNegative; }

    /// Calls back in Phase::Input, before anything is updated.
    void onPressed(int action, const Owner& owner, std::function<void()> callback);
    void onReleased(int action, const Owner& owner, std::function<void()> callback);

    // ------------------------------------------------------------------------------------------ on-screen controls
    /// By the number of the element; it keeps its value until the next call. A button is 0 or 1. One that was pressed
    /// counts for a frame, however soon it was let go.
    void setControl(int element, float value);
    /// Whether a finger does anything with them.
    bool usesControls() const;

    const std::vector<InputAction>& actions;

private:
    friend class Actions;
    struct State
    {
        float value = 0;
        bool isHeld = false, wasHeld = false, isNegative = false, wasNegative = false;
        bool isPaused = false, isDown = false, waitsForRelease = false; // whatever the world hears of it
        Event<> pressed, released;
    };
    struct Control
    {
        float value = 0, peak = 0; // what was set last, and the most since the last frame
        bool wasSet = false;       // since the last frame
    };

    void update(const Input& input, Callback<const InputAction&, bool&> askPause);
    float valueOf(const ElementMap& map, const Input& input) const;
    const State& stateOf(int action) const { return states[placeOf(action)]; }
    std::size_t placeOf(int action) const;

    std::vector<State> states; // beside the actions, and one that is never done
    std::vector<Control> controls;
};

/// The players and the actions of the game.
class Actions : public Owner
{
public:
    Actions();

    /// Throws std::invalid_argument, which names the file and the place, and then changes nothing.
    void load(const Value& content, const std::string& file);
    bool isReady() const { return !players.empty(); }

    /// As long as somebody pauses a category, nobody does its actions: a window keeps the keys from the world behind
    /// it. Then axes and buttons that were held before go on at once, without a new press; but a button that was
    /// pressed meanwhile has to be let go first: its press meant something else.
    void pause(const std::string& category, const Owner& who) { paused[category].add(who); }
    void resume(const std::string& category, const Owner& who) { paused[category].remove(who); }
    bool isPaused(const std::string& category);

    // None when there is none.
    InputPlayer* player(std::string_view name) const;
    const InputAction* action(int id) const;
    const InputAction* action(std::string_view name) const;

private:
    std::vector<InputAction> actions;
    std::vector<std::unique_ptr<InputPlayer>> players;
    std::map<std::string, Holders> paused;
};

} // namespace engine
