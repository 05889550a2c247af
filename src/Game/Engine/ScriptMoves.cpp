/*
 * Plays the game from a script through the input a player has: keys and mouse moves, or fingers on
 * a mobile screen. The longer steps are loops that run once a frame: they measure how far the head
 * or the car is from its goal, post a little input, and let a Patient decide whether to give up.
 * Use begins with Look, and Walk turns the head by the same Turn. Input that is pressed has to be
 * released again, also when a step fails, or it would go on acting in the steps that follow.
 */
#include "Game/Engine/ScriptMoves.h"

#include "Architecture/States/GameStateManager.h"
#include "Data/Utility/LayerHelper.h"
#include "Game/Interfaces/Player/IPlayerInteractorController.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/app/script.h"
#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/physics/queries.h"
#include "engine/scene/named.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/ui/controls.h"
#include "engine/ui/interface.h"
#include "engine/window/window.h"

namespace nightlatch {

namespace {

constexpr float Patience = 20; // seconds without getting nearer

/// Of the two thumbs, one walks and one looks. A finger of its own taps meanwhile, or the look would lag behind.
constexpr std::int64_t Walks = 1, Looks = 2, Taps = 3;

// The shortest turn from this yaw to that way, from -180 to 180 degrees, positive to the right.
// From 350 to 10 the difference is -340, which becomes 20.
float AngleTo(float yaw, Vec3 way)
{
    return std::remainder(eulerOf(Quat::look(way)).y - yaw, 360.f);
}

// Throws when there is no such thing, so callers can use the reference without a check.
Object& Thing(const std::string& name)
{
    const Named found = findNamed(name);
    if (!found)
        throw std::invalid_argument("there is no " + name);
    return *found.object;
}

/// What a step has used before it waited. Its place may have ended meanwhile.
const Object& Still(const Ref<const Object>& thing)
{
    return thing ? *thing : throw std::runtime_error("the place has ended");
}

/// Where to aim at it: the place of a door is its hinge.
Vec3 MiddleOf(const Object& thing)
{
    // Without a collider below it, the thing's own position has to do.
    const auto* const body = thing.findBelow<Collider>();
    return body ? body->bounds().center() : thing.position();
}

void Touch(PointerEvent::Kind kind, std::int64_t finger, Vec2 position, Vec2 delta = {})
{
    the<Input>().post({kind, true, finger, position, delta});
}

/// Turns the head a little, by degrees.
void Turn(Vec2 degrees)
{
    Input& input = the<Input>();
    // Two units of movement for each degree, at most 60 at a time: 10 degrees give 20, and 90 give
    // only 60, so a wide turn takes several calls.
    Vec2 way{std::clamp(degrees.x * 2, -60.f, 60.f), std::clamp(degrees.y * 2, -60.f, 60.f)};
    const Vec2 middle = input.pointerPosition();
    if (!input.isMobile)
        return input.post({PointerEvent::Move, false, -1, middle + way, way});
    const Vec2i screen = the<Window>().size();
    way = way * Interface::pixelsPerUnit();                             // a thumb turns as far on a small screen
    const Vec2 from{float(screen.x) * 0.74f, float(screen.y) * 0.625f}; // there is nothing to press there
    // The thumb is lifted in the same call, so each turn starts from the same place and never runs
    // off the screen.
    Touch(PointerEvent::Down, Looks, from);
    Touch(PointerEvent::Move, Looks, from + way, way);
    Touch(PointerEvent::Up, Looks, from + way);
}

// Gives up on a goal that is not reached. Expect is called once a frame with what is left, be it
// metres, degrees or speed, so one Patient must not be used for two kinds of measure.
struct Patient
{
    float best = std::numeric_limits<float>::max(), waited = 0, patience = Patience;
    void Expect(float distance, Vec3 at)
    {
        // The first call sets the wait to 0, since best starts at the largest float. With a best
        // of 4, a distance of 3.9 sets it to 0 again, while 3.97 adds the time of the frame.
        waited = distance < best - 0.05f ? 0 : waited + the<Frame>().realSeconds();
        best = std::min(best, distance);
        if (waited > patience)
            throw std::runtime_error("stuck at " + std::to_string(at.x) + ' ' + std::to_string(at.z));
    }
};

// Drops the height, so that distances and directions are those on the ground.
Vec3 Flat(Vec3 way)
{
    return {way.x, 0, way.z};
}

Task<> Look(Script&, std::string rest)
{
    Vec3 place;
    Ref<const Object> thing;
    // Text of nothing but digits, signs, dots and spaces is a place, anything else the name of a
    // thing. The braces take the three numbers from left to right, as x, y and z.
    if (rest.find_first_not_of("-.0123456789 ") == rest.npos)
        place = {Script::takeNumber(rest), Script::takeNumber(rest), Script::takeNumber(rest)};
    else
        thing = &Thing(Script::takeWord(rest));
    const Ref<const Object> stays = &Thing("Player/Head");
    Patient patient;
    // Three frames in a row must be on target. A single frame that is off starts the count again,
    // so a head that only swings past does not pass.
    for (int calm = 0; calm < 3;) {
        const Object& head = Still(stays);
        // Measured anew in each frame, since the thing may move. If it ends, its last place is
        // used.
        if (thing)
            place = MiddleOf(*thing);
        const Vec3 way = place - head.position(), wanted = eulerOf(Quat::look(way)), now = eulerOf(head.rotation());
        // Yaw is wanted less now, but pitch is now less wanted, as Turn expects its vertical part.
        const Vec2 off{std::remainder(wanted.y - now.y, 360.f), std::remainder(now.x - wanted.x, 360.f)};
        const float angle = std::abs(off.x) + std::abs(off.y);
        // The head turns to an inactive thing too, but the step cannot end before it is active;
        // the Patient limits that wait.
        const bool isThere = !thing || thing->isActiveInHierarchy(); // its room may still be on its way
        calm = isThere && angle < 1.5f ? calm + 1 : 0;
        Turn(off);
        patient.Expect(angle, head.position());
        co_await nextFrame();
    }
}

/// What the player looks at, for whoever reads why a script has failed.
std::string InView()
{
    const Object& head = Thing("Player/Head");
    const Hit hit = castRay({head.position(), head.forward()}, 10, LayerHelper::InteractablesLayerMask);
    std::string text = hit ? hit.collider->object().name : "the air";
    // Goes up through the parents and puts each name in front, which gives a path such as
    // House/Room/Door.
    for (const Object* above = hit ? hit.collider->object().parent() : nullptr; above; above = above->parent())
        text = above->name + '/' + text;
    const auto* const hands = Thing("Player").findBelow<IPlayerInteractorController>();
    return text + ", " + std::to_string(hit.distance) + " m away; the player's hands are " +
           (hands ? textOf(hands->State()) : "gone");
}

Task<> Use(Script& script, std::string rest)
{
    const Task<> look = Look(script, std::move(rest));
    co_await look;
    // The prompt shows that the game offers something to do here. Pressing before it is up would
    // have nothing to act on.
    const Ref<const Object> prompt = &Thing("HUD/Look/Prompt/Card");
    for (float waited = 0; !Still(prompt).isActiveInHierarchy(); waited += the<Frame>().realSeconds()) {
        if (waited > Patience)
            throw std::runtime_error("there is nothing to do with " + InView());
        co_await nextFrame();
    }
    co_await seconds(0.1f, Pace::Real);
    Input& input = the<Input>();
    // The place of the card is taken once, so the finger goes up where it went down, even if the
    // card has gone by then.
    const Vec2 card = input.isMobile ? script.findElement("Prompt/Card").value() : Vec2();
    input.isMobile ? Touch(PointerEvent::Down, Looks, card) : input.press(Key::E);
    co_await seconds(0.1f, Pace::Real);
    input.isMobile ? Touch(PointerEvent::Up, Looks, card) : input.release(Key::E);
    co_await seconds(1, Pace::Real); // until it is done
}

// Walks to x and z in a straight line, with no way around obstacles. A third word names a key to
// hold meanwhile; on a mobile screen any third word taps the run button instead.
Task<> Walk(Script& script, std::string rest)
{
    const float x = Script::takeNumber(rest), z = Script::takeNumber(rest);
    const std::string held = Script::takeWord(rest);
    Input& input = the<Input>();
    const Object& head = Thing("Player/Head");
    const auto wayLeft = [&] { return Flat(Vec3{x, 0, z} - head.position()); };
    const Ref<const Object> stays = &head; // a scene may end on the way

    Vec2 stick;
    if (input.isMobile)
        stick = script.findElement("Fingers/Stick").value();
    const Vec2 runs = input.isMobile && !held.empty() ? script.findElement("Touch/Run").value() : Vec2();
    bool isWalking = false;
    // Sends input only when walking starts or stops, so the loop can call it in every frame.
    const auto walk = [&](bool on) {
        if (isWalking == on)
            return;
        isWalking = on;
        if (input.isMobile) {
            // The thumb goes down on the middle of the stick and is then pushed 100 ahead, so it
            // has to come up at that pushed place.
            Touch(on ? PointerEvent::Down : PointerEvent::Up, Walks, stick + Vec2{0, on ? 0.f : 100.f});
            if (on)
                Touch(PointerEvent::Move, Walks, stick + Vec2{0, 100}, {0, 100});
            if (on && !held.empty()) {
                Touch(PointerEvent::Down, Taps, runs);
                Touch(PointerEvent::Up, Taps, runs);
            }
            return;
        }
        on ? input.press(Key::W) : input.release(Key::W);
        if (!held.empty()) {
            const Key key = Key(enumerationOf<Key>().valueOf(held));
            on ? input.press(key) : input.release(key);
        }
    };
    Patient patient;
    try {
        // The reference must be tested first, because wayLeft reads the head. If the scene ends on
        // the way, the loop ends without an error.
        while (stays && length(wayLeft()) > 0.3f) {
            const float off = AngleTo(eulerOf(head.rotation()).y, wayLeft());
            Turn({off, 0});
            // Stands still while the goal is 25 degrees or more to the side, so as not to walk off
            // in a wrong direction.
            walk(std::abs(off) < 25);
            patient.Expect(length(wayLeft()), head.position());
            co_await nextFrame();
        }
    } catch (...) {
        // Being stuck throws out of the loop, and the keys or the thumb must not stay down after
        // that.
        walk(false);
        throw;
    }
    walk(false);
    co_await nextFrame();
}

/// Holds the wheel with keys, or with a thumb on the stick and another on the handbrake.
class Driver
{
public:
    explicit Driver(const Script& script)
    {
        if (!input.isMobile)
            return;
        stick = script.findElement("Fingers/Stick").value();
        handbrake = script.findElement("Touch/Handbrake").value();
        Touch(PointerEvent::Down, Walks, stick);
    }
    // Runs however Drive ends, by arrival or by an error, so that the steering is let go in both
    // cases.
    ~Driver()
    {
        Steer({});
        if (input.isMobile)
            Touch(PointerEvent::Up, Walks, stick);
    }
    /// To the right and ahead, each from -1 to 1.
    void Steer(Vec2 way)
    {
        // Straight ahead pushes the stick by 200. Right and ahead together give 200 to the side
        // but only 80 forward.
        if (input.isMobile)
            return Touch(PointerEvent::Move, Walks, stick + Vec2{way.x, way.x != 0 ? way.y * 0.4f : way.y} * 200);
        // Both keys of a pair are set in each call, so a change of direction releases the opposite
        // one.
        Hold(Key::W, way.y > 0), Hold(Key::S, way.y < 0);
        Hold(Key::A, way.x < 0), Hold(Key::D, way.x > 0);
    }
    void PullHandbrake(bool isPulled)
    {
        // The thumb that otherwise looks is free here, while the walking one stays on the stick.
        if (input.isMobile)
            return Touch(isPulled ? PointerEvent::Down : PointerEvent::Up, Looks, handbrake);
        Hold(Key::Space, isPulled);
    }

private:
    void Hold(Key key, bool isHeld) { isHeld ? input.press(key) : input.release(key); }
    Input& input = the<Input>();
    Vec2 stick, handbrake;
};

Task<> Drive(Script& script, std::string rest)
{
    const float x = Script::takeNumber(rest), z = Script::takeNumber(rest);
    const auto& cars = GameStateManager::Instance()->CurrentContainer()->get<ICarManager>();
    const Ref<ICarController> car = cars.OccupiedCar().get();
    if (!car)
        throw std::runtime_error("he sits in no car");
    Driver driver(script);
    const auto wayLeft = [&] { return Flat(Vec3{x, 0, z} - car->object().position()); };
    Patient patient;
    patient.patience = 3 * Patience; // a street is narrow for whoever turns round
    float stopped = 0, back = 0;     // seconds
    while (car && length(wayLeft()) > 2.5f) {
        const float off = AngleTo(eulerOf(car->object().rotation()).y, wayLeft());
        const float speed = length(car->CurrentVelocity()), time = the<Frame>().realSeconds();
        // Seconds in which the car has been nearly still without a break.
        stopped = speed < 0.4f ? stopped + time : 0;
        // After more than a second of standing still the car backs up for 2 seconds, less the time
        // of each frame. The count stops at exactly 0, and only then can it start again.
        back = std::max(0.f, stopped > 1 && back == 0 ? 2.f : back - time); // what is ahead gives no way
        // At most 9 metres a second, or 4 while the goal is more than 15 degrees off, and less
        // near the end: with 5 metres left, 2 + 3 allows 5.
        const float allowed = std::min(std::abs(off) > 15 ? 4.f : 9.f, 2 + length(wayLeft()) * 0.6f);
        // With 5 allowed, a speed of 4 drives on, 6 rolls, and 8 pulls back. The gap of 2 keeps it
        // from changing between the two in every frame.
        const float ahead = back > 0 || speed > allowed + 2 ? -1.f : speed < allowed ? 1.f : 0.f;
        // Within 4 degrees the wheel stays straight, or the car would weave from side to side.
        const float turn = std::abs(off) < 4 ? 0.f : std::copysign(1.f, off);
        // Going backwards, the nose swings against the wheel, so the steering is reversed to keep
        // turning it to the goal.
        driver.Steer({back > 0 ? -turn : turn, ahead});
        patient.Expect(length(wayLeft()), car->object().position());
        co_await nextFrame();
    }
    driver.Steer({});
    driver.PullHandbrake(true);
    // A new one, because the first has its best in metres and this one measures speed.
    Patient brakes;
    while (car && length(car->CurrentVelocity()) > 0.3f) {
        brakes.Expect(length(car->CurrentVelocity()), car->object().position());
        co_await nextFrame();
    }
    driver.PullHandbrake(false);
    co_await nextFrame();
}

/// Taps, slips, and slides anywhere. Whatever comes and goes under the fingers, nothing may stay held.
Task<> Fidget(Script& script, std::string rest)
{
    struct Finger
    {
        bool isDown = false;
        float pause = 0;
    };
    std::array<Finger, 4> fingers;
    Random& chance = the<Random>();
    const Vec2i screen = the<Window>().size();
    const auto anywhere = [&] {
        return Vec2{chance.between(0.f, float(screen.x)), chance.between(0.f, float(screen.y))};
    };
    // Only a finger that is down is raised, and at the place where it is now.
    const auto lift = [&](int finger) {
        if (std::exchange(fingers[finger].isDown, false))
            script.touch(finger, PointerEvent::Up, script.positionOf(finger));
    };
    for (float left = Script::takeNumber(rest); left > 0; left -= the<Frame>().realSeconds()) {
        for (int i = 0; i < int(fingers.size()); ++i) {
            float& pause = fingers[i].pause;
            // Each finger has its own countdown, so they act at different moments.
            if ((pause -= the<Frame>().realSeconds()) > 0)
                continue;
            pause = chance.between(0.f, 0.5f);
            // A finger that was up goes down somewhere. One that was down slides anywhere on 0,
            // slips 25 to the right on 1, and is lifted on 2 or 3. Slides are detached, so the
            // other fingers go on meanwhile.
            if (!std::exchange(fingers[i].isDown, true))
                script.touch(i, PointerEvent::Down, anywhere());
            else if (const int what = chance.below(4); what == 0)
                script.moveTouch(i, anywhere(), pause).detach();
            else if (what == 1)
                script.moveTouch(i, script.positionOf(i) + Vec2{25, 0}, 0).detach();
            else
                lift(i);
        }
        co_await nextFrame();
    }
    // Everything is raised first, and some frames are left for it to take effect; what is still
    // pressed after that is a failure.
    for (int i = 0; i < int(fingers.size()); ++i)
        lift(i);
    co_await frames(3);
    for (const Control* const control : the<Scenes>().all<Control>())
        if (getMember(control, "isPressed") == Value(true))
            throw std::runtime_error(control->object().name + " is still held");
    if (the<Actions>().player("MainPlayer")->usesControls())
        throw std::runtime_error("an on-screen control is still held");
}

Task<> Dismiss(Script&, std::string)
{
    const Object& windows = Thing("ProjectContext/Canvases/Popup Canvas");
    const auto isOpen = [](const XPopup* popup) { return popup->takesInput && popup->isVisible(); };
    float waited = 0;
    // Each round adds half a second and an Escape sets calm back to 0, so a popup that comes up
    // after another is closed too. With nothing open, it looks twice and ends after a second.
    for (float calm = 0; calm < 1; calm += 0.5f) {
        if (std::ranges::any_of(windows.allBelow<XPopup>(true), isOpen)) {
            the<Input>().press(Key::Escape);
            // The key stays down for a frame, so that the press can be noticed before the release.
            co_await nextFrame();
            the<Input>().release(Key::Escape);
            calm = 0;
        }
        co_await seconds(0.5f, Pace::Real);
        // Only the half seconds are counted, so the step fails in round 41, at 20.5.
        if ((waited += 0.5f) > Patience)
            throw std::runtime_error("something does not go away");
    }
}

} // namespace

void TeachMoves(Script& script)
{
    script.add("dismiss", Dismiss);
    script.add("look", Look);
    script.add("use", Use);
    script.add("walk", Walk);
    script.add("drive", Drive);
    script.add("fidget", Fidget);
}

} // namespace nightlatch
