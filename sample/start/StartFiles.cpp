/*
 * Turns the blocks of the sources into one SaveGameData, from which the first save and the later
 * ones are written. Start fills in characters and the start, gathers containers by zone in a map,
 * lets the encounters add actors and packs, and then moves the map into the save. Containers that
 * are fixed go to a list of their own. The first save is written from a copy without its party,
 * while the later ones copy the full save and run ReadStart over it again. The order of these
 * steps matters, as later ones write over or search what earlier ones left.
 */
#include "game/records/FixedObjectSet.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "sample/world/Containers.hpp"
#include "sample/world/Encounters.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/SaveGames.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes STARTUP.GAM and OBJFIXED.DAT, with the party and all goods of the world, and saves that begin later.

namespace {

constexpr int EnemyZone = 100; // the zone in which saves keep the enemies' packs
constexpr int SpellCount = 48;
constexpr int BoragesPack = 2, KeyRing = 7;
constexpr int EnemiesFrom = 10;       // encounter n has the actor slots from 10 n on
constexpr int EncountersInARow = 170; // there are no more slots: the next encounters begin anew

// Enemies begin a fight side by side, in the last row that a board has underground.
constexpr std::uint8_t EnemyRow = 6;
// The place of an enemy in its encounter picks the column, so the third one stands in column 1.
// There are seven columns, and at() throws for a creature in an eighth place.
constexpr std::array<std::uint8_t, 7> EnemyColumns = {3, 4, 1, 6, 2, 5, 7};

// Each word goes with a pointer to the member that it sets, so SetAttribute needs no case for each
// ability and a new ability needs only a row here.
constexpr std::pair<std::string_view, SaveGameAttributeValuesData SaveGameActorData::*> Attributes[] = {
    {"health", &SaveGameActorData::Health},
    {"stamina", &SaveGameActorData::Stamina},
    {"speed", &SaveGameActorData::Speed},
    {"strength", &SaveGameActorData::Strength},
    {"defense", &SaveGameActorData::Defense},
    {"crossbow", &SaveGameActorData::AccuracyCrossbow},
    {"melee", &SaveGameActorData::AccuracyMelee},
    {"casting", &SaveGameActorData::AccuracyCasting},
    {"assessment", &SaveGameActorData::Assessment},
    {"armorcraft", &SaveGameActorData::Armorcraft},
    {"weaponcraft", &SaveGameActorData::Weaponcraft},
    {"barding", &SaveGameActorData::Barding},
    {"haggling", &SaveGameActorData::Haggling},
    {"lockpick", &SaveGameActorData::Lockpick},
    {"scouting", &SaveGameActorData::Scouting},
    {"stealth", &SaveGameActorData::Stealth},
};

/// Reads `health 58 41`: at best 58, now 41. A single number is both.
bool SetAttribute(SaveGameActorData& actor, const Field& line)
{
    const auto* const found = std::ranges::find(Attributes, line.name, [](const auto& named) { return named.first; });
    // False means that the line names no ability, and the caller decides what that is worth:
    // ReadCharacter throws, while ReadEnemy passes over the line.
    if (found == std::end(Attributes))
        return false;
    const auto best = static_cast<std::uint8_t>(line.Number(0));
    const auto now = line.words.size() > 1 ? static_cast<std::uint8_t>(line.Number(1)) : best;
    actor.*(found->second) = {.Maximum = best, .Current = now, .CurrentEffective = now};
    return true;
}

void Empty(SaveGameActorData& actor)
{
    // Only the current values go to 0. The maximum stays as it was read, so this must run after
    // the abilities are set, or they would fill the values again.
    for (SaveGameAttributeValuesData* const half : {&actor.Health, &actor.Stamina})
        half->Current = half->CurrentEffective = 0;
}

/// Reads `spells 4 6 7` and `spells all`.
void Teach(SaveGameActorData& actor, const Field& line)
{
    const bool all = line.Word(0) == "all";
    std::int16_t* const words[] = {&actor.KnownSpells1, &actor.KnownSpells2, &actor.KnownSpells3};
    for (int i = 0; i < (all ? SpellCount : static_cast<int>(line.words.size())); i++) {
        const int spell = all ? i : line.Number(i);
        // Each word holds 16 spells, one bit for each: spell 20 is bit 4 of the second word.
        // Numbers must lie from 0 to 47, as there are three words.
        std::int16_t& word = *words[spell / 16];
        // The bit is added to those already there, so several lines of spells add up. Bit 15
        // becomes the sign of the word, which is why the result is cast back.
        word = static_cast<std::int16_t>(word | 1 << spell % 16);
    }
}

void ReadCharacter(SaveGameStateData& state, const Block& block)
{
    const int number = block.Number();
    SaveGameActorData& actor = state.PartyActors.at(number);
    state.ActorNames.at(number) = block.title;
    // Blocks count characters from 0, but ActorNumber counts from 1.
    actor.ActorNumber = static_cast<std::uint8_t>(number + 1);
    for (const Field& line : block.fields) {
        if (line.name == "spells") {
            Teach(actor, line);
        } else if (line.name == "sick") {
            state.PartyConfigurationData.ActorStatusEffects[number].Sick = static_cast<std::uint8_t>(line.Number(0));
        } else if (!SetAttribute(actor, line)) {
            throw line.Unknown();
        }
    }
}

void RaiseFlag(SaveGameStateData& state, int flag)
{
    // The flags need their full size before one can be written. Resizing keeps those raised
    // earlier, and from the second call on it changes nothing.
    state.GlobalFlags.resize(SaveGameOffsets::GlobalFlagsSize);
    state.GlobalFlags2.resize(SaveGameOffsets::GlobalFlags2Size);
    GlobalFlagLayout::TryWrite(state.GlobalFlags, state.GlobalFlags2, flag, true);
}

/// `spell 4 3600`: a lasting spell, by the number of its mark, and for how many ticks.
void SpellAtWork(SaveGameStateData& state, int mark, int ticks)
{
    constexpr int lights = 3; // the first three marks are lights, which have a timer that dims them
    state.LightingStateData.ActiveSpellTimerFlags =
        static_cast<std::int16_t>(state.LightingStateData.ActiveSpellTimerFlags | 1 << mark);
    const auto add = [&](TimerType type, int key) {
        // CurrentTimerAmount is both the count and the index of the next entry, so a new timer
        // replaces one of the traces that LeaveTraces put there. When the table is full, at()
        // throws.
        state.Timers.at(static_cast<std::size_t>(state.CurrentTimerAmount++)) = {
            .Type = type, .Key = static_cast<std::int16_t>(key), .Time = ticks};
    };
    add(TimerType::Spell, mark);
    // Mark 2 sets bit 2 of the flags and gets two timers with the same time: a spell timer with
    // key 2 and a light timer with key 3. Mark 4 gets only the first.
    if (mark < lights)
        add(TimerType::Light, mark + 1);
}

/// A container that goes with the party, by its place in zone 0.
SaveGameContainerData& TakenAlong(SaveGameData& save, int place)
{
    // Start fills these zones after it has read the start blocks, so a line of keys or goods finds
    // its container in a save block, and throws in a start block. The reference points into the
    // given save, so other copies stay as they are.
    for (auto& zone : save.ZoneContainerStateData.Zones)
        for (SaveGameContainerData& container : zone.Containers)
            if (container.Location.Zone == 0 && container.Location.X == place && container.Location.Y == 0)
                return container;
    throw Errors::InvalidData(fmt::format("Nothing goes with the party at 0 {},0.", place));
}

/// Reads when and where the game begins, who is in the party, and its keys.
void ReadStart(const Sources& sources, SaveGameData& save, const Block& block)
{
    SaveGameStateData& state = save.StateData;
    for (const Field& line : block.fields) {
        if (line.name == "chapter") {
            state.ChapterNumber = static_cast<std::int16_t>(line.Number(0));
        } else if (line.name == "at") {
            const Place place = Place::Parse(line.Word(0), line.place);
            state.CurrentZoneNumber = static_cast<std::uint8_t>(place.zone);
            state.PreviousZoneNumber = static_cast<std::uint8_t>(place.zone + 1); // old saves may name any
            // The tile and the exact position are stored separately but come from the same Place,
            // so they can't disagree.
            state.WorldXCoordinate = static_cast<std::uint8_t>(place.tileX);
            state.WorldYCoordinate = static_cast<std::uint8_t>(place.tileY);
            state.PositionX = place.X();
            state.PositionY = place.Y();
            state.CurrentZRotation = static_cast<std::int16_t>(HeadingTo(line.Word(1), line.place));
        } else if (line.name == "time") {
            state.GameTimeIn2Seconds = line.Number(0);
        } else if (line.name == "rested") {
            state.TimeSnapshot = line.Number(0);
        } else if (line.name == "gold") {
            state.PartyGold = line.Number(0);
        } else if (line.name == "flags") {
            // Flags are only raised here. A later save begins as a copy of the first, so its flags
            // come on top of those.
            for (std::size_t i = 0; i < line.words.size(); i++)
                RaiseFlag(state, line.Number(i));
        } else if (line.name == "spell") {
            SpellAtWork(state, line.Number(0), line.Number(1));
        } else if (line.name == "keys") {
            PutIn(sources, TakenAlong(save, KeyRing), line);
        } else if (line.name == "carries") { // the goods go to Borage, who is in every party
            PutIn(sources, TakenAlong(save, BoragesPack), line);
        } else if (line.name == "party") {
            auto& party = state.PartyConfigurationData;
            // "party 0 2 3" makes a count of 3 and fills the first three entries. The entries
            // behind them keep what they held, so the count tells which ones matter.
            party.NumberOfActivePartyCharacters = static_cast<std::uint8_t>(line.words.size());
            for (std::size_t i = 0; i < line.words.size(); i++)
                party.ActivePartyCharacters.at(i) = static_cast<std::uint8_t>(line.Number(i));
        } else {
            throw line.Unknown();
        }
    }
}

/// All containers by their zone.
using PlacedContainers = std::map<int, std::vector<SaveGameContainerData>>;

void Put(PlacedContainers& zones, int zone, int x, int y, SaveGameContainerData container)
{
    // Only zone and position are set, and the rest of the location, such as MaxChapter, stays as
    // the caller made it. The map makes a zone's list when its first container comes, and keeps
    // the zones in rising order.
    container.Location.Zone = static_cast<std::uint8_t>(zone);
    container.Location.X = x;
    container.Location.Y = y;
    zones[zone].push_back(std::move(container));
}

/// "15 2,3" is at (2, 3) in zone 15.
void ReadContainer(const Sources& sources, PlacedContainers& zones, const Block& block)
{
    int zone = 0;
    int x = 0;
    int y = 0;
    if (std::sscanf(block.number.c_str(), "%d %d,%d", &zone, &x, &y) != 3)
        throw Errors::InvalidData(fmt::format("{}: \"{}\" is no place such as 15 2,3", block.place, block.number));
    // A block that yields no container is passed over without an error.
    if (auto container = ContainerOf(sources, block))
        Put(zones, zone, x, y, std::move(*container));
}

/// Adds empty containers for bags that the party puts down.
void AddFreeContainers(PlacedContainers& zones)
{
    using enum SaveGameContainerDataType;
    constexpr int perZone = 6;
    constexpr std::uint8_t capacity = 10;
    SaveGameContainerData free{.Capacity = capacity,
                               .DataTypes{static_cast<int>(Timestamp) | static_cast<int>(SelfSpawn)},
                               .Items = std::vector(capacity, TakenLongAgo),
                               .Timestamp = 0};
    free.Location.MaxChapter = 15;
    // The FirstSave check wants a free container in both of these zones. Put takes its container
    // by value, so each of the twelve is a copy of its own.
    for (const int zone : {1, 2}) {
        for (int i = 0; i < perZone; i++)
            Put(zones, zone, 0, 0, free);
    }
}

/// Reads an enemy's abilities for the fight; those of `unrolled` ones come out when the party meets them.
/// CreatureFiles.cpp reads the other lines of its kind.
void ReadEnemy(SaveGameActorData& actor, SaveGameCombatData& fighter, const Block& creature, bool isUnrolled)
{
    fighter.CreatureType = static_cast<std::int16_t>(creature.Number());
    for (const Field& line : creature.fields) {
        // Spells come before the test for unrolled enemies, so those know their spells too, though
        // their abilities stay unset.
        if (line.name == "spells") {
            Teach(actor, line);
        } else if (isUnrolled) {
            continue;
        } else if (line.name == "decides") {
            fighter.MeleeAttackType = static_cast<std::uint8_t>(line.Number(0));
            fighter.RangedAttackType = static_cast<std::uint8_t>(line.Number(1));
            fighter.MovementAiType = static_cast<std::uint8_t>(line.Number(2));
        } else {
            // The answer is ignored on purpose: a creature's block also has lines that are no
            // abilities.
            SetAttribute(actor, line);
        }
    }
    Empty(actor); // nobody has met it yet
}

/// The pack that an enemy leaves: what its kind carries, and what the encounter adds.
std::optional<SaveGameContainerData> PackOf(const Sources& sources, const Block& encounter, const Block& creature)
{
    // The pack is put together as a block, as if it stood in the sources, so that ContainerOf can
    // read it like any other. What the encounter holds is added for each of its enemies.
    Block pack{.fields = {{.name = "is", .words = {"NpcInventory", "8"}, .place = encounter.place}}};
    std::ranges::copy_if(encounter.fields, std::back_inserter(pack.fields),
                         [](const Field& line) { return line.name == "holds"; });
    // Each line is copied, because its name changes to "holds" and the creature's own block must
    // stay as it is for other encounters.
    for (Field line : creature.fields) {
        if (line.name != "carries")
            continue;
        line.name = "holds";
        pack.fields.push_back(std::move(line));
    }
    // The first field only says what the pack is, so a single field means that the enemy leaves
    // nothing and needs no container.
    return pack.fields.size() > 1 ? ContainerOf(sources, pack) : std::nullopt;
}

void ReadEncounter(const Sources& sources, SaveGameData& save, PlacedContainers& zones, const Block& block)
{
    const int number = block.Number();
    // Encounters and traps share these numbers. A trap with the number of an encounter would add
    // its enemies behind those of that encounter.
    auto& slots = save.WorldStateData.EnemyPartyActorSlots[number];
    const bool isUnrolled = std::ranges::count(block.fields, "unrolled", &Field::name) > 0;
    for (const Field& line : block.fields) {
        if (line.name != "enemy")
            continue;
        // Taken before the slot is added, so it counts from 0. "Nobody" adds -1 and thereby keeps
        // a place and its column empty.
        const auto place = static_cast<int>(slots.size());
        if (line.text == "nobody") {
            slots.push_back(-1);
            continue;
        }
        const Block& creature = Creature(sources, line.text, line.place);
        // The third enemy of encounter 12 gets 10 * 12 + 2 = 122. Encounter 182 begins at 120
        // again, since 182 % 170 = 12, and the FirstSave check reports slots that are used twice.
        const int slot = EnemiesFrom * (number % EncountersInARow) + place;
        slots.push_back(static_cast<std::int16_t>(slot));
        SaveGameCombatData& fighter = save.CombatStateData.at(slot);
        ReadEnemy(save.ActorStateData.at(slot), fighter, creature, isUnrolled);
        fighter.XOnGrid = EnemyColumns.at(static_cast<std::size_t>(place));
        fighter.YOnGrid = EnemyRow;
        if (auto pack = PackOf(sources, block, creature))
            Put(zones, EnemyZone, place, number, std::move(*pack));
    }
}

/// The first chapter says who travels, and heals them.
SaveGameData WithoutParty(SaveGameData save)
{
    // The save came by value, so the caller's own keeps its party for the later saves. Marks of
    // sickness are part of this record and go with it.
    save.StateData.PartyConfigurationData = {};
    std::ranges::for_each(save.StateData.PartyActors, Empty);
    return save;
}

/// Adds the later saves. What they don't say is as in the first one.
void AddSaves(const Sources& sources, const SaveGameData& first, GameFiles& files)
{
    for (const Block* block : sources.Of("save")) {
        // A new copy for each block, so nothing passes from one later save to the next. Block 3
        // becomes SAVE03.GAM.
        SaveGameData save = first;
        ReadStart(sources, save, *block);
        files.Extra(fmt::format("TestSaves/SAVE{:02}.GAM", block->Number()), EncodeSave(block->title, save));
    }
}

/// What the old program leaves where nothing is any more.
void LeaveTraces(SaveGameStateData& state)
{
    // This fills whole tables and so must run before ReadStart, whose timers and party would be
    // lost under it. The counts aren't touched, so the traces don't count as timers or members.
    state.Timers.fill({.Type = TimerType::Light, .Key = 1, .Time = 900});
    state.PartyConfigurationData.ActivePartyCharacters.fill(3);
    for (auto& effects : state.TimedEffectsByActor)
        std::ranges::fill(effects,
                          SaveGameTimedEffectData{.AttributeBitmask = -1, .ModifierValue = 50, .ExpiryTime = 1 << 30});
    state.TeleportDestination = {.Location = {.ZoneNumber = 2, .X = 20, .Y = 20}, .GdsNumber = 5, .GdsLetter = 1};
}

} // namespace

