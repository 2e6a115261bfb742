#pragma once

#include <optional>

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// What is said when a fight is over.
struct CombatOutcomeDialog {
    int Id = 0;
    // Members of the party of whom it speaks. Both may be null
    const Combatant* Named = nullptr;
    const Combatant* Other = nullptr; // who stands by one that fell

    /// None when the party ran.
    static std::optional<CombatOutcomeDialog> For(const CombatEncounter& fight, int encounter, bool fled);
};

} // namespace Quillmere
