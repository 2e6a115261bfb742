/*
 * Decides whether a spell's targeting type accepts a fighter or a cell. Both overloads turn the
 * type into an aim first, and an aim that an overload doesn't list gives false. Neither changes
 * the fight or the board.
 */
#include "game/combat/rules/shots/SpellAims.hpp"

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/rules/shots/CombatLineOfFire.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/spells/SpellTargetingRules.hpp"

namespace Quillmere {

using SpellTargetingRules::Aim;

bool SpellAims::Takes(const CombatEncounter& fight, const TrapPuzzle& board, int targetingType, const Combatant& caster,
                      const Combatant& target)
{
    // Whoever has an index in the fight counts as an enemy here.
    const bool isEnemy = fight.IndexOf(target).has_value();
    switch (SpellTargetingRules::AimOf(targetingType)) {
    case Aim::LivingActor:
        // Only type 0 needs a clear line from the caster; other types that aim at the living skip
        // that test.
        return isEnemy && !target.IsDead() &&
               (targetingType != 0 || CombatLineOfFire::SeesClearly(fight, board, caster, target));
    case Aim::NamedCharacter:
        return target.IsPartyMember() && !target.IsDead();
    case Aim::DownedActor:
        return isEnemy && target.IsDead() && CombatGrid::InBounds(target.Cell);
    default:
        return false;
    }
}

bool SpellAims::Takes(const CombatEncounter& fight, const TrapPuzzle& board, int targetingType, BoardCell cell)
{
    switch (SpellTargetingRules::AimOf(targetingType)) {
    case Aim::ClearGround:
        // A tile effect needs open terrain. Other spells take any free cell that isn't blocked and
        // holds no crystal.
        return !fight.LiveCombatantAt(cell) && !board.Grid.IsBlocked(cell) &&
               (targetingType == Spell::TileEffectKind ? board.Grid.TerrainAt(cell) == CombatTerrain::Open
                                                       : !board.Grid.IsCrystal(cell));
    case Aim::Crystal: {
        const TrapGridElement* element = board.ElementAt(cell);
        return element && element->IsCrystal();
    }
    default:
        return false;
    }
}

} // namespace Quillmere
