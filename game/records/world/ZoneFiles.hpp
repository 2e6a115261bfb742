#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"
#include "game/records/world/Positions.hpp"

#include <array>
#include <string>
#include <vector>

namespace Quillmere {

enum class ZoneFlags : std::uint16_t {
    None = 0,
    NoHorizon = 1,
    FlatGround = 2,
    DrawEdgeObjects = 4,
    GroundFillToViewportBottom = 8,
};
BOOST_DESCRIBE_ENUM(ZoneFlags, None, NoHorizon, FlatGround, DrawEdgeObjects, GroundFillToViewportBottom)

constexpr bool Has(ZoneFlags flags, ZoneFlags flag)
{
    return (static_cast<int>(flags) & static_cast<int>(flag)) != 0;
}

/// Z05DEF.DAT: how a zone is seen. Distances are in world units.
struct ZoneDefinition {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int UndergroundZoneLocation = 2;

    std::int16_t ZoneLocation = 0;
    std::int16_t ZonePointer = 0; // the zoom of the view, as a power of two
    std::int32_t FocalLength = 0;
    std::uint32_t DefaultCameraZ = 0; // height of the party's eyes, stretched: see WorldUp.hpp
    std::uint16_t DefaultCameraPitch = 0;
    ZoneFlags Flags{};
    std::uint8_t SkyColor = 0;
    std::uint8_t GroundColor = 0;
    std::uint32_t MapMinZ = 0;
    std::uint32_t CameraZPosition = 0;
    std::uint32_t MapMaxZ = 0;
    std::uint32_t MapZoomStep = 0;
    std::int16_t RmpResourceCount = 0; // steps of fog
    std::int16_t SpriteFogDivisor = 0;
    std::uint32_t SpriteFogNearDistance = 0;
    std::uint32_t Unused26 = 0;
    std::int16_t PolygonFogDivisor = 0;
    std::uint32_t PolygonFogNearDistance = 0;
    std::uint32_t FarClipDistance = 0;
    std::string Id;

    bool IsUnderground() const { return ZoneLocation == UndergroundZoneLocation; }
    int ViewZoomShift() const { return ZonePointer; }

    bool operator==(const ZoneDefinition&) const = default;
};
BOOST_DESCRIBE_STRUCT(ZoneDefinition, (),
                      (ZoneLocation, ZonePointer, FocalLength, DefaultCameraZ, DefaultCameraPitch, Flags, SkyColor,
                       GroundColor, MapMinZ, CameraZPosition, MapMaxZ, MapZoomStep, RmpResourceCount, SpriteFogDivisor,
                       SpriteFogNearDistance, Unused26, PolygonFogDivisor, PolygonFogNearDistance, FarClipDistance, Id))
extern template const TypeInfo& TypeOf<ZoneDefinition>();

namespace ZoneFog {

struct Band {
    std::uint32_t Near = 0;
    std::uint32_t Far = 0;

    bool operator==(const Band&) const = default;
};
/// Where fog begins to cover sprites, and where it hides them.
Band Range(const ZoneDefinition& zone);

} // namespace ZoneFog

/// Z05MAP.DAT: which tiles of the world belong to a zone.
struct ZoneMap {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int Width = 64;
    static constexpr int Height = 50;

    std::vector<std::vector<bool>> Tiles = std::vector(Width, std::vector<bool>(Height)); // by column, then row
    std::string Id;

    /// False also outside the map.
    bool IsTileInZone(int x, int y) const;

    bool operator==(const ZoneMap&) const = default;
};
BOOST_DESCRIBE_STRUCT(ZoneMap, (), (Tiles, Id))
extern template const TypeInfo& TypeOf<ZoneMap>();

struct TileCoordinate {
    std::uint8_t X = 0;
    std::uint8_t Y = 0;

    bool operator==(const TileCoordinate&) const = default;
};
BOOST_DESCRIBE_STRUCT(TileCoordinate, (), (X, Y))

/// Z05REF.DAT: the tiles where the full map can show the party.
struct ZoneRef {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::vector<TileCoordinate> Tiles;
    std::string Id;

