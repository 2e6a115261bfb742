#include "game/records/FixedObjectSet.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/world/DefFamily.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/Zones.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

const EncoderAdded encoders[] = {
    Encodes<ZoneTable>(Encode), Encodes<ZoneDefinition>(Encode), Encodes<ZoneMap>(Encode),
    Encodes<ZoneRef>(Encode),   Encodes<ZoneAppearance>(Encode), Encodes<WorldTile>(Encode),
};

constexpr int Zones[] = {1, 2};
constexpr int ShutDoor = 92;

std::string NameOf(const Place& place)
{
    return fmt::format("{}/{},{}:{},{}", place.zone, place.tileX, place.tileY, place.cellX, place.cellY);
}

/// Calls `see` with each thing on the tiles of a zone, and its shape.
void ForEachThing(const IResourceProvider& files, int zone,
                  const std::function<void(const WorldItem&, const ZoneTableEntry&)>& see)
{
    const auto shapes = files.GetResource<ZoneTable>(fmt::format("Z{:02}.TBL", zone));
    for (const TileCoordinate& at : Ground(files, zone).Tiles()) {
        const auto tile = files.GetResource<WorldTile>(fmt::format("T{:02}{:02}{:02}.WLD", zone, at.X, at.Y));
        for (const WorldItem& item : tile->Items)
            see(item, shapes->Entries.at(item.TypeId));
    }
}

} // namespace

// Each thing leads to a shape that can be seen, and lies on its tile
CHECKS(Things)
{
    for (const int zone : Zones) {
        for (const TileCoordinate& at : Ground(*folder.files, zone).Tiles()) {
            const std::string name = fmt::format("T{:02}{:02}{:02}.WLD", zone, at.X, at.Y);
            if (const int lost = folder.files->GetResource<WorldTile>(name)->DiscardedItems)
                found.faults.push_back(fmt::format("{}: {} things lie elsewhere", name, lost));
        }
        ForEachThing(*folder.files, zone, [&](const WorldItem& item, const ZoneTableEntry& shape) {
            if (shape.Dat.Lods.empty())
                found.faults.push_back(fmt::format("{}: nothing can be seen of the thing at {},{}", item.EntityKey,
                                                   item.Position.X, item.Position.Y));
        });
    }
}

