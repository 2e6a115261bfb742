#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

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
extern template const TypeInfo& TypeOf<KeywordList>();

} // namespace Quillmere
