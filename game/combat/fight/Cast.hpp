#pragma once

#include "game/records/fights/BoardCell.hpp"
#include "game/records/spells/Spells.hpp"

#include <optional>

namespace Quillmere {

struct Combatant;

/// The fighter or the cell that an order is for.
struct AimedAt {
    Combatant* Target = nullptr;
    std::optional<BoardCell> Cell;
};

/// A spell on its way through a fight. FightCasts takes it from step to step, and each may change it.
struct Cast {
    int SpellId = -1;
    int Power = 0;               // below 0: the spell costs nothing, and can't miss
    Combatant* Caster = nullptr; // null: a cannon shot it, or a wall threw it back
    Combatant* Target = nullptr; // null: the spell goes to the cell
    std::optional<BoardCell> Cell;

    // What the steps find out
    const Quillmere::Spell* Spell = nullptr;
    int Strength = 0;       // the power that counts for this target
    bool Resisted = false;  // the target is proof against such spells
    bool Amplified = false; // half as strong again, which `Strength` counts already
    int Magnitude = 0;      // the damage or the gain

    bool IsFree() const { return Power < 0; }
};

} // namespace Quillmere
