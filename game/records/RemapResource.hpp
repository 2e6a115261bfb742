#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <cstdint>
#include <map>

namespace Quillmere {

/// Numbered tables that replace pens by others. Pens that stay the same have no entry.
struct RemapResource {
    static constexpr ResourceType Type = ResourceType::RMP;

    std::map<int, std::map<std::uint8_t, std::uint8_t>> Mappings;
    std::string Id;

    bool operator==(const RemapResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(RemapResource, (), (Mappings, Id))
extern template const TypeInfo& TypeOf<RemapResource>();

} // namespace Quillmere
