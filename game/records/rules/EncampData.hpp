#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <string>
#include <vector>

namespace Quillmere {

struct EncampPoint {
    int X = 0;
    int Y = 0;

    bool operator==(const EncampPoint&) const = default;
};
BOOST_DESCRIBE_STRUCT(EncampPoint, (), (X, Y))

struct EncampArea {
    int X = 0;
    int Y = 0;
    int Width = 0;
    int Height = 0;

    bool operator==(const EncampArea&) const = default;
};

/// ENCAMP.DAT: the camp's sundial, on a screen of 1600 x 1200 pixels.
struct EncampData {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int NoEntry = -1;

    int IconAnchorX = 0;
    int IconAnchorY = 0;
    int IconWidth = 0;
    int IconHeight = 0;
    std::vector<EncampPoint> ClockEntries;  // a stone for each hour
    std::vector<EncampPoint> NeedleEntries; // the shadow's two fixed corners, an unused point, then the tip's places
    std::string Id;

    /// The stone whose icon holds the point, its edges included; NoEntry when there is none.
    int ClockEntryAt(int x, int y) const;
    /// The stone nearest to a touch; NoEntry when none is near.
    int ClockEntryNear(int x, int y) const;
    EncampArea ClockHitBounds() const;

    bool operator==(const EncampData&) const = default;
};
BOOST_DESCRIBE_STRUCT(EncampData, (),
                      (IconAnchorX, IconAnchorY, IconWidth, IconHeight, ClockEntries, NeedleEntries, Id))
extern template const TypeInfo& TypeOf<EncampData>();

} // namespace Quillmere
