/*
 * Runs downloads on one curl thread and hands the results back on the main thread. A request sets
 * up a Download and puts it into begun; the thread takes it into carried, lets curl work on it and
 * moves it into done; in Phase::Routines its task is completed, if the owner still lives. The
 * Download has one holder at a time, so its fields need no lock of their own. Ending wakes the
 * thread, which lets go of whatever is unfinished.
 */
#include "engine/net/http.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <curl/curl.h>
#include <mutex>
#include <thread>

namespace engine {

namespace {

using Outcome = HttpResult::Outcome;

/// Made and ended on the main thread; between the two, only the thread of downloads touches it.
struct Download
{
    Life owner;
    Completion<HttpResult> completion;
    std::size_t limit;
    HttpResult result;
    std::unique_ptr<CURL, void (*)(CURL*)> handle{curl_easy_init(), curl_easy_cleanup};
    // Curl keeps the address of this and of the Download itself, so a Download must stay where it
    // was made. Only the pointer to it is passed around.
    char error[CURL_ERROR_SIZE] = "";

    static std::size_t receive(char* bytes, std::size_t, std::size_t count, void* download)
    {
        HttpResult& result = static_cast<Download*>(download)->result;
        // The bytes held never exceed the limit, so the subtraction cannot wrap. With a limit of
        // 100 and 90 held, a piece of 20 is over the 10 left: none of it is kept, and returning 0
        // makes curl give up. Curl unpacks before it calls this, so the limit is for unpacked
        // bytes.
        if (count > static_cast<Download*>(download)->limit - result.bytes.size()) {
            result.outcome = Outcome::TooLarge;
            return 0;
        }
        result.bytes.insert(result.bytes.end(), bytes, bytes + count);
        return count;
    }

    void finish(CURLcode code)
    {
        if (code == CURLE_OK)
            return;
        // Curl reports the stop by receive as a write error, which outcomeOf would turn into
        // NoConnection.
        if (result.outcome != Outcome::TooLarge)
            result.outcome = outcomeOf(code);
        result.error = result.outcome == Outcome::TooLarge ? "larger than allowed"
                       : *error                            ? error
                                                           : curl_easy_strerror(code);
        // A download that broke off may have left part of its bytes.
        result.bytes = {};
    }

    // FAILONERROR turns answers of 400 and above into CURLE_HTTP_RETURNED_ERROR, so a missing page
    // and a missing file are both Refused.
    static Outcome outcomeOf(CURLcode code)
    {
        switch (code) {
        case CURLE_OPERATION_TIMEDOUT:
            return Outcome::TimedOut;
        case CURLE_HTTP_RETURNED_ERROR:
        case CURLE_FILE_COULDNT_READ_FILE:
        case CURLE_TOO_MANY_REDIRECTS:
            return Outcome::Refused;
        case CURLE_URL_MALFORMAT:
        case CURLE_UNSUPPORTED_PROTOCOL:
            return Outcome::BadAddress;
        default:
            return Outcome::NoConnection;
        }
    }
};

/// One thread carries all downloads.
class Http : public Owner
{
public:
    Http()
    {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        // Must exist before the thread begins, which uses it at once.
        downloads.reset(curl_multi_init());
        the<Frame>().on(Phase::Routines, *this, [this] { deliver(); });
        thread = std::thread([this] { run(); });
    }

    ~Http() override
    {
        {
            const std::lock_guard lock(mutex);
            isEnding = true;
        }
        curl_multi_wakeup(downloads.get());
        thread.join();
    }

