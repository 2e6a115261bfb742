#pragma once

#include <optional>

namespace Quillmere {

class CombatEncounter;
struct Combatant;

struct CombatOutcomeDialog {
    int Id = 0;
    // Members of whom the dialogue speaks. Both may be null
    const Combatant* Named = nullptr;
    const Combatant* Other = nullptr; // stands by a fallen one

    /// None when the party ran.
    static std::optional<CombatOutcomeDialog> For(const CombatEncounter& fight, int encounter, bool fled);
};

} // namespace Quillmere
