/*
 * Reads a zone's table of entities, with their names, models and ground, and later gives their
 * faces the keys of their pictures. Extract first finds the tagged sections; MAP gives the names,
 * whose number decides how many entries there are and how many pointers are read from GID and DAT.
 * The readers of models and ground then jump around in one shared stream, following pointers
 * relative to an entity's segment. StampTextureKeys is a separate step on a finished table, since
 * it needs the zone's picture files.
 */
#include "game/resources/world/ZoneTableExtractor.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/WorldUp.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/ExtractorTrace.hpp"
#include "game/resources/IResourceProvider.hpp"
#include "game/resources/LeaveOut.hpp"

namespace Quillmere {

namespace {

// Sizes of records in the file
constexpr int HeadSize = 8;
constexpr int LodSize = 6;
constexpr int MeshSize = 14;
constexpr int FaceSize = 8;
constexpr int VertexSize = 6;
constexpr int EdgeSize = 6;

constexpr int EndOfList = 0xFF;

// Places are absolute positions in the stream, so they compare directly with Position() and the
// places of records.
struct Section {
    std::int64_t start = 0;
    std::int64_t size = 0;

    std::int64_t End() const { return start + size; }
};

// Collects the sections by their tag. A section's head is its tag and size, and the size counts
// only what follows the head. An empty tag or a size of 0 ends the search, as does a rest too
// short for a head and at least one byte of content.
std::map<std::string, Section> ReadSections(Stream& stream, BinaryReader& reader)
{
    std::map<std::string, Section> sections;
    while (reader.Left() > HeadSize) {
        const std::string tag = ReadTag(reader);
        const std::uint32_t size = reader.U32();
        if (tag.empty() || size == 0)
            break;
        // The head has been read, so the position is already that of the content. When a tag comes
        // twice, the later section replaces the earlier one.
        sections[tag] = {stream.Position(), size};
        reader.Skip(size);
    }
    return sections;
}

// The names found here set the numbering for the whole table: name, ground pointer and model
// pointer with the same index belong to one entity.
MapSection ReadMapSection(std::string_view id, BinaryReader& reader, const Section& section)
{
    reader.Source().Seek(section.start);
    const std::uint16_t capacity = reader.U16();
    NameTable names = ReadNameTable(id, reader);
    return {.Names = std::move(names.Names), .Capacity = capacity, .StringPoolSize = names.Size};
}

/// The place of an entity, and the start of the segment from which its own pointers count.
struct FarPointer {
    std::int64_t entity = 0;
    std::int64_t segment = 0;
};

std::vector<FarPointer> ReadFarPointers(Stream& stream, BinaryReader& reader, const Section& section, std::size_t count)
{
    stream.Seek(section.start);
    std::vector<FarPointer> pointers;
    for (std::size_t i = 0; i < count; i++) {
        const int offset = reader.U16();
        // Segments count in units of 16 bytes from the section's start, and only the low four bits
        // of the offset are used. With a section at 1000, offset 19 and segment 2, the segment
        // starts at 1000 + 32 = 1032 and the entity at 1032 + 3 = 1035.
        const std::int64_t segment = section.start + reader.U16() * 16;
        pointers.push_back({segment + (offset & 15), segment});
    }
    return pointers;
}

/// Limits the number of parts. Models can share parts, and a leftover may be its own part, so there could be any
/// number.
class PartBudget {
public:
    // Resets only the entity's sum. The table's sum runs on for as long as the reader lives.
    void BeginEntity() { _ofEntity = 0; }
    void Take(std::int64_t parts)
    {
        // Both sums grow before the check and the table's never shrinks, so once the table is over
        // its limit each later call throws too, and the entities that follow can't take parts
        // either.
        _ofEntity += parts;
        _ofTable += parts;
        if (_ofEntity > MostOfEntity || _ofTable > MostOfTable)
            throw Errors::InvalidData(
                fmt::format("It has more than {} parts, or the table more than {}.", MostOfEntity, MostOfTable));
    }

private:
    static constexpr std::int64_t MostOfEntity = 65536; // as many as its pointers reach, if none were shared
    static constexpr std::int64_t MostOfTable = 2'000'000;

