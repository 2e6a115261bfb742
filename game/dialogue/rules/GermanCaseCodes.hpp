#pragma once

#include "game/dialogue/rules/DialogSlotTable.hpp"

/// German texts ask for a name in its case, with an article when they want one: "@D @1as" becomes "Den Drachen".
///
/// Before the name: "d" or "D" for the definite article, "i" or "I" for the indefinite one. Behind it: the case, "n",
/// "a" or "d", and "s" or "p" for one or many. What the language pack knows of a noun is found by the slot's noun.
namespace Quillmere::GermanCaseCodes {

std::string CreatureNoun(int creatureId);
std::string ObjectNoun(int objectId);
/// A form of a noun: its "gender" ("m", "f", "n", "pl"), or how it reads as "def", "acc", "dat" or "pl". May be empty.
std::string Get(std::string_view noun, std::string_view field);

std::string Apply(std::string_view text, const DialogSlotTable& slots);

} // namespace Quillmere::GermanCaseCodes
