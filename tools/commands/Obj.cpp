/*
 * Turns one entry of a zone's table into a Wavefront text file. The command checks the output name
 * and the entry's number, and AsObj builds the whole text in memory, so nothing is written when
 * the model turns out to have no faces. Vertices of all pools come first, then the four picture
 * corners, then the faces that refer to both by number.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/NewFile.hpp"

using namespace Quillmere;

namespace {

/// A model's most detailed level as Wavefront text: y up, a group for each mesh and frame, a material for each pen or
/// picture.
std::string AsObj(const ZoneTableEntry& shape)
{
    // A shape without levels gets an empty one and so ends in the error about missing faces.
    const LodLevel level = shape.Dat.Lods.empty() ? LodLevel() : shape.Dat.Lods.front();
    std::string text = fmt::format("# {}\n", shape.Name);
    std::vector<int> firstOf; // the number of each pool's first vertex
    int vertices = 1;
    for (const auto& pool : level.VertexPools) {
        // Wavefront counts vertices from 1 through the whole file, while faces count from 0 within
        // their pool. With pools of 8 and 4 vertices the second starts at 9, so its index 2
        // becomes 11.
        firstOf.push_back(vertices);
        vertices += static_cast<int>(pool.size());
        // Height moves from Z to y, and Y becomes a negative z. It is widened first, since the
        // lowest 32-bit number has no positive counterpart.
        for (const Position3DInt& vertex : pool)
            text += fmt::format("v {} {} {}\n", vertex.X, vertex.Z, -std::int64_t{vertex.Y});
    }
    text += "vt 0 1\nvt 1 1\nvt 1 0\nvt 0 0\n"; // a picture's corners, from the upper left on
    const std::size_t beforeFaces = text.size();
    for (std::size_t mesh = 0; mesh < level.Meshes.size(); mesh++) {
        const int pool = level.Meshes[mesh].VertexPoolIndex;
        // A negative pool index means that the mesh has no vertices to refer to, so its frames are
        // skipped.
        for (std::size_t frame = 0; pool >= 0 && frame < level.Meshes[mesh].MeshFaces.size(); frame++) {
            const auto* const group = dynamic_cast<const PolygonMeshFace*>(level.Meshes[mesh].MeshFaces[frame].get());
            if (!group)
                continue;
            text += fmt::format("g mesh{}_frame{}\n", mesh, frame);
            for (const PolygonFace& face : group->Faces) {
                // Only four corners were written above, so a textured face with another number of
                // vertices gets a pen material.
                const bool isPicture = (face.Flags & PolygonFace::TexturedFlag) != 0 && face.VertexIndices.size() == 4;
                text += fmt::format("usemtl {}{}\nf", isPicture ? "picture" : "pen", face.VgaColor);
                // Walking backwards turns the winding round. Each vertex keeps its own corner:
                // indices 0 to 3 in the first pool give "f 4/4 3/3 2/2 1/1".
                for (std::size_t i = face.VertexIndices.size(); i > 0; i--) { // here the front is anticlockwise
                    text += fmt::format(" {}", firstOf.at(static_cast<std::size_t>(pool)) + face.VertexIndices[i - 1]);
                    if (isPicture)
                        text += fmt::format("/{}", i);
                }
                text += '\n';
            }
        }
    }
    if (text.size() == beforeFaces)
        throw Errors::NotFound(fmt::format("\"{}\" has no faces; './dev model' draws pictures, too", shape.Name));
    return text;
}

} // namespace

COMMAND(Obj, "obj", "FOLDER TABLE ENTRY OUT.obj", "writes a model of a zone's table for 3D programs")
{
    if (arguments.size() != 4)
        throw Tools::WrongUse();
    Tools::CheckIsNew(arguments[3]);
    const auto files = ResourceProviderFactory::CreateResourceProvider(arguments[0]);
    const auto table = files->GetResource<ZoneTable>(arguments[1]);
    const int entry = ParseInt(arguments[2]);
    if (entry < 0 || entry >= static_cast<int>(table->Entries.size()))
        throw Errors::NotFound(fmt::format("{} has entries 0 to {}", arguments[1], table->Entries.size() - 1));
    WriteFile(arguments[3], AsObj(table->Entries[entry]));
    return 0;
}
