/*
 * Compares the finished files of fights with one another and adds a line to `found.faults` for
 * what doesn't fit. The first save tells which enemies there are; together with the party and the
 * creatures that spells and items call, they give the numbers to look up among names, pictures,
 * board and abilities. The checks share the readers at the top but don't use one another's
 * results. A reported fault lets a check go on, whereas an index outside a table throws through
 * `at` and ends it.
 */
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/records/world/TileEventTile.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/creatures/CreatureColorSet.hpp"
#include "sample/writer/Check.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

constexpr int ActorsPerEncounter = 10;
// Two checks share this: the party must begin in rows 1 to 3 and enemies beyond them, so the two
// sides can't start on the same cell.
constexpr int PartyRows = 3;
constexpr int LastRow = 12;
constexpr int LastRowUnderground = 6;

/// An enemy of an encounter, as the first save has it.
struct Enemy {
    int encounter = 0;
    int place = 0; // index among the enemies
    // Both pointers lead into the save that `EnemiesOf` was given, so that save must live as long
    // as the list.
    const SaveGameActorData* actor;
    const SaveGameCombatData* fighter;

    std::string Name() const { return fmt::format("STARTUP.GAM: enemy {} of encounter {}", place, encounter); }
};

std::vector<Enemy> EnemiesOf(const SaveGameData& save)
{
    std::vector<Enemy> enemies;
    // Slots are numbered through all encounters, ten to each: slot 23 belongs to encounter 2 and
    // is its enemy 3. Negative slots are passed over, and so is a slot that lies in another
    // encounter's ten.
    for (const auto& [encounter, slots] : save.WorldStateData.EnemyPartyActorSlots)
        for (const std::int16_t slot : slots)
            if (slot >= 0 && slot / ActorsPerEncounter == encounter) // another check reports the others
                enemies.push_back({encounter, slot - ActorsPerEncounter * encounter,
                                   &save.ActorStateData.at(static_cast<std::size_t>(slot)),
                                   &save.CombatStateData.at(static_cast<std::size_t>(slot))});
    return enemies;
}

/// All creatures with abilities of their own: enemies, and helpers that spells or items call.
std::set<int> Strangers(const CheckedFolder& folder, const SaveGameData& save)
{
    constexpr int calledByItems[] = {46, 56};
    std::set<int> creatures(std::begin(calledByItems), std::end(calledByItems));
    for (const Enemy& enemy : EnemiesOf(save))
        creatures.insert(enemy.fighter->CreatureType);
    const auto spells = folder.files->GetResource<SpellList>("SPELLS.DAT");
    for (const auto& [number, spell] : spells->Spells)
        if (const auto called = spell.SummonedCreatureId())
            creatures.insert(*called);
    return creatures;
}

// Collects the encounters that triggers start on tiles whose names begin with T02. An encounter
// that isn't found there counts as above ground in the Enemies check, which allows it more rows.
std::set<int> EncountersBelowGround(const CheckedFolder& folder)
{
    std::set<int> encounters;
    for (const auto& [name, place] : folder.files->GetDictionary()) {
        if (!name.starts_with("T02") || !name.ends_with(".DAT"))
            continue;
        const auto tile = folder.files->GetResource<TileEventTile>(name);
        for (const TileEventChapter& chapter : tile->Chapters)
            for (const TileEventTrigger& trigger : chapter.Triggers)
                if (trigger.Type == TileEventType::Comb)
                    encounters.insert(static_cast<int>(trigger.EntryNumber));
    }
    return encounters;
}

/// What is wrong with the pictures of a fighter. Empty when nothing is.
std::string FaultOfPictures(const CheckedFolder& folder, const CreatureSprite& sprite, const ZoneTableEntry& entry)
{
    constexpr std::size_t longestName = 3; // letters; the number of the set follows
    if (sprite.Name.size() > longestName)
        return fmt::format("\"{}\" is too long for the name of a set", sprite.Name);
    // Stops at the first animation with a fault, so mending one may bring another to light. The
    // entry must have at least one Lod, which the Fighters check makes sure of before it calls
    // this.
    for (const auto& [animation, rule] : CreatureAnimationRules::CreateShipped().Animations) {
        const auto& meshes = entry.Dat.Lods.at(0).Meshes;
        const auto mesh = std::ranges::find(meshes, rule.Slot, &MeshRecord::RuntimeFlagsIndex);
        // Fewer than three keys mean that the creature has no set for its blows. Then just Swing
        // and Thrust may lack a mesh; a blow that has one is checked like the rest.
        const bool isBlow = animation == CreatureAnimationKind::Swing || animation == CreatureAnimationKind::Thrust;
        if (mesh == meshes.end() && isBlow && sprite.SpriteKeys.size() < 3)
            continue; // its blows can't be seen
        if (mesh == meshes.end() || mesh->MeshFaces.size() < 3)
            return fmt::format("{} needs pictures from each side", ToText(animation));
        // The key names the file of pictures and, if there is one, the colour set. A negative
        // number of colours means that no CS file is needed.
        const auto [set, colors] = CreatureColorSet::ParseVariantKey(sprite.KeyFor(rule.Slot, entry.Dat));
        const auto pictures = folder.files->GetResource<ImageSet>(set + ".BMX");
        for (const auto& face : mesh->MeshFaces) {
            // Pictures count from 0, so with 12 in the file the last index that passes is 11. A
            // face that isn't a sprite is a fault too.
            const auto* const shown = dynamic_cast<const SpriteBMeshFace*>(face.get());
            if (!shown || shown->BitmapIndex >= pictures->Images.size())
                return fmt::format("{} shows a picture that {}.BMX doesn't have", ToText(animation), set);
        }
        if (colors >= 0 && !folder.files->CanProvideResource(fmt::format("CS{}.DAT", colors)))
            return fmt::format("the colour set {} is missing", colors);
    }
    return {};
}

} // namespace

