/*
 * Checks zone files and what has to agree with them: layers and corners of shapes, shapes with
 * fixed numbers, steps and turns, the questions at towns and crossings, and places of arrival. The
 * checks share no state, so their order doesn't matter; each reads its files from the folder and
 * adds what it finds to found.faults. The array at the top ties the record types of zones to the
 * functions that encode them.
 */
#include "game/records/TeleportDestination.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/records/world/DefFamily.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/Zones.hpp"

namespace Quillmere::Sample {

namespace {

// Encode is overloaded, and the type in angle brackets picks the one that is meant.
const EncoderAdded zoneEncoders[] = {
    Encodes<ZoneTable>(Encode), Encodes<ZoneDefinition>(Encode), Encodes<ZoneMap>(Encode),
    Encodes<ZoneRef>(Encode),   Encodes<ZoneAppearance>(Encode), Encodes<WorldTile>(Encode),
};

// Written as in the sources, for example 1/11,15:16,22, so that the place can be looked up there.
std::string NameOf(const Place& place)
{
    return fmt::format("{}/{},{}:{},{}", place.zone, place.tileX, place.tileY, place.cellX, place.cellY);
}

} // namespace

// Pictures need four corners; roads lie on the ground, and houses stand on it
CHECKS(Shapes)
{
    for (const int zone : Zones) {
        const std::string name = fmt::format("Z{:02}.TBL", zone);
        const auto shapes = folder.files->GetResource<ZoneTable>(name);
        // The first shape is taken for the ground. Roads belong in the layers from 1 up to just
        // below it: with ground in 3, in 1 or 2. Buildings and fences need layer 0, because Raise
        // doesn't lift things in other layers onto hills.
        const int ground = shapes->Entries.at(0).Dat.DrawPriority;
        for (const ZoneTableEntry& shape : shapes->Entries) {
            using enum WorldEntityType;
            const WorldEntityType kind = shape.Dat.EntityType;
            const int layer = shape.Dat.DrawPriority;
            if ((kind == Road && (layer == 0 || layer >= ground)) ||
                ((kind == Building || kind == Fence) && layer != 0))
                found.faults.push_back(fmt::format("{}: \"{}\" lies in layer {}", name, shape.Name, layer));
            // All levels of detail are gone through, and groups other than polygons are passed
            // over, as the cast gives null for them.
            for (const LodLevel& level : shape.Dat.Lods)
                for (const MeshRecord& mesh : level.Meshes)
                    for (const auto& group : mesh.MeshFaces)
                        if (const auto* const polygons = dynamic_cast<const PolygonMeshFace*>(group.get()))
                            for (const PolygonFace& face : polygons->Faces)
                                if ((face.Flags & PolygonFace::TexturedFlag) != 0 && face.VertexIndices.size() != 4)
                                    found.faults.push_back(fmt::format("{}: a picture of \"{}\" has {} corners", name,
                                                                       shape.Name, face.VertexIndices.size()));
        }
    }
}

// The program finds some shapes by their numbers
CHECKS(KnownShapes)
{
    using enum WorldEntityType;
    const struct {
        int zone;
        std::size_t number;
        std::optional<WorldEntityType> kind; // none for an explosion, which has a picture for each of its moments
    } known[] = {{1, 166, Bag}, {1, 181, Ground}, {1, 182, {}}, {2, 92, Door},
                 {2, 93, Door}, {2, 137, Bag},    {2, 142, {}}};
    constexpr std::size_t moments = 3;
    for (const auto& [zone, number, kind] : known) {
        const std::string name = fmt::format("Z{:02}.TBL", zone);
        const auto shapes = folder.files->GetResource<ZoneTable>(name);
        const TableDatInfo& dat = shapes->Entries.at(number).Dat;
        // The tests for empty lists come first, since the last one reads the first mesh. An
        // explosion has no type to compare, so its groups of faces are counted instead, and two
        // are too few.
        if (dat.Lods.empty() || dat.Lods[0].Meshes.empty() ||
            (kind ? dat.EntityType != *kind : dat.Lods[0].Meshes[0].MeshFaces.size() < moments))
            found.faults.push_back(
                fmt::format("{}: shape {} must be {}", name, number, kind ? ToText(*kind) : "an explosion"));
    }
}

// With other steps and turns the party leaves its road
CHECKS(Steps)
{
    const auto movement = folder.files->GetResource<MovementData>("MOVEMENT.DAT");
    // Zero is caught before it can divide. A step must fit into a cell a whole number of times and
    // be a multiple of 4 as well.
    for (const int step : movement->StepDistances)
        if (step <= 0 || Place::CellSize % step != 0 || step % 4 != 0)
            found.faults.push_back(fmt::format("MOVEMENT.DAT: a step of {} doesn't lead from cell to cell", step));
    // A full circle is 65536, so an eighth is 8192. Turns of 2048 reach it in four; turns of 3000
    // go from 6000 to 9000 and miss it.
    for (const int turn : movement->TurnAngles)
        if (turn <= 0 || 8192 % turn != 0)
            found.faults.push_back(fmt::format("MOVEMENT.DAT: turns of {} miss the eighth of a circle", turn));
}

// A player who is asked can say yes
CHECKS(Triggers)
{
    const auto towns = folder.files->GetResource<DefFamilyFile<DefTownEntry>>("DEF_TOWN.DAT");
    // The entries that DefinitionsOf puts in gaps are checked like the others.
    for (const auto& record : towns->Records)
        if (record.Payload.DialogId == 0)
            found.faults.push_back("DEF_TOWN.DAT: a town doesn't ask, so nobody gets in");
    const auto crossings = folder.files->GetResource<DefFamilyFile<DefZoneEntry>>("DEF_ZONE.DAT");
    // DialogId2 may be 0, for the question is the first dialog.
    for (const auto& record : crossings->Records)
        if (record.Payload.DialogId1 == 0)
            found.faults.push_back("DEF_ZONE.DAT: a crossing doesn't ask, so nobody gets through");
}

// The party arrives on open ground
CHECKS(Arrivals)
{
    // Gathered before the loop over zones, so that the ground of a zone is built once, however
    // many arrivals it has.
    std::vector<Location> arrivals;
    const auto flights = folder.files->GetResource<TeleportDestinationSet>("TELEPORT.DAT");
    for (const auto& destination : flights->Destinations)
        arrivals.push_back(destination.Location);
    const auto crossings = folder.files->GetResource<DefFamilyFile<DefZoneEntry>>("DEF_ZONE.DAT");
    for (const auto& crossing : crossings->Records)
        arrivals.push_back(crossing.Payload.Location);
    for (const int zone : Zones) {
        const Ground ground(*folder.files, zone);
        // The place is built with the zone of the loop, so it means something just when the
        // arrival lies in that zone. That is why the zone is compared before the ground is asked.
        for (const Location& at : arrivals)
            if (const Place place{zone, at.X, at.Y, at.XOffset, at.YOffset};
                at.ZoneNumber == zone && !ground.IsWalkable(place.X(), place.Y()))
                found.faults.push_back(
                    fmt::format("TELEPORT.DAT, DEF_ZONE.DAT: nobody can arrive at {}", NameOf(place)));
    }
}

} // namespace Quillmere::Sample
