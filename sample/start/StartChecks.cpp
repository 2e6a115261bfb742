/*
 * Reads the finished game files from a folder and puts a line into found.faults for each broken
 * rule that it meets. The blocks don't build on one another: each loads what it needs through
 * folder.files and leaves nothing behind but its faults. A broken rule is noted and the block goes
 * on, so one run can show several of them. Several rules mirror what StartFiles.cpp writes, such
 * as the slots of enemies and the free containers of the first two zones, so a change there may
 * need one here.
 */
#include "game/records/ChapterData.hpp"
#include "game/records/FixedObjectSet.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/sounds/ChapterSongMap.hpp"
#include "game/resources/MissingFiles.hpp"
#include "sample/world/Containers.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Check.hpp"

#include "sample/writer/SaveGames.hpp"
#include <set>

namespace Quillmere::Sample {

namespace {

constexpr int Chapters = 9;

} // namespace

// Unused entries of the save are marked as unused: zeros would mean something
CHECKS(FirstSave)
{
    const auto file = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto fault = [&](const std::string& what) { found.faults.push_back("STARTUP.GAM: " + what); };
    // The length is noted before Data is opened, because value() throws when there is no decoded
    // data.
    if (file->TempGameData.size() != SaveGameOffsets::BodySize)
        fault(fmt::format("it has {} bytes", file->TempGameData.size()));
    const SaveGameData& save = file->Data.value();
    if (!save.WorldStateData.ExplorationStateEntries.empty())
        fault("the party has seen tiles already");
    // One set serves all encounters, since an actor slot may belong to one enemy only in the whole
    // save. Negative slots are passed over: StartFiles.cpp writes -1 for "nobody", which may stand
    // there many times. With 120 and 121 in encounter 12, a second 121 anywhere is a fault.
    std::set<int> enemies;
    for (const auto& [encounter, slots] : save.WorldStateData.EnemyPartyActorSlots)
        for (const std::int16_t slot : slots)
            if (slot >= 0 && !enemies.insert(slot).second)
                fault(fmt::format("encounter {} shares the actor {} with another", encounter, slot));

    const auto& zones = save.ZoneContainerStateData.Zones;
    std::set<int> numbers; // an unused entry without its mark would be another one of zone 0
    for (const auto& zone : zones) {
        if (!numbers.insert(zone.ZoneNumber).second)
            fault(fmt::format("the containers of zone {} are there twice", zone.ZoneNumber));
        // Zones 1 and 2 are the ones that AddFreeContainers in StartFiles.cpp fills, so both
        // places must change together. A single free container is enough here.
        if (zone.ZoneNumber <= 2 && zone.ZoneNumber > 0 &&
            std::ranges::count(zone.Containers, SaveGameContainerType::Free, &SaveGameContainerData::ContainerType) ==
                0)
            fault(fmt::format("nothing can be put down in zone {}", zone.ZoneNumber));
    }
}

// The first save lies beside the archives, whose files are all written again and compared
CHECKS(FirstSaveBytes)
{
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    // Without decoded data there is nothing to write again, so the comparison is left out and no
    // fault is noted.
    if (!save->Data)
        return;
    const Data& before = save->TempGameData;
    const Data after = EncodeSaveBody(*save->Data);
    // The comparison stops at the first byte that differs or at the end of the shorter body. If
    // only the lengths differ, the number in the message is therefore the shorter length.
    if (before != after)
        found.faults.push_back(fmt::format("STARTUP.GAM: written again it differs from byte {} on",
                                           std::ranges::mismatch(before, after).in1 - before.begin()));
}

// Those who may join can do a bit of everything; casters hold a staff, and others hold none
CHECKS(Party)
{
    // The abilities count from 0, and casting has the same place in the Attributes table of
    // StartFiles.cpp.
    constexpr int casting = 7;
    // By the number of the character, in the order of PartyActors and ActorNames: 2, 3 and 5 are
    // casters.
    constexpr bool casts[] = {false, false, true, true, false, true};
    const auto file = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const SaveGameData& save = file->Data.value();
    for (std::size_t i = 0; i < std::size(casts); i++)
        for (int ability = 0; ability < ActorAttributeValues::Count; ability++)
            if (const bool wanted = ability != casting || casts[i];
                (ActorAttributeValues::MaximumOf(&save.StateData.PartyActors[i], ability) > 0) != wanted)
                found.faults.push_back(fmt::format("STARTUP.GAM: {} {} ability {}", save.StateData.ActorNames[i],
                                                   wanted ? "lacks" : "must not have", ability));

    const auto kinds = folder.files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    for (const auto& zone : save.ZoneContainerStateData.Zones)
        for (const SaveGameContainerData& pack : zone.Containers)
            for (const SaveGameInventoryItemData& item : pack.Items)
                if (const auto owner = pack.OwnerCharacterIndex(); owner && (item.ItemFlags & Worn) != 0) {
                    const ObjectType type = kinds->KindOf(item.ObjectId).ObjectType;
                    const auto who = static_cast<std::size_t>(*owner);
                    if (casts[who] ? type == ObjectType::Sword || type == ObjectType::Crossbow
                                   : type == ObjectType::Staff)
                        found.faults.push_back(fmt::format("STARTUP.GAM: {} can't hold the {}",
                                                           save.StateData.ActorNames[who],
                                                           kinds->KindOf(item.ObjectId).Name));
                }
}

// All goods of the world are of a kind that exists
CHECKS(Goods)
{
    const auto kinds = folder.files->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto fixed = folder.files->GetResource<FixedObjectSet>("OBJFIXED.DAT");
    // Fixed and saved containers have the same type, so one function looks at both, and the file
    // name serves only the messages.
    const auto see = [&](std::string_view file, const std::vector<SaveGameContainerData>& containers) {
        for (const SaveGameContainerData& container : containers) {
            const auto& at = container.Location;
            // Entries behind NumberOfItems are not in use and aren't judged. The smaller number is
            // taken so that a count of 12 over a list of 10 entries doesn't reach past its end.
            const auto items = std::span(container.Items)
                                   .first(std::min<std::size_t>(container.NumberOfItems, container.Items.size()));
            for (const SaveGameInventoryItemData& item : items)
                if (!kinds->GetById(item.ObjectId))
                    found.faults.push_back(
                        fmt::format("{}: the container at {},{} in zone {} holds {}, which is no item", file, at.X,
                                    at.Y, at.Zone, item.ObjectId));
            for (const SaveGameInventoryItemData& item : items) {
                const ObjectInfo& kind = kinds->KindOf(item.ObjectId);
                const bool isStack = kind.Has(ObjectFlags::Stackable);
                const bool isCounted =
                    isStack || kind.Has(ObjectFlags::LimitedUses) || kind.Has(ObjectFlags::Degradable);
                // Variable is an amount for a stack and a number of charges for other counted
                // things. A stack of 12 whose kind allows 10 is a fault; a thing that isn't
                // counted at all is one only when its Variable is 0.
                const int most = isStack ? kind.MaxAmount : kind.MaxCharges;
                if (item.Variable == 0 || (isCounted && item.Variable > most))
                    found.faults.push_back(fmt::format("{}: the {} at {},{} in zone {} can't be {}", file, kind.Name,
                                                       at.X, at.Y, at.Zone, item.Variable));
            }
            // A container without encounter data, or whose data names no scene, leads nowhere and
            // passes.
            const auto scene = container.EncounterData ? container.EncounterData->GdsFilename() : std::nullopt;
            if (scene && !folder.files->CanProvideResource(*scene))
                found.faults.push_back(fmt::format("{}: {},{} in zone {} leads to {}, which isn't there", file, at.X,
                                                   at.Y, at.Zone, *scene));
        }
    };
    see("OBJFIXED.DAT", fixed->Containers);
    for (const auto& zone : save->Data.value().ZoneContainerStateData.Zones)
        see("STARTUP.GAM", zone.Containers);
}

// Each chapter begins on open ground, with a picture, and its second part follows a first one
CHECKS(Chapters)
{
    const auto has = [&](const std::string& file) { return folder.files->CanProvideResource(file); };
    const auto songs = folder.files->GetResource<ChapterSongMap>("CHAPSONG.DAT");
    for (int chapter = 1; chapter <= Chapters; chapter++) {
        const std::string name = fmt::format("CHAP{}.DAT", chapter);
        const Location at = folder.files->GetResource<ChapterStartData>(name)->StartLocation;
        const Place place{at.ZoneNumber, at.X, at.Y, at.XOffset, at.YOffset};
        if (!Ground(*folder.files, place.zone).IsWalkable(place.X(), place.Y()))
            found.faults.push_back(name + ": nobody can stand where it begins");
        if (const std::string title = fmt::format("CHAPTER{}.ADS", chapter); !has(title))
            found.faults.push_back(title + ": it is missing");
        // A part may be a book or an animation, and either will do. For chapter 1 and part 2 the
        // names are C12.BOK and C12.ADS. A chapter with no parts at all passes.
        const auto hasPart = [&](int part) {
            return has(fmt::format("C{}{}.BOK", chapter, part)) || has(fmt::format("C{}{}.ADS", chapter, part));
        };
        if (hasPart(2) && !hasPart(1))
            found.faults.push_back(fmt::format("C{}2.BOK: without a first part nobody sees it", chapter));
        // Chapters count from 1 and entries from 0, so chapter 9 needs entry 8; at() throws if the
        // list is too short for that.
        const ChapterSongEntry& song = songs->Entries.at(static_cast<std::size_t>(chapter) - 1);
        // A song is a file whose whole name is its number. NoChange stands for no song, so no file
        // is looked for.
        for (const int number : {song.Book1Song, song.Book2Song})
            if (number != ChapterSongMap::NoChange && !has(std::to_string(number)))
                found.faults.push_back(fmt::format("CHAPSONG.DAT: there is no song {}", number));
    }
}

CHECKS(Files)
{
    auto missing = FindMissingFiles(*folder.files);
    for (const char* const own : {"CS1.DAT", "IN_SMP1.DAT", "LBL_SMP1.DAT", "LBL_PREF.DAT", "LBL_SMP3.DAT",
                                  "LBL_SMP4.DAT", "Z02M.TBL"}) { // those that another copy may call otherwise
        if (!folder.files->CanProvideResource(own))
            missing.emplace_back(own);
    }
    for (const std::string& name : missing)
        found.faults.push_back(name + ": it is missing");
}

// Each file lies in the archive once, and nothing else does
CHECKS(Archive)
{
    // Each file takes these bytes and its contents: three files of 100 bytes make 3 * 117 = 351.
    constexpr std::uint64_t head = 17; // a name and a size
    std::uint64_t size = 0;
    for (const auto& [name, place] : folder.files->GetDictionary(ResourceExtraction::ResourceType::General)) {
        size += head + place.Size;
        constexpr std::size_t number = 7; // index of the number in "Z01SLOT1.BMX": pictures are counted from set to set
        // Z01SLOT2.BMX needs Z01SLOT1.BMX, which in turn needs Z01SLOT0.BMX, so looking one step
        // back finds a gap wherever it is. Number 0 begins the row and needs nothing before it.
        if (name.find("SLOT") == 3 && name.at(number) > '0') {
            std::string before = name;
            before[number]--;
            if (!folder.files->CanProvideResource(before))
                found.faults.push_back(fmt::format("{}: without {} nobody finds it", name, before));
        }
    }
    // The sum counts a name once. A second file of that name makes the archive longer than the
    // sum, as do bytes behind the last file.
    if (size != std::filesystem::file_size(folder.path / "VELMARK.001"))
        found.faults.push_back("VELMARK.001: a name stands there twice, or something follows the last file");
}

} // namespace Quillmere::Sample
