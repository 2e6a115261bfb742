/*
 * Encodes the files of a zone, bringing stretched heights back to the file's units on the way. The
 * zone table takes most of the work: each entry yields a model from DatWriter and a ground from
 * EncodeGround, SectionOf packs each kind behind a table of pointers, and Encode joins these
 * sections with the names under tags. Inside a model or a ground, pointers are 16-bit offsets from
 * its own first byte; they are written as 0 and set once the place of their target is known. The
 * other overloads of Encode write plain runs of fields.
 */
#include "sample/writer/Zones.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/records/WorldUp.hpp"
#include "game/resources/Cp437Encoding.hpp"

#include <cmath>

namespace Quillmere::Sample {

namespace {

constexpr std::size_t SegmentSize = 16; // an entity's offset is a multiple of this
constexpr int EndOfList = 0xFF;

/// Finds the height in the file that is stretched to this one. There may be two, and either will do.
int OldHeight(int z, int scale)
{
    return WorldUp::ToOriginal(z) >> scale;
}

void WriteVertex(ByteWriter& to, const Position3DInt& vertex, int scale)
{
    to.U16(vertex.X >> scale).U16(vertex.Y >> scale).U16(OldHeight(vertex.Z, scale));
}

/// Writes one model: its head first, then everything that the head and its parts point to.
class DatWriter {
public:
    // Works once for each DatWriter: the offsets count from the start of _to, and _pools remembers
    // places in it. The info must outlive the call, as the waiting writers refer into it.
    Data Write(const TableDatInfo& info)
    {
        // A bounded model without a least corner is a leftover. Its empty data makes SectionOf
        // write a pointer that leads nowhere.
        if (!info.IsUnbounded() && !info.Min)
            return {};
        // Only the low five bits shift, which keeps the shift below the width of an int; the head
        // still gets the whole value.
        _scale = info.VertexScale & 31;
        _to.U8(info.EntityFlags).U8(static_cast<int>(info.EntityType)).U8(info.DrawPriority).U8(info.VertexScale);
        _to.U16(info.Unknown04).U16(info.Unknown06).U16(static_cast<int>(info.Lods.size()));
        const std::size_t lods = Pointer();
        _to.U16(info.Extent >> _scale);
        if (!info.IsUnbounded()) {
            WriteVertex(_to, info.Min.value(), _scale);
            WriteVertex(_to, info.Max.value(), _scale);
        }
        WriteArray(lods, info.Lods, [&](const LodLevel& lod) {
            _to.U16(lod.Threshold).U16(static_cast<int>(lod.Meshes.size()));
            // Pointer() runs while the lambda is being made, so the room is left here in the
            // record, and only the meshes themselves wait.
            _later.push_back([this, &lod, meshes = Pointer()] { WriteMeshes(lod, meshes, lod.Meshes); });
        });
        // Writers add further writers as they run, so each round first takes the whole list away;
        // adding to a vector while walking it would break the loop. The parts thus come out level
        // by level, and each array stays in one piece.
        while (!_later.empty()) {
            for (const auto& write : std::exchange(_later, {}))
                write();
        }
        return _to.Take();
    }

private:
    /// Leaves room for a pointer; 0 is none.
    std::size_t Pointer()
    {
        _to.U16(0);
        return _to.Size() - 2;
    }
    void PointHere(std::size_t pointer) { _to.PutU16(pointer, static_cast<std::int64_t>(_to.Size())); }

    template <class List, class WriteOne>
    void WriteArray(std::size_t pointer, const List& list, WriteOne writeOne)
    {
        // The pointer keeps its 0, so an empty list reads as none.
        if (list.empty())
            return;
        PointHere(pointer);
        for (const auto& one : list)
            writeOne(one);
    }