    std::int64_t _ofEntity = 0;
    std::int64_t _ofTable = 0;
};

/// Reads the models.
class DatReader {
public:
    // The reader works on the same stream, so a seek on `_stream` also moves where `_reader` reads
    // next.
    DatReader(Stream& stream, const Section& section) : _stream(stream), _reader(stream), _section(section) {}

    // Reads the head of a model to its end and only then follows the pointer to its levels of
    // detail, because ForEach moves the stream and doesn't move it back. The same order holds in
    // the methods below: first the whole record, then its lists.
    TableDatInfo Read(const FarPointer& pointer)
    {
        _segment = pointer.segment;
        _budget.BeginEntity();
        _stream.Seek(pointer.entity);
        TableDatInfo info;
        info.EntityFlags = _reader.U8();
        info.EntityType = WorldEntityType{_reader.U8()};
        info.DrawPriority = _reader.U8();
        info.VertexScale = _reader.U8();
        info.Unknown04 = _reader.U16();
        info.Unknown06 = _reader.U16();
        info.LodCount = _reader.U16();
        const int lods = _reader.U16();
        // Has to be set before the extent and any vertex, which are shifted by it. Only the low
        // five bits count: a VertexScale of 35 gives 3, so an extent of 100 becomes 800.
        _scale = info.VertexScale & 31;
        info.Extent = ShiftLeft<std::int32_t>(_reader.I16(), _scale);
        // An unbounded model has no box in the file, so nothing is read for it.
        if (!info.IsUnbounded()) {
            info.Min = InModelSpace(ReadVertex());
            info.Max = InModelSpace(ReadVertex());
        }
        // A pointer of 0 means there is no list, whatever the count says.
        if (lods != 0)
            ForEach(lods, info.LodCount, LodSize, [&] { info.Lods.push_back(ReadLod()); });
        return info;
    }

private:
    static constexpr int MostLevels = 16; // meshes within meshes

    /// Reads consecutive records, as many as fit into the section.
    template <class ReadOne>
    void ForEach(int pointer, int count, int size, ReadOne readOne)
    {
        // The place is worked out anew for each record, as readOne may follow pointers and leave
        // the stream anywhere. Meshes at pointer 100 lie at 100, 114 and 128 from the segment. A
        // record that would cross the section's end stops the loop without an error, so a list can
        // be shorter than the count stored beside it.
        std::int64_t place = _segment + pointer;
        for (; count > 0 && place + size <= _section.End(); count--, place += size) {
            // Taken before reading, so that records that lead back to themselves run into the
            // limit.
            _budget.Take(1);
            _stream.Seek(place);
            readOne();
        }
    }

    Position3DInt ReadVertex() { return {.X = _reader.I16(), .Y = _reader.I16(), .Z = _reader.I16()}; }

    // Scales first and then converts the height. The box and the vertex pools both pass through
    // here, so they can be compared.
    Position3DInt InModelSpace(Position3DInt vertex) const
    {
        return {
            .X = ShiftLeft(vertex.X, _scale),
            .Y = ShiftLeft(vertex.Y, _scale),
            .Z = WorldUp::FromOriginal(ShiftLeft(vertex.Z, _scale)),
        };
    }

    LodLevel ReadLod()
    {
        LodLevel lod{.Threshold = _reader.U16(), .MeshCount = _reader.U16()};
        const int meshes = _reader.U16();
        // The indices kept here point into the VertexPools of one level of detail. Left over from
        // the level before, they would name pools that this one doesn't have.
        _pools.clear();
        if (meshes != 0)
            ForEach(meshes, lod.MeshCount, MeshSize, [&] { lod.Meshes.push_back(ReadMesh(lod, 1)); });
        return lod;
    }

