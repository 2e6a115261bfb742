#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace Quillmere {

/// The old game's options for the curious, from RESOURCE.CFG.
struct ResourceConfig {
    static constexpr int KnockKnockValueLength = 29;

    bool KnockKnock = false; // one of the conditions for the cheat menu
    bool BookmarkVerify = true;
    std::optional<bool> NonRotatingMap;

    /// Reads words such as "nonrotatingmap = 1" and skips all others.
    static ResourceConfig Parse(std::string_view text);

    bool operator==(const ResourceConfig&) const = default;
};
BOOST_DESCRIBE_STRUCT(ResourceConfig, (), (KnockKnock, BookmarkVerify, NonRotatingMap))

} // namespace Quillmere
