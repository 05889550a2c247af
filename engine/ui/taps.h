#pragma once

#include "engine/ui/pointer.h"

#include <optional>

namespace engine {

/// Beside a control whose tap costs something, or on a window that comes unasked. It takes a tap once it has been in
/// sight for a while; half a second where the player has just tapped something else, and up to a second longer from
/// whoever taps on faster than that. One that is still held then counts.
///
/// A window that comes unasked is not answered by a thumb that still looks around: it takes none that came down half a
/// second too early, and for a second none that slips.
class TapOnPurpose final : public Component
{
public:
    float seconds = 0.3f;      // in sight
    bool comesUnasked = false; // a window: a second in sight, whatever stands above
    bool isRepeated = false;   // one after another is meant: selling, though the next thing comes under the same finger

    /// When the control has been in sight long enough, and what it lies on; none where every tap counts.
    static std::optional<double> readyAt(const Object* control);
    /// When the window that came unasked with it takes taps; none if it is in no such one.
    static std::optional<double> answeredFrom(const Object* control);
    /// Whether the control takes a tap now: from who has tapped on something else at `lastTap`, and has seen this one
    /// by `seenAt`.
    static bool isReady(const Object& control, double lastTap = -1, double seenAt = 0);
    void describe(Description& d);

protected:
    void onEnabled() override;

private:
    double takesFrom() const;
    double shownAt = 0;
};

/// What a pointer is on. A finger that lands a little beside a control means it: on a long phone everything is smaller.
Object* meantBy(const Pointer& pointer);
/// What a tap on it is for; a control that is only held hears of no click.
Object* tappedOn(Object* hit);

/// Judges whether a tap is meant for what lies under it, by those of the last few seconds.
class Taps
{
public:
    static constexpr float slipDistance = 18; // in units of the canvas: of a finger that means to tap
    /// What a finger may slip at most on this control; further, it did not mean to tap.
    static float slackOn(const Object* control);

    /// See Pointers::finishTap().
    void finish();
    void finish(const Object& gone);

    /// One that has ended on this control, or that came too early for it.
    void remember(const Pointer& pointer, Object* control, bool isEarly);
    /// Each frame: something else may come where he has tapped.
    void watch();

    /// Whether a tap that begins there now is the second half of one that is finished.
    bool isSecondHalf(const Pointer& pointer, const Object* hit);
    /// Whether one that began then is for the control. Who could not have seen yet what lies there doesn't mean it.
    bool isMeant(const Pointer& pointer, double downAt, Object& control);

private:
    /// One finger taps here, another there.
    struct Tap
    {
        Pointer pointer;
        double time = 0; // when it ended, or one that came too early
        bool isFinished = false;
        bool isRepeated = false;
        Ref<Object> tapped = {}, window = {};
        std::string path = {};  // of what was tapped
        Ref<Object> under = {}; // what can be tapped there now
        double since = -1;      // when that came there; long ago if it was there at the tap
    };
    Tap* at(Vec2 position);
    bool hasMovedUp(const Object* hit) const;
    /// Whether it is the tapped one again, or its like in the next window or row.
    static bool isSame(const Tap& tap, Object& control);

    std::vector<Tap> taps;
    Ref<const Object> lastGone; // from a list
    double goneAt = -1;
};

} // namespace engine