// Everyone who fights has a name, pictures for all that he does, and abilities
CHECKS(Fighters)
{
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto names = folder.files->GetResource<CreatureNames>("MNAMES.DAT");
    const auto bitmaps = folder.files->GetResource<CreatureBitmaps>("BNAMES.DAT");
    const auto board = folder.files->GetResource<ZoneTable>("COMBAT.TBL");
    // Kept apart from the party, whose members need names and pictures as well but no file of
    // abilities.
    const std::set<int> strangers = Strangers(folder, save->Data.value());
    std::set<int> fighters = strangers;
    const auto party = folder.files->GetResource<PartyCombatEntries>("P1.DAT");
    for (const SaveGameCombatData& member : party->Slots)
        fighters.insert(member.CreatureType);
    for (const int number : fighters) {
        const auto fault = [&](std::string_view file, std::string_view what) {
            found.faults.push_back(fmt::format("{}: creature {}: {}", file, number, what));
        };
        if (names->Creatures.at(static_cast<std::size_t>(number)).Name.empty())
            fault("MNAMES.DAT", "it has no name");
        const auto sprite = std::ranges::find(bitmaps->Creatures, number, &CreatureSprite::CreatureId);
        const ZoneTableEntry& entry = board->Entries.at(static_cast<std::size_t>(number));
        // The order of these tests matters: `sprite` may be read only once it is found, and
        // FaultOfPictures takes the first Lod without asking whether there is one.
        if (sprite == bitmaps->Creatures.end() || sprite->SpriteKeys.empty())
            fault("BNAMES.DAT", "it has no pictures");
        else if (entry.Dat.Lods.empty())
            fault("COMBAT.TBL", "it can't be seen");
        else if (const std::string what = FaultOfPictures(folder, *sprite, entry); !what.empty())
            fault("COMBAT.TBL", what);
        if (const std::string stats = fmt::format("MONST{}.DAT", number);
            strangers.contains(number) && !folder.files->CanProvideResource(stats))
            fault(stats, "it is missing");
    }
}

// What flies about or stands on a board is found by its place in the table
CHECKS(Effects)
{
    constexpr int effects[] = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 20, 38, 40, 50, 59, 60};
    const auto board = folder.files->GetResource<ZoneTable>("COMBAT.TBL");
    const std::size_t figures = folder.files->GetResource<ImageSet>("FIGS.BMX")->Images.size();
    const auto bitmaps = folder.files->GetResource<CreatureBitmaps>("BNAMES.DAT");
    for (const int number : effects) {
        const TableDatInfo& dat = board->Entries.at(static_cast<std::size_t>(number)).Dat;
        // An entry without a Lod gives a null face. Both casts below then give null as well, so
        // the effect is reported.
        const MeshFaceRecord* const face = dat.Lods.empty() ? nullptr : dat.Lods[0].Meshes.at(0).MeshFaces.at(0).get();
        const auto* const figure = dynamic_cast<const SpriteBMeshFace*>(face);
        if (figure ? figure->BitmapIndex >= figures : !dynamic_cast<const PolygonMeshFace*>(face))
            found.faults.push_back(fmt::format("COMBAT.TBL: effect {} has no figure", number));
        // Creatures and effects share the numbers of one table, so a number can't serve both.
        if (std::ranges::count(bitmaps->Creatures, number, &CreatureSprite::CreatureId) > 0)
            found.faults.push_back(fmt::format("BNAMES.DAT: {} is an effect, not a creature", number));
    }
}

