#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <cstdint>
#include <map>

namespace Quillmere {

/// Numbered tables that replace palette indices by others. An index that stays the same has no entry.
struct RemapResource {
    static constexpr ResourceType Type = ResourceType::RMP;

    std::map<int, std::map<std::uint8_t, std::uint8_t>> Mappings;
    std::string Id;

    bool operator==(const RemapResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(RemapResource, (), (Mappings, Id))
extern template const TypeInfo& TypeOf<RemapResource>();

} // namespace Quillmere
