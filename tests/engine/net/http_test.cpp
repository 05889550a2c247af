/*
 * Checks what an HTTP download gives back, against a server run by the test itself and a few
 * addresses that must fail. A helper turns the asynchronous task into a plain call by advancing
 * frames until it is done. The second test drops unanswered requests together with the program's
 * runtime.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/net/http.h"
#include "tests/engine/net/http_server.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace engine;
using Outcome = HttpResult::Outcome;

namespace {

HttpResult get(const std::string& address, HttpLimits limits = {})
{
    // Stays alive until the result has been taken, as the download runs on its behalf.
    const Owner owner;
    const Task<HttpResult> task = httpGet(owner, address, limits);
    while (!task.isDone()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        the<Frame>().advance(0.001f);
    }
    return task.get();
}

} // namespace

TEST(Http, GivesBytesOrTheReason)
{
    Runtime runtime;
    HttpServer server;
    server.put("/big", std::string(100000, 'x'));
    server.put("/empty", std::string());
    const std::string file = testing::TempDir() + "http_test." + std::to_string(getpid());
    std::ofstream(file) << "local";

    const HttpResult big = get(server.address + "/big");
    EXPECT_TRUE(big) << big.error;
    EXPECT_EQ(big.bytes.size(), 100000u);
    EXPECT_TRUE(get(server.address + "/empty"));
    EXPECT_EQ(get("file://" + file).bytes.size(), 5u);
    unlink(file.c_str());

    // The local file was deleted just above, so the same address that gave 5 bytes must now be
    // refused.
    const std::pair<std::string, Outcome> failures[] = {
        {server.address + "/none", Outcome::Refused},
        {"file://" + file, Outcome::Refused},
        {"http://127.0.0.1:1/", Outcome::NoConnection},
        {"ftp://127.0.0.1/", Outcome::BadAddress},
        {"", Outcome::BadAddress},
    };
    for (const auto& [address, outcome] : failures) {
        const HttpResult result = get(address);
        EXPECT_EQ(result.outcome, outcome) << address << ": " << result.error;
        EXPECT_NE(result.error, "");
        EXPECT_TRUE(result.bytes.empty());
    }
    // The limit is one byte less than the 100000 that the server sends.
    EXPECT_EQ(get(server.address + "/big", {10, 99999}).outcome, Outcome::TooLarge);
    server.isSilent = true;
    EXPECT_EQ(get(server.address + "/big", {0.05f}).outcome, Outcome::TimedOut);
}

TEST(Http, MayEndWithTheProgramAtAnyTime)
{
    HttpServer server;
    server.isSilent = true;
    // Made after the server and so destroyed before it: the requests are still unanswered when the
    // runtime ends.
    Runtime runtime;
    const Owner owner;
    for (int i = 0; i < 5; ++i)
        httpGet(owner, server.address + "/silent").detach();
    // Makes sure that at least one request is really under way at the end.
    while (server.requests == 0)
        usleep(1000);
}
