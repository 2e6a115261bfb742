/*
 * Turns a table entry into the text of the info panel. Describe joins the sections for the entity,
 * its levels of detail, the geometry of the first level and the ground, each made by a helper that
 * copes with missing parts. The kind of a mesh is judged by its first face record, both for the
 * face counts and for the summary of types.
 */
#include "game/developer/ModelInfoText.hpp"

#include "game/world/model/meshes/TblMeshConverter.hpp"

namespace Quillmere {

namespace {

// Null for a mesh without faces. The callers pass the result to dynamic_cast, which turns null
// into null, so they need no check of their own.
const MeshFaceRecord* FirstFace(const MeshRecord& mesh)
{
    return mesh.MeshFaces.empty() ? nullptr : mesh.MeshFaces.front().get();
}

std::string Corner(const Position3DInt& corner)
{
    return fmt::format("({},{},{})", corner.X, corner.Y, corner.Z);
}

struct FaceCounts {
    int All = 0, Ok = 0, Lines = 0, Degenerate = 0, Bad = 0;
    std::size_t Fewest = 0, Most = 0; // vertices of an ok face

    // Puts each face in exactly one group, so All is the sum of the other four. Two corners are
    // tested first, which leaves 0 or 1 for Degenerate. Bad means three or more corners, at least
    // one of them outside the vertex pool.
    void Add(const PolygonFace& face, std::size_t poolSize)
    {
        const std::size_t corners = face.VertexIndices.size();
        All++;
        if (corners == 2) {
            Lines++;
        } else if (corners < 3) {
            Degenerate++;
        } else if (std::ranges::any_of(face.VertexIndices, [&](int index) {
                       // The negative case is tested before the cast, which would turn it into a
                       // huge number.
                       return index < 0 || static_cast<std::size_t>(index) >= poolSize;
                   })) {
            Bad++;
        } else {
            // Fewest starts at 0, so the first ok face has to set it, or min would stay at 0. Ok
            // faces with 4, 3 and 5 corners give 4, 3, 3 for Fewest and 4, 4, 5 for Most.
            Fewest = Ok == 0 ? corners : std::min(Fewest, corners);
            Most = std::max(Most, corners);
            Ok++;
        }
    }
};

FaceCounts CountFaces(const LodLevel& lod)
{
    FaceCounts counts;
    for (const MeshRecord& mesh : lod.Meshes) {
        const auto* const polygons = dynamic_cast<const PolygonMeshFace*>(FirstFace(mesh));
        if (!polygons)
            continue;
        const auto pool = static_cast<std::size_t>(mesh.VertexPoolIndex);
        // A mesh that names a pool the level does not have gets size 0, so its faces with three or
        // more corners count as bad instead of being read from a wrong pool.
        const std::size_t size = pool < lod.VertexPools.size() ? lod.VertexPools[pool].size() : 0;
        for (const PolygonFace& face : polygons->Faces)
            counts.Add(face, size);
    }
    return counts;
}

std::string DescribeEntity(const TableDatInfo& model)
{
    std::string text = fmt::format("\n[Entity]\nType/DrawPri/Scale: {} / {} / {}\nFlags: 0x{:02X} ({})\nExtent: {}\n",
                                   ToText(model.EntityType), model.DrawPriority, model.VertexScale, model.EntityFlags,
                                   ModelInfoText::FlagsToString(model.EntityFlags), model.Extent);
    if (model.Unknown04 != 0 || model.Unknown06 != 0)
        text += fmt::format("Unk04/06: {} / {}\n", model.Unknown04, model.Unknown06);
    // The corners are optional, and both are needed for a box.
    return text + (model.Min && model.Max ? fmt::format("BBox: {}..{}\n", Corner(*model.Min), Corner(*model.Max))
                                          : "BBox: omitted (UNBOUNDED)\n");
}

std::string DescribeLods(const TableDatInfo& model)
{
    std::string text = fmt::format("\n[LODs] {} level(s)\n", model.Lods.size());
    for (std::size_t i = 0; i < model.Lods.size(); i++) {
        const LodLevel& lod = model.Lods[i];
        text += fmt::format(" {}: thr={} meshes={} [{}]\n", i, lod.Threshold, lod.Meshes.size(),
                            ModelInfoText::SummarizeFaceTypes(lod));
    }
    return text;
}

std::string DescribeGeometry(const TableDatInfo& model)
{
    // A model without levels is described as an empty one, with zeros for all counts.
    const LodLevel first = model.Lods.empty() ? LodLevel() : model.Lods.front();
    std::size_t vertices = 0;
    for (const auto& pool : first.VertexPools)
        vertices += pool.size();
    const FaceCounts faces = CountFaces(first);
    const SpriteBMeshFace* const sprite = TblMeshConverter::FindSpriteBFace(model);
    return fmt::format("\n[Geometry] (LOD 0)\nVerts: {}\nFaces: {} (ok={} line={} deg={} bad={})\n"
                       "Verts/Face: {}-{}\nSprite: {}\n",
                       vertices, faces.All, faces.Ok, faces.Lines, faces.Degenerate, faces.Bad, faces.Fewest,
                       faces.Most, sprite ? sprite->BitmapIndex : -1);
}

std::string DescribeGround(const TableGidInfo& ground)
{
    // A ground record equal to a default one holds nothing to tell, so the whole section is left
    // out.
    if (ground == TableGidInfo())
        return {};
    std::size_t edges = 0;
    for (const GidRegion& region : ground.Regions)
        edges += region.Subedges.size();
    return fmt::format("\n[GID]\nRadius: {}x{}\nFlags: 0x{:02X}{}\nRegions: {} (subedges={})\n", ground.XRadius,
                       ground.YRadius, ground.Flags, ground.IsSloped() ? " SLOPED" : "", ground.Regions.size(), edges);
}

} // namespace

std::string ModelInfoText::FlagsToString(int flags)
{
    // The last mask is the rest of the low byte: 0xFF without 0x20 and 0x40. Flags of 0x61 give
    // "UNBOUNDED|DEPTH_SORTED|0x01".
    constexpr int unbounded = 0x20, depthSorted = 0x40, others = 0x9F;
    std::vector<std::string> names;
    if (flags & unbounded)
        names.emplace_back("UNBOUNDED");
    if (flags & depthSorted)
        names.emplace_back("DEPTH_SORTED");
    if (flags & others)
        names.push_back(fmt::format("0x{:02X}", flags & others));
    return names.empty() ? "none" : fmt::format("{}", fmt::join(names, "|"));
}

std::string ModelInfoText::SummarizeFaceTypes(const LodLevel& lod)
{
    constexpr const char* names[] = {"P", "sA", "sB", "-"};
    int counts[4] = {};
    for (const MeshRecord& mesh : lod.Meshes) {
        const MeshFaceRecord* const face = FirstFace(mesh);
        // The number indexes both counts and names. A mesh without faces, or with a face of
        // another type, falls through to 3.
        const int kind = dynamic_cast<const PolygonMeshFace*>(face)   ? 0
                         : dynamic_cast<const SpriteAMeshFace*>(face) ? 1
                         : dynamic_cast<const SpriteBMeshFace*>(face) ? 2
                                                                      : 3;
        counts[kind]++;
    }
    std::vector<std::string> parts;
    for (int kind = 0; kind < 4; kind++) {
        // Kinds that do not occur are left out, so a level without meshes would be empty text and
        // shows "-" instead.
        if (counts[kind] > 0)
            parts.push_back(fmt::format("{}{}", counts[kind], names[kind]));
    }
    return parts.empty() ? "-" : fmt::format("{}", fmt::join(parts, " "));
}

std::string ModelInfoText::Describe(const ZoneTableEntry& entry, int typeId, const Box& bounds)
{
    // The box holds half sizes, so doubling gives the full width, height and depth of the mesh
    // before the viewer scales it.
    return fmt::format("Name: {}\nTypeId: {}\n", entry.Name, typeId) + DescribeEntity(entry.Dat) +
           DescribeLods(entry.Dat) + DescribeGeometry(entry.Dat) + DescribeGround(entry.Gid) +
           fmt::format("\nScene bounds: ({:.2f}, {:.2f}, {:.2f})", 2 * bounds.half.x, 2 * bounds.half.y,
                       2 * bounds.half.z);
}

} // namespace Quillmere
