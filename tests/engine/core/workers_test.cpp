/*
 * Checks work that runs on other threads: single jobs with onWorker, loops with parallel, and
 * class descriptions first read by two threads at once. A job's result does not reach its task
 * when the job ends, but when the main thread calls advance or finish. The tests therefore control
 * the moment of arrival and can end the owner or the whole Runtime before it.
 */
#include "engine/core/frame.h"
#include "engine/core/types.h"
#include "engine/core/workers.h"

#include <atomic>
#include <gmock/gmock.h>
#include <thread>

using namespace engine;

namespace {

struct Album : Owner
{
    Task<> load(int number)
    {
        // The lambda copies number, so the worker touches nothing of the Album. The right side is
        // evaluated first, so shown is read after the wait and several loads can add to it in
        // turn.
        shown += co_await onWorker(*this, [number] { return number * 2; });
        isOnMainThread = std::this_thread::get_id() == mainThread;
    }
    int shown = 0;
    bool isOnMainThread = false;
    std::thread::id mainThread = std::this_thread::get_id();
};

/// One of many kinds that only workers read.
template <int>
struct Song
{
    float seconds = 1;
    void describe(Description& d) { d.authored(NAMED(seconds)); }
};

} // namespace

TEST(Workers, GiveResultsAndExceptionsBackInTheFrameLoop)
{
    Runtime runtime;
    Album album;
    const Task<> good = album.load(21);
    const Task<int> bad = onWorker(album, []() -> int { throw std::runtime_error("torn"); });
    while (!good.isDone() || !bad.isDone()) {
        EXPECT_EQ(album.shown, 0);
        // Gives the workers time to finish. Their results still wait for the advance below.
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        the<Frame>().advance(0.02f);
    }
    EXPECT_EQ(album.shown, 42);
    EXPECT_TRUE(album.isOnMainThread);
    EXPECT_THROW(bad.get(), std::runtime_error);
}

TEST(Workers, GiveSettledResultsInTheOrderOfTheirWork)
{
    Runtime runtime;
    struct Reader : Owner
    {
        std::string arrived;
        Task<> read(char name, int milliseconds)
        {
            const auto wait = [milliseconds] { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); };
            const Task<> work = onWorker(*this, wait);
            co_await work;
            arrived += name;
        }
    } reader;
    // The first job takes 30 ms and the second none, so 'b' may well be ready first. It must still
    // arrive after 'a'.
    reader.read('a', 30).detach();
    reader.read('b', 0).detach();
    the<Workers>().settle();
    reader.read('c', 0).detach();
    // Long enough for 'c' to be ready as well, but it was started after settle and so waits for
    // the next settled frame.
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    the<Frame>().advance(0.02f);
    EXPECT_EQ(reader.arrived, "ab") << "what begins after that comes later";
    the<Workers>().settle();
    the<Frame>().advance(0.02f);
    EXPECT_EQ(reader.arrived, "abc");
}

TEST(Workers, DropTheResultsOfEndedOwners)
{
    Runtime runtime;
    auto album = std::make_unique<Album>();
    std::atomic<bool> isWorkDone = false;
    const Task<> load = album->load(1);
    const Task<> work = onWorker(*album, [&] { isWorkDone = true; });
    album.reset();
    // Waits for the job although its owner is gone. That also keeps isWorkDone alive for as long
    // as the worker may write to it. The work is done, but both tasks end as Cancelled.
    the<Workers>().finish();
    EXPECT_TRUE(isWorkDone);
    EXPECT_THROW(load.get(), Cancelled);
    EXPECT_THROW(work.get(), Cancelled);
}

TEST(Workers, MayEndWithTheProgramAtAnyTime)
{
    for (int i = 0; i < 20; ++i) {
        auto runtime = std::make_unique<Runtime>();
        Album album;
        for (int k = 0; k < 50; ++k)
            album.load(k).detach();
        // In odd rounds one frame may deliver some results before the end; in even rounds all 50
        // loads are still open.
        if (i % 2)
            the<Frame>().advance(0.02f);
        // Ends the Runtime while album still exists, so jobs in progress cannot count on their
        // owner having ended first.
        runtime.reset();
    }
}

TEST(Workers, ShareALoop)
{
    Runtime runtime;
    for (const std::size_t count : {0, 1, 7, 1000}) {
        std::vector<int> calls(count);
        // Each index has its own element, so the threads need no lock. A count of 0 must make no
        // call at all.
        parallel(count, [&](std::size_t i) { ++calls[i]; });
        EXPECT_THAT(calls, testing::Each(1));
    }
    EXPECT_THROW(parallel(100,
                          [](std::size_t i) {
                              if (i == 50)
                                  throw std::runtime_error("ray");
                          }),
                 std::runtime_error);
}

TEST(Workers, MayBeTheFirstToReadAClassAtTheSameTime)
{
    std::atomic<int> ready = 0;
    const auto read = [&]<int... kind>(std::integer_sequence<int, kind...>)
    {
        // Holds each thread until both have arrived, so that they meet the 50 classes at nearly
        // the same moment and any clash in building a description can show.
        for (++ready; ready < 2;)
            ;
        for (const std::size_t fields : {classOf<Song<kind>>().fields.size()...})
            EXPECT_EQ(fields, 1u);
    };
    std::thread other(read, std::make_integer_sequence<int, 50>());
    read(std::make_integer_sequence<int, 50>());
    other.join();
}
