#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <array>
#include <cstdint>

namespace Quillmere {

/// Other colours for a creature: for each palette index, the index that replaces it.
struct ColorRemapTable {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int Entries = 256;

    std::string Id;
    std::array<std::uint8_t, Entries> Lut = {};

    bool operator==(const ColorRemapTable&) const = default;
};
BOOST_DESCRIBE_STRUCT(ColorRemapTable, (), (Id, Lut))
extern template const TypeInfo& TypeOf<ColorRemapTable>();

} // namespace Quillmere
