/*
 * Sets up a fight in which one monster decides on its turn. Tests add fighters, change their
 * cells, targets and profiles, then call Decide with scripted rolls or Resolve with dice of their
 * own. The scene lives on between calls, so a target or a flight that one decision leaves behind
 * shapes the next.
 */
#pragma once

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/records/spells/Spells.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <map>
#include <set>

namespace Quillmere {

/// A monster at 4,9, which is asked what it does, and whoever a test adds. All are fresh and can do nothing special.
struct MonsterScene {
    static constexpr MonsterProfile Fresh{.HealthPercent = 100, .StaminaPercent = 100, .PoolPercent = 100};

    CombatEncounter Fight;
    TrapPuzzle Board;
    std::map<const Combatant*, MonsterProfile> Profiles;
    std::set<int> Castable; // spells that everybody knows
    SpellList Spells;
    std::vector<int> FleeThresholds;
    // Add uses Fight, Board and Profiles, and members are initialised in the order of their
    // declaration, so this must stay below them. The list holds shared pointers and a map doesn't
    // move its entries, so both references stay good when more fighters are added.
    Combatant& Monster = Add(Fight.Enemies, {4, 9});
    MonsterProfile& Profile = Profiles[&Monster];

    Combatant& Add(std::vector<CombatantPtr>& side, BoardCell cell, const MonsterProfile& profile = Fresh)
    {
        auto added = std::make_shared<Combatant>();
        added->Cell = cell;
        added->Health = added->Stamina = 20;
        added->Speed = 4;
        // Slots count from 1, as the size is read before the push. Enemies keep the default.
        if (&side == &Fight.Party)
            added->PartySlot = static_cast<int>(side.size()) + 1;
        Board.Grid.SetOccupied(cell, true);
        Profiles[added.get()] = profile;
        side.push_back(added);
        return *added;
    }
    Combatant& AddMember(BoardCell cell, const MonsterProfile& profile = Fresh)
    {
        return Add(Fight.Party, cell, profile);
    }

    /// The rolls are those after the first, which may break its heart.
    MonsterDecision Decide(std::vector<int> rolls, int moraleRoll = 0)
    {
        rolls.insert(rolls.begin(), moraleRoll);
        ScriptedDice dice(std::move(rolls));
        return Resolve(dice);
    }
    MonsterDecision Resolve(const Dice& dice)
    {
        // Profiles.at throws for a fighter that didn't come in through Add.
        const MonsterTurnResolver resolver(
            Fight, Board,
            {.ProfileOf = [this](const Combatant& who) { return Profiles.at(&who); },
             .CanCast = [this](const Combatant&, int spell) { return Castable.contains(spell); },
             .Spells = &Spells,
             .FleeThresholds = FleeThresholds});
        return resolver.Resolve(Monster, dice);
    }
};

} // namespace Quillmere
