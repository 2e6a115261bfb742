#include "engine/platform/WebClient.hpp"

#include "tests/support/TestLoop.hpp"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

using namespace Quillmere;
using namespace std::chrono_literals;

namespace {

/// Answers each request for a path with the bytes given for it; one without an answer stalls.
class SmallServer {
public:
    explicit SmallServer(std::map<std::string, std::string> answers) : _answers(std::move(answers))
    {
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof(address);
        if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 8) != 0 ||
            getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            throw std::runtime_error("no socket");
        _port = ntohs(address.sin_port);
        _thread = std::jthread([this] { Serve(); });
    }
    SmallServer(const SmallServer&) = delete;
    ~SmallServer()
    {
        shutdown(_socket, SHUT_RDWR);
        _thread.join();
        close(_socket);
    }

    std::string Address(std::string_view path) const { return fmt::format("http://127.0.0.1:{}{}", _port, path); }

private:
    void Serve()
    {
        std::vector<int> stalled;
        for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
            char request[2000];
            const ssize_t size = recv(client, request, sizeof(request), 0);
            const std::string_view line(request, static_cast<std::size_t>(std::max<ssize_t>(size, 0)));
            const std::string path(line.substr(4, line.find(' ', 4) - 4)); // "GET /path HTTP/1.1"
            const auto answer = _answers.find(path);
            if (answer == _answers.end()) {
                stalled.push_back(client);
                continue;
            }
            send(client, answer->second.data(), answer->second.size(), MSG_NOSIGNAL);
            close(client);
        }
        for (const int client : stalled)
            close(client);
    }

    std::map<std::string, std::string> _answers;
    int _socket = socket(AF_INET, SOCK_STREAM, 0);
    int _port = 0;
    std::jthread _thread;
};

std::string Answer(std::string_view status, std::string_view rest)
{
    return fmt::format("HTTP/1.0 {}\r\n{}", status, rest);
}

TEST(WebClient, GivesTheBodyOrFails)
{
    const SmallServer server({
        {"/latest.txt", Answer("200 OK", "\r\n1.2.3")},
        {"/moved", Answer("302 Found", "Location: /latest.txt\r\n\r\n")},
        {"/round", Answer("302 Found", "Location: /round\r\n\r\n")},
        {"/away", Answer("302 Found", "Location: file:///etc/passwd\r\n\r\n")},
        {"/gone", Answer("404 Not Found", "\r\nno")},
        {"/long", Answer("200 OK", "\r\n" + std::string(101, 'x'))},
    });
    TestLoop game;
    WebClient web;
    const auto polled = FrameLoop::Current().Each(FramePhase::Input, [&] { web.Poll(); });
    const auto resultOf = [&](const std::string& address) -> std::string {
        const std::chrono::milliseconds limit = address.ends_with("/stalls") ? 300ms : 60s;
        const auto answer = web.Get(address, limit, 100);
        while (!answer.IsDone()) {
            game.Frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        try {
            return answer.Result();
        } catch (const Errors::InputOutput& error) {
            return "failed";
        }
    };
    EXPECT_EQ(resultOf(server.Address("/latest.txt")), "1.2.3");
    EXPECT_EQ(resultOf(server.Address("/moved")), "1.2.3");
    for (const char* path : {"/round", "/away", "/gone", "/long", "/stalls"})
        EXPECT_EQ(resultOf(server.Address(path)), "failed") << path;
    EXPECT_EQ(resultOf("file:///etc/passwd"), "failed");
}

} // namespace
