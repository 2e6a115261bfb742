#pragma once

#include "game/records/dialogue/Dialog.hpp"

#include <cstdlib>

namespace Quillmere {

/// Vines in two corners of a full-screen page of 1600 x 1200 pixels.
namespace DialogVineCorners {

inline constexpr std::string_view IconSet = "INVSHP2.BMX";
inline constexpr int ImageIndex = 9;

struct Placement {
    int X = 0;
    int Y = 0;
    bool Rotated = false;

    bool operator==(const Placement&) const = default;
};
inline constexpr Placement Placements[] = {{-20, 786, false}, {1170, 18, true}};

constexpr bool DecoratesStyle(int effectiveStyleId)
{
    return effectiveStyleId == static_cast<int>(DialogType::PlainFullScreen);
}

} // namespace DialogVineCorners

/// How far the stripes of a panel are shifted to the right, in pixels of 1600 x 1200. `roll` is a random number.
namespace DialogStripeFill {

inline int PhaseFor(DialogEntryFlags flags, int roll)
{
    constexpr int phaseWindow = 100;
    const bool isFixed = (flags & DialogEntryFlags::FixedStripePattern) != DialogEntryFlags::None;
    return isFixed ? 0 : std::abs(roll % phaseWindow);
}

} // namespace DialogStripeFill

} // namespace Quillmere
