/*
 * Answers questions about how the old game works by counting in the data of a copy. Guesses walks
 * a table of labels and functions, calls each with the same provider and makes one line of each
 * answer. The functions share no state and may throw when a file is missing or damaged, because
 * Guesses catches that for each of them. Some of the functions in the table are in this file's
 * unnamed namespace, others are declared in CopySections.
 */
#include "game/audio/SoundDriver.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "game/resources/state/ChapterCatalogBuilder.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "tools/copy/CopySections.hpp"

#include <set>

namespace Quillmere::Tools {

namespace {

using CopySections::Lines;

/// What the file of the new game holds before the first chapter changes it.
std::string NewGame(const IResourceProvider& files)
{
    constexpr std::string_view name = "STARTUP.GAM";
    // What the stream has beyond the body is taken for a header. No difference means "no header";
    // otherwise it is written with its sign, so a file shorter than the body shows a minus.
    const auto more = files.GetResourceStream(name).Length() - SaveGameOffsets::BodySize;
    const auto save = files.GetResource<SaveGame>(name);
    std::string text = more == 0 ? "no header" : fmt::format("{:+} bytes, version {}", more, save->Version);
    // A save without Data still tells of its header.
    if (!save->Data)
        return text;
    const SaveGameStateData& state = save->Data->StateData;
    const SaveGamePartyConfigurationData& party = state.PartyConfigurationData;
    text += fmt::format("; chapter {}; party of {}: {}; health of all", state.ChapterNumber,
                        party.NumberOfActivePartyCharacters, fmt::join(party.ActivePartyCharacters, " "));
    for (const SaveGameActorData& actor : state.PartyActors)
        text += fmt::format(" {}/{}", actor.Health.Current, actor.Health.Maximum);

    // A set, so that a slot named by several encounters is counted once.
    std::set<int> enemies;
    for (const auto& [encounter, slots] : save->Data->WorldStateData.EnemyPartyActorSlots)
        enemies.insert(slots.begin(), slots.end());
    const auto& actors = save->Data->ActorStateData;
    // Slots index ActorStateData below, so those that are negative or past its end must go first.
    // They are then missing from the total as well.
    std::erase_if(enemies, [&](int slot) { return slot < 0 || slot >= std::ssize(actors); });
    const auto withoutHealth = std::ranges::count_if(
        enemies, [&](int slot) { return actors[static_cast<std::size_t>(slot)].Health.Current == 0; });
    return text + fmt::format("; {} of {} enemies without health", withoutHealth, enemies.size());
}

// Gives the capacity of the first container for shared keys, in the order of zones and their
// containers. When the save has no Data, value() throws and the answer becomes "can't be told".
std::string Keys(const IResourceProvider& files)
{
    const auto save = files.GetResource<SaveGame>("STARTUP.GAM");
    for (const auto& zone : save->Data.value().ZoneContainerStateData.Zones) {
        for (const SaveGameContainerData& container : zone.Containers) {
            if (container.ContainerType == SaveGameContainerType::SharedKeys)
                return fmt::format("room for {} kinds", container.Capacity);
        }
    }
    return "no room";
}

/// All songs that can be read.
std::vector<std::shared_ptr<const AudioResource>> ReadSongs(const IResourceProvider& files)
{
    std::vector<std::shared_ptr<const AudioResource>> songs;
    for (const auto& [name, place] : files.GetDictionary(IResourceProvider::Kind::Audio)) {
        // TryRead gives null for a sound that can't be read, so one damaged file doesn't end the
        // count.
        if (auto sound = CopySections::TryRead<AudioResource>(files, name);
            sound && sound->AudioType == AudioType::Music)
            songs.push_back(std::move(sound));
    }
    return songs;
}

std::string Songs(const IResourceProvider& files)
{
    using enum SoundDriver;
    // Gives a pointer into the song itself, so it holds only as long as `songs` does. It is null
    // when the card has no version or the version has no notes.
    const auto notesFor = [](const AudioResource& song, SoundDriver card) {
        const AudioDataResource* const version = VariantOf(song, card);
        return version && version->MidiData ? &*version->MidiData : nullptr;
    };
    const auto songs = ReadSongs(files);
    // Counts the songs whose notes for the other card equal those for General MIDI byte for byte;
    // a song that lacks either isn't counted. Asked about General MIDI itself, it compares the
    // notes with themselves and so counts the songs that have them.
    const auto countSame = [&](SoundDriver other) {
        return std::ranges::count_if(songs, [&](const auto& song) {
            const Data *const general = notesFor(*song, GeneralMidi), *const its = notesFor(*song, other);
            return general && its && *general == *its;
        });
    };
    return fmt::format("{} of {} songs have some for General MIDI; {} the same for the Sound Blaster, {} for MT-32",
                       countSame(GeneralMidi), songs.size(), countSame(SoundBlaster), countSame(MT32));
}

// Part 1 opens a chapter and part 2 closes it, each as a book or a scene. With C32.BOK there but
// neither C31.BOK nor C31.ADS, chapter 3 is listed.
std::string Chapters(const IResourceProvider& files)
{
    std::string parts;
    for (int chapter = 1; chapter <= ChapterCatalogBuilder::ChapterCount; chapter++) {
        const auto has = [&](int part) {
            const std::string name = fmt::format("C{}{}", chapter, part);
            return files.CanProvideResource(name + ".BOK") || files.CanProvideResource(name + ".ADS");
        };
        if (has(2) && !has(1))
            parts += fmt::format(" {}", chapter);
    }
    return parts.empty() ? "each closing part has an opening one" : "a closing part, but no opening one:" + parts;
}

/// How many pictures creatures have of each action, from all sides together.
std::string Pictures(const IResourceProvider& files)
{
    const auto models = files.GetResource<ZoneTable>("COMBAT.TBL");
    const auto bitmaps = files.GetResource<CreatureBitmaps>("BNAMES.DAT");
    // Each mesh adds one under its slot and its number of faces: a mesh of slot 3 with 4 faces
    // raises creatures[3][4], which is later written as "4(1)".
    std::map<int, std::map<std::size_t, int>> creatures; // by slot and number of pictures
    std::string text, lacking;
    for (const CreatureSprite& creature : bitmaps->Creatures) {
        // A creature without a model of its number, or with an empty one, is left out of both the
        // counts and the list of lacking sets.
        const auto model = std::ranges::find(models->Entries, creature.CreatureId, &ZoneTableEntry::Index);
        if (model == models->Entries.end() || model->Dat.Lods.empty())
            continue;
        // Only the first level of detail is counted, or the same creature would count again for
        // each further level.
        for (const MeshRecord& mesh : model->Dat.Lods.front().Meshes)
            creatures[mesh.RuntimeFlagsIndex][mesh.MeshFaces.size()]++;
        // The key of a variant holds more than the name of a file, so it is parsed and only its
        // first part is looked up.
        const auto isThere = [&](const std::string& key) {
            return files.CanProvideResource(CreatureColorSet::ParseVariantKey(key).first + ".BMX");
        };
        if (!std::ranges::all_of(creature.SpriteKeys, isThere))
            lacking += fmt::format(" {}", creature.CreatureId);
    }
    // The rules name the slot of each action, which ties the counts to it. An action whose slot no
    // creature uses is written without numbers.
    for (const auto& [action, rule] : CreatureAnimationRules::CreateShipped().Animations) {
        text += fmt::format("{}{}", text.empty() ? "" : ", ", ToText(action));
        for (const auto& [pictures, count] : creatures[rule.Slot])
            text += fmt::format(" {}({})", pictures, count);
    }
    return text + (lacking.empty() ? "" : "; without a set of them:" + lacking);
}

std::string Spells(const IResourceProvider& files)
{
    const auto spells = files.GetResource<SpellList>("SPELLS.DAT");
    const auto isMartial = [](const auto& spell) { return spell.second.IsMartial; };
    return fmt::format("{} of {} are martial", std::ranges::count_if(spells->Spells, isMartial), spells->Spells.size());
}

/// Saves keep the monsters and the fallen of so many encounters a tile.
std::string Encounters(const IResourceProvider& files)
{
    // What a group can hold divided by the enemies of one encounter, in whole numbers: a rest that
    // is too small for a full encounter gives no room.
    constexpr int room = SaveGameOffsets::EncounterObjectsPerGroup / SaveGameOffsets::EnemiesPerEncounter;
    std::map<std::pair<std::string, int>, int> counts; // by file and chapter
    ForEachTrigger(files, [&](const FoundTrigger& placed) {
        const TileEventType type = placed.Trigger.Type;
        // The comparison adds 1 for a fight or a trap and 0 for any other trigger. Chapters are
        // counted apart, so a tile that is used in several of them isn't taken for crowded.
        counts[{placed.File, placed.Chapter}] += type == TileEventType::Comb || type == TileEventType::Trap;
    });
    std::string crowded;
    for (const auto& [tile, count] : counts) {
        // Exactly `room` encounters still fit; only more than that are told.
        if (count > room)
            crowded += fmt::format(" {} in chapter {} ({})", tile.first, tile.second, count);
    }
    return crowded.empty() ? fmt::format("at most {} on a tile", room) : "more than saves can keep:" + crowded;
}

} // namespace

Lines CopySections::Guesses(const IResourceProvider& files)
{
    // The order here is the order on the page. A new question needs a label and a function that
    // takes the provider and returns its answer, where an empty answer means that there is none.
    constexpr struct {
        const char* what;
        std::string (*tell)(const IResourceProvider&);
    } guesses[] = {
        {"New game", NewGame},
        {"Keys", Keys},
        {"Notes", Songs},
        {"Chapters", Chapters},
        {"Pictures of each action (creatures that have so many)", Pictures},
        {"Changes from picture to picture of a blow", ChangesInABlow},
        {"Edges behind the buttons of title, game menu, preferences, restore and save", EdgesBehindMenus},
        {"Walls", Faces},
        {"Houses", Houses},
        {"Ground", Ground},
        {"Monsters", Walkers},
        {"Spells", Spells},
        {"Cut-scenes", CutsceneScripts},
        {"Places in rooms", PlacesInRooms},
        {"Conditions in rooms", ConditionsOfRooms},
        {"Dialogues", Talks},
        {"Encounters", Encounters},
    };
    Lines lines;
    for (const auto& [what, tell] : guesses) {
        std::string answer;
        // Each question has its own try, so a file that can't be read costs one answer and the
        // others are still told. The answer is assigned only when the function returns, so a throw
        // leaves it empty.
        try {
            answer = tell(files);
        } catch (const std::exception&) { // it is told what can't be read
        }
        lines.push_back(fmt::format("{}: {}", what, answer.empty() ? "can't be told" : answer));
    }
    return lines;
}

} // namespace Quillmere::Tools