    void begin(std::unique_ptr<Download> download)
    {
        {
            const std::lock_guard lock(mutex);
            begun.push_back(std::move(download));
        }
        curl_multi_wakeup(downloads.get());
    }

private:
    void run()
    {
        while (takeBegun()) {
            int running;
            curl_multi_perform(downloads.get(), &running);
            int left;
            // Both values are read out before finish removes the handle, since that makes the
            // message invalid.
            while (const CURLMsg* message = curl_multi_info_read(downloads.get(), &left))
                finish(message->easy_handle, message->data.result);
            // Sleeps until there is traffic, a wakeup or a second has passed. A wakeup that comes
            // before the poll is remembered, so a download begun meanwhile does not wait.
            curl_multi_poll(downloads.get(), nullptr, 0, 1000, nullptr);
        }
        for (const auto& download : carried) {
            curl_easy_setopt(download->handle.get(), CURLOPT_QUICK_EXIT, 1L); // not even for a name server
            curl_multi_remove_handle(downloads.get(), download->handle.get());
        }
    }

    // Takes over what has begun even when ending, so that the cleanup in run finds every handle
    // that was added.
    bool takeBegun()
    {
        const std::lock_guard lock(mutex);
        for (auto& download : begun) {
            curl_multi_add_handle(downloads.get(), download->handle.get());
            carried.push_back(std::move(download));
        }
        begun.clear();
        return !isEnding;
    }

    void finish(CURL* handle, CURLcode code)
    {
        const auto at = std::find_if(carried.begin(), carried.end(),
                                     [&](const auto& each) { return each->handle.get() == handle; });
        (*at)->finish(code);
        // Before the move into done: from then on the main thread may destroy the Download and its
        // handle.
        curl_multi_remove_handle(downloads.get(), handle);
        const std::lock_guard lock(mutex);
        done.push_back(std::move(*at));
        carried.erase(at);
    }

    void deliver()
    {
        // Completed outside the lock, so that code set off by a completion may begin another
        // download.
        std::vector<std::unique_ptr<Download>> arrived;
        {
            const std::lock_guard lock(mutex);
            arrived.swap(done);
        }
        for (const auto& download : arrived)
            if (download->owner)
                download->completion.set(std::move(download->result));
    }

    // Declared first and so destroyed last, after the easy handles in the lists below.
    std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> downloads{nullptr, curl_multi_cleanup};
    std::vector<std::unique_ptr<Download>> carried; // by the thread alone, until it ends
    std::mutex mutex;                               // guards the rest
    std::vector<std::unique_ptr<Download>> begun, done;
    bool isEnding = false;
    std::thread thread;
};

Task<HttpResult> request(const Owner& owner, const std::string& address, HttpLimits limits, bool wantsBody)
{
    auto download = std::make_unique<Download>();
    download->owner = owner.life();
    download->limit = limits.bytes;

    CURL* const handle = download->handle.get();
    // Curl reads the value as a variadic argument, so its type must be exactly right: a long, not
    // an int. A time that comes to 0 ms means no time limit to curl.
    const auto set = [handle](CURLoption option, auto value) { curl_easy_setopt(handle, option, value); };
    set(CURLOPT_URL, address.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https,file");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_FOLLOWLOCATION, 1L);
    set(CURLOPT_MAXREDIRS, 5L);
    set(CURLOPT_FAILONERROR, 1L);
    set(CURLOPT_ACCEPT_ENCODING, "");
    set(CURLOPT_TIMEOUT_MS, long(limits.seconds * 1000));
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_NOBODY, wantsBody ? 0L : 1L);
    set(CURLOPT_ERRORBUFFER, download->error);
    set(CURLOPT_WRITEFUNCTION, &Download::receive);
    set(CURLOPT_WRITEDATA, download.get());

    // Taken first, because begin gives the download away.
    const Task<HttpResult> task = download->completion.task();
    the<Http>().begin(std::move(download));
    return task;
}

} // namespace

Task<HttpResult> httpGet(const Owner& owner, const std::string& address, HttpLimits limits)
{
    return request(owner, address, limits, true);
}

Task<HttpResult> httpHead(const Owner& owner, const std::string& address, float seconds)
{
    return request(owner, address, {seconds}, false);
}

} // namespace engine
