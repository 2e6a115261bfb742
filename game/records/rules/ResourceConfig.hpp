#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace Quillmere {

/// Hidden options of the old game, from RESOURCE.CFG.
struct ResourceConfig {
    static constexpr int KnockKnockValueLength = 29;

    bool KnockKnock = false; // needed for the cheat menu
    bool BookmarkVerify = true;
    std::optional<bool> NonRotatingMap;

    /// Reads words such as "nonrotatingmap = 1" and skips all others.
    static ResourceConfig Parse(std::string_view text);

    bool operator==(const ResourceConfig&) const = default;
};
BOOST_DESCRIBE_STRUCT(ResourceConfig, (), (KnockKnock, BookmarkVerify, NonRotatingMap))

} // namespace Quillmere
