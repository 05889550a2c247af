/*
 * Compares what it costs to send a signal to ten receivers through SignalBus and through
 * Boost.Signals2. Both ways end in Resident::Hear(), so they differ in the delivery alone.
 * Subscribing is done before the loop and isn't timed.
 */
#include "Architecture/Signal/SignalBus.h"

#include <benchmark/benchmark.h>
#include <boost/signals2.hpp>

using namespace nightlatch;

namespace {

struct KnockSignal : ISignal
{
    int strength = 1;
};

struct Resident : Owner
{
    int heard = 0;
    void Hear(const KnockSignal& signal) { heard += signal.strength; }
    void describe(Description& d) { d.on<&Resident::Hear>(); }
};

void SignalBusToTenReceivers(benchmark::State& state)
{
    // Asks for the class before the bus needs its handlers, which describe() names.
    classOf<Resident>();
    SignalBus bus;
    Resident residents[10];
    for (Resident& resident : residents)
        bus.SubscribeHandlers(resident, bus);
    for (auto _ : state)
        bus.Fire(KnockSignal());
    benchmark::DoNotOptimize(residents);
}

void BoostSignals2ToTenReceivers(benchmark::State& state)
{
    boost::signals2::signal<void(const KnockSignal&)> signal;
    Resident residents[10];
    for (Resident& resident : residents)
        signal.connect([&resident](const KnockSignal& knock) { resident.Hear(knock); });
    for (auto _ : state)
        signal(KnockSignal());
    // Makes the sums count as used, so the compiler can't drop the calls.
    benchmark::DoNotOptimize(residents);
}

} // namespace

BENCHMARK(SignalBusToTenReceivers);
BENCHMARK(BoostSignals2ToTenReceivers);
