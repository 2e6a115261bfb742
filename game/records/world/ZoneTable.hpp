#pragma once

#include "game/records/IResource.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/records/world/Positions.hpp"

/// A zone's catalogue of everything that can stand in it.
namespace Quillmere {

enum class FaceCullMode { DoubleSided, SingleSided, Skip };
enum class TerrainStripSampling { None, Always, LevelOfDetail };

/// A flat piece of a model. A pen is an index into the palette.
struct PolygonFace {
    static constexpr int TexturedFlag = 16;
    static constexpr int FilledFlag = 128;

    std::uint8_t Flags = 0;
    std::uint8_t VgaColor = 0; // a pen; on a textured face the picture's number in the zone
    std::uint8_t VgaShade = 0;
    std::uint8_t EgaColor = 0;
    std::uint8_t EgaShade = 0;
    std::uint8_t NormalVertexIndex = 0;
    std::vector<int> VertexIndices;           // corners, in the mesh's vertex pool
    std::optional<std::string> TextureBitmap; // "Z05SLOT2.BMX#7"

    FaceCullMode CullMode() const;
    /// Some pens stand for a strip of the zone's landscape picture, not for a colour: `Always` for ground, roads, water
    /// and the horizon, `LevelOfDetail` for ground far away.
    static TerrainStripSampling StripSamplingFor(std::uint8_t paletteIndex);
    TerrainStripSampling StripSampling() const { return StripSamplingFor(VgaColor); } // unused

    bool operator==(const PolygonFace&) const = default;
};
BOOST_DESCRIBE_STRUCT(PolygonFace, (),
                      (Flags, VgaColor, VgaShade, EgaColor, EgaShade, NormalVertexIndex, VertexIndices, TextureBitmap))

/// Something that a mesh shows: polygons, a dot or a sprite. An animated mesh shows one at a time.
struct MeshFaceRecord {
    std::uint8_t RenderType = 0;
    std::uint8_t Unknown01 = 0;

    virtual ~MeshFaceRecord() = default;
};
BOOST_DESCRIBE_STRUCT(MeshFaceRecord, (), (RenderType, Unknown01))

struct PolygonMeshFace final : MeshFaceRecord {
    std::uint16_t FaceCount = 0; // as stored
    std::uint16_t Unknown06 = 0;
    std::vector<PolygonFace> Faces;
};
BOOST_DESCRIBE_STRUCT(PolygonMeshFace, (MeshFaceRecord), (FaceCount, Unknown06, Faces))

/// A coloured dot.
struct SpriteAMeshFace final : MeshFaceRecord {
    std::uint16_t HalfSize = 0;
    std::uint8_t VertexIndex = 0;
    std::uint8_t ColorEga = 0;
    std::uint8_t ColorVga = 0;
    std::uint8_t Unknown07 = 0;
};
BOOST_DESCRIBE_STRUCT(SpriteAMeshFace, (MeshFaceRecord), (HalfSize, VertexIndex, ColorEga, ColorVga, Unknown07))

/// A picture that always faces the viewer.
struct SpriteBMeshFace final : MeshFaceRecord {
    static constexpr int SizeScaleDivisor = 128;
    static constexpr int SizeScaleWhenZero = 256;
    static constexpr int TexturePixelsAcross = 5; // the width of an old pixel, in pixels of the texture
    static constexpr int TexturePixelsDown = 6;   // the height of an old pixel, in pixels of the texture

    std::uint16_t BitmapIndex = 0; // the picture's number in the zone
    std::uint8_t AnchorY = 0;      // old pixels, from the picture's top left
    std::uint8_t AnchorX = 0;
    std::uint8_t SizeScale = 0;
    std::uint8_t VertexIndex = 0;
    std::optional<std::string> TextureBitmap; // "Z05SLOT2.BMX#7"

    /// How many world units the longer side of the picture covers.
    int WorldExtentFor(int modelExtent) const;
    /// World units for each old pixel of a picture that is `width` by `height` pixels large. 0 for an empty one.
    double WorldPerOriginalPixel(int modelExtent, int width, int height) const;
};
BOOST_DESCRIBE_STRUCT(SpriteBMeshFace, (MeshFaceRecord),
                      (BitmapIndex, AnchorY, AnchorX, SizeScale, VertexIndex, TextureBitmap))

template <>
struct FamilyOf<MeshFaceRecord> : Family<MeshFaceRecord, PolygonMeshFace, SpriteAMeshFace, SpriteBMeshFace> {};

struct MeshRecord {
    static constexpr int Static = 255;