    bool operator==(const ZoneRef&) const = default;
};
BOOST_DESCRIBE_STRUCT(ZoneRef, (), (Tiles, Id))
extern template const TypeInfo& TypeOf<ZoneRef>();

struct PenRemap {
    int Pen = 0;
    int DrawnAs = 0;

    bool operator==(const PenRemap&) const = default;
};
BOOST_DESCRIBE_STRUCT(PenRemap, (), (Pen, DrawnAs))

/// Z05.DAT: colours of sky and ground, and colours that are replaced. A pen is an index into the palette.
struct ZoneAppearance {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int PenCount = 256;

    int SkyPen = 0;
    int GroundPen = 0;
    int UnusedPen = 0;
    std::vector<PenRemap> Remaps;
    std::string Id;

    /// For each pen, the one that is drawn in its place.
    std::array<std::uint8_t, PenCount> ToPenTable() const;
    int RemappedPenCount() const; // unused

    bool operator==(const ZoneAppearance&) const = default;
};
BOOST_DESCRIBE_STRUCT(ZoneAppearance, (), (SkyPen, GroundPen, UnusedPen, Remaps, Id))
extern template const TypeInfo& TypeOf<ZoneAppearance>();

struct ZoneBounds {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::uint16_t XOffset = 0;
    std::uint16_t YOffset = 0;
    std::uint16_t Width = 0;
    std::uint16_t Height = 0;
    std::string Id;

    bool operator==(const ZoneBounds&) const = default;
};
BOOST_DESCRIBE_STRUCT(ZoneBounds, (), (XOffset, YOffset, Width, Height, Id))
extern template const TypeInfo& TypeOf<ZoneBounds>();

/// The creatures that may roam a zone in a chapter. -1: no creature.
struct ChapterMonsters {
    std::int16_t Slot1 = 0;
    std::int16_t Slot2 = 0;
    std::int16_t Slot3 = 0;
    std::int16_t Slot4 = 0;

    bool operator==(const ChapterMonsters&) const = default;
};
BOOST_DESCRIBE_STRUCT(ChapterMonsters, (), (Slot1, Slot2, Slot3, Slot4))

struct ZoneShape {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::vector<ChapterMonsters> Chapters; // the first is chapter 1
    std::string Id;

    bool operator==(const ZoneShape&) const = default;
};
BOOST_DESCRIBE_STRUCT(ZoneShape, (), (Chapters, Id))
extern template const TypeInfo& TypeOf<ZoneShape>();

/// The creatures that may roam a zone in a chapter. None when `zone` is null or lacks the chapter.
namespace ZoneMonsterRoster {

const ChapterMonsters* For(const ZoneShape* zone, int chapter);
std::vector<int> TypesIn(const ZoneShape* zone, int chapter);
bool Offers(const ZoneShape* zone, int chapter, int creature); // unused
inline bool HasAny(const ZoneShape* zone, int chapter)         // unused
{
    return !TypesIn(zone, chapter).empty();
}

} // namespace ZoneMonsterRoster

struct WorldItem {
    std::uint16_t TypeId = 0; // its entry in the zone's table
    std::string EntityKey;    // "base:tbl:z05:12"
    Rotation3D Rotation;
    Position3D Position;

    bool operator==(const WorldItem&) const = default;
};
BOOST_DESCRIBE_STRUCT(WorldItem, (), (TypeId, EntityKey, Rotation, Position))

/// T050807.WLD: what stands on a tile.
struct WorldTile {
    static constexpr ResourceType Type = ResourceType::WLD;
    static constexpr int MostItems = 300;
    static constexpr int Size = 64000; // world units

    std::uint8_t ZoneNumber = 0;
    std::uint8_t X = 0;
    std::uint8_t Y = 0;
    std::vector<WorldItem> Items;
    int DiscardedItems = 0; // left out, for they lie too far from the tile
    std::string Id;

    bool operator==(const WorldTile&) const = default;
};
BOOST_DESCRIBE_STRUCT(WorldTile, (), (ZoneNumber, X, Y, Items, DiscardedItems, Id))
extern template const TypeInfo& TypeOf<WorldTile>();

} // namespace Quillmere
