#pragma once

#include "engine/tasks/Completion.hpp"

#include <chrono>

namespace Quillmere {

/// Fetches small texts from the web, without a thread of its own. HTTP and HTTPS only, three redirects at most.
class WebClient {
public:
    WebClient();
    WebClient(const WebClient&) = delete;
    /// Cancels all requests.
    ~WebClient();

    /// The body of the answer. A time-out, an error status or more bytes than allowed fail with InputOutput.
    Task<std::string> Get(std::string address, std::chrono::milliseconds limit, std::size_t mostBytes);
    /// To be called once a frame.
    void Poll();

private:
    struct Request;
    struct Transfers;

    void Finish(Request& request, int result);

    std::unique_ptr<Transfers> _transfers; // made with the first request
    std::vector<std::unique_ptr<Request>> _requests;
};

} // namespace Quillmere
