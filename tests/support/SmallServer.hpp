#pragma once

#include "tests/support/Variable.hpp"

#include <map>
#include <thread>

namespace Quillmere {

/// A web server on this computer. Answers each path with the bytes given for it, and leaves other requests waiting.
class SmallServer {
public:
    explicit SmallServer(std::map<std::string, std::string> answers);
    SmallServer(const SmallServer&) = delete;
    ~SmallServer();

    std::string Address(std::string_view path) const;
    int Requests() const { return _requests; }

    /// Makes an answer of a status such as "200 OK" and the rest: headers and body with an empty line between them.
    static std::string Answer(std::string_view status, std::string_view rest);

private:
    void Serve();

    const Variable _noProxy{"no_proxy", "127.0.0.1"}; // http_proxy may be set
    std::map<std::string, std::string> _answers;
    int _socket = -1, _port = 0;
    std::atomic<int> _requests = 0;
    std::jthread _thread;
};

} // namespace Quillmere
