#pragma once

#include "engine/base/Records.hpp"
#include "game/records/Color.hpp"
#include "game/records/IResource.hpp"

#include <array>

namespace Quillmere {

/// The colour of each pen, a number from 0 to 255. A new palette holds greys, and its last pen is transparent.
struct PaletteResource {
    static constexpr ResourceType Type = ResourceType::PAL;

    std::array<Color, 256> Colors = GreyRamp();
    std::string Id;

    static constexpr std::array<Color, 256> GreyRamp()
    {
        std::array<Color, 256> colors = {};
        for (std::uint8_t pen = 0; pen < 255; pen++)
            colors[pen] = Color::FromRgb(pen, pen, pen);
        return colors;
    }

    bool operator==(const PaletteResource&) const = default;
};
BOOST_DESCRIBE_STRUCT(PaletteResource, (), (Colors, Id))
extern template const TypeInfo& TypeOf<PaletteResource>();

} // namespace Quillmere