    void WriteMeshes(const LodLevel& lod, std::size_t pointer, const std::vector<MeshRecord>& meshes)
    {
        WriteArray(pointer, meshes, [&](const MeshRecord& mesh) {
            _to.U8(mesh.RuntimeFlagsIndex).U8(mesh.SortNormalVertex).U8(mesh.SortAnchorVertex).U8(mesh.VertexCount);
            const std::size_t vertices = Pointer();
            _to.U16(static_cast<int>(mesh.MeshFaces.size()));
            const std::size_t faces = Pointer();
            _to.U16(static_cast<int>(mesh.Children.size()));
            const std::size_t children = Pointer();
            // The places of the pointers are locals and must be copied, while lod and mesh live in
            // the info and can be referred to.
            _later.push_back([=, this, &lod, &mesh] {
                // A negative index means no vertices and leaves the pointer 0. One beyond the
                // pools makes at() throw.
                if (mesh.VertexPoolIndex >= 0)
                    PointToPool(vertices, lod.VertexPools.at(mesh.VertexPoolIndex));
                WriteFaces(faces, mesh);
                // Children take their vertices from the pools of the same level of detail as their
                // parent.
                WriteMeshes(lod, children, mesh.Children);
            });
        });
    }

    /// Sets a pointer to a pool of vertices. Meshes with equal pools share one.
    void PointToPool(std::size_t pointer, const std::vector<Position3DInt>& pool)
    {
        // The key is the pool's address, not its contents, so meshes of one level share when they
        // have the same index. The size is taken before the vertices are written and is therefore
        // where they begin.
        const auto [place, isNew] = _pools.try_emplace(&pool, _to.Size());
        _to.PutU16(pointer, static_cast<std::int64_t>(place->second));
        if (!isNew)
            return;
        for (const Position3DInt& vertex : pool)
            WriteVertex(_to, vertex, _scale);
    }

    void WriteFaces(std::size_t pointer, const MeshRecord& mesh)
    {
        WriteArray(pointer, mesh.MeshFaces, [&](const std::shared_ptr<const MeshFaceRecord>& face) {
            _to.U8(face->RenderType).U8(face->Unknown01);
            // Each of the three kinds adds six bytes to the two above, so their records are all
            // eight bytes long.
            if (const auto* const group = dynamic_cast<const PolygonMeshFace*>(face.get())) {
                _to.U16(static_cast<int>(group->Faces.size()));
                const std::size_t polygons = Pointer();
                _to.U16(group->Unknown06);
                _later.push_back([=, this] { WritePolygons(polygons, group->Faces); });
            } else if (const auto* const dot = dynamic_cast<const SpriteAMeshFace*>(face.get())) {
                _to.U16(dot->HalfSize).U8(dot->VertexIndex).U8(dot->ColorEga).U8(dot->ColorVga).U8(dot->Unknown07);
            } else if (const auto* const sprite = dynamic_cast<const SpriteBMeshFace*>(face.get())) {
                _to.U16(sprite->BitmapIndex).U8(sprite->AnchorY).U8(sprite->AnchorX);
                _to.U8(sprite->SizeScale).U8(sprite->VertexIndex);
            }
        });
    }

    void WritePolygons(std::size_t pointer, const std::vector<PolygonFace>& faces)
    {
        // The place of each polygon's pointer, in the order of the faces. The lists of vertices
        // have different lengths and can only follow once all the records stand side by side.
        std::vector<std::size_t> lists;
        WriteArray(pointer, faces, [&](const PolygonFace& face) {
            _to.U8(face.Flags).U8(face.VgaColor).U8(face.VgaShade).U8(face.EgaColor).U8(face.EgaShade);
            _to.U8(face.NormalVertexIndex);
            lists.push_back(Pointer());
        });
        for (std::size_t i = 0; i < faces.size(); i++) {
            PointHere(lists[i]);
            for (const int vertex : faces[i].VertexIndices)
                _to.U8(vertex);
            // The records hold no count of vertices, so this byte alone ends a list, and 255
            // cannot be a vertex number. A triangle takes four bytes.
            _to.U8(EndOfList);
        }
    }

