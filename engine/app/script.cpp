/*
 * Plays a text of steps, one to a line, against the running program. run() looks up the first word
 * of a line among the steps and awaits the task that this gives before it reads on, so steps
 * overlap only where one leaves something behind, such as a held key or a finger on its way. Steps
 * report failure by throwing; run() catches that, logs the line and quits with 1. Names are looked
 * up in the scenes first and then in the added sources.
 */
#include "engine/app/script.h"

#include "engine/app/app.h"
#include "engine/core/content.h"
#include "engine/core/dates.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/scene/named.h"

#include <cmath>
#include <cstdio>
#include <stdexcept>

namespace engine {

namespace {

constexpr float longestWait = 30; // for a condition, unless the script says otherwise

// Like JSON, but a single word needs no quotes.
Value readValue(std::string_view text)
{
    try {
        return parseJson(text);
    } catch (const std::invalid_argument&) {
        return text;
    }
}

// Numbers may differ a little, a map may be written as the list of its values, and may have more than is asked for.
bool isLike(const Value& found, const Value& wanted)
{
    // A fraction on either side makes this a comparison of numbers, with room for 1e-4, or for
    // that share of the wanted number if it is above 1: a wanted 200.5 takes whatever is within
    // 0.02005. Two whole numbers come to the last line instead and must be equal.
    if (found.as<double>() || wanted.as<double>()) {
        const bool areNumbers =
            (found.as<double>() || found.as<std::int64_t>()) && (wanted.as<double>() || wanted.as<std::int64_t>());
        return areNumbers && std::abs(found.real() - wanted.real()) <= 1e-4 * std::max(1., std::abs(wanted.real()));
    }
    // A map that was found is reduced to its values in their order, so {"x": 1, "y": 2} fits [1,
    // 2]. Sizes must agree here, whereas a wanted map below passes over members that it does not
    // name.
    if (const auto* list = wanted.as<Value::List>()) {
        Value::List parts;
        if (const auto* map = found.as<Value::Map>())
            for (const auto& [name, part] : *map)
                parts.push_back(part);
        else if (found.as<Value::List>())
            parts = found.list();
        return parts.size() == list->size() && std::equal(parts.begin(), parts.end(), list->begin(), isLike);
    }
    if (const auto* map = wanted.as<Value::Map>())
        return found.as<Value::Map>() && std::all_of(map->begin(), map->end(), [&](const auto& entry) {
                   const Value* const part = found.find(entry.first);
                   return part && isLike(*part, entry.second);
               });
    return found == wanted;
}

void removeSpace(std::string& text)
{
    // In a text of nothing but space the first search gives npos and all is erased; the second
    // then gives npos too, and npos + 1 is 0.
    text.erase(0, text.find_first_not_of(" \t\r"));
    text.erase(text.find_last_not_of(" \t\r") + 1);
}

// ------------------------------------------------------------------------------------------------------------- steps

Task<> wait(Script& script, std::string rest)
{
    std::string ahead = rest;
    const std::string word = Script::takeWord(ahead);
    if (word == "frames") {
        co_await frames(int(Script::takeNumber(ahead)));
        co_return;
    }
    if (word != "until") {
        co_await seconds(Script::takeNumber(rest), Pace::Real);
        co_return;
    }
    float limit = longestWait;
    // The 8 is the length of " within ". From "Room/Door.isOpen == true within 10" this takes 10
    // as the limit and leaves the test without its tail; the last match counts.
    if (const auto within = ahead.rfind(" within "); within != ahead.npos) {
        std::string number = ahead.substr(within + 8);
        limit = Script::takeNumber(number);
        ahead.resize(within);
    }
    // Read once, outside the try: a malformed test fails at once, while a name that is not there
    // yet is tried again each frame until the limit.
    const Script::Test test = Script::readTest(ahead);
    const double end = the<Frame>().realTime() + limit;
    while (true) {
        std::string found;
        try {
            if (script.isTrue(test))
                co_return;
            found = "found " + toJson(script.valueOf(test.path));
        } catch (const std::exception& error) { // it may come yet
            found = error.what();
        }
        if (the<Frame>().realTime() >= end)
            throw std::runtime_error("waited in vain: " + found);
        co_await nextFrame();
    }
}

Task<> expect(Script& script, std::string rest)
{
    const Script::Test test = Script::readTest(rest);
    if (!script.isTrue(test))
        throw std::runtime_error("found " + toJson(script.valueOf(test.path)));
    return doneTask();
}

Task<> call(Script& script, std::string rest)
{
    const std::string path = Script::takeWord(rest);
    // The last dot parts the operation from its owner: "Room/Door.Openable.open 3" calls open with
    // 3 on what "Room/Door.Openable" names.
    const auto dot = path.rfind('.');
    if (dot == path.npos)
        throw std::invalid_argument("expected something like Room/Door.open");
    const std::string operation = path.substr(dot + 1);
    callOperation(script.ownerOf(path.substr(0, dot), operation), operation, rest.empty() ? Value() : readValue(rest));
    return doneTask();
}

Task<> print(Script& script, std::string rest)
{
    std::printf("%s = %s\n", rest.c_str(), toJson(script.describe(rest), 2).c_str());
    std::fflush(stdout);
    return doneTask();
}

Task<> picture(Script&, std::string rest)
{
    Window& window = the<Window>();
    if (!window.isOpen())
        throw std::runtime_error("there is no window");
    const bool wasWatched = std::exchange(window.isWatched, true);
    co_await endOfFrame();
    replaceFile(rest, encodePng(window.capture()));
    window.isWatched = wasWatched;
}

Key takeKey(std::string& rest)
{
    return Key(enumerationOf<Key>().valueOf(Script::takeWord(rest)));
}

Task<> press(Script&, std::string rest)
{
    the<Input>().press(takeKey(rest));
    co_await nextFrame();
}

Task<> release(Script&, std::string rest)
{
    the<Input>().release(takeKey(rest));
    co_await nextFrame();
}

Task<> key(Script&, std::string rest)
{
    const Key key = takeKey(rest);
    the<Input>().press(key);
    co_await seconds(Script::takeNumber(rest), Pace::Real);
    the<Input>().release(key);
    co_await nextFrame();
}

Task<> mouse(Script&, std::string rest)
{
    const Vec2 way{Script::takeNumber(rest), Script::takeNumber(rest)};
    const float duration = Script::takeNumber(rest);
    Vec2 position = the<Input>().pointerPosition();
    // Each frame moves by its share of the way, cut to what is left so that the shares add up to
    // 1: with 300 -40 0.5, a frame of 0.1 seconds has a share of 0.2 and moves by (60, -8). A
    // duration of 0 takes the whole way in one frame.
    for (float share = 0; share < 1;) {
        co_await nextFrame();
        const float step = duration > 0 ? std::min(the<Frame>().realSeconds() / duration, 1 - share) : 1 - share;
        share += step;
        position += way * step;
        Script::point(PointerEvent::Move, position, way * step);
    }
    co_await nextFrame();
}

Task<> drag(Script& script, std::string rest)
{
    const Vec2 from = script.takePlace(rest), to = script.takePlace(rest);
    const float duration = Script::takeNumber(rest);
    Script::point(PointerEvent::Down, from);
    co_await nextFrame();
    Vec2 last = from;
    // The share is held to 1, so the last move ends on the goal itself; each delta is the way
    // since the move before. With a duration of 0 there is no move, only down and up.
    for (float time = 0; time < duration;) {
        co_await nextFrame();
        time += the<Frame>().realSeconds();
        const Vec2 next = from + (to - from) * std::min(time / duration, 1.f);
        Script::point(PointerEvent::Move, next, next - last);
        last = next;
    }
    Script::point(PointerEvent::Up, to);
    co_await frames(2);
}

Task<> tap(Script& script, std::string rest)
{
    const Task<> task = script.tapAt(script.takePlace(rest));
    co_await task;
}

Task<> finger(Script& script, std::string rest)
{
    if (!the<Input>().isMobile)
        throw std::invalid_argument("only a phone has several fingers");
    const int finger = int(Script::takeNumber(rest));
    const std::string what = Script::takeWord(rest);
    if (what == "up")
        script.touch(finger, PointerEvent::Up, script.positionOf(finger));
    else if (what == "to") {
        const Vec2 to = script.takePlace(rest);
        // Detached, so the script goes on while the finger travels; moveTouch() finds out by
        // itself when a later "to" or "up" has overruled it.
        script.moveTouch(finger, to, Script::takeNumber(rest)).detach();
    } else if (what == "down" || what == "tap") {
        const Vec2 at = script.takePlace(rest);
        script.touch(finger, PointerEvent::Down, at);
        if (what == "tap") {
            co_await frames(2);
            script.touch(finger, PointerEvent::Up, at);
        }
    } else
        throw std::invalid_argument("a finger goes down, to, up, or does a tap");
    co_await frames(2);
}

Task<> clock(Script&, std::string rest)
{
    TimeSpan span;
    readShort(span, rest);
    the<Clock>().offset = the<Clock>().offset + span;
    return doneTask();
}

Task<> quit(Script&, std::string)
{
    the<App>().quit();
    return doneTask();
}

} // namespace

// ----------------------------------------------------------------------------------------------------------- running

Script::Script()
    : steps{{"wait", wait}, {"expect", expect}, {"call", call},       {"print", print}, {"picture", picture},
            {"key", key},   {"press", press},   {"release", release}, {"mouse", mouse}, {"tap", tap},
            {"drag", drag}, {"finger", finger}, {"clock", clock},     {"quit", quit}}
{
}

Task<> Script::run(std::string path)
{
    std::string place = path;
    try {
        const std::string text = readText(path);
        // Without a slash rfind gives npos, and npos + 1 is 0, which leaves the folder empty;
        // "tests/door.txt" gives "tests/".
        folder = path.substr(0, path.rfind('/') + 1);
        int line = 0;
        for (std::size_t at = 0; at < text.size();) {
            const auto end = std::min(text.find('\n', at), text.size());
            std::string rest = text.substr(at, end - at);
            at = end + 1;
            removeSpace(rest);
            // Set before anything of the line can throw, so that the log names the line that
            // failed. Blank lines and comments count too, which keeps the numbers those of the
            // file.
            place = path + ':' + std::to_string(++line) + ": " + rest;
            if (rest.empty() || rest[0] == '#')
                continue;
            const auto step = steps.find(takeWord(rest));
            if (step == steps.end())
                throw std::invalid_argument("there is no such step");
            const Task<> task = step->second(*this, rest);
            co_await task;
            if (!the<App>().isRunning()) // what comes next would wait for a program that is gone
                co_return;
        }
    } catch (const std::exception& error) {
        logError(error.what(), place);
        the<App>().quit(1);
    }
}

// ----------------------------------------------------------------------------------------------------------- pointer

void Script::point(PointerEvent::Kind kind, Vec2 position, Vec2 delta)
{
    Input& input = the<Input>();
    // A mouse has to be at a place before it presses there, so a move with nothing held (-1) goes
    // first. After that, 0 goes with a down, an up, and a move that has a delta.
    if (kind == PointerEvent::Down && !input.isMobile)
        input.post({PointerEvent::Move, false, -1, position, {}});
    const bool isHeld = kind != PointerEvent::Move || delta != Vec2();
    input.post({kind, input.isMobile, isHeld ? 0 : -1, position, delta});
}

Task<> Script::tapAt(Vec2 position)
{
    point(PointerEvent::Down, position);
    co_await frames(2);
    point(PointerEvent::Up, position);
    co_await frames(2);
}

Vec2 Script::positionOf(int finger) const
{
    const auto found = fingers.find(finger);
    if (found == fingers.end())
        throw std::invalid_argument("this finger isn't down");
    return found->second.position;
}

void Script::touch(int finger, PointerEvent::Kind kind, Vec2 position)
{
    const Vec2 delta = kind == PointerEvent::Move ? position - positionOf(finger) : Vec2();
    the<Input>().post({kind, true, finger, position, delta});
    if (kind == PointerEvent::Up)
        fingers.erase(finger);
    else
        fingers[finger].position = position;
}

Task<> Script::moveTouch(int finger, Vec2 to, float duration)
{
    const Vec2 from = positionOf(finger);
    // Every new way raises the count, so an older one sees at its next frame that it is no longer
    // meant and stops. Lifting the finger removes the record, which contains() notices first,
    // since operator[] alone would put a new one there.
    const int step = ++fingers[finger].steps;
    const auto isMeant = [&] { return fingers.contains(finger) && fingers[finger].steps == step; };
    // The second condition gives a duration of 0 its one move. Once the time is up the goal itself
    // is used; at 0.25 of 0.5 seconds the finger is halfway.
    for (float time = 0; time < duration || time == 0;) {
        co_await nextFrame();
        if (!isMeant())
            co_return;
        time += the<Frame>().realSeconds();
        touch(finger, PointerEvent::Move, time < duration ? from + (to - from) * (time / duration) : to);
    }
}

// ------------------------------------------------------------------------------------------------------------- names

std::optional<Described> Script::find(std::string_view path, std::string_view member) const
{
    // Scenes win over sources, and sources are asked in the order in which they were added. Only
    // the lookup in scenes gets the member.
    if (const Named named = findNamed(path))
        return whoHas(named, member);
    for (const Source& source : sources)
        if (const auto found = source(path))
            return found;
    return {};
}

Described Script::ownerOf(std::string_view path, std::string_view member) const
{
    if (const auto found = find(path, member))
        return *found;
    throw std::invalid_argument("there is no " + std::string(path));
}

Value Script::valueOf(std::string_view path) const
{
    // Names may have dots, so the longest one that there is counts.
    for (auto dot = path.rfind('.'); dot != path.npos && dot > 0; dot = path.rfind('.', dot - 1)) {
        // For "Player.position.x" the first try is "Player.position" with the member x; if that
        // names nothing, "Player" with the rest "position.x" is next, and x is looked up inside
        // the value of position.
        std::string_view rest = path.substr(dot + 1);
        const std::string_view member = rest.substr(0, rest.find('.'));
        const auto whole = find(path.substr(0, dot), member);
        if (!whole)
            continue;
        Value value = getMember(*whole, member);
        while (rest.find('.') != rest.npos) {
            rest.remove_prefix(rest.find('.') + 1);
            const Value* const part = value.find(rest.substr(0, rest.find('.')));
            if (!part)
                throw std::invalid_argument("there is no " + std::string(rest) + " in " + toJson(value));
            // The part lies inside value, so it is copied before value is overwritten.
            value = Value(*part);
        }
        return value;
    }
    throw std::invalid_argument("there is no " + std::string(path));
}

Value Script::describe(std::string_view path) const
{
    constexpr FieldKind all = FieldKind::Authored | FieldKind::Saved | FieldKind::Runtime | FieldKind::Computed;
    const auto describeComponent = [](const Component& component) {
        return writeFields({dynamic_cast<const void*>(&component), component.type()}, all);
    };
    const Named named = findNamed(path);
    if (named.component)
        return describeComponent(*named.component);
    if (named.object) {
        Value::Map map = writeFields(named.object, all).map();
        Value::Map components;
        for (const auto& component : named.object->components())
            components.emplace_back(component->type().name, describeComponent(*component));
        Value::List children;
        for (const auto& child : named.object->children())
            children.emplace_back(child->name);
        map.emplace_back("components", std::move(components));
        map.emplace_back("children", std::move(children));
        return map;
    }
    for (const Source& source : sources)
        if (const auto found = source(path))
            return writeFields(*found, all);
    // Whatever is none of these may still be a single value, such as "Player.position.x";
    // valueOf() throws if it is not.
    return valueOf(path);
}

// ------------------------------------------------------------------------------------------------------------- words

Script::Test Script::readTest(std::string_view text)
{
    // The comparisons are tried in this order, not by where they stand in the text. The spaces
    // around them are part of the search and are cut off again: "Player.position.x > 1.5" becomes
    // the path, ">" and 1.5.
    for (const std::string_view comparison : {" == ", " != ", " < ", " > "})
        if (const auto at = text.find(comparison); at != text.npos)
            return {std::string(text.substr(0, at)), std::string(comparison.substr(1, comparison.size() - 2)),
                    readValue(text.substr(at + comparison.size()))};
    throw std::invalid_argument("expected something like Room/Door.isOpen == true");
}

bool Script::isTrue(const Test& test) const
{
    const Value found = valueOf(test.path);
    if (test.comparison == "<")
        return found.real() < test.wanted.real();
    if (test.comparison == ">")
        return found.real() > test.wanted.real();
    return isLike(found, test.wanted) == (test.comparison == "==");
}

std::string Script::takeWord(std::string& rest)
{
    removeSpace(rest);
    // isQuoted also serves as 0 or 1, to skip the opening quote. With "Big Door" 3, end is 9, the
    // word is Big Door, and erasing 10 characters leaves the 3 with its space. Without a closing
    // quote the word runs to the end.
    const bool isQuoted = rest.starts_with('"');
    const auto end = std::min(rest.find(isQuoted ? '"' : ' ', isQuoted), rest.size());
    std::string word = rest.substr(isQuoted, end - isQuoted);
    rest.erase(0, end + 1);
    removeSpace(rest);
    return word;
}

float Script::takeNumber(std::string& rest)
{
    float number = 0;
    engine::readValue(typeOf<float>, &number, readValue(takeWord(rest)), "", "number");
    return number;
}

Vec2 Script::takePlace(std::string& rest) const
{
    // Works on a copy, so that a first word made only of digits, dots and minus signs can be read
    // again from rest as the first of two numbers; the braces fix that x is taken before y. An
    // element with such a name is therefore never looked up.
    std::string ahead = rest;
    const std::string first = takeWord(ahead);
    if (!first.empty() && first.find_first_not_of("-.0123456789") == first.npos)
        return {takeNumber(rest), takeNumber(rest)};
    const auto place = findElement ? findElement(first) : std::nullopt;
    if (!place)
        throw std::invalid_argument("no element is called " + first);
    rest = ahead;
    return *place;
}

} // namespace engine
