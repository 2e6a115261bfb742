/*
 * Serves prepared answers on a loopback socket from a thread of its own. The socket listens before
 * the thread starts, so a test can connect as soon as the object exists. Serve takes one
 * connection after another until the destructor shuts the socket down.
 */
#include "tests/support/SmallServer.hpp"

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Quillmere {

SmallServer::SmallServer(std::map<std::string, std::string> answers)
    : _answers(std::move(answers)), _socket(socket(AF_INET, SOCK_STREAM, 0))
{
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof(address);
    // The port in the address is still 0, so the system picks a free one, and getsockname reads
    // back which.
    if (bind(_socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(_socket, 8) != 0 ||
        getsockname(_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
        throw std::runtime_error("no socket");
    _port = ntohs(address.sin_port);
    _thread = std::jthread([this] { Serve(); });
}

SmallServer::~SmallServer()
{
    // This wakes accept, which then fails and ends the loop. The socket is closed only after the
    // join, so that its number can't go to another file while the thread still uses it.
    shutdown(_socket, SHUT_RDWR);
    _thread.join();
    close(_socket);
}

std::string SmallServer::Address(std::string_view path) const
{
    return fmt::format("http://127.0.0.1:{}{}", _port, path);
}

std::string SmallServer::Answer(std::string_view status, std::string_view rest)
{
    return fmt::format("HTTP/1.0 {}\r\n{}", status, rest);
}

void SmallServer::Serve()
{
    std::vector<int> stalled;
    for (int client; (client = accept(_socket, nullptr, nullptr)) >= 0;) {
        ++_requests;
        char request[2000];
        const ssize_t size = recv(client, request, sizeof(request), 0);
        const std::string_view line(request, static_cast<std::size_t>(std::max<ssize_t>(size, 0)));
        // In "GET /a HTTP/1.1" the blank after the path is at 6, so 6 - 4 = 2 characters are
        // taken: "/a".
        const std::string path(line.substr(4, line.find(' ', 4) - 4)); // "GET /path HTTP/1.1"
        const auto answer = _answers.find(path);
        if (answer == _answers.end()) {
            // Closing it now would end the client's wait, so it stays open until the server stops.
            stalled.push_back(client);
            continue;
        }
        // Without the flag, a client that has already gone could end the whole process with
        // SIGPIPE.
        send(client, answer->second.data(), answer->second.size(), MSG_NOSIGNAL);
        close(client);
    }
    for (const int client : stalled)
        close(client);
}

} // namespace Quillmere