// All encounters are there. Each enemy is the one whom the party sees, has a cell of its own, and can do what it would
CHECKS(Enemies)
{
    const auto save = folder.files->GetResource<SaveGame>("STARTUP.GAM");
    const auto fights = folder.files->GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    const auto traps = folder.files->GetResource<DefFamilyFile<DefTrapEntry>>("DEF_TRAP.DAT");
    // A trap goes before a fight of the same number, but only if its record names that very
    // encounter. Otherwise the fight's record is taken, and `at` throws when there is none.
    const auto seen = [&](int encounter) {
        const auto number = static_cast<std::size_t>(encounter);
        const bool isTrap = number < traps->Records.size() && traps->Records[number].Payload.EncounterNumber == number;
        return isTrap ? traps->Records[number].Payload.EnemySetup : fights->Records.at(number).Payload.EnemySetup;
    };
    const auto spells = folder.files->GetResource<SpellList>("SPELLS.DAT");
    constexpr int encounters[] = {1, 2, 3, 4, 5, 6, 74};
    const std::vector<Enemy> enemies = EnemiesOf(save->Data.value());
    for (const int encounter : encounters)
        if (std::ranges::count(enemies, encounter, &Enemy::encounter) == 0)
            found.faults.push_back(fmt::format("STARTUP.GAM: there is no encounter {}", encounter));
    const std::set<int> below = EncountersBelowGround(folder);
    // The encounter is part of the key, as enemies of different encounters may stand on the same
    // column and row.
    std::set<std::tuple<int, int, int>> cells;
    for (const Enemy& enemy : enemies) {
        const SaveGameCombatData& fighter = *enemy.fighter;
        if (fighter.CreatureType !=
            seen(enemy.encounter).Slots.at(static_cast<std::size_t>(enemy.place)).CreatureNumber)
            found.faults.push_back(enemy.Name() + " is another one in the land");
        if (!cells.emplace(enemy.encounter, fighter.XOnGrid, fighter.YOnGrid).second)
            found.faults.push_back(enemy.Name() + " begins on another one's cell");
        // Enemies may begin in rows 4 to 12, or below ground in rows 4 to 6.
        if (fighter.YOnGrid <= PartyRows ||
            fighter.YOnGrid > (below.contains(enemy.encounter) ? LastRowUnderground : LastRow))
            found.faults.push_back(fmt::format("{} can't begin in row {}", enemy.Name(), fighter.YOnGrid));

        const auto stats = folder.files->GetResource<MonsterStats>(fmt::format("MONST{}.DAT", fighter.CreatureType));
        const SaveGameActorData& actor = *enemy.actor;
        const std::int16_t known[] = {actor.KnownSpells1, actor.KnownSpells2, actor.KnownSpells3};
        // Taken from the lower ends of both ranges, so that even the weakest of its kind can pay.
        // With 12 and 8 the sum is 20; a spell must cost less, so 19 passes and 20 doesn't.
        const int strength = stats->Health.Min + stats->Stamina.Min;
        const bool casts = std::ranges::any_of(spells->Spells, [&](const auto& spell) {
            const int number = spell.first;
            // Each word holds 16 spells, lowest bit first: spell 34 is bit 2 of `known[2]`. Three
            // words reach up to spell 47.
            return (known[number / 16] >> number % 16 & 1) != 0 && spell.second.MinimumCost < strength;
        });
        constexpr int unhurtRunsFrom = 9, neverRuns = 255;
        // Thresholds from 0 to 8 pass, and so does 255; those from 9 to 254 are reported.
        if (stats->FleeThreshold.Min >= unhurtRunsFrom && stats->FleeThreshold.Min != neverRuns)
            found.faults.push_back(enemy.Name() + " runs before anybody has touched it");
        // Both or neither: skill without a spell that the enemy can pay for is reported just like
        // a spell without skill.
        if (casts != (stats->AccuracyCasting.Min > 0))
            found.faults.push_back(enemy.Name() + " needs both spells and the skill to cast them");
    }
}

// Cells are as large as some rules take for granted, and the party has room
CHECKS(Board)
{
    constexpr int size = 300;
    if (folder.files->GetResource<StartData>("START.DAT")->CombatGridCellSize != size)
        found.faults.push_back(fmt::format("START.DAT: the cells of a fight must be {} wide", size));
    std::set<int> columns; // in the same one, they would hide each other
    const auto party = folder.files->GetResource<PartyCombatEntries>("P1.DAT");
    for (const SaveGameCombatData& member : party->Slots)
        if (!columns.insert(member.XOnGrid).second || member.YOnGrid < 1 || member.YOnGrid > PartyRows)
            found.faults.push_back(fmt::format("P1.DAT: nobody can begin at {},{}", member.XOnGrid, member.YOnGrid));
}

} // namespace Quillmere::Sample
