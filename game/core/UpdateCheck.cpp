/*
 * Fetches the number of the latest release from a web address and compares it with the running
 * version. The first request starts the fetch and later ones get the same task, while `Tick` polls
 * the web client to move it along.
 */
#include "game/core/UpdateCheck.hpp"

#include "engine/platform/System.hpp"
#include "engine/platform/WebClient.hpp"
#include "game/options/GameOptions.hpp"
#include "game/options/WebAddresses.hpp"

#include <boost/algorithm/string/trim.hpp>

namespace Quillmere {

UpdateCheck::UpdateCheck(std::string address, std::optional<SemVersion> running)
    : _address(std::move(address)), _running(std::move(running)), _web(std::make_unique<WebClient>())
{
}

UpdateCheck::~UpdateCheck() = default;

void UpdateCheck::Tick()
{
    _web->Poll();
}

Task<std::optional<std::string>> UpdateCheck::NewerReleaseAsync()
{
    // An empty answer is kept as well, so a failed check is not repeated.
    if (!_answer)
        _answer = FetchAsync();
    return *_answer;
}

void UpdateCheck::OpenDownload()
{
    OpenAddress(WebAddresses::Download());
}

Task<std::optional<std::string>> UpdateCheck::FetchAsync()
{
    constexpr std::size_t mostBytes = 1024;
    if (!_running || _address.empty() || !GameOptions::CheckForUpdates())
        co_return std::nullopt;
    try {
        std::string latest = co_await _web->Get(_address, std::chrono::seconds(5), mostBytes);
        boost::algorithm::trim(latest);
        // An answer of "v1.4.2" with a line break becomes "1.4.2". Text that is no version, such
        // as an error page, fails to parse and counts as no newer release, as does an equal
        // version.
        boost::algorithm::trim_left_if(latest, [](char letter) { return letter == 'v'; });
        const auto version = SemVersion::TryParse(latest);
        if (version && version->IsNewerThan(*_running))
            co_return latest;
    } catch (const std::exception&) { // the server didn't answer
    }
    co_return std::nullopt;
}

} // namespace Quillmere
