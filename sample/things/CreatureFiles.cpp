/*
 * Turns the creature blocks of the sources into the archive's files of names, pictures and
 * abilities, and adds the places at which the party begins a fight. One pass over the blocks fills
 * names and pictures together, and writes a file of abilities at once for a creature that has
 * some. The two tables are written after the pass, when they hold everyone. Names are found by
 * number, while the pictures keep the order of the blocks.
 */
#include "sample/art/people/Creatures.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Things.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes the creatures that can fight. Those with abilities get a file of their own.

namespace {

// Numbers run from 0 to 58; a block with a higher one fails at `names.Creatures.at`.
constexpr int NameCount = 59;

constexpr std::pair<std::string_view, StatRange MonsterStats::*> Abilities[] = {
    {"health", &MonsterStats::Health},
    {"stamina", &MonsterStats::Stamina},
    {"speed", &MonsterStats::Speed},
    {"strength", &MonsterStats::Strength},
    {"crossbow", &MonsterStats::AccuracyCrossbow},
    {"melee", &MonsterStats::AccuracyMelee},
    {"casting", &MonsterStats::AccuracyCasting},
    {"defense", &MonsterStats::Defense},
};

/// Other files read these lines of a creature's block.
constexpr std::string_view ReadElsewhere[] = {"looks", "large", "blows", "weak", "resists", "spells", "carries"};

StatRange Always(int value)
{
    return {static_cast<std::uint16_t>(value), static_cast<std::uint16_t>(value)};
}

/// None for members of the party, who have no abilities here.
std::optional<MonsterStats> StatsOf(const Block& creature)
{
    constexpr int spread = 5; // a creature may have up to a fifth less than its best
    MonsterStats stats{.FleeThreshold = Always(0)};
    // Only a line from `Abilities` sets this; `decides` or `flees` alone doesn't lead to a file.
    bool fights = false;
    for (const Field& line : creature.fields) {
        const auto* ability = std::ranges::find(Abilities, line.name, [](const auto& named) { return named.first; });
        if (ability != std::end(Abilities)) {
            const int best = line.Number(0);
            // Whole division rounds the fifth down: a best of 50 gives 40 to 50, while 4 gives 4
            // to 4.
            stats.*(ability->second) = {static_cast<std::uint16_t>(best - best / spread),
                                        static_cast<std::uint16_t>(best)};
            fights = true;
        } else if (line.name == "decides") {
            stats.SpellcastPattern = Always(line.Number(0));
            stats.CrossbowPattern = Always(line.Number(1));
            stats.MeleeMovePattern = Always(line.Number(2));
        } else if (line.name == "flees") {
            stats.FleeThreshold = Always(line.Number(0));
        } else if (std::ranges::find(ReadElsewhere, line.name) == std::end(ReadElsewhere)) {
            // A misspelt word ends the making here instead of being lost. A new word that another
            // file reads must join `ReadElsewhere`.
            throw line.Unknown();
        }
    }
    return fights ? std::optional(stats) : std::nullopt;
}

CreatureSprite SpriteOf(const Block& creature)
{
    CreatureSprite sprite{.CreatureId = creature.Number()};
    for (const Field& line : creature.fields) {
        // The key to erase comes from the `looks` line, so `looks` must stand before `blows` in
        // the block.
        if (line.name == "blows")
            sprite.SpriteKeys.erase(sprite.SpriteKeys.begin() + BlowSet);
        if (line.name != "looks")
            continue;
        sprite.Name = line.Word(0);
        // For a look "abc", set 0 has the key "abc0", or "abc0_CS4" when the line has 4 as its
        // second word.
        for (int set = 0; set < FighterSets; set++)
            sprite.SpriteKeys.push_back(line.words.size() > 1 ? fmt::format("{}{}_CS{}", sprite.Name, set, line.Word(1))
                                                              : fmt::format("{}{}", sprite.Name, set));
    }
    return sprite;
}

/// Places the party side by side, so that nobody hides a friend or a foe, each member with the creature that draws him.
PartyCombatEntries PartyPlaces()
{
    PartyCombatEntries party;
    // Both lists go by slot and need an entry for each one. The columns must differ, and the row
    // must stay within what the Board check allows.
    constexpr std::int16_t creatures[] = {15, 16, 17, 18, 21, 24};
    constexpr std::uint8_t columns[] = {2, 4, 3, 5, 1, 6};
    for (int slot = 0; slot < PartyCombatEntries::SlotCount; slot++)
        party.Slots.push_back({
            .CreatureType = creatures[slot],
            .XOnGrid = columns[slot],
            .YOnGrid = 1,
            .MonsterSpellAbility = 1,
            .MeleeAttackType = 1,
            .RangedAttackType = 1,
            .MovementAiType = 1,
        });
    return party;
}

} // namespace

MAKES(Creatures, "creature")
{
    CreatureNames names;
    for (int number = 0; number < NameCount; number++)
        names.Creatures.push_back({.Number = number});
    CreatureBitmaps bitmaps;
    for (const Block* creature : sources.Of("creature")) {
        names.Creatures.at(static_cast<std::size_t>(creature->Number())).Name = creature->title;
        bitmaps.Creatures.push_back(SpriteOf(*creature));
        if (const auto stats = StatsOf(*creature))
            files.Archive(fmt::format("MONST{}.DAT", creature->number), Encode(*stats));
    }
    files.Archive("MNAMES.DAT", Encode(names));
    files.Archive("BNAMES.DAT", Encode(bitmaps));
    files.Archive("P1.DAT", Encode(PartyPlaces()));
}
