#pragma once

#include <optional>

namespace Quillmere {

class CombatEncounter;
struct Combatant;

struct CombatOutcomeDialog {
    int Id = 0;
    // Members whom the dialogue names. Both may be null
    const Combatant* Named = nullptr;
    const Combatant* Other = nullptr; // a standing member, when `Named` has fallen

    /// None when the party ran away.
    static std::optional<CombatOutcomeDialog> For(const CombatEncounter& fight, int encounter, bool fled);
};

} // namespace Quillmere
