#pragma once

#include "game/records/party/ActorAttribute.hpp"

#include <functional>

namespace Quillmere {

/// Returns the value of a story variable. 0 for one that was never set.
using ReadGlobal = std::function<int(int key)>;

/// The skills that the player has marked for a character. They grow faster, and fastest if only one is marked.
namespace SkillEmphasis {

inline constexpr int FlagBase = 6230;
inline constexpr int AttributesPerActor = 17;
inline constexpr int FirstRowActionId = 128;
inline constexpr int RowCount = 12; // on the character sheet
inline constexpr int FirstRowAttribute = 4;
inline constexpr int HelpDialog = 323;
inline constexpr int RateNumerator = 26;

constexpr int FlagFor(int actorNumber, int attributeNumber)
{
    return FlagBase + actorNumber * AttributesPerActor + attributeNumber;
}
constexpr bool IsEmphasised(int flagValue)
{
    return flagValue != 0;
}
constexpr int AttributeForRow(int rowIndex)
{
    return rowIndex + FirstRowAttribute;
}
/// -1 for an action that belongs to no row.
constexpr int RowForAction(int actionId)
{
    const int row = actionId - FirstRowActionId;
    return row >= 0 && row < RowCount ? row : -1;
}

int EmphasisedCount(const ReadGlobal& flagValue, int actorNumber);
int TrainRate(int emphasisedCount);
/// How much faster the skill grows: the `studyBonusPer52` of StatEngine::Modify. 0 if the player hasn't marked the
/// skill, for characters outside the party, and for an empty `flagValue`.
int BonusFor(const ReadGlobal& flagValue, int actorNumber, ActorAttribute attribute, bool isPartyMember);

} // namespace SkillEmphasis

} // namespace Quillmere
