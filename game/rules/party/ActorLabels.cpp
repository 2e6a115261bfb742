/*
 * Builds a text key from a group's prefix and a word picked by number, then asks UiStrings for the
 * text. The Name functions go through the Key functions, so the range check in KeyIn covers them
 * all.
 */
#include "game/rules/party/ActorLabels.hpp"

#include "game/text/UiStrings.hpp"

#include <span>

namespace Quillmere::ActorLabels {

namespace {

// The position of a word is the attribute's number, so reordering the list would give abilities
// each other's names.
constexpr std::string_view AttributeKeys[] = {
    "health",     "stamina",    "speed",       "strength", "defense",  "accy_crossbow", "accy_melee", "accy_casting",
    "assessment", "armorcraft", "weaponcraft", "barding",  "haggling", "lockpick",      "scouting",   "stealth",
};
constexpr std::string_view ConditionKeys[] = {
    "sick", "plagued", "poisoned", "drunk", "healing", "starving", "near_death",
};

std::string KeyIn(std::string_view group, std::span<const std::string_view> words, int number)
{
    // cmp_less compares the signed number with the unsigned size correctly. Condition 6 gives
    // "base:uistring:condition.near_death"; 7 is past the end and gives an empty key.
    const bool isKnown = number >= 0 && std::cmp_less(number, words.size());
    return isKnown ? std::string(group).append(words[number]) : std::string();
}

} // namespace

std::string AttributeKey(int attributeNumber)
{
    return KeyIn("base:uistring:attribute.", AttributeKeys, attributeNumber);
}

std::string ConditionKey(int conditionNumber)
{
    return KeyIn("base:uistring:condition.", ConditionKeys, conditionNumber);
}

std::string AttributeName(int attributeNumber)
{
    return UiStrings::Get(AttributeKey(attributeNumber));
}

std::string ConditionName(int conditionNumber)
{
    return UiStrings::Get(ConditionKey(conditionNumber));
}

std::string ConditionName(ActorCondition condition)
{
    return ConditionName(static_cast<int>(condition));
}

} // namespace Quillmere::ActorLabels
