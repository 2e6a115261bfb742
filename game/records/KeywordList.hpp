#pragma once

#include "game/records/IResource.hpp"

#include <boost/describe/class.hpp>
#include <map>
#include <string>

namespace Quillmere {

/// KEYWORD.DAT: what people can be asked about, by number.
struct KeywordList {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::map<int, std::string> Keywords;

    bool operator==(const KeywordList&) const = default;
};
BOOST_DESCRIBE_STRUCT(KeywordList, (), (Id, Keywords))

} // namespace Quillmere