    MeshRecord ReadMesh(LodLevel& lod, int level)
    {
        // Meshes directly in a level of detail are level 1, so a 17th level throws. This also ends
        // a mesh that is its own descendant, which would otherwise recurse until the part budget
        // ran out.
        if (level > MostLevels)
            throw Errors::InvalidData(fmt::format("It has more than {} levels of meshes.", MostLevels));
        MeshRecord mesh;
        mesh.RuntimeFlagsIndex = _reader.U8();
        mesh.SortNormalVertex = _reader.U8();
        mesh.SortAnchorVertex = _reader.U8();
        mesh.VertexCount = _reader.U8();
        // The three pointers are read here along with the counts, because following the first one
        // moves the stream away from this record.
        const int vertices = _reader.U16();
        mesh.MeshFaceCount = _reader.U16();
        const int faces = _reader.U16();
        mesh.ChildCount = _reader.U16();
        const int children = _reader.U16();
        if (vertices != 0 && mesh.VertexCount != 0)
            mesh.VertexPoolIndex = PoolOf(lod, vertices, mesh.VertexCount);
        if (faces != 0)
            ForEach(faces, mesh.MeshFaceCount, FaceSize, [&] { mesh.MeshFaces.push_back(ReadMeshFace()); });
        if (children != 0)
            ForEach(children, mesh.ChildCount, MeshSize, [&] { mesh.Children.push_back(ReadMesh(lod, level + 1)); });
        return mesh;
    }

    /// Meshes of one level of detail share a pool when they have the same vertices.
    int PoolOf(LodLevel& lod, int pointer, int count)
    {
        // The count is part of the key, so the same pointer with another count gets a pool of its
        // own. A shared pool is charged to the budget once.
        if (const auto known = _pools.find({pointer, count}); known != _pools.end())
            return known->second;
        const std::int64_t place = _segment + pointer;
        // A pool is read whole or not at all, unlike the lists of ForEach, since a cut one would
        // leave faces with indices past its end. The mesh gets -1 instead.
        if (place + count * VertexSize > _section.End())
            return -1;
        _budget.Take(count);
        _stream.Seek(place);
        std::vector<Position3DInt> pool;
        pool.reserve(count);
        for (int i = 0; i < count; i++)
            pool.push_back(InModelSpace(ReadVertex()));
        lod.VertexPools.push_back(std::move(pool));
        return _pools[{pointer, count}] = static_cast<int>(lod.VertexPools.size()) - 1;
    }

    // A face is 8 bytes: two read here and six by the method for its kind. Render types other than
    // 0 and 1 are read as sprites.
    std::shared_ptr<MeshFaceRecord> ReadMeshFace()
    {
        constexpr int polygons = 0;
        constexpr int dot = 1;
        const std::uint8_t renderType = _reader.U8();
        const std::uint8_t unknown = _reader.U8();
        std::shared_ptr<MeshFaceRecord> face;
        if (renderType == polygons)
            face = ReadPolygons();
        else if (renderType == dot)
            face = ReadDot();
        else
            face = ReadSprite();
        // Set last, because the object is made by the method chosen above.
        face->RenderType = renderType;
        face->Unknown01 = unknown;
        return face;
    }

    std::shared_ptr<MeshFaceRecord> ReadPolygons()
    {
        auto group = std::make_shared<PolygonMeshFace>();
        group->FaceCount = _reader.U16();
        const int faces = _reader.U16();
        group->Unknown06 = _reader.U16();
        // The size of the list before the push is the polygon's number from 0, which ReadPolygon
        // uses only for its trace.
        if (faces != 0)
            ForEach(faces, group->FaceCount, FaceSize,
                    [&] { group->Faces.push_back(ReadPolygon(group->Faces.size())); });
        return group;
    }

    std::shared_ptr<MeshFaceRecord> ReadDot()
    {
        auto dot = std::make_shared<SpriteAMeshFace>();
        dot->HalfSize = _reader.U16();
        dot->VertexIndex = _reader.U8();
        dot->ColorEga = _reader.U8();
        dot->ColorVga = _reader.U8();
        dot->Unknown07 = _reader.U8();
        return dot;
    }

    std::shared_ptr<MeshFaceRecord> ReadSprite()
    {
        auto sprite = std::make_shared<SpriteBMeshFace>();
        sprite->BitmapIndex = _reader.U16();
        sprite->AnchorY = _reader.U8();
        sprite->AnchorX = _reader.U8();
        sprite->SizeScale = _reader.U8();
        sprite->VertexIndex = _reader.U8();
        return sprite;
    }

