/*
 * Flattens the first level of detail of a model into one list of polygons, each tied to the
 * scene-space vertices that its indices point into. Gather leaves broken faces in the list, so
 * callers must pass IsRenderable or IsRenderableLine before Points, which indexes without a check.
 * The faces point into the model's own records but share ownership of the converted vertices. The
 * vector helpers at the end work on plain corner lists.
 */
#include "game/world/model/meshes/ModelFaces.hpp"

#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

using namespace ModelFaces;

static bool HasCorners(const GatheredFace& face)
{
    const auto exists = [&](int index) { return index >= 0 && index < static_cast<int>(face.Vertices->size()); };
    return face.Face->CullMode() != FaceCullMode::Skip && std::ranges::all_of(face.Face->VertexIndices, exists);
}

bool GatheredFace::IsRenderable() const
{
    return Face->VertexIndices.size() >= 3 && HasCorners(*this);
}

bool GatheredFace::IsRenderableLine() const
{
    return Face->VertexIndices.size() == 2 && HasCorners(*this);
}

bool GatheredFace::IsOutline() const
{
    return Face->VertexIndices.size() == 2 ||
           (Face->Flags & (PolygonFace::FilledFlag | PolygonFace::TexturedFlag)) == 0;
}

std::vector<Vec3> GatheredFace::Points() const
{
    std::vector<Vec3> points;
    points.reserve(Face->VertexIndices.size());
    for (const int index : Face->VertexIndices)
        points.push_back((*Vertices)[index]);
    return points;
}

std::vector<GatheredFace> ModelFaces::Gather(const TableDatInfo& model)
{
    std::vector<GatheredFace> faces;
    if (model.Lods.empty())
        return faces;
    const LodLevel& level = model.Lods.front();
    std::vector<std::shared_ptr<const VertexPool>> pools(level.VertexPools.size());
    for (const MeshRecord& mesh : level.Meshes) {
        const auto pool = static_cast<std::size_t>(mesh.VertexPoolIndex); // -1 becomes larger than any index
        // The first frame decides for the whole mesh. Later frames of another type add no faces,
        // but still use up their frame number.
        if (pool >= pools.size() || mesh.MeshFaces.empty() ||
            !dynamic_cast<const PolygonMeshFace*>(mesh.MeshFaces.front().get()))
            continue;
        // Several meshes may name the same pool, so it is converted on first use and then shared.
        if (!pools[pool]) {
            VertexPool converted;
            for (const Position3DInt& vertex : level.VertexPools[pool])
                converted.push_back(OrvCoordinateConverter::ConvertPosition(vertex.X, vertex.Y, vertex.Z));
            pools[pool] = std::make_shared<const VertexPool>(std::move(converted));
        }
        for (std::size_t frame = 0; frame < mesh.MeshFaces.size(); frame++) {
            if (const auto* const polygons = dynamic_cast<const PolygonMeshFace*>(mesh.MeshFaces[frame].get())) {
                for (const PolygonFace& face : polygons->Faces)
                    faces.push_back({&face, pools[pool], mesh.RuntimeFlagsIndex, static_cast<std::uint8_t>(frame)});
            }
        }
    }
    return faces;
}

Vec3 ModelFaces::NormalOf(const std::vector<Vec3>& corners)
{
    Vec3 normal;
    for (std::size_t i = 0; i < corners.size(); i++) {
        const Vec3 a = corners[i], b = corners[(i + 1) % corners.size()];
        // Newell's sum over the edges, which also holds for concave outlines. The unit square
        // (0,0,0), (1,0,0), (1,1,0), (0,1,0) gives (0,0,2), so anticlockwise corners point the
        // normal at the viewer.
        normal = normal + Vec3{(a.y - b.y) * (a.z + b.z), (a.z - b.z) * (a.x + b.x), (a.x - b.x) * (a.y + b.y)};
    }
    return normal;
}

Vec3 ModelFaces::CentreOf(const std::vector<Vec3>& corners)
{
    Vec3 sum;
    for (const Vec3 corner : corners)
        sum = sum + corner;
    return corners.empty() ? sum : sum * (1 / static_cast<float>(corners.size()));
}

Vec3 ModelFaces::DirectionOf(Vec3 v)
{
    const float length = Length(v);
    // The threshold avoids a division by a length near zero, and lets callers compare the result
    // with Vec3().
    return length > 1e-5f ? v * (1 / length) : Vec3();
}

} // namespace Quillmere
