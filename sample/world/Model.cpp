/*
 * Turns simple solids into the faces, vertices and ground regions of a zone table entry. Wall,
 * Box, Beam, Log and LightWindows work out corners in the piece's own space and hand them to Face,
 * which applies spot, picks a mesh and stores the polygon. Stand and Cover write to the entry
 * themselves. The entry and the frame number are shared by these calls: spot has to be set before
 * a piece is added, NextFrame comes between pictures, and Finish comes last, as it measures what
 * was added and gives the entry away.
 */
#include "sample/world/Model.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "game/records/WorldUp.hpp"

#include <numbers>

namespace Quillmere::Sample {

namespace {

constexpr std::size_t MostVertices = 250; // 255 ends a face
constexpr int OneSided = 1;

/// The normal, whose length is twice the area.
Vec3 NormalOf(std::span<const Vec3> corners)
{
    Vec3 normal;
    // The later corner comes first in each product, so corners that go round clockwise give a
    // normal towards the viewer. The square (0,0), (0,1), (1,1), (1,0) seen from above adds up to
    // z = 2.
    for (std::size_t i = 2; i < corners.size(); i++)
        normal += Cross(corners[i] - corners[0], corners[i - 1] - corners[0]);
    return normal;
}

/// The light comes from above, and a bit more from the front and from the left.
Pen ShadeOf(const Ramp& ramp, Vec3 normal)
{
    const Vec3 facing = Normalized(normal);
    // A face that looks up gets 0.8, the front 0.74, the left side 0.62 and the back 0.26. For a
    // normal of length 1 the light stays between about 0.1 and 0.9.
    const float light = 0.5f + 0.3f * facing.z - 0.12f * facing.x - 0.24f * facing.y;
    return ramp.At(RoundEven(light * static_cast<float>(ramp.Steps())));
}

std::int8_t InByte(float value)
{
    return RoundEven<std::int8_t>(value);
}

} // namespace

Vec3 Spot::operator()(Vec3 p) const
{
    const float turned = degrees * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(turned);
    const float sine = std::sin(turned);
    // Turns about the upright axis first and moves afterwards: with 90 degrees (1,0,0) becomes
    // (0,1,0) before place is added.
    return place + Vec3{cosine * p.x - sine * p.y, sine * p.x + cosine * p.y, p.z};
}

void Model::NextFrame()
{
    // The first call leads from -1 to frame 0; polygons added before it stay in static meshes.
    _frame++;
}

MeshRecord& Model::MeshFor(std::size_t corners)
{
    LodLevel& level = _entry.Dat.Lods.front();
    const std::uint8_t flags = _frame < 0 ? MeshRecord::Static : 0;
    // Counts all corners as new, although VertexAt may find some in the pool already, so the limit
    // holds in the worst case.
    const auto hasRoom = [&](const MeshRecord& mesh) {
        return mesh.RuntimeFlagsIndex == flags &&
               level.VertexPools.at(static_cast<std::size_t>(mesh.VertexPoolIndex)).size() + corners <= MostVertices;
    };
    auto mesh = std::ranges::find_if(level.Meshes, hasRoom);
    if (mesh == level.Meshes.end()) {
        level.Meshes.push_back(
            {.RuntimeFlagsIndex = flags, .VertexPoolIndex = static_cast<int>(level.VertexPools.size())});
        level.VertexPools.emplace_back();
        mesh = level.Meshes.end() - 1;
    }
    // The index of an entry is its frame, so a mesh first used in frame 2 gets empty faces for 0
    // and 1. The second test is for static meshes, as no size is <= -1.
    while (static_cast<int>(mesh->MeshFaces.size()) <= _frame || mesh->MeshFaces.empty())
        mesh->MeshFaces.push_back(std::make_shared<PolygonMeshFace>());
    return *mesh;
}

int Model::VertexAt(std::vector<Position3DInt>& pool, Vec3 place)
{
    // Rounding comes before the search, so faces that meet at the same whole unit share a vertex.
    const Position3DInt vertex{RoundEven(place.x), RoundEven(place.y), RoundEven(place.z)};
    const auto found = std::ranges::find(pool, vertex);
    if (found != pool.end())
        return static_cast<int>(found - pool.begin());
    pool.push_back(vertex);
    return static_cast<int>(pool.size()) - 1;
}

void Model::Face(std::span<const Vec3> corners, const Skin& skin, bool bothSides)
{
    std::vector<Vec3> placed;
    for (const Vec3 corner : corners)
        placed.push_back(spot(corner));
    MeshRecord& mesh = MeshFor(placed.size());
    PolygonFace face{.Flags = static_cast<std::uint8_t>(PolygonFace::FilledFlag | (bothSides ? 0 : OneSided))};
    if (skin.picture >= 0) {
        face.Flags |= PolygonFace::TexturedFlag;
        // The colour field carries the picture's number here, which has to fit into a byte.
        face.VgaColor = static_cast<std::uint8_t>(skin.picture);
    } else {
        // Taken from the placed corners, so the shade follows the turn of the piece.
        face.VgaColor = ShadeOf(skin.ramp, NormalOf(placed));
        if (skin.isOutline)
            face.Flags &= ~PolygonFace::FilledFlag;
    }
    auto& pool = _entry.Dat.Lods.front().VertexPools[mesh.VertexPoolIndex];
    for (const Vec3 corner : placed)
        face.VertexIndices.push_back(VertexAt(pool, corner));
    // Puts a longer copy in place of the current frame's face. The cast needs a polygon face
    // there, the kind that MeshFor adds.
    auto faces = std::make_shared<PolygonMeshFace>(static_cast<const PolygonMeshFace&>(*mesh.MeshFaces.back()));
    faces->Faces.push_back(std::move(face));
    mesh.MeshFaces.back() = std::move(faces);
    // Passes the corners on as given, since the panes go through Face too and would otherwise be
    // moved and turned twice. Their skin has no lit glass, so this goes only one level deep.
    if (skin.hasLitGlass)
        LightWindows(corners);
}

void Model::LightWindows(std::span<const Vec3> corners)
{
    constexpr float pixels = 32, before = 10;
    const Vec3 out = Normalized(NormalOf(corners)) * before;
    // Finds a pixel's place between the upper and the lower edge, a bit in front of the wall's
    // plane. It needs four corners, from the upper left on. On a wall 1600 wide, x = 6 lies 300
    // units from the left.
    const auto at = [&](float x, float y) {
        const Vec3 upper = corners[0] + (corners[1] - corners[0]) * (x / pixels);
        const Vec3 lower = corners[3] + (corners[2] - corners[3]) * (x / pixels);
        return upper + (lower - upper) * (y / pixels) + out;
    };
    // Two windows with two panes each: 6 to 9 and 10 to 13, then 19 to 22 and 23 to 26.
    for (const float x : {6.f, 10.f, 19.f, 23.f})
        Face(std::array{at(x, 6), at(x + 3, 6), at(x + 3, 13), at(x, 13)}, {.ramp = Pens::LampLight});
}

void Model::Wall(const std::array<Vec3, 4>& corners, std::span<const Skin> skins, int rows, bool bothSides)
{
    // Neighbouring fields get their common corners from the same formula, so they meet without a
    // gap. Two skins on a wall 3200 wide take 1600 each.
    const auto at = [&](std::size_t column, int row) {
        const float across = static_cast<float>(column) / static_cast<float>(skins.size());
        const float down = static_cast<float>(row) / static_cast<float>(rows);
        const Vec3 upper = corners[0] + (corners[1] - corners[0]) * across;
        const Vec3 lower = corners[3] + (corners[2] - corners[3]) * across;
        return upper + (lower - upper) * down;
    };
    for (int row = 0; row < rows; row++)
        for (std::size_t i = 0; i < skins.size(); i++)
            Face(std::array{at(i, row), at(i + 1, row), at(i + 1, row + 1), at(i, row + 1)}, skins[i], bothSides);
}

// Adds four sides and the top, but no bottom. low has to be the smaller corner on each axis, so
// that the faces look outwards.
void Model::Box(Vec3 low, Vec3 high, const Skin& skin)
{
    const auto side = [&](Vec3 a, Vec3 b) { // a wall's lower edge, from left to right
        Face(std::array{Vec3{a.x, a.y, high.z}, Vec3{b.x, b.y, high.z}, b, a}, skin);
    };
    const Vec3 right{high.x, low.y, low.z};
    const Vec3 left{low.x, high.y, low.z};
    const Vec3 behind{high.x, high.y, low.z};
    side(low, right);
    side(right, behind);
    side(behind, left);
    side(left, low);
    Face(std::array{Vec3{low.x, high.y, high.z}, high, Vec3{high.x, low.y, high.z}, Vec3{low.x, low.y, high.z}}, skin);
}

void Model::Beam(Vec3 from, Vec3 to, float thick, const Skin& skin)
{
    const Vec3 along = Normalized(to - from);
    // For a nearly upright beam the product with the z axis would be close to zero and give no
    // usable direction, so y takes its place.
    const Vec3 aside = Normalized(Cross(along, std::abs(along.z) > 0.9f ? Vec3{0, 1, 0} : Vec3{0, 0, 1})) * (thick / 2);
    const Vec3 over = Cross(aside, along);
    const std::array<Vec3, 4> edges{aside + over, over - aside, -aside - over, aside - over};
    for (std::size_t i = 0; i < 4; i++) {
        const Vec3 edge = edges[i];
        const Vec3 next = edges[(i + 1) % 4];
        Face(std::array{from + next, to + next, to + edge, from + edge}, skin);
    }
    Face(std::array{to + edges[0], to + edges[1], to + edges[2], to + edges[3]}, skin);
    // This end is seen from the other side, so its corners run backwards.
    Face(std::array{from + edges[0], from + edges[3], from + edges[2], from + edges[1]}, skin);
}

void Model::Log(Vec3 from, Vec3 to, float thick, float thin, const Skin& skin)
{
    const std::size_t sides = Length(to - from) < thick ? 12 : 8; // a wheel is seen from its end
    const Vec3 along = Normalized(to - from);
    const Vec3 aside = Normalized(Cross(along, std::abs(along.z) > 0.9f ? Vec3{0, 1, 0} : Vec3{0, 0, 1}));
    const Vec3 over = Cross(aside, along);
    std::vector<Vec3> near;
    std::vector<Vec3> far;
    for (std::size_t i = 0; i < sides; i++) {
        // The half step puts flat sides, not edges, at the top and bottom of a level log.
        const float angle = 2 * std::numbers::pi_v<float> * (static_cast<float>(i) + 0.5f) / static_cast<float>(sides);
        const Vec3 out = aside * std::cos(angle) + over * std::sin(angle);
        near.push_back(from + out * (thick / 2));
        far.push_back(to + out * (thin / 2));
    }
    for (std::size_t i = 0; i < sides; i++) {
        const std::size_t next = (i + 1) % sides;
        // With thin at 0 the far corners would all fall on the same point, so triangles are enough
        // and the far end gets no face.
        if (thin == 0)
            Face(std::array{near[next], to, near[i]}, skin);
        else
            Face(std::array{near[next], far[next], far[i], near[i]}, skin);
    }
    Face(std::vector(near.rbegin(), near.rend()), skin);
    if (thin != 0)
        Face(far, skin);
}

void Model::Stand(const StandingPicture& picture)
{
    auto face = std::make_shared<SpriteBMeshFace>();
    face->RenderType = 2;
    face->BitmapIndex = static_cast<std::uint16_t>(picture.number);
    face->AnchorX = static_cast<std::uint8_t>(picture.width / 2);
    face->AnchorY = static_cast<std::uint8_t>(picture.height - picture.foot);
    face->SizeScale = SpriteBMeshFace::SizeScaleDivisor;
    face->VertexIndex = MeshRecord::Static;
    auto& meshes = _entry.Dat.Lods.front().Meshes;
    if (meshes.empty())
        meshes.push_back({.RuntimeFlagsIndex = MeshRecord::Static});
    meshes.front().MeshFaces.push_back(std::move(face));
    // World units for one pixel. The longer side sets the Extent, so a picture of 160 by 80 gets
    // twice the Extent of one of 80 by 80 with the same high.
    const double pixel = picture.high / WorldUp::Aspect / picture.height;
    _entry.Dat.Extent = RoundEven(pixel * std::max(picture.width, picture.height));
    _entry.Dat.EntityFlags = 0x60; // it has no bounds, and faces the viewer
}

void Model::Cover(std::span<const Vec3> outline)
{
    constexpr float unit = 1 << Scale;
    std::vector<Vec3> corners;
    for (const Vec3 corner : outline)
        corners.push_back(spot(corner) / unit);
    GidRegion region;
    for (std::size_t i = 0; i < corners.size(); i++) {
        const Vec3 along = corners[(i + 1) % corners.size()] - corners[i];
        // Scales the longer part of the edge to 127 to use the whole range of a signed byte;
        // neighbouring corners have to differ in x or y. An edge along (400, 0) becomes (0, -127),
        // which points out of an anticlockwise outline.
        const float longest = 127 / std::max(std::abs(along.x), std::abs(along.y));
        region.Subedges.push_back({InByte(along.y * longest), InByte(-along.x * longest),
                                   RoundEven<std::int16_t>(corners[i].x), RoundEven<std::int16_t>(corners[i].y)});
        // Rounded up so that the radius holds the whole outline: x = 802 is 200.5 in quarters and
        // gives 201, which stands for 804.
        _entry.Gid.XRadius = std::max(_entry.Gid.XRadius, Ceiling<std::int16_t>(std::abs(corners[i].x)));
        _entry.Gid.YRadius = std::max(_entry.Gid.YRadius, Ceiling<std::int16_t>(std::abs(corners[i].y)));
    }
    const auto height = [](float z) {
        return Saturate<std::int16_t>(WorldUp::FromOriginal(WorldUp::ToOriginal(RoundEven(z))));
    };
    region.BaseElevation = height(corners[0].z);
    // The anticlockwise outline makes this normal point down, but the quotients below are the same
    // for either sign. The plane mustn't be upright, or they would divide by zero.
    const Vec3 normal = Normalized(NormalOf(corners));
    if (std::abs(normal.z) < 0.9999f) {
        // How much the plane falls from its first corner on; files keep these in bytes, times a factor.
        const float fallX = normal.x / normal.z;
        const float fallY = normal.y / normal.z;
        constexpr float most = 127;
        // Rounding up keeps both parts within 127. Leaving Aspect out, a fall of 0.5 gives 2048 /
        // 127 = 16.1, so 17, and steep then gives 2048 / 17, about 120.
        region.SlopeShift =
            Ceiling<std::uint8_t>(4096 * std::max(std::abs(fallX), std::abs(fallY)) / most / WorldUp::Aspect);
        const auto steep = [&](float fall) {
            const int old = RoundEven(fall * 4096 / static_cast<float>(region.SlopeShift) / WorldUp::Aspect);
            return static_cast<std::int16_t>(WorldUp::FromOriginal(old));
        };
        region.Slope = GidSlopePlane{steep(fallX), steep(fallY), RoundEven<std::int16_t>(corners[0].x),
                                     RoundEven<std::int16_t>(corners[0].y)};
        _entry.Gid.Flags = 2;
    }
    _entry.Gid.Regions.push_back(std::move(region));
}

ZoneTableEntry Model::Finish()
{
    TableDatInfo& dat = _entry.Dat;
    LodLevel& level = dat.Lods.front();
    if (!dat.IsUnbounded()) {
        Position3DInt low;
        Position3DInt high;
        for (const auto& pool : level.VertexPools) {
            for (const Position3DInt& vertex : pool) {
                low = {std::min(low.X, vertex.X), std::min(low.Y, vertex.Y), std::min(low.Z, vertex.Z)};
                high = {std::max(high.X, vertex.X), std::max(high.Y, vertex.Y), std::max(high.Z, vertex.Z)};
            }
        }
        dat.Min = low;
        dat.Max = high;
        // The farthest reach from the origin in x or y: with x from -300 to 500 and y from -200 to
        // 100 it is 500.
        dat.Extent = std::max({-low.X, -low.Y, high.X, high.Y});
    }
    for (MeshRecord& mesh : level.Meshes)
        if (mesh.VertexPoolIndex >= 0)
            mesh.VertexCount = static_cast<std::uint8_t>(level.VertexPools[mesh.VertexPoolIndex].size());
    // One sloped region marks the whole entry, so flat regions beside it get these values too.
    if (_entry.Gid.IsSloped()) {
        for (GidRegion& region : _entry.Gid.Regions) {
            region.SlopeMagnitude = 0;
            region.SlopeBearing = 0;
        }
    }
    // Moves the entry out, so nothing can be added to the model afterwards.
    return std::move(_entry);
}

} // namespace Quillmere::Sample
