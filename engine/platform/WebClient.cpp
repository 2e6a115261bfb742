/*
 * Runs web requests through curl's multi interface, driven by whoever calls Poll. Get makes the
 * shared Transfers on first use, adds a Request and hands out its task. Poll lets curl move data,
 * which arrives in Request::Take, and gives finished requests to Finish, which settles the task
 * and drops the request. Curl keeps plain pointers to a Request, so each has its own allocation
 * and stays in place when the vector grows.
 */
#include "engine/platform/WebClient.hpp"

#include <curl/curl.h>

namespace Quillmere {

struct WebClient::Transfers {
    Transfers()
    {
        // Static, so curl is set up once for the process, and every later client sees the same
        // result.
        static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
        all = ready == CURLE_OK ? curl_multi_init() : nullptr;
        if (!all)
            throw Errors::NotSupported("The web can't be reached from here.");
    }
    Transfers(const Transfers&) = delete;
    ~Transfers() { curl_multi_cleanup(all); }

    CURLM* all;
};

struct WebClient::Request {
    Request(CURLM* all, std::string_view address, std::size_t mostBytes)
        : all(all), one(curl_easy_init()), address(address), mostBytes(mostBytes)
    {
        if (!one)
            throw Errors::NotSupported("The web can't be reached from here.");
    }
    Request(const Request&) = delete;
    ~Request()
    {
        // The handle must leave the multi handle before it is cleaned up.
        curl_multi_remove_handle(all, one);
        curl_easy_cleanup(one);
    }

    // Called by curl for each piece of the body. The unnamed parameter is the size of an element,
    // which curl always gives as 1, so `size` counts bytes.
    static std::size_t Take(char* data, std::size_t, std::size_t size, void* user)
    {
        auto& request = *static_cast<Request*>(user);
        // The body never exceeds the limit, so the subtraction can't wrap. With a limit of 10 and
        // 8 bytes held, a piece of 2 still fits and one of 3 ends the transfer.
        if (size > request.mostBytes - request.body.size()) {
            request.isTooLong = true;
            return 0; // ends the transfer
        }
        request.body.append(data, size);
        return size;
    }

    CURLM* all;
    CURL* one;
    std::string address;
    std::size_t mostBytes;
    std::string body;
    bool isTooLong = false;
    Completion<std::string> answer;
};

WebClient::WebClient() = default;
WebClient::~WebClient()
{
    // Each request takes itself out of the multi handle, so all must go while `_transfers` still
    // exists.
    _requests.clear();
}

Task<std::string> WebClient::Get(std::string address, std::chrono::milliseconds limit, std::size_t mostBytes)
{
    if (!_transfers)
        _transfers = std::make_unique<Transfers>();
    Request& request = *_requests.emplace_back(std::make_unique<Request>(_transfers->all, address, mostBytes));
    // Curl copies the string, so it needn't outlive this call.
    curl_easy_setopt(request.one, CURLOPT_URL, address.c_str());
    curl_easy_setopt(request.one, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request.one, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(request.one, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(request.one, CURLOPT_MAXREDIRS, 3L);
    curl_easy_setopt(request.one, CURLOPT_FAILONERROR, 1L);
    // At least 1, because curl takes 0 as no limit at all.
    curl_easy_setopt(request.one, CURLOPT_TIMEOUT_MS, std::max<long>(1, limit.count()));
    curl_easy_setopt(request.one, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(request.one, CURLOPT_QUICK_EXIT, 1L); // doesn't wait for a name server that never answers
    curl_easy_setopt(request.one, CURLOPT_WRITEFUNCTION, &Request::Take);
    curl_easy_setopt(request.one, CURLOPT_WRITEDATA, &request);
    // Lets Poll find the request again from curl's handle.
    curl_easy_setopt(request.one, CURLOPT_PRIVATE, &request);
    curl_multi_add_handle(_transfers->all, request.one);
    return request.answer.AsTask();
}

void WebClient::Poll()
{
    // Past this test `_transfers` can't be null, as Get makes it before it adds a request.
    if (_requests.empty())
        return;
    int running = 0;
    curl_multi_perform(_transfers->all, &running);
    int left = 0;
    while (const CURLMsg* const message = curl_multi_info_read(_transfers->all, &left)) {
        if (message->msg != CURLMSG_DONE)
            continue;
        Request* request = nullptr;
        // Copied before Finish, which removes the handle and thereby makes the message invalid.
        const CURLcode result = message->data.result;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        Finish(*request, result);
    }
}

void WebClient::Finish(Request& request, int result)
{
    if (result == CURLE_OK) {
        request.answer.Set(std::move(request.body));
    } else {
        // When Take stops a transfer, curl only knows of a write error; the flag gives the real
        // reason.
        const char* const reason =
            request.isTooLong ? "the answer is too long" : curl_easy_strerror(static_cast<CURLcode>(result));
        request.answer.Fail(
            std::make_exception_ptr(Errors::InputOutput(fmt::format("{}: {}", request.address, reason))));
    }
    // Destroys the request, so it must come last: the reference is dead afterwards.
    std::erase_if(_requests, [&](const auto& other) { return other.get() == &request; });
}

} // namespace Quillmere
