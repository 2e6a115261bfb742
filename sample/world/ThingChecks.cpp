/*
 * Compares the records in a folder of game files with one another and adds a line to
 * `found.faults` for each contradiction, so that one run can report many. Three checks walk over
 * the things in the world with ForEachThing and hold them against their shapes, the ground and the
 * containers. The other two begin with the hotspots of scenes and the locks of chests, and look up
 * dialogues through Talks. The checks share no state, so none relies on another having run.
 */
#include "game/records/FixedObjectAccess.hpp"
#include "game/records/FixedObjectSet.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "sample/talk/Talks.hpp"
#include "sample/world/Ground.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/SaveGames.hpp"
#include "sample/writer/Zones.hpp"

#include <set>
#include <sstream>

namespace Quillmere::Sample {

namespace {

const EncoderAdded thingEncoders[] = {Encodes<FixedObjectSet>(EncodeFixedObjects)};

// An index into the table of shapes, as TypeId is; it has to mean a shut door in each zone.
constexpr int ShutDoor = 92;

/// Calls `see` with each thing on the tiles of a zone, and its shape.
void ForEachThing(const IResourceProvider& files, int zone,
                  const std::function<void(const WorldItem&, const ZoneTableEntry&)>& see)
{
    // Items name their shape by its index in this table, so the two files must fit together. `at`
    // throws for an index beyond the table instead of reading past its end.
    const auto shapes = files.GetResource<ZoneTable>(fmt::format("Z{:02}.TBL", zone));
    for (const TileCoordinate& at : Ground(files, zone).Tiles()) {
        const auto tile = files.GetResource<WorldTile>(fmt::format("T{:02}{:02}{:02}.WLD", zone, at.X, at.Y));
        for (const WorldItem& item : tile->Items)
            see(item, shapes->Entries.at(item.TypeId));
    }
}

/// Whether the wheels can spell the answer. The text is the answer, "#", rows of letters for wheels, "#", the riddle.
bool CanBeSolved(const std::string& text)
{
    // A column is a wheel, and each row adds one letter to it. With the answer "CAT", the row
    // "CXR" gives the C and the row "BAT" the A and the T, so it can be spelled. A row shorter
    // than the answer adds nothing to the last wheels.
    std::istringstream lines(text);
    std::string answer;
    std::string line;
    std::getline(lines, answer);
    std::getline(lines, line);
    std::string spelled(answer.size(), ' ');
    while (std::getline(lines, line) && line != "#")
        for (std::size_t wheel = 0; wheel < std::min(answer.size(), line.size()); wheel++)
            if (line[wheel] == answer[wheel])
                spelled[wheel] = line[wheel];
    // An empty answer would equal the empty `spelled`, so it is refused on its own.
    return !answer.empty() && spelled == answer;
}

} // namespace

// Each thing leads to a shape that can be seen, and lies on its tile. What is painted first is level
CHECKS(Things)
{
    for (const int zone : Zones) {
        for (const TileCoordinate& at : Ground(*folder.files, zone).Tiles()) {
            const std::string name = fmt::format("T{:02}{:02}{:02}.WLD", zone, at.X, at.Y);
            if (const int lost = folder.files->GetResource<WorldTile>(name)->DiscardedItems)
                found.faults.push_back(fmt::format("{}: {} things lie elsewhere", name, lost));
        }
        ForEachThing(*folder.files, zone, [&](const WorldItem& item, const ZoneTableEntry& shape) {
            // A number that no shape was written for still has an entry in the table, so `at` lets
            // it pass and it has to be caught here.
            if (shape.Dat.Lods.empty())
                found.faults.push_back(fmt::format("{}: nothing can be seen of the thing at {},{}", item.EntityKey,
                                                   item.Position.X, item.Position.Y));
            if (shape.Dat.DrawPriority != 0 && item.Position.Z != 0)
                found.faults.push_back(
                    fmt::format("{}: it hangs in the air at {},{}", item.EntityKey, item.Position.X, item.Position.Y));
        });
    }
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
            // A door for which no variant is found counts as 0, so a missing number is reported in
            // the same way as one out of range.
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
        // A fresh copy for each zone, since the containers of the save are added to it and those
        // of other zones erased, while the records must stay whole for the next zone.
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
            // Only shapes of the kind Container must have goods, but any thing may: its place is
            // in `things` whatever its kind.
            if (shape.Dat.EntityType == WorldEntityType::Container && std::ranges::none_of(containers, holds))
                found.faults.push_back(fmt::format("STARTUP.GAM: nothing is known of the chest at {}", name(x, y)));
        });
        // This has to wait until the walk above has filled `things`. Containers with a WorldItemId
        // other than 0 are passed over.
        for (const SaveGameContainerData& container : containers)
            if (const auto& at = container.Location; at.WorldItemId == 0 && !things.contains({at.X, at.Y}))
                found.faults.push_back(
                    fmt::format("STARTUP.GAM: goods lie at {}, where nothing stands", name(at.X, at.Y)));
    }
}