// Pictures need four corners; roads lie on the ground, and houses stand on it
CHECKS(Shapes)
{
    for (const int zone : Zones) {
        const std::string name = fmt::format("Z{:02}.TBL", zone);
        const auto shapes = folder.files->GetResource<ZoneTable>(name);
        const int ground = shapes->Entries.at(0).Dat.DrawPriority;
        for (const ZoneTableEntry& shape : shapes->Entries) {
            using enum WorldEntityType;
            const WorldEntityType kind = shape.Dat.EntityType;
            const int layer = shape.Dat.DrawPriority;
            if ((kind == Road && (layer == 0 || layer >= ground)) ||
                ((kind == Building || kind == Fence) && layer != 0))
                found.faults.push_back(fmt::format("{}: \"{}\" lies in layer {}", name, shape.Name, layer));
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
        std::optional<WorldEntityType> kind; // none: an explosion, a picture for each of its moments
    } known[] = {{1, 166, Bag}, {1, 181, Ground}, {1, 182, {}}, {2, 92, Door},
                 {2, 93, Door}, {2, 137, Bag},    {2, 142, {}}};
    constexpr std::size_t moments = 3;
    for (const auto& [zone, number, kind] : known) {
        const std::string name = fmt::format("Z{:02}.TBL", zone);
        const auto shapes = folder.files->GetResource<ZoneTable>(name);
        const TableDatInfo& dat = shapes->Entries.at(number).Dat;
        if (dat.Lods.empty() || dat.Lods[0].Meshes.empty() ||
            (kind ? dat.EntityType != *kind : dat.Lods[0].Meshes[0].MeshFaces.size() < moments))
            found.faults.push_back(
                fmt::format("{}: shape {} must be {}", name, number, kind ? ToText(*kind) : "an explosion"));
    }
}

// With other steps and turns nobody stays on a road
CHECKS(Steps)
{
    const auto movement = folder.files->GetResource<MovementData>("MOVEMENT.DAT");
    for (const int step : movement->StepDistances)
        if (step <= 0 || Place::CellSize % step != 0 || step % 4 != 0)
            found.faults.push_back(fmt::format("MOVEMENT.DAT: a step of {} doesn't lead from cell to cell", step));
    for (const int turn : movement->TurnAngles)
        if (turn <= 0 || 8192 % turn != 0)
            found.faults.push_back(fmt::format("MOVEMENT.DAT: turns of {} miss the eighth of a circle", turn));
}

// A door has a number, and no floor while it is shut
CHECKS(Doors)
{
    const auto records = folder.files->GetResource<FixedObjectSet>("OBJFIXED.DAT");
    for (const int zone : Zones) {
        const Ground ground(*folder.files, zone);
        ForEachThing(*folder.files, zone, [&](const WorldItem& item, const ZoneTableEntry&) {
            if (item.TypeId != ShutDoor)
                return;
            const auto x = static_cast<int>(item.Position.X);
            const auto y = static_cast<int>(item.Position.Y);
            const int number = FixedObjectAccess::DoorVariant(records->FindAtLocation(zone, x, y, 1)).value_or(0);
            if (number < 1 || number > 255)
                found.faults.push_back(fmt::format("OBJFIXED.DAT: the door at {},{} has the number {}", x, y, number));
            if (ground.KindAt(x, y))
                found.faults.push_back(fmt::format("Z{:02}.TBL: the door at {},{} can be walked through", zone, x, y));
        });
    }
}

// Goods are found by the place of the thing that holds them
CHECKS(Containers)
{
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto fixed = folder.files->GetResource<FixedObjectSet>("OBJFIXED.DAT");
    for (const int zone : Zones) {
        std::vector<SaveGameContainerData> containers = fixed->Containers;
        for (const auto& one : save->Data.value().ZoneContainerStateData.Zones)
            containers.insert(containers.end(), one.Containers.begin(), one.Containers.end());
        std::erase_if(containers, [&](const SaveGameContainerData& container) {
            return container.Location.Zone != zone || container.ContainerType == SaveGameContainerType::Free;
        });
        const auto name = [&](int x, int y) { return fmt::format("{},{} in zone {}", x, y, zone); };

        std::set<std::pair<int, int>> things;
        ForEachThing(*folder.files, zone, [&](const WorldItem& item, const ZoneTableEntry& shape) {
            const auto x = static_cast<int>(item.Position.X);
            const auto y = static_cast<int>(item.Position.Y);
            things.emplace(x, y);
            const auto holds = [&](const SaveGameContainerData& container) {
                return container.Location.X == x && container.Location.Y == y;
            };
            if (shape.Dat.EntityType == WorldEntityType::Container && std::ranges::none_of(containers, holds))
                found.faults.push_back(fmt::format("STARTUP.GAM: nothing is known of the chest at {}", name(x, y)));
        });
        for (const SaveGameContainerData& container : containers)
            if (const auto& at = container.Location; !things.contains({at.X, at.Y}))
                found.faults.push_back(
                    fmt::format("STARTUP.GAM: goods lie at {}, where nothing stands", name(at.X, at.Y)));
    }
}

// Whoever is asked can say yes
CHECKS(Triggers)
{
    const auto towns = folder.files->GetResource<DefFamilyFile<DefTownEntry>>("DEF_TOWN.DAT");
    for (const auto& record : towns->Records)
        if (record.Payload.DialogId == 0)
            found.faults.push_back("DEF_TOWN.DAT: a town doesn't ask, so nobody gets in");
    const auto crossings = folder.files->GetResource<DefFamilyFile<DefZoneEntry>>("DEF_ZONE.DAT");
    for (const auto& record : crossings->Records)
        if (record.Payload.DialogId1 == 0)
            found.faults.push_back("DEF_ZONE.DAT: a crossing doesn't ask, so nobody gets through");
}

// Whoever arrives stands on open ground
CHECKS(Arrivals)
{
    std::vector<Location> arrivals;
    const auto flights = folder.files->GetResource<TeleportDestinationSet>("TELEPORT.DAT");
    for (const auto& destination : flights->Destinations)
        arrivals.push_back(destination.Location);
    const auto crossings = folder.files->GetResource<DefFamilyFile<DefZoneEntry>>("DEF_ZONE.DAT");
    for (const auto& crossing : crossings->Records)
        arrivals.push_back(crossing.Payload.Location);
    for (const int zone : Zones) {
        const Ground ground(*folder.files, zone);
        for (const Location& at : arrivals)
            if (const Place place{zone, at.X, at.Y, at.XOffset, at.YOffset};
                at.ZoneNumber == zone && !ground.IsWalkable(place.X(), place.Y()))
                found.faults.push_back(
                    fmt::format("TELEPORT.DAT, DEF_ZONE.DAT: nobody can arrive at {}", NameOf(place)));
    }
}

} // namespace Quillmere::Sample
