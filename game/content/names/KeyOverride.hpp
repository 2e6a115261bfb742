#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace Quillmere {

/// An item or other content that a later source, such as a mod, has replaced. See MergedCatalog.
struct KeyOverride {
    std::string Key;
    std::string FromSource;
    std::string ToSource;

    bool operator==(const KeyOverride&) const = default;
};
BOOST_DESCRIBE_STRUCT(KeyOverride, (), (Key, FromSource, ToSource))

} // namespace Quillmere
