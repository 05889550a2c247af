/*
 * Turns keys, mouse and custom controls into the actions that a game asks for. Actions loads the
 * actions and players from content and, in the input phase of a frame, updates each player. A
 * player reads the bindings of its actions, combines them into one value per action, applies
 * pauses, and then raises the callbacks for what was pressed or released. Bindings have a short
 * text form, which is read and written here. Custom controls are set from outside between updates
 * and keep their strongest value until the next one.
 */
#include "engine/input/actions.h"

#include "engine/core/content.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"

#include <charconv>
#include <stdexcept>

namespace engine {

namespace {

constexpr float asButton = 0.5f; // from here on, an axis counts as pressed
// The size of each player's control table, so "Control 0" to "Control 255" can be bound.
constexpr int mostControls = 256;

// The left key comes first and the right one second; areHeld() relies on this order.
constexpr std::pair<Modifier, std::array<Key, 2>> modifierKeys[] = {
    {Modifier::Control, {Key::LeftControl, Key::RightControl}},
    {Modifier::Alt, {Key::LeftAlt, Key::RightAlt}},
    {Modifier::Shift, {Key::LeftShift, Key::RightShift}},
    {Modifier::Command, {Key::LeftCommand, Key::RightCommand}},
};

// Each modifier has two bits, the lower for its left key and the upper for its right one. For a
// modifier with the enum value 2, right alone gives 2 << 2 = 8. Values have to start at 1, since 0
// would shift by a negative count.
std::uint8_t sidesOf(Modifier modifier, bool left, bool right)
{
    return std::uint8_t((int(left) | int(right) << 1) << 2 * (int(modifier) - 1));
}

// Each modifier of the binding must be held on a side it allows. A binding without modifiers
// passes, and other modifiers held besides do not matter.
bool areHeld(const ElementMap& map, const Input& input)
{
    for (const auto& [modifier, keys] : modifierKeys)
        if (std::find(map.modifiers.begin(), map.modifiers.end(), modifier) != map.modifiers.end())
            if (!(map.modifierSides & sidesOf(modifier, true, false) && input.isHeld(keys[0])) &&
                !(map.modifierSides & sidesOf(modifier, false, true) && input.isHeld(keys[1])))
                return false;
    return true;
}

// Cuts the prefix off `text` and returns it; if it is not there, returns an empty view and leaves
// `text` alone.
std::string_view takePrefix(std::string_view& text, std::string_view prefix)
{
    if (!text.starts_with(prefix))
        return {};
    text.remove_prefix(prefix.size());
    return prefix;
}

template <class Number>
Number numberIn(std::string_view text, Number low, Number high)
{
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be a number, so "2x" fails. The range test is written as a negation so
    // that NaN fails too.
    if (error != std::errc() || end != text.data() + text.size() || !(number >= low && number <= high))
        throw std::invalid_argument("expected a number in range, found \"" + std::string(text) + '"');
    return number;
}

} // namespace

// -------------------------------------------------------------------------------------------------------- bindings

void describe(ElementMap&, Description&)
{
}

// Takes the text apart from the outside in: sign, scale, modifiers, then the control itself.
// "-LeftShift+Control 12 * 0.5" gives a negative binding with scale 0.5, the left Shift key, and
// custom control 12.
void readShort(ElementMap& map, std::string_view text)
{
    map = {};
    map.isNegative = !takePrefix(text, "-").empty();
    // The scale comes off before the search for '+', or the plus in a scale such as 1e+2 would
    // pass for the end of a modifier.
    if (const std::size_t star = text.find(" * "); star != text.npos) {
        map.scale = numberIn<float>(text.substr(star + 3), 0, 1000);
        text = text.substr(0, star);
    }
    for (std::size_t count = 0, plus; (plus = text.find('+')) != text.npos; text.remove_prefix(plus + 1)) {
        if (count == map.modifiers.size())
            throw std::invalid_argument("at most three keys can be held with another one");
        std::string_view name = text.substr(0, plus);
        // Without "Left" or "Right" both flags are false, which sets both side bits below: either
        // key will do.
        const bool isLeft = !takePrefix(name, "Left").empty(), isRight = !isLeft && !takePrefix(name, "Right").empty();
        const Modifier modifier = valueOf<Modifier>(name);
        map.modifiers[count++] = modifier;
        map.modifierSides |= sidesOf(modifier, !isRight, !isLeft);
    }
    if (!takePrefix(text, "Mouse ").empty()) {
        map.controller = ControllerType::Mouse;
        map.element = int(valueOf<MouseElement>(text));
    } else if (!takePrefix(text, "Control ").empty()) {
        map.controller = ControllerType::Custom;
        map.element = numberIn<int>(text, 0, mostControls - 1);
    } else
        map.key = valueOf<Key>(text);
}

// Writes what readShort() reads. A modifier that allows both sides gets no prefix, and a scale of
// 1 is left out.
std::string shortOf(const ElementMap& map)
{
    std::string text = map.isNegative ? "-" : "";
    for (const Modifier modifier : map.modifiers)
        if (modifier != Modifier::None) {
            const bool left = map.modifierSides & sidesOf(modifier, true, false);
            const bool right = map.modifierSides & sidesOf(modifier, false, true);
            text += (left == right ? "" : left ? "Left" : "Right") + textOf(modifier) + '+';
        }
    switch (map.controller) {
    case ControllerType::Mouse:
        text += "Mouse " + textOf(MouseElement(map.element));
        break;
    case ControllerType::Custom:
        text += "Control " + std::to_string(map.element);
        break;
    default:
        text += textOf(map.key);
    }
    return map.scale == 1 ? text : text + " * " + toJson(double(map.scale));
}

void InputAction::describe(Description& d)
{
    d.authored(NAMED(id, name, category, type, bindings));
}

// ---------------------------------------------------------------------------------------------------------- player

InputPlayer::InputPlayer(int id, std::string name, const std::vector<InputAction>& actions)
    : id(id), name(std::move(name)), actions(actions), states(actions.size() + 1), controls(mostControls)
{
}

// An unknown id gives actions.size(), the place of the one extra state. Callbacks connected there
// do no harm: update() computes no value for it, so they are not raised.
std::size_t InputPlayer::placeOf(int action) const
{
    std::size_t i = 0;
    while (i < actions.size() && actions[i].id != action)
        ++i;
    return i;
}

void InputPlayer::onPressed(int action, const Owner& owner, std::function<void()> callback)
{
    states[placeOf(action)].pressed.connect(owner, std::move(callback));
}

void InputPlayer::onReleased(int action, const Owner& owner, std::function<void()> callback)
{
    states[placeOf(action)].released.connect(owner, std::move(callback));
}

void InputPlayer::setControl(int element, float value)
{
    // at() throws std::out_of_range for an element outside the table.
    Control& control = controls.at(std::size_t(element));
    control.value = value;
    // The first value since the last update replaces the old peak, later ones only if they are
    // stronger. Setting 1 and then 0 between two updates leaves a peak of 1, so a short tap is not
    // lost.
    if (!std::exchange(control.wasSet, true) || std::abs(value) > std::abs(control.peak))
        control.peak = value;
}

bool InputPlayer::usesControls() const
{
    // Looks at the current values, not the peaks: a tap that is already back at 0 does not count.
    return std::ranges::any_of(controls, [](const Control& control) { return control.value != 0; });
}

float InputPlayer::valueOf(const ElementMap& map, const Input& input) const
{
    if (!map.isEnabled || !areHeld(map, input))
        return 0;
    switch (map.controller) {
    case ControllerType::Keyboard:
        return input.isHeld(map.key) ? 1 : 0;
    case ControllerType::Custom:
        return controls[std::size_t(map.element)].peak * map.scale;
    case ControllerType::Joystick:
        return 0;
    case ControllerType::Mouse:
        break;
    }
    // Mouse movement is divided by the frame's length in 60ths of a second, so speed does not
    // depend on the frame rate. With scale 1, a move of 10 in a frame of 1/30 s gives 5, as does a
    // move of 5 in 1/60 s. The lower bound avoids dividing by zero.
    const float in60th = map.scale / std::max(the<Frame>().seconds() * 60, 1e-3f);
    switch (MouseElement(map.element)) {
    case MouseElement::X:
        return input.mouseDelta().x * in60th;
    case MouseElement::Y:
        return input.mouseDelta().y * in60th;
    case MouseElement::Wheel:
        return input.scroll().y * map.scale;
    default: {
        const auto button = MouseButton(map.element);
        return input.isHeld(button) && !input.isTaken(button) ? 1 : 0;
    }
    }
}

void InputPlayer::update(const Input& input, Callback<const InputAction&, bool&> askPause)
{
    for (std::size_t i = 0; i < actions.size(); ++i) {
        State& state = states[i];
        float high = 0, low = 0; // several ways at once count once
        for (const ElementMap& map : actions[i].bindings) {
            const float value = valueOf(map, input) * (map.isNegative ? -1.f : 1.f);
            high = std::max(high, value);
            low = std::min(low, value);
        }
        // The strongest positive and the strongest negative value are added: 0.6 and 1 give 1,
        // while 1 and -1 cancel out.
        state.value = high + low;
        askPause(actions[i], state.isPaused);
        // isDown follows the bindings even during a pause, before the value is suppressed; the
        // next lines need that to tell a new press from an old one.
        const bool wasDown = std::exchange(state.isDown, state.value > asButton);
        const bool isButton = actions[i].type == InputAction::Type::Button;
        // A button first pressed during a pause stays at 0 after the pause until it is let go. One
        // that was down before the pause does not wait, and counts again once the pause ends.
        state.waitsForRelease = isButton && state.isDown && (state.waitsForRelease || (state.isPaused && !wasDown));
        if (state.isPaused || state.waitsForRelease)
            state.value = 0;
        // The exchange comes first, so isHeld on the right is already the new value. A button held
        // right through a pause then has wasHeld set as well, and `pressed` is not raised a second
        // time when the pause ends.
        state.wasHeld = std::exchange(state.isHeld, state.value > asButton) || (isButton && state.isHeld && wasDown);
        state.wasNegative = std::exchange(state.isNegative, state.value < -asButton);
    }
    for (Control& control : controls) {
        // The peak falls back to the current value once it has been read: a control left at 1
        // stays 1, while a tap lasts for one update.
        control.peak = control.value;
        control.wasSet = false;
    }

    // Callbacks run in a second pass, when the states of all actions are up to date. An exception
    // is logged, so the other actions still get theirs.
    for (const State& state : states)
        if (state.isHeld != state.wasHeld)
            try {
                (state.isHeld ? state.pressed : state.released).raise();
            } catch (...) {
                logException(name);
            }
}

// --------------------------------------------------------------------------------------------------------- actions

Actions::Actions()
{
    const Input& input = the<Input>();
    the<Frame>().on(Phase::Input, *this, [this, &input] {
        for (const auto& player : players)
            player->update(input, [this](const InputAction& action, bool& wait) { wait = isPaused(action.category); });
    });
}

// A category that nobody has paused has no entry and counts as running.
bool Actions::isPaused(const std::string& category)
{
    const auto found = paused.find(category);
    return found != paused.end() && found->second.areAny();
}

void Actions::load(const Value& content, const std::string& file)
{
    struct Content
    {
        std::map<std::string, int> players;
        std::vector<InputAction> actions;
        void describe(Description& d) { d.authored(NAMED(players, actions)); }
    } read;
    // Content is read into a local and checked for duplicate ids first, so if this throws, the
    // present actions and players remain.
    readFields(&read, content, file, "input");
    for (std::size_t i = 0; i < read.actions.size(); ++i)
        for (std::size_t j = 0; j < i; ++j)
            if (read.actions[i].id == read.actions[j].id)
                throw std::invalid_argument(file + ": two actions have the id " + std::to_string(read.actions[i].id));

    // Destroys the old players together with the callbacks connected to them; pointers from
    // player() and action() end here too. The new players come after the new actions, as each
    // sizes its states by that list.
    players.clear();
    actions = std::move(read.actions);
    for (const auto& [name, id] : read.players)
        players.push_back(std::make_unique<InputPlayer>(id, name, actions));
}

InputPlayer* Actions::player(std::string_view name) const
{
    for (const auto& player : players)
        if (player->name == name)
            return player.get();
    return nullptr;
}

const InputAction* Actions::action(int id) const
{
    for (const InputAction& action : actions)
        if (action.id == id)
            return &action;
    return nullptr;
}

// Names are not checked for duplicates when loading, so the first match counts. Null if there is
// none.
const InputAction* Actions::action(std::string_view name) const
{
    for (const InputAction& action : actions)
        if (action.name == name)
            return &action;
    return nullptr;
}

} // namespace engine