    std::uint8_t RuntimeFlagsIndex = 0; // the number of its animation, or Static
    std::uint8_t SortNormalVertex = 0;
    std::uint8_t SortAnchorVertex = 0;
    std::uint8_t VertexCount = 0;
    std::uint16_t MeshFaceCount = 0; // as stored
    std::uint16_t ChildCount = 0;
    int VertexPoolIndex = -1; // place in LodLevel::VertexPools
    std::vector<std::shared_ptr<const MeshFaceRecord>> MeshFaces;
    std::vector<MeshRecord> Children;
};

/// How a model looks at one range of distances.
struct LodLevel {
    std::uint16_t Threshold = 0;
    std::uint16_t MeshCount = 0; // as stored
    std::vector<MeshRecord> Meshes;
    std::vector<std::vector<Position3DInt>> VertexPools; // shared by the meshes
};
BOOST_DESCRIBE_STRUCT(MeshRecord, (),
                      (RuntimeFlagsIndex, SortNormalVertex, SortAnchorVertex, VertexCount, MeshFaceCount, ChildCount,
                       VertexPoolIndex, MeshFaces, Children))
BOOST_DESCRIBE_STRUCT(LodLevel, (), (Threshold, MeshCount, Meshes, VertexPools))

/// What a thing looks like. Coordinates are scaled already, and heights stretched: see WorldUp.hpp.
struct TableDatInfo {
    std::uint8_t EntityFlags = 0;
    WorldEntityType EntityType{};
    std::uint8_t DrawPriority = 0;
    std::uint8_t VertexScale = 0;
    std::uint16_t Unknown04 = 0;
    std::uint16_t Unknown06 = 0;
    std::uint16_t LodCount = 0; // as stored
    std::int32_t Extent = 0;    // ignore the sign
    std::optional<Position3DInt> Min;
    std::optional<Position3DInt> Max;
    std::vector<LodLevel> Lods; // the first has most detail

    bool IsUnbounded() const { return (EntityFlags & 0x20) != 0; }
    bool IsDepthSorted() const { return (EntityFlags & 0x40) != 0; }
};
BOOST_DESCRIBE_STRUCT(TableDatInfo, (),
                      (EntityFlags, EntityType, DrawPriority, VertexScale, Unknown04, Unknown06, LodCount, Extent, Min,
                       Max, Lods))

/// An edge of a region, by its direction and a point on it.
struct GidSubedge {
    std::int8_t Dx = 0;
    std::int8_t Dy = 0;
    std::int16_t AnchorX = 0;
    std::int16_t AnchorY = 0;

    bool operator==(const GidSubedge&) const = default;
};
BOOST_DESCRIBE_STRUCT(GidSubedge, (), (Dx, Dy, AnchorX, AnchorY))

struct GidSlopePlane {
    std::int16_t A = 0; // stretched like all heights, so a byte is too narrow
    std::int16_t B = 0;
    std::int16_t AnchorX = 0;
    std::int16_t AnchorY = 0;

    bool operator==(const GidSlopePlane&) const = default;
};
BOOST_DESCRIBE_STRUCT(GidSlopePlane, (), (A, B, AnchorX, AnchorY))

/// A piece of ground that the party can stand on.
struct GidRegion {
    std::int16_t BaseElevation = 0;
    std::uint8_t SlopeShift = 0;
    std::optional<std::uint8_t> SlopeMagnitude; // only on sloped ground
    std::optional<std::uint8_t> SlopeBearing;
    std::vector<GidSubedge> Subedges;
    std::optional<GidSlopePlane> Slope;

    bool operator==(const GidRegion&) const = default;
};
BOOST_DESCRIBE_STRUCT(GidRegion, (), (BaseElevation, SlopeShift, SlopeMagnitude, SlopeBearing, Subedges, Slope))

/// The ground that a thing brings with it.
struct TableGidInfo {
    std::int16_t XRadius = 0;
    std::int16_t YRadius = 0;
    std::uint8_t Flags = 0;
    std::vector<GidRegion> Regions;

    bool IsSloped() const { return (Flags & 2) != 0; }

    bool operator==(const TableGidInfo&) const = default;
};
BOOST_DESCRIBE_STRUCT(TableGidInfo, (), (XRadius, YRadius, Flags, Regions))

struct ZoneTableEntry {
    int Index = 0;
    std::string Key; // "base:tbl:z05:3"
    std::string Name;
    TableDatInfo Dat;
    TableGidInfo Gid;
    std::optional<std::string> Behavior; // what handles a click: "door", "container"
    std::optional<InteractionProfile> Interaction;
};
BOOST_DESCRIBE_STRUCT(ZoneTableEntry, (), (Index, Key, Name, Dat, Gid, Behavior, Interaction))

struct MapSection {
    std::vector<std::string> Names;
    std::uint16_t Capacity = 0;
    std::uint16_t StringPoolSize = 0;

    bool operator==(const MapSection&) const = default;
};
BOOST_DESCRIBE_STRUCT(MapSection, (), (Names, Capacity, StringPoolSize))

struct ZoneTable {
    static constexpr ResourceType Type = ResourceType::TBL;

    std::string Id;
    std::vector<ZoneTableEntry> Entries;
    Quillmere::MapSection MapSection;
};
BOOST_DESCRIBE_STRUCT(ZoneTable, (), (Id, Entries, MapSection))

extern template const TypeInfo& TypeOf<ZoneTable>();

} // namespace Quillmere
