#pragma once

#include "game/records/party/ActorAttribute.hpp"

#include <functional>

namespace Quillmere {

/// Reads a number of the story; 0 when there is none.
using ReadGlobal = std::function<int(int key)>;

/// The skills that the player has marked for a character. They grow faster, and the fewer there are, the more so.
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
/// -1 for another action.
constexpr int RowForAction(int actionId)
{
    const int row = actionId - FirstRowActionId;
    return row >= 0 && row < RowCount ? row : -1;
}

int EmphasisedCount(const ReadGlobal& flagValue, int actorNumber);
int TrainRate(int emphasisedCount);
/// What StatEngine::Modify adds to each use, in 52nds. 0 without a reader.
int BonusFor(const ReadGlobal& flagValue, int actorNumber, ActorAttribute attribute, bool isPartyMember);

} // namespace SkillEmphasis

} // namespace Quillmere
