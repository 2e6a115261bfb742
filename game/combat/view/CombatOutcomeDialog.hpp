#pragma once

#include <optional>

namespace Quillmere {

class CombatEncounter;
struct Combatant;

/// What is said when a fight is over.
namespace CombatOutcomeDialog {

/// None when the party ran.
std::optional<int> For(const CombatEncounter& fight, int encounter, bool fled);
/// Whom it speaks of: who acted last, if that was a member, or else one who stands, or who fell last. May be null.
const Combatant* NamedActor(const CombatEncounter& fight);

} // namespace CombatOutcomeDialog

} // namespace Quillmere
