/*
 * Makes billboards for models that are one picture and for frames of creature packages. Both forms
 * of BuildBillboard put the pivot at the quad's origin through CreateAnchoredQuad and return the
 * real size apart from it, as a scale. The quad's bounds are therefore unscaled too. The first
 * form also lifts the picture by the height of a model vertex, while the second narrows the
 * texture coordinates to a rectangle of the sheet.
 */
#include "game/world/model/meshes/TblSpriteConverter.hpp"

#include "game/records/WorldUp.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

constexpr float AcrossOld = SpriteBMeshFace::TexturePixelsAcross, DownOld = SpriteBMeshFace::TexturePixelsDown;

std::shared_ptr<Mesh> TblSpriteConverter::CreateAnchoredQuad(float pivotU, float pivotV, float rise)
{
    // The pivot counts down from the top while y points up. A pivot of (0.5, 1) without rise puts
    // x from -0.5 to 0.5 and y from 0 to 1, so the picture stands on its place.
    const float left = -pivotU, right = 1 - pivotU, top = pivotV + rise, bottom = top - 1;
    auto quad = std::make_shared<Mesh>();
    quad->name = "BillboardQuad";
    const std::pair<Vec3, Vec2> corners[] = {
        {{left, bottom, 0}, {0, 0}}, {{right, bottom, 0}, {1, 0}}, {{right, top, 0}, {1, 1}}, {{left, top, 0}, {0, 1}}};
    for (const auto& [place, uv] : corners)
        quad->vertices.push_back({.place = place, .uv0 = uv});
    quad->indices = {0, 2, 1, 0, 3, 2};
    quad->parts = {{0, 6}};
    CoverTurns(*quad, 0);
    return quad;
}

void TblSpriteConverter::CoverTurns(Mesh& quad, float vary)
{
    float across = 0, top = -std::numeric_limits<float>::max(), bottom = std::numeric_limits<float>::max();
    for (const MeshVertex& vertex : quad.vertices) {
        across = std::max(across, std::abs(vertex.place.x));
        top = std::max(top, vertex.place.y);
        bottom = std::min(bottom, vertex.place.y);
    }
    const float small = 1 - vary, large = 1 + vary;
    // Both sizes are tried because an edge may lie on either side of the origin. With a `vary` of
    // 0.1, a bottom of 0.2 is lowest when shrunk, at 0.18, but one of -0.2 when enlarged, at
    // -0.22.
    const float upper = std::max(small * top, large * top), lower = std::min(small * bottom, large * bottom);
    // Centre and half extents. A turn about the y axis carries x into z, so both get the same
    // reach.
    quad.bounds = {{0, (upper + lower) / 2, 0}, {large * across, (upper - lower) / 2, large * across}};
}

auto TblSpriteConverter::BuildBillboard(const TableDatInfo& model, const SpriteBMeshFace& face, int textureWidth,
                                        int textureHeight) -> Billboard
{
    const float oldWidth = static_cast<float>(textureWidth) / AcrossOld;
    const float oldHeight = static_cast<float>(textureHeight) / DownOld;
    const auto unitsAPixel = static_cast<float>(face.WorldPerOriginalPixel(model.Extent, textureWidth, textureHeight));
    const float width = oldWidth * unitsAPixel;
    const float height = oldHeight * unitsAPixel * static_cast<float>(WorldUp::Aspect);

    // An empty texture would mean a division by zero, so the pivot falls back to the middle of the
    // lower edge.
    const float u = textureWidth < 1 ? 0.5f : std::clamp(static_cast<float>(face.AnchorX) / oldWidth, 0.f, 1.f);
    const float v = textureHeight < 1 ? 1.f : std::clamp(static_cast<float>(face.AnchorY) / oldHeight, 0.f, 1.f);
    // The quad is 1 high, so the lift becomes a share of the height: 30 on a height of 120 gives
    // 0.25.
    const float rise = height > 0 ? static_cast<float>(SpriteAnchorRise(model, face)) / height : 0;
    constexpr float unit = OrvCoordinateConverter::WorldScale;
    return {CreateAnchoredQuad(u, v, rise), {width / unit, height / unit, width / unit}};
}

auto TblSpriteConverter::BuildBillboard(const PackageFrame& frame, double worldPerPixel, int sheetWidth,
                                        int sheetHeight) -> Billboard
{
    const auto [x, y, width, height] = frame.SheetRect;
    const auto share = [](int part, int whole) {
        return static_cast<float>(part) / static_cast<float>(std::max(1, whole));
    };
    // The anchor counts from the corner of the full frame, so the offset of the trimmed picture
    // comes off first. An anchor at 50 with an offset of 10 and a width of 80 gives 0.5.
    auto quad = CreateAnchoredQuad(share(frame.AnchorInFrame.X - frame.SpriteSourceSize.X, width),
                                   share(frame.AnchorInFrame.Y - frame.SpriteSourceSize.Y, height), 0);
    // The sheet's rows count from the top but v from the bottom. A rectangle at y 0 with height 64
    // on a sheet 256 high covers v from 0.75 to 1.
    for (MeshVertex& vertex : quad->vertices)
        vertex.uv0 = {share(x, sheetWidth) + vertex.uv0.x * share(width, sheetWidth),
                      1 - share(y + height, sheetHeight) + vertex.uv0.y * share(height, sheetHeight)};
    const auto unit = static_cast<float>(worldPerPixel / OrvCoordinateConverter::WorldScale);
    const float across = static_cast<float>(width) * unit;
    return {std::move(quad), {across, static_cast<float>(height * WorldUp::Aspect) * unit, across}};
}

int TblSpriteConverter::SpriteAnchorRise(const TableDatInfo& model, const SpriteBMeshFace& face)
{
    constexpr int noVertex = 255;
    if (face.VertexIndex == noVertex || model.Lods.empty())
        return 0;
    const LodLevel& level = model.Lods.front();
    for (const MeshRecord& mesh : level.Meshes) {
        const auto pool = static_cast<std::size_t>(mesh.VertexPoolIndex); // -1 becomes larger than any index
        // The pool index belongs to the mesh, so the mesh that owns the face is found by address.
        // A copy of the face would match none and give 0.
        const bool isHere =
            std::ranges::any_of(mesh.MeshFaces, [&](const auto& record) { return record.get() == &face; });
        if (isHere && pool < level.VertexPools.size() && face.VertexIndex < level.VertexPools[pool].size())
            return level.VertexPools[pool][face.VertexIndex].Z;
    }
    return 0;
}

} // namespace Quillmere
