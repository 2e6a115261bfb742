/*
 * Turns a kind's value ranges into one creature's numbers, each drawn through RollOne, so the
 * order of the entries decides which roll goes to which ability.
 */
#include "game/combat/rules/monsters/MonsterStatRoll.hpp"

#include "game/records/creatures/Creatures.hpp"

#include <algorithm>

namespace Quillmere {

int MonsterStatRoll::RollOne(const StatRange& range, const Dice& rnd)
{
    // Both ends count: for 3 to 7 the dice give 0 to 4, and without the + 1 Max would never come
    // up.
    return range.Min < range.Max ? range.Min + rnd(range.Max - range.Min + 1) : range.Max;
}

ActorStats MonsterStatRoll::Abilities(const MonsterStats& kind, const Dice& rnd)
{
    ActorStats stats;
    for (const auto& [attribute, range] : {
             std::pair{ActorAttribute::Health, kind.Health},
             {ActorAttribute::Stamina, kind.Stamina},
             {ActorAttribute::Speed, kind.Speed},
             {ActorAttribute::Strength, kind.Strength},
             {ActorAttribute::AccuracyCrossbow, kind.AccuracyCrossbow},
             {ActorAttribute::AccuracyMelee, kind.AccuracyMelee},
             {ActorAttribute::AccuracyCasting, kind.AccuracyCasting},
             {ActorAttribute::Defense, kind.Defense},
         }) {
        // An ability is kept in a byte, so a roll of 300 becomes 255 instead of wrapping round to
        // 44.
        const auto value = static_cast<std::uint8_t>(std::min(RollOne(range, rnd), 255));
        // Both start equal, so a new creature has its full value.
        stats[attribute] = {.Base = value, .Max = value};
    }
    return stats;
}

MonsterPatterns MonsterStatRoll::Patterns(const MonsterStats& kind, const Dice& rnd)
{
    return {
        .Spellcast = RollOne(kind.SpellcastPattern, rnd),
        .Crossbow = RollOne(kind.CrossbowPattern, rnd),
        .MeleeMove = RollOne(kind.MeleeMovePattern, rnd),
    };
}

} // namespace Quillmere