    // Reads the 8 bytes of a polygon and then its corners, which lie elsewhere as a list of single
    // bytes ended by 255: 4, 5, 6, 7, 255 is a face with four corners. Vertex 255 can therefore
    // not be a corner.
    PolygonFace ReadPolygon(std::size_t number)
    {
        PolygonFace face{
            .Flags = _reader.U8(),
            .VgaColor = _reader.U8(),
            .VgaShade = _reader.U8(),
            .EgaColor = _reader.U8(),
            .EgaShade = _reader.U8(),
            .NormalVertexIndex = _reader.U8(),
        };
        const int corners = _reader.U16();
        if (corners == 0)
            return face;
        _stream.Seek(_segment + corners);
        // The section's end also ends a list that has no end mark, and the corners read so far are
        // kept.
        while (_stream.Position() < _section.End()) {
            const int index = _reader.U8();
            if (index == EndOfList) {
                // Too few corners are only traced; the face stays in the list, so the numbers of
                // later faces don't change.
                if (face.VertexIndices.size() < 3)
                    Trace("Reached end of vertex index list at face {}, position {} of {}", number, _stream.Position(),
                          _section.End());
                break;
            }
            _budget.Take(1);
            face.VertexIndices.push_back(index);
        }
        return face;
    }

    Stream& _stream;
    BinaryReader _reader;
    Section _section;
    PartBudget _budget;
    std::int64_t _segment = 0; // start of the current entity's segment
    int _scale = 0;
    std::map<std::pair<int, int>, int> _pools; // of the current level of detail, by their pointer and size
};

/// Reads the ground that belongs to models.
class GidReader {
public:
    GidReader(Stream& stream, const Section& section) : _stream(stream), _reader(stream), _section(section) {}

    // Works like DatReader::Read, but the regions lie in one row whose record size depends on the
    // entity's flags, so the flags are needed before the first region.
    TableGidInfo Read(const FarPointer& pointer)
    {
        _segment = pointer.segment;
        _budget.BeginEntity();
        _stream.Seek(pointer.entity);
        TableGidInfo info{.XRadius = _reader.I16(), .YRadius = _reader.I16(), .Flags = _reader.U8()};
        const int count = _reader.U8();
        const std::int64_t regions = _segment + _reader.U16();
        // A region has 6 bytes; a sloped one adds a pointer of two bytes, a magnitude and a
        // bearing, which makes 10.
        const int size = info.IsSloped() ? 10 : 6;
        for (int i = 0; i < count && regions + size * (i + 1) <= _section.End(); i++) {
            _stream.Seek(regions + size * i);
            info.Regions.push_back(ReadRegion(info.IsSloped()));
        }
        return info;
    }

private:
    GidRegion ReadRegion(bool isSloped)
    {
        const int edges = _reader.U16();
        const int edgeCount = _reader.U8();
        // Flat regions have this byte too, so it is read in both cases but kept only for sloped
        // ones.
        const std::uint8_t shift = _reader.U8();
        GidRegion region{.BaseElevation = Wrap<std::int16_t>(WorldUp::FromOriginal(_reader.I16()))};
        if (isSloped) {
            region.SlopeShift = shift;
            const int plane = _reader.U16();
            region.SlopeMagnitude = _reader.U8();
            region.SlopeBearing = _reader.U8();
            // Comes after the magnitude and bearing because it moves the stream to the plane.
            region.Slope = ReadSlope(plane);
        }
        // Charges the region itself and its stated edges before reading them: a region with 4
        // edges costs 5 parts, even if some lie past the section's end.
        _budget.Take(edgeCount + 1);
        const std::int64_t start = _segment + edges;
        for (int i = 0; edges != 0 && i < edgeCount && start + EdgeSize * (i + 1) <= _section.End(); i++) {
            _stream.Seek(start + EdgeSize * i);
            region.Subedges.push_back(
                {.Dx = _reader.I8(), .Dy = _reader.I8(), .AnchorX = _reader.I16(), .AnchorY = _reader.I16()});
        }
        return region;
    }

