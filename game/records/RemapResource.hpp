#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <cstdint>
#include <map>

namespace Quillmere {

/// Numbered mappings from pen to pen. Pens that stay as they are have no entry.
struct RemapResource {
    static constexpr ResourceType Type = ResourceType::RMP;

    std::map<int, std::map<std::uint8_t, std::uint8_t>> Mappings;
    std::string Id;

    bool operator==(const RemapResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(RemapResource, (), (Mappings, Id))
extern template const TypeInfo& TypeOf<RemapResource>();

} // namespace Quillmere
