#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace Quillmere {

/// An entry of one source that a later source replaced.
struct KeyOverride {
    std::string Key;
    std::string FromSource;
    std::string ToSource;

    bool operator==(const KeyOverride&) const = default;
};
BOOST_DESCRIBE_STRUCT(KeyOverride, (), (Key, FromSource, ToSource))

} // namespace Quillmere