    // A plane is two single bytes and two numbers of two bytes, 6 in all, the same as an edge,
    // hence EdgeSize in the check. The result is empty when the pointer is 0 or the plane crosses
    // the section's end.
    std::optional<GidSlopePlane> ReadSlope(int pointer)
    {
        const std::int64_t place = _segment + pointer;
        if (pointer == 0 || place + EdgeSize > _section.End())
            return {};
        _stream.Seek(place);
        // Gradients are converted by WorldUp just as the base elevation is, so a slope rises in
        // the same direction as the heights.
        const auto gradient = [&] { return static_cast<std::int16_t>(WorldUp::FromOriginal(_reader.I8())); };
        return GidSlopePlane{.A = gradient(), .B = gradient(), .AnchorX = _reader.I16(), .AnchorY = _reader.I16()};
    }

    Stream& _stream;
    BinaryReader _reader;
    Section _section;
    PartBudget _budget;
    std::int64_t _segment = 0;
};

/// "Z05M.TBL" belongs to zone 5.
std::optional<int> ZoneOf(std::string_view tableId)
{
    if (tableId.size() < 2 || (tableId[0] != 'Z' && tableId[0] != 'z') || tableId[1] < '0' || tableId[1] > '9')
        return {};
    int zone = 0;
    // Stopping at 1000 keeps a long row of digits from overflowing: "Z12345" gives 1234.
    for (std::size_t i = 1; i < tableId.size() && tableId[i] >= '0' && tableId[i] <= '9' && zone < 1000; i++)
        zone = 10 * zone + tableId[i] - '0';
    return zone;
}

/// How many pictures each set of a zone has, up to the first that is missing or damaged.
std::vector<int> CountPictures(int zone, const IResourceProvider& files)
{
    constexpr int mostSets = 7;
    std::vector<int> counts;
    for (int slot = 0; slot < mostSets; slot++) {
        const std::string set = fmt::format("Z{:02}SLOT{}.BMX", zone, slot);
        // Ends the search instead of skipping the slot. Picture numbers run on from set to set, so
        // a gap would shift the numbers of the sets after it, and a position in `counts` has to
        // equal its slot.
        if (!files.CanProvideResource(set))
            break;
        try {
            counts.push_back(static_cast<int>(files.GetResource<ImageSet>(set)->Images.size()));
        } catch (const Error&) { // the zone can be played without them
            Log("").Write(LogLevel::Warning, fmt::format("Zone {} lacks the pictures of {}.", zone, set),
                          std::current_exception());
            break;
        }
    }
    return counts;
}

// Gives a mesh and, by recursion, its children the keys of their pictures, such as
// "Z05SLOT2.BMX#7" for picture 7 of slot 2. Faces of other kinds, such as dots, stay as they are.
void StampMesh(MeshRecord& mesh, int zone, const ZoneSlotBitmapIndex& index)
{
    const auto keyOf = [&](std::optional<SlotBitmapRef> picture) {
        return picture ? std::optional(fmt::format("Z{:02}SLOT{}.BMX#{}", zone, picture->SlotFile, picture->LocalImage))
                       : std::nullopt;
    };
    for (auto& face : mesh.MeshFaces) {
        if (const auto* polygons = dynamic_cast<const PolygonMeshFace*>(face.get())) {
            // Faces are held by shared pointers, so a copy is changed and put in place of the old
            // one. Whoever else holds the old face doesn't see it change.
            auto group = std::make_shared<PolygonMeshFace>(*polygons);
            for (PolygonFace& polygon : group->Faces) {
                // A key that is already set stays, so stamping a table again doesn't replace it.
                if (!polygon.TextureBitmap)
                    polygon.TextureBitmap = keyOf(SlotFaceResolver::Resolve(polygon.Flags, polygon.VgaColor,
                                                                            polygon.VertexIndices.size(), index));
            }
            face = std::move(group);
        } else if (const auto* picture = dynamic_cast<const SpriteBMeshFace*>(face.get())) {
            auto sprite = std::make_shared<SpriteBMeshFace>(*picture);
            if (!sprite->TextureBitmap)
                sprite->TextureBitmap = keyOf(index.Resolve(sprite->BitmapIndex));
            face = std::move(sprite);
        }
    }
    for (MeshRecord& child : mesh.Children)
        StampMesh(child, zone, index);
}

} // namespace

ZoneTable ZoneTableExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    const auto sections = ReadSections(resourceStream, reader);
    if (!sections.contains("MAP") || !sections.contains("DAT"))
        throw Errors::InvalidData(fmt::format("TBL file {} missing required MAP or DAT sections", id));