MAKES(Start, "character", "start", "save", "container", "thing", "record", "item", "creature", "encounter", "trap")
{
    SaveGameData save;
    // ReadEncounter reaches into both lists with at(), so they need their full size before any
    // enemy is read.
    save.ActorStateData.resize(SaveGameOffsets::RosterActorCount);
    save.CombatStateData.resize(SaveGameOffsets::CombatSlotCount);
    LeaveTraces(save.StateData);
    for (const Block* block : sources.Of("character"))
        ReadCharacter(save.StateData, *block);
    for (const Block* block : sources.Of("start"))
        ReadStart(sources, save, *block);

    PlacedContainers zones;
    FixedObjectSet fixed;
    for (const Block* block : sources.Of("container"))
        ReadContainer(sources, zones, *block);
    for (const std::string_view kind : {"thing", "record"}) {
        for (const Block* block : sources.Of(kind)) {
            auto container = ContainerOf(sources, *block);
            if (!container)
                continue;
            const Place place = Place::Parse(block->number, block->place);
            // Fixed containers all lie in one list, so their location is set here; the others go
            // through Put into the list of their zone.
            if (IsFixed(*block)) {
                container->Location.Zone = static_cast<std::uint8_t>(place.zone);
                container->Location.X = place.X();
                container->Location.Y = place.Y();
                fixed.Containers.push_back(std::move(*container));
            } else {
                Put(zones, place.zone, place.X(), place.Y(), std::move(*container));
            }
        }
    }
    AddFreeContainers(zones);
    for (const std::string_view kind : {"encounter", "trap"}) {
        for (const Block* block : sources.Of(kind))
            ReadEncounter(sources, save, zones, *block);
    }

    // Both lists get the zones in the order of the map: with zones 0, 1, 2 and 100, entry 3 is
    // zone 100. The containers are moved out, so nothing may be put into the map after this.
    for (std::size_t i = 0; auto& [zone, containers] : zones) {
        save.WorldStateData.ZoneDataEntries.at(i++).ZoneNumber = static_cast<std::int16_t>(zone);
        save.ZoneContainerStateData.Zones.push_back({static_cast<std::int16_t>(zone), 0, std::move(containers)});
    }
    // This and the later saves need the zones in place, as TakenAlong searches them.
    files.Loose("STARTUP.GAM", EncodeSaveBody(WithoutParty(save)));
    AddSaves(sources, save, files);
    files.Archive("OBJFIXED.DAT", EncodeFixedObjects(fixed));
}
