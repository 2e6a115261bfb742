/*
 * Joins a host name, looked up in the embedded addresses.json, to a fixed path. The JSON is parsed
 * anew on every call, so nothing is kept between calls.
 */
#include "game/options/WebAddresses.hpp"

#include "engine/base/Files.hpp"
#include "engine/base/Json.hpp"

namespace Quillmere {

static std::string Page(std::string_view host, std::string_view path)
{
    const Json hosts = Json::Parse(FindEmbedded("addresses.json").value());
    const std::string& address = hosts.Find(host)->AsString();
    // An empty host gives an empty address rather than a bare "/latest.txt".
    return address.empty() ? "" : address + std::string(path);
}

std::string WebAddresses::LatestVersion()
{
    return Page("site", "/latest.txt");
}

std::string WebAddresses::Download()
{
    return Page("site", "/#download");
}

std::string WebAddresses::Help()
{
    return Page("site", "/setup.html#");
}

std::string WebAddresses::Forum()
{
    return Page("forum", "/viewforum.php?f=4");
}

std::string WebAddresses::Store()
{
    return Page("store", "/game/thornwake");
}

} // namespace Quillmere
