#pragma once

#include "game/dialogue/rules/DialogSlotTable.hpp"

/// Puts names into the texts of dialogues.
namespace Quillmere::TextVariableResolver {

/// "@0" to "@5" are the slots, "@" alone the actor whom the event is about. English articles and endings follow the
/// names of creatures. Translated texts may choose their words by what a slot holds: {kind0, select, person {…} other
/// {…}}, where the kinds are person, creature and none; German ones may ask for a case.
std::string Substitute(std::string_view text, const DialogSlotTable& slots, const std::string& currentActorName);

} // namespace Quillmere::TextVariableResolver
