#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/spells/Spells.hpp"

#include <optional>

namespace Quillmere {

struct Combatant;

/// What a spell or an item is aimed at: a fighter, a cell, or both.
struct AimedAt {
    Combatant* Target = nullptr;
    std::optional<BoardCell> Cell;
};

/// A spell that is being cast. FightCasts may change its target.
struct Cast {
    int SpellId = -1;
    int Power = 0;               // below 0: the spell costs nothing, and can't miss
    Combatant* Caster = nullptr; // null: a cannon shot it, or a wall threw it back
    Combatant* Target = nullptr; // null: the spell goes to the cell
    std::optional<BoardCell> Cell;

    // Filled in by FightCasts
    const Quillmere::Spell* Spell = nullptr;
    int Strength = 0; // the power that counts: more when amplified, and doubled against a weak target
    bool Resisted = false;
    bool Amplified = false;
    int Magnitude = 0; // the damage, or the points healed

    bool IsFree() const { return Power < 0; }
};

} // namespace Quillmere