// Whoever keeps an inn, a shop, a stage, a temple or a forge has prices
CHECKS(Services)
{
    constexpr int goods = 5;
    constexpr int services[] = {goods, 7, 9, 11, 13, 16};
    constexpr int townZone = 15;
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto& zones = save->Data.value().ZoneContainerStateData.Zones;
    const auto town = std::ranges::find(zones, townZone, &SaveGameZoneContainerEntryData::ZoneNumber);
    const Talks talks(*folder.files);
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        int scene = 0;
        char letter = 0;
        if (std::sscanf(name.c_str(), "GDS%d%c.DAT", &scene, &letter) != 2)
            continue;
        const auto room = folder.files->GetResource<GdsScene>(name);
        for (const GdsHotspot& spot : room->Hotspots) {
            if (std::ranges::count(services, spot.ActionCode) == 0)
                continue;
            constexpr int altar = 13;
            constexpr std::size_t answers = 4; // another thing, a cure, a blessing, and the way out
            const DialogEntry* const menu = talks.Find(spot.ActionDialogId);
            if (spot.ActionCode == altar && (!menu || menu->Branches.size() != answers))
                found.faults.push_back(fmt::format("{}: the altar needs a question with four answers", name));
            // A scene's containers have its number as X and its letter as Y, counted from A as 1,
            // so GDS12C.DAT looks for 12,3. For `goods` a container is enough; the other services
            // need ShopData too.
            const auto serves = [&](const SaveGameContainerData& container) {
                return container.Location.X == scene && container.Location.Y == letter - '@' &&
                       (container.ShopData || spot.ActionCode == goods);
            };
            // Without an entry for the town, `town` is the end and must not be followed, so that
            // is tested first, and each service is then reported.
            if (town == zones.end() || std::ranges::none_of(town->Containers, serves))
                found.faults.push_back(
                    fmt::format("STARTUP.GAM: nothing is known of what {} offers, {}", name, spot.ActionCode));
        }
    }
}

// A chest with a riddle has one, and its wheels can spell the answer
CHECKS(Riddles)
{
    constexpr int firstRiddle = 1700000;
    // A set, so that a riddle shared by several chests is checked once. A PuzzleChest of 3 leads
    // to dialogue 1700003, and 0 stands for no riddle.
    std::set<int> riddles;
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    for (const auto& zone : save->Data.value().ZoneContainerStateData.Zones)
        for (const SaveGameContainerData& chest : zone.Containers)
            if (chest.LockData && chest.LockData->PuzzleChest != 0)
                riddles.insert(firstRiddle + chest.LockData->PuzzleChest);
    const Talks talks(*folder.files);
    for (const int number : riddles) {
        const DialogEntry* const riddle = talks.Find(number);
        if (!riddle || !CanBeSolved(riddle->Text))
            found.faults.push_back(fmt::format("dialogue {}: nobody can solve this riddle", number));
    }
}

} // namespace Quillmere::Sample
