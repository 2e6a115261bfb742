#pragma once

#include "game/dialogue/rules/DialogSlotTable.hpp"

namespace Quillmere::TextVariableResolver {

/// Replaces "@0" to "@5" by the names in the slots, and "@" alone by the current actor's. English articles and endings
/// are fitted to the names of creatures. Translations can choose words by what a slot holds, "person", "creature" or
/// "none": {kind0, select, person {…} other {…}}. For German texts see GermanCaseCodes.
std::string Substitute(std::string_view text, const DialogSlotTable& slots, const std::string& currentActorName);

} // namespace Quillmere::TextVariableResolver
