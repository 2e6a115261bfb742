#pragma once

#include "game/dialogue/rules/DialogSlotTable.hpp"

/// Puts names into German texts in the right case: "@D @1as" becomes "Den Drachen". "@d" writes the definite article,
/// "@i" the indefinite one, and "@D" or "@I" the same with a capital. Behind the slot's number stand the case, "n", "a"
/// or "d", and "s" for singular or "p" for plural.
namespace Quillmere::GermanCaseCodes {

std::string CreatureNoun(int creatureId);
std::string ObjectNoun(int objectId);
/// Takes a noun from CreatureNoun or ObjectNoun. The field "gender" is "m", "f", "n", "pl", or "name" for persons. The
/// other fields are forms of the noun: accusative "acc", dative "dat", plural "pl", and "def" after "der". Empty when
/// there is none.
std::string Get(std::string_view noun, std::string_view field);

std::string Apply(std::string_view text, const DialogSlotTable& slots);

} // namespace Quillmere::GermanCaseCodes