    ByteWriter _to;
    int _scale = 0;
    std::vector<std::function<void()>> _later; // writes the parts to which earlier ones point
    std::map<const void*, std::size_t> _pools;
};

Data EncodeGround(const TableGidInfo& info)
{
    ByteWriter to;
    to.U16(info.XRadius).U16(info.YRadius).U8(info.Flags).U8(static_cast<int>(info.Regions.size()));
    // The regions follow this pointer directly: six bytes are written, the pointer takes two, so
    // it says 8.
    to.U16(info.Regions.empty() ? 0 : static_cast<int>(to.Size()) + 2);
    std::vector<std::pair<std::size_t, std::size_t>> pointers; // to each region's edges and to its plane
    for (const GidRegion& region : info.Regions) {
        pointers.emplace_back(to.Size(), 0);
        to.U16(0).U8(static_cast<int>(region.Subedges.size())).U8(region.SlopeShift);
        to.U16(WorldUp::ToOriginal(region.BaseElevation));
        // A sloped ground has longer region heads, 10 bytes instead of 6. With two such regions
        // the heads are at 8 and 18, and the first edges at 28. Only here is room left for the
        // pointer to a plane, so a region's Slope goes with IsSloped().
        if (info.IsSloped()) {
            pointers.back().second = to.Size();
            to.U16(0).U8(region.SlopeMagnitude.value_or(0)).U8(region.SlopeBearing.value_or(0));
        }
    }
    // A second pass, since the heads must lie together before any edges or planes. A region
    // without edges keeps a pointer of 0.
    for (std::size_t i = 0; i < info.Regions.size(); i++) {
        const GidRegion& region = info.Regions[i];
        if (!region.Subedges.empty())
            to.PutU16(pointers[i].first, static_cast<std::int64_t>(to.Size()));
        for (const GidSubedge& edge : region.Subedges)
            to.U8(edge.Dx).U8(edge.Dy).U16(edge.AnchorX).U16(edge.AnchorY);
        if (const auto& slope = region.Slope) {
            to.PutU16(pointers[i].second, static_cast<std::int64_t>(to.Size()));
            to.U8(WorldUp::ToOriginal(slope->A))
                .U8(WorldUp::ToOriginal(slope->B))
                .U16(slope->AnchorX)
                .U16(slope->AnchorY);
        }
    }
    return to.Take();
}

/// Pointers to all entities, then the entities. That to a leftover, which has no data, leads nowhere.
Data SectionOf(const std::vector<Data>& entities)
{
    constexpr int nowhere = 0xFFFF;
    // The pointers take four bytes each, rounded up to a whole segment. Five entities need 20
    // bytes, so the first begins at 32, which is written as segment 2; if it has 20 bytes, it
    // takes up 32 and the next begins at segment 4.
    std::size_t place = (4 * entities.size() + SegmentSize - 1) / SegmentSize * SegmentSize;
    ByteWriter to;
    for (const Data& entity : entities) {
        to.U16(0).U16(entity.empty() ? nowhere : static_cast<std::int64_t>(place / SegmentSize));
        place += (entity.size() + SegmentSize - 1) / SegmentSize * SegmentSize;
    }
    for (const Data& entity : entities) {
        // Exactly 0x10000 bytes still pass, because the last of them has the offset 0xFFFF.
        if (entity.size() > 0x10000)
            throw Errors::InvalidData(
                fmt::format("A model takes {} bytes, more than its pointers reach.", entity.size()));
        // The zeros go before an entity and bring it to the place worked out above; the outer
        // remainder makes them none when the size already fits. Nothing is added after the last
        // one.
        to.Zeros((SegmentSize - to.Size() % SegmentSize) % SegmentSize).Bytes(entity);
    }
    return to.Take();
}

Data EncodeNames(const ZoneTable& table)
{
    // The names gather in a writer of their own, as their offsets count from the start of the text
    // and not of the section.
    ByteWriter names;
    ByteWriter to;
    to.U16(table.MapSection.Capacity).U16(static_cast<int>(table.Entries.size()));
    for (const ZoneTableEntry& entry : table.Entries) {
        to.U16(static_cast<int>(names.Size()));
        names.TextAndZero(Cp437Encoding::Encode(entry.Name));
    }
    // One more offset follows those of the names: the length of the whole text.
    return to.U16(static_cast<int>(names.Size())).Bytes(names.Result()).Take();
}

} // namespace

Data Encode(const ZoneTable& table)
{
    std::vector<Data> models;
    std::vector<Data> grounds;
    // Every entry goes into both lists, leftovers too, so that the same number finds an entry's
    // model, ground and name.
    for (const ZoneTableEntry& entry : table.Entries) {
        models.push_back(DatWriter().Write(entry.Dat));
        grounds.push_back(EncodeGround(entry.Gid));
    }
    ByteWriter to;
    for (const auto& [tag, data] :
         {std::pair("MAP:", EncodeNames(table)), {"GID:", SectionOf(grounds)}, {"DAT:", SectionOf(models)}})
        to.Text(tag, 4).U32(static_cast<std::int64_t>(data.size())).Bytes(data);
    return to.Take();
}

Data Encode(const ZoneDefinition& zone)
{
    // The pitch is stretched like a height; going back is the same turn with the inverse.
    const double pitch = static_cast<std::int16_t>(zone.DefaultCameraPitch) * M_PI / 32768;
    // The angle has 32768 units to half a turn. Taking the arc from sine and cosine keeps the
    // quadrant, and level, 0, stays 0.
    const double oldPitch = std::atan2(std::sin(pitch) / WorldUp::Aspect, std::cos(pitch)) * 32768 / M_PI;
    ByteWriter to;
    to.U16(zone.ZoneLocation).U16(zone.ZonePointer);
    // This height alone goes back to the file's units; the four map values below are written as
    // they are.
    to.U32(WorldUp::ToOriginal(static_cast<std::int32_t>(zone.DefaultCameraZ)));
    to.U16(std::lround(oldPitch)).U16(static_cast<int>(zone.Flags)).U8(zone.SkyColor).U8(zone.GroundColor);
    to.U32(zone.MapMinZ).U32(zone.CameraZPosition).U32(zone.MapMaxZ).U32(zone.MapZoomStep);
    to.U16(zone.RmpResourceCount).U16(zone.SpriteFogDivisor).U32(zone.SpriteFogNearDistance).U32(zone.Unused26);
    return to.U16(zone.PolygonFogDivisor).U32(zone.PolygonFogNearDistance).U32(zone.FarClipDistance).Take();
}

Data Encode(const ZoneMap& map)
{
    ByteWriter to;
    for (int y = 0; y < ZoneMap::Height; y++) {
        for (int x = 0; x < ZoneMap::Width; x += 8) {
            int bits = 0;
            for (int bit = 0; bit < 8; bit++)
                bits |= map.IsTileInZone(x + bit, y) << bit;
            to.U8(bits);
        }
    }
    return to.Take();
}

Data Encode(const ZoneRef& zone)
{
    ByteWriter to;
    // The count has a single byte, so a zone can list at most 255 tiles.
    to.U8(static_cast<int>(zone.Tiles.size()));
    for (const TileCoordinate& tile : zone.Tiles)
        to.U8(tile.X).U8(tile.Y);
    return to.Take();
}

Data Encode(const ZoneAppearance& zone)
{
    ByteWriter to;
    to.U16(zone.SkyPen).U16(zone.GroundPen).U16(zone.UnusedPen).U16(static_cast<int>(zone.Remaps.size()));
    for (const PenRemap& remap : zone.Remaps)
        to.U8(remap.Pen).U8(remap.DrawnAs);
    return to.Take();
}

Data Encode(const WorldTile& tile)
{
    ByteWriter to;
    // No count is written: each item takes 20 bytes, so the length of the data tells how many
    // there are.
    for (const WorldItem& item : tile.Items) {
        to.U16(item.TypeId).U16(item.Rotation.X).U16(item.Rotation.Y).U16(item.Rotation.Z);
        to.U32(item.Position.X).U32(item.Position.Y);
        to.U32(WorldUp::ToOriginal(static_cast<std::int32_t>(item.Position.Z)));
    }
    return to.Take();
}

} // namespace Quillmere::Sample
