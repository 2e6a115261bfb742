#pragma once

#include "game/dialogue/rules/DialogSlotTable.hpp"

/// Puts names into German texts in the right case: "@D @1as" becomes "Den Drachen". "@d" writes the definite article,
/// "@i" the indefinite one, and "@D" or "@I" the same with a capital. Behind the slot's number stand the case, "n", "a"
/// or "d", and "s" for singular or "p" for plural.
namespace Quillmere::GermanCaseCodes {

std::string CreatureNoun(int creatureId);
std::string ObjectNoun(int objectId);
/// What the translation says about a noun: its "gender", or a form of it such as "dat". Empty when it says nothing.
std::string Get(std::string_view noun, std::string_view field);

std::string Apply(std::string_view text, const DialogSlotTable& slots);

} // namespace Quillmere::GermanCaseCodes
