/*
 * Writes the files of each zone: its definition and appearance, its shapes, its tiles, and two
 * records of which tiles exist. WriteZone reads the zone's own lines, then gets the table of
 * shapes, which must come before the tiles because their items refer to shapes by index. A zone
 * underground gets a second table for its map, from which MapShapes has dropped faces.
 */
#include "sample/world/Place.hpp"
#include "sample/world/Shapes.hpp"
#include "sample/world/Tiles.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Records.hpp"
#include "sample/writer/Zones.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes the files of each zone: its shapes, its tiles, and how it is seen.

namespace {

/// False for ceilings, upright walls and ropes.
bool IsSeenFromAbove(const PolygonFace& face, const std::vector<Position3DInt>& pool)
{
    if (face.VertexIndices.size() < 3)
        return false;
    const auto at = [&](std::size_t corner) { return pool.at(static_cast<std::size_t>(face.VertexIndices[corner])); };
    const Position3DInt a = at(0);
    const Position3DInt b = at(1);
    const Position3DInt c = at(2);
    // Twice the area of the first three corners as seen from above, with a sign: (0,0), (0,10),
    // (10,0) gives -100 and is kept. The other way round gives 100, kept unless the face is
    // single-sided. An upright face gives 0.
    const std::int64_t down = std::int64_t{b.X - a.X} * (c.Y - a.Y) - std::int64_t{b.Y - a.Y} * (c.X - a.X);
    return down < 0 || (down > 0 && face.CullMode() != FaceCullMode::SingleSided);
}

/// The shapes that the map of a mine shows: without ceilings and walls.
ZoneTable MapShapes(ZoneTable shapes)
{
    for (ZoneTableEntry& entry : shapes.Entries) {
        // Emptied but left in its place, so that the numbers of later shapes don't move.
        if (entry.Dat.IsUnbounded())
            entry = {.Name = "null", .Dat = {.EntityFlags = entry.Dat.EntityFlags}};
        for (LodLevel& level : entry.Dat.Lods) {
            for (MeshRecord& mesh : level.Meshes) {
                const auto& pool = level.VertexPools.at(static_cast<std::size_t>(mesh.VertexPoolIndex));
                for (auto& group : mesh.MeshFaces) {
                    // Copying the table copies pointers, so its groups still belong to the
                    // caller's table too. Faces are erased from a fresh copy, or they would vanish
                    // from the shapes that WriteZone goes on to use for the tiles.
                    auto open = std::make_shared<PolygonMeshFace>(static_cast<const PolygonMeshFace&>(*group));
                    std::erase_if(open->Faces, [&](const PolygonFace& face) { return !IsSeenFromAbove(face, pool); });
                    group = std::move(open);
                }
            }
        }
    }
    return shapes;
}

void WriteZone(const Sources& sources, GameFiles& files, const Block& zone)
{
    ZoneDefinition definition;
    ZoneAppearance appearance;
    for (const Field& line : zone.fields) {
        if (line.name == "definition")
            SetFields(definition, line);
        else if (line.name == "appearance")
            SetFields(appearance, line);
        else if (line.name == "remap")
            appearance.Remaps.push_back({line.Number(0), line.Number(1)});
        else
            throw line.Unknown();
    }
    const int number = zone.Number();
    const std::string name = fmt::format("Z{:02}", number);
    const ZoneTable shapes = ShapesOf(sources, number);
    files.Archive(name + "DEF.DAT", Encode(definition));
    files.Archive(name + ".DAT", Encode(appearance));
    files.Archive(name + ".TBL", Encode(shapes));
    if (definition.IsUnderground())
        files.Archive(name + "M.TBL", Encode(MapShapes(shapes)));

    ZoneMap map;
    // Filled in the order of the tile blocks, which the stable sort keeps within a row.
    ZoneRef marks;
    for (const WorldTile& tile : TilesOf(sources, number, shapes)) {
        map.Tiles[tile.X][tile.Y] = true;
        marks.Tiles.push_back({tile.X, tile.Y});
        files.Archive(fmt::format("T{:02}{:02}{:02}.WLD", number, tile.X, tile.Y), Encode(tile));
    }
    // Row by row from the top, like the marks of the full map.
    std::ranges::stable_sort(marks.Tiles, std::greater(), &TileCoordinate::Y);
    files.Archive(name + "MAP.DAT", Encode(map));
    files.Archive(name + "REF.DAT", Encode(marks));
}

} // namespace

// TilesOf reads the letters, tiles and things named here.
MAKES(Zones, "zone", "shape", "part", "pictures", "letters", "tile", "thing")
{
    for (const Block* zone : sources.Of("zone"))
        WriteZone(sources, files, *zone);
}
