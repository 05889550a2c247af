/*
 * Answers HTTP requests on the loopback address from files kept in memory. One thread accepts
 * connections and serves them one after another, while put may add files from another thread; a
 * mutex guards the map they share.
 */
#pragma once

#include <arpa/inet.h>
#include <atomic>
#include <map>
#include <mutex>
#include <poll.h>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

/// A small file host on this machine, for as long as it exists: server.put("/bundle.zip", bytes), then download
/// server.address + "/bundle.zip".
class HttpServer
{
public:
    HttpServer()
    {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        const auto at = reinterpret_cast<sockaddr*>(&place);
        // The port was left at 0, so the system picks a free one, and getsockname reads it back
        // for the address.
        if (bind(listener, at, size) || listen(listener, 16) || getsockname(listener, at, &size))
            throw std::runtime_error("no port for the server");
        address = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port));
        thread = std::thread([this] { run(); });
    }
    ~HttpServer()
    {
        // The thread still uses the listener until it has seen isEnding, so it is joined before
        // the listener is closed.
        isEnding = true;
        thread.join();
        close(listener);
    }

    template <class Bytes>
    void put(const std::string& path, const Bytes& content)
    {
        const std::lock_guard lock(mutex);
        files[path].assign(content.begin(), content.end());
    }

    std::string address;
    std::atomic<int> requests = 0;
    std::atomic<bool> isSilent = false; // takes requests and does not answer

private:
    void run()
    {
        while (!isEnding) {
            pollfd ready{listener, POLLIN, 0};
            // Waits 5 milliseconds at most, so that isEnding is looked at regularly even when
            // nobody connects.
            if (poll(&ready, 1, 5) <= 0)
                continue;
            const int connection = accept(listener, nullptr, nullptr);
            answer(connection);
            close(connection);
        }
    }

    void answer(int connection)
    {
        std::string request;
        for (char letter; request.find("\r\n\r\n") == request.npos && recv(connection, &letter, 1, 0) == 1;)
            request += letter;
        // Counted before the silence, so a test can see that a request has come in while it is
        // still unanswered.
        ++requests;
        while (isSilent && !isEnding)
            usleep(1000);
        // The path stands between the first two spaces: in "GET /bundle.zip HTTP/1.1" it starts at
        // 4 and is 11 letters long.
        const std::size_t start = request.find(' ') + 1;
        const std::string path = request.substr(start, request.find(' ', start) - start);
        const std::lock_guard lock(mutex);
        const auto file = files.find(path);
        const std::string body = file == files.end() ? "none" : file->second;
        const std::string answer = std::string("HTTP/1.1 ") + (file == files.end() ? "404 Not Found" : "200 OK") +
                                   "\r\nContent-Length: " + std::to_string(body.size()) +
                                   "\r\nConnection: close\r\n\r\n" + body;
        // Without MSG_NOSIGNAL, a client that has already hung up could end the whole process with
        // SIGPIPE.
        send(connection, answer.data(), answer.size(), MSG_NOSIGNAL);
    }

    int listener = socket(AF_INET, SOCK_STREAM, 0);
    std::atomic<bool> isEnding = false;
    std::mutex mutex;
    std::map<std::string, std::string> files;
    std::thread thread;
};
