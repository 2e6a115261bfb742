#pragma once

#include <string>
#include <string_view>

/// Keys of the old game's texts for translations. A key says where its text stands in the files. Numbers count from 0.
namespace Quillmere::TextKey {

/// "REQ_OPT0" for "req_opt0.dat".
std::string Stem(std::string_view resource);

/// "base:bok:C11:0.3"
std::string BookParagraph(std::string_view book, int page, int paragraph);

/// "base:req:REQ_OPT0:3"
std::string UiLabel(std::string_view req, int element);
std::string UiLabelAlt(std::string_view req, int element);
std::string InputFieldLabel(std::string_view inFile, int field);
std::string MenuLabel(std::string_view lbl, int label);

std::string Keyword(int number);
std::string TownName(int town);
std::string MonsterName(int creature);
std::string ItemName(int objectId);

inline constexpr std::string_view CreditsTitle = "base:cred:title";
std::string CreditRole(int line);
std::string CreditName(int line);

enum class SpellDocField { Name, Cost, Damage, Duration, LineOfSight, Effect, EffectLine2 };

std::string SpellName(int spell);
/// "base:spell:4:cost", where "base:spell:4" is the spell's own key.
std::string SpellDoc(std::string_view spellKey, SpellDocField field);
/// The field's name in a key: "line_of_sight".
std::string_view FieldName(SpellDocField field);

} // namespace Quillmere::TextKey