    ZoneTable table{.Id = std::string(id), .MapSection = ReadMapSection(id, reader, sections.at("MAP"))};
    const std::vector<std::string>& names = table.MapSection.Names;
    // One entry per name, made in advance, since the ground and the models are filled in by index
    // in two separate passes.
    table.Entries.resize(names.size());
    // Reads one kind of part for each entry; `part` says which member to fill. The reader is
    // handed over once for the whole pass, so its budget adds up over the table. The member is
    // assigned only after Read returns, so an entity whose reading throws keeps its default part.
    const auto fill = [&](auto part, const char* tag, std::string_view what, auto entities) {
        const auto pointers = ReadFarPointers(resourceStream, reader, sections.at(tag), names.size());
        for (std::size_t i = 0; i < pointers.size(); i++)
            ReadOrLeaveOut(id, fmt::format("{} {} \"{:.30}\"", what, i, names[i]),
                           [&] { table.Entries[i].*part = entities.Read(pointers[i]); });
    };
    // The ground is optional, unlike the models.
    if (sections.contains("GID"))
        fill(&ZoneTableEntry::Gid, "GID", "the ground of", GidReader(resourceStream, sections.at("GID")));
    fill(&ZoneTableEntry::Dat, "DAT", "model", DatReader(resourceStream, sections.at("DAT")));

    // "Z05.TBL" becomes "tbl:z05", the form that WorldItemExtractor uses for the keys of its
    // items.
    const std::string catalogue = "tbl:" + Lower(Path(id).stem().string());
    for (int i = 0; auto& entry : table.Entries) {
        entry.Index = i;
        entry.Key = ContentKey::ForBase(catalogue, i);
        // Raises the index last, after Index and Key have used it.
        entry.Name = names[i++];
        // Needs the entity type, so it has to follow the pass over the models. A type without a
        // row keeps the entry's defaults.
        if (const auto* const row = InteractionProfileTable::Find(entry.Dat.EntityType)) {
            entry.Behavior = row->Behavior;
            entry.Interaction = row->Profile;
        }
    }
    return table;
}

void ZoneTableExtractor::StampTextureKeys(ZoneTable& table, std::string_view zoneTableId,
                                          const IResourceProvider& slotBitmapProvider)
{
    const auto zone = ZoneOf(zoneTableId);
    // Without a zone number there is no way to name the picture files, so the table stays as it
    // is.
    if (!zone)
        return;
    const ZoneSlotBitmapIndex index(CountPictures(*zone, slotBitmapProvider));
    for (ZoneTableEntry& entry : table.Entries) {
        for (LodLevel& lod : entry.Dat.Lods) {
            for (MeshRecord& mesh : lod.Meshes)
                StampMesh(mesh, *zone, index);
        }
    }
}

// Turns a number that runs through the sets of a zone into a set and a place in it. With sets of
// 10, 4 and 6 pictures, 12 is past the first, and 12 - 10 = 2 is picture 2 of slot 1. Numbers
// below 0 or from 20 on give nothing.
std::optional<SlotBitmapRef> ZoneSlotBitmapIndex::Resolve(int globalIndex) const
{
    if (globalIndex < 0)
        return {};
    for (std::size_t slot = 0; slot < _counts.size(); slot++) {
        if (globalIndex < _counts[slot])
            return SlotBitmapRef{static_cast<int>(slot), globalIndex};
        globalIndex -= _counts[slot];
    }
    return {};
}

// For a textured face with four corners, the color is the number of its picture in the zone. In
// other cases it is a plain color, so the result is empty.
std::optional<SlotBitmapRef> SlotFaceResolver::Resolve(int flags, int vgaColor, std::size_t vertexCount,
                                                       const ZoneSlotBitmapIndex& index)
{
    const bool showsPicture = (flags & PolygonFace::TexturedFlag) != 0 && vertexCount == 4;
    return showsPicture ? index.Resolve(vgaColor) : std::nullopt;
}

} // namespace Quillmere
