/*
 * Reads the small binary files of a zone and the items placed on its tiles, each in one pass from
 * start to end. The records are filled in braces, whose initializers run in the order written, so
 * the order of the fields is the layout of the file. Heights and the camera's pitch are converted
 * by WorldUp while reading. Only the map and the items check the stream's length themselves; the
 * others leave short files to the reader.
 */
#include "game/resources/world/ZoneFileExtractors.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/records/WorldUp.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/world/TileFileName.hpp"

namespace Quillmere {

namespace {

// Items and the default camera both get their height here, so the two keep the same direction and
// zero.
std::uint32_t ReadHeight(BinaryReader& reader)
{
    return Wrap<std::uint32_t>(WorldUp::FromOriginal(reader.I32()));
}

WorldItem ReadItem(BinaryReader& reader, std::string_view catalogue)
{
    const std::uint16_t typeId = reader.U16();
    return {
        .TypeId = typeId,
        .EntityKey = ContentKey::ForBase(catalogue, typeId),
        .Rotation = {.X = reader.U16(), .Y = reader.U16(), .Z = reader.U16()},
        .Position = {.X = reader.U32(), .Y = reader.U32(), .Z = ReadHeight(reader)},
    };
}

} // namespace

ZoneDefinition ZoneDefExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // Moving a field here would shift the bytes of those after it.
    ZoneDefinition zone{
        .ZoneLocation = reader.I16(),
        .ZonePointer = reader.I16(),
        .DefaultCameraZ = ReadHeight(reader),
        .DefaultCameraPitch = Wrap<std::uint16_t>(WorldUp::PitchFromOriginal(reader.U16())),
        .Flags = ZoneFlags{reader.U16()},
        .SkyColor = reader.U8(),
        .GroundColor = reader.U8(),
        .MapMinZ = reader.U32(),
        .CameraZPosition = reader.U32(),
        .MapMaxZ = reader.U32(),
        .MapZoomStep = reader.U32(),
        .RmpResourceCount = reader.I16(),
        .SpriteFogDivisor = reader.I16(),
        .SpriteFogNearDistance = reader.U32(),
        .Unused26 = reader.U32(),
        .PolygonFogDivisor = reader.I16(),
        .PolygonFogNearDistance = reader.U32(),
        .FarClipDistance = reader.U32(),
        .Id = std::string(id),
    };
    // Derived rather than read. It depends on ViewZoomShift(), so the zone has to be filled first.
    zone.FocalLength = WrapMultiply(ShiftLeft(1, zone.ViewZoomShift()), AspectCorrection::VgaScaleX);
    return zone;
}

ZoneMap ZoneMapExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int rowBytes = ZoneMap::Width / 8;
    // Checked before reading, so a short file gives no half-filled map. A longer one is accepted
    // and its tail ignored.
    if (resourceStream.Length() < rowBytes * ZoneMap::Height)
        throw Errors::IndexOutOfRange(
            fmt::format("{} has {} bytes, {} expected", id, resourceStream.Length(), rowBytes * ZoneMap::Height));
    BinaryReader reader(resourceStream);
    ZoneMap map{.Id = std::string(id)};
    for (int y = 0; y < ZoneMap::Height; y++) {
        for (int x = 0; x < ZoneMap::Width; x += 8) {
            const int bits = reader.U8();
            // The lowest bit is the leftmost tile: at x = 8, a byte of 5 sets tiles 8 and 10. The
            // file goes row by row, while Tiles is indexed by column first.
            for (int bit = 0; bit < 8; bit++)
                map.Tiles[x + bit][y] = bits & 1 << bit;
        }
    }
    return map;
}

ZoneRef ZoneRefExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    ZoneRef zone{.Id = std::string(id)};
    // The count is a single byte, so a zone refers to at most 255 tiles.
    for (int left = reader.U8(); left > 0; left--)
        zone.Tiles.push_back({.X = reader.U8(), .Y = reader.U8()});
    return zone;
}

ZoneAppearance ZoneAppearanceExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    ZoneAppearance zone{
        .SkyPen = reader.U16(),
        .GroundPen = reader.U16(),
        .UnusedPen = reader.U16(),
        .Id = std::string(id),
    };
    // The count follows the three pens, so it can be read only after the braces above.
    for (int left = reader.U16(); left > 0; left--)
        zone.Remaps.push_back({.Pen = reader.U8(), .DrawnAs = reader.U8()});
    return zone;
}

ZoneShape ZoneShapeExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int chapters = 9;
    BinaryReader reader(resourceStream);
    ZoneShape zone{.Id = std::string(id)};
    for (int chapter = 0; chapter < chapters; chapter++)
        zone.Chapters.push_back(
            {.Slot1 = reader.I16(), .Slot2 = reader.I16(), .Slot3 = reader.I16(), .Slot4 = reader.I16()});
    return zone;
}

ZoneBounds ZoneBoundsExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    return {
        .XOffset = reader.U16(),
        .YOffset = reader.U16(),
        .Width = reader.U16(),
        .Height = reader.U16(),
        .Id = std::string(id),
    };
}

WorldTile WorldItemExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int itemSize = 20;
    const TileFileName name = TileFileName::Parse(id);
    WorldTile tile{.ZoneNumber = name.ZoneNumber, .X = name.X, .Y = name.Y, .Id = std::string(id)};
    // Zone 5 gives "tbl:z05", the same catalogue that ZoneTableExtractor makes from "Z05.TBL".
    // That ties an item's type id to the table entry with that index.
    const std::string catalogue = fmt::format("tbl:z{:02}", tile.ZoneNumber);
    BinaryReader reader(resourceStream);
    // An item is 2 + 3 * 2 + 3 * 4 = 20 bytes, so a file of 50 bytes has two and the last 10 bytes
    // are ignored. The limit counts items read, including those discarded below.
    for (auto left = std::min<std::int64_t>(resourceStream.Length() / itemSize, WorldTile::MostItems); left > 0;
         left--) {
        WorldItem item = ReadItem(reader, catalogue);
        if (IsPlaceable(item, tile))
            tile.Items.push_back(std::move(item));
        else
            tile.DiscardedItems++;
    }
    return tile;
}

bool WorldItemExtractor::IsPlaceable(const WorldItem& item, const WorldTile& tile)
{
    const auto isNear = [](std::uint32_t place, int tileNumber) {
        // In 64 bits the lower limit for tile 0 is negative instead of wrapping around. Tile 10
        // accepts places from 9 up to, but not including, 12 times the tile size.
        const std::int64_t start = std::int64_t{tileNumber} * WorldTile::Size;
        return place >= start - WorldTile::Size && place < start + 2 * WorldTile::Size;
    };
    // Parse gives three zeros for a name it can't use. Without this case, the items of such a file
    // would be measured against tile 0, 0.
    const bool hasNoTile = tile.ZoneNumber == 0 && tile.X == 0 && tile.Y == 0;
    return hasNoTile || (isNear(item.Position.X, tile.X) && isNear(item.Position.Y, tile.Y));
}

} // namespace Quillmere
