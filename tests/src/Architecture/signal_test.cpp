/*
 * Checks who hears a signal fired on a SignalBus, in which order, and when a receiver stops
 * hearing. Test receivers append their names to one list, and HeardAfter empties that list, fires
 * and returns it, so each expectation covers one delivery together with the deliveries nested in
 * it. Receivers are added either as functions with an owner or as methods that a class names in
 * its description.
 */
#include "Architecture/Signal/SignalBus.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;

namespace {

struct KnockSignal : ISignal
{
    explicit KnockSignal(int strength = 1) : strength(strength) {}
    int strength;
    void describe(Description&) {}
};
struct LoudKnockSignal : KnockSignal
{
};

struct SignalBusTest : testing::Test
{
    SignalBus bus;
    std::vector<std::string> heard;

    auto Hear(std::string name)
    {
        return [this, name](const KnockSignal&) { heard.push_back(name); };
    }
    std::vector<std::string> HeardAfter(const KnockSignal& signal)
    {
        heard.clear();
        bus.Fire(signal);
        return heard;
    }
};

struct Resident : Owner
{
    int heard = 0, waken = 0;
    void Hear(const KnockSignal& signal) { heard += signal.strength; }
    void WakeUp() { ++waken; }
    void describe(Description& d)
    {
        // Hear tells its signal by its parameter; WakeUp takes none, so the signal has to be named
        // for it, here together with the order 5.
        d.on<&Resident::Hear>();
        d.on<KnockSignal, &Resident::WakeUp>(5);
    }
};

} // namespace

TEST_F(SignalBusTest, DeliversByOrderAndToTheExactClass)
{
    // The handles that Subscribe returns are dropped and the receivers still hear, so a
    // subscription does not end with its handle.
    Owner owner;
    for (const char* name : {"A", "B", "C", "D", "E"})
        bus.Subscribe<KnockSignal>(owner, Hear(name));
    bus.Subscribe<KnockSignal>(owner, Hear("last"), std::numeric_limits<int>::max());
    bus.Subscribe<KnockSignal>(owner, Hear("first"), -1);
    bus.Subscribe<LoudKnockSignal>(owner, [this](const LoudKnockSignal&) { heard.push_back("loud"); });
    // Lower orders come first, from -1 up to the greatest int. A to E share one order and are not
    // called in the order they were added; this list pins the sequence they do get. "loud" is
    // missing because the signal is a plain KnockSignal.
    EXPECT_THAT(HeardAfter(KnockSignal()), ElementsAre("first", "C", "E", "D", "B", "A", "last"));

    heard.clear();
    // Fired as an ISignal, a signal is found by its described class. KnockSignal is described
    // here; LoudKnockSignal never is, so firing it this way throws.
    classOf<KnockSignal>();
    const KnockSignal signal;
    bus.Fire(static_cast<const ISignal&>(signal));
    EXPECT_EQ(heard.size(), 7u) << "by its own class, whatever it is seen as";
    EXPECT_THROW(bus.Fire(static_cast<const ISignal&>(LoudKnockSignal())), std::logic_error) << "was never described";
}

TEST_F(SignalBusTest, ReceiversComeAndGoDuringTheDelivery)
{
    Owner owner;
    auto shortLived = std::make_unique<Owner>();
    SignalBus::Subscription unsubscribed;
    bus.Subscribe<KnockSignal>(
        owner,
        [&](const KnockSignal& signal) {
            if (signal.strength == 1)
                return;
            // These changes happen in the middle of the outer delivery. That one still calls
            // "unsubscribed" but neither the receiver of the destroyed owner nor "new"; the nested
            // delivery, begun after the changes, already hears "stays" and "new".
            unsubscribed.Dispose();
            shortLived.reset();
            bus.Subscribe<KnockSignal>(owner, Hear("new"), 4);
            bus.Fire(KnockSignal(1));
            heard.push_back("|");
        },
        -1);
    unsubscribed = bus.Subscribe<KnockSignal>(owner, Hear("unsubscribed"), 1);
    bus.Subscribe<KnockSignal>(*shortLived, Hear("destroyed"), 2);
    bus.Subscribe<KnockSignal>(owner, Hear("stays"), 3);

    EXPECT_THAT(HeardAfter(KnockSignal(2)), ElementsAre("stays", "new", "|", "unsubscribed", "stays"));
    EXPECT_THAT(HeardAfter(KnockSignal(1)), ElementsAre("stays", "new"));
}

TEST_F(SignalBusTest, AFailureReachesWhoeverFired)
{
    Owner owner;
    SignalBus::Subscription broken =
        bus.Subscribe<KnockSignal>(owner, [](const KnockSignal&) { throw std::runtime_error("broken"); });
    bus.Subscribe<KnockSignal>(owner, Hear("later"), 1);
    // The exception leaves Fire at once, so "later" with its higher order is not reached and the
    // list stays empty.
    EXPECT_THROW(HeardAfter(KnockSignal()), std::runtime_error);
    EXPECT_TRUE(heard.empty());
    broken.Dispose();
    EXPECT_THAT(HeardAfter(KnockSignal()), ElementsAre("later"));
}

TEST_F(SignalBusTest, DescribedMethodsReceiveUntilTheirScopeOrObjectEnds)
{
    classOf<Resident>();
    Resident resident;
    auto other = std::make_unique<Resident>();
    Subscriptions scope(bus);
    bus.SubscribeHandlers(resident, scope);
    bus.SubscribeHandlers(*other, scope);
    bus.Fire(KnockSignal(3));
    EXPECT_EQ(resident.heard, 3);
    EXPECT_EQ(resident.waken, 1);
    // The object goes before the scope that holds its subscriptions; the next Fire must not call
    // into it, while the resident still counts from 3 to 6.
    other.reset();
    bus.Fire(KnockSignal(3));
    EXPECT_EQ(resident.heard, 6);
    scope.clear();
    bus.Fire(KnockSignal(3));
    EXPECT_EQ(resident.heard, 6);
}
