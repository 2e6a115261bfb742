#pragma once

#include "game/records/Area.hpp"

/// The buttons below a dialogue. Their action ids count from 128.
namespace Quillmere {

namespace DialogChoiceMenu {

inline constexpr int EntryActionIdBase = 128;
inline constexpr int DismissedResult = 1;
inline constexpr int PartyPickerCancelled = 1;
inline constexpr int PartyPickerChose = 0;
inline constexpr int ValueWrittenForChoice = 1; // to the key of the answer that was picked
inline constexpr int ClearedValue = 0;          // to all others before

constexpr bool DismissalPressesLastEntry(int pollResult)
{
    return pollResult == DismissedResult;
}
constexpr int ActionIdFor(int branchIndex)
{
    return branchIndex + EntryActionIdBase;
}
/// -1 for another action.
constexpr int EntryIndexOf(int actionId)
{
    return actionId < EntryActionIdBase ? -1 : actionId - EntryActionIdBase;
}
/// Keywords count from 1, their list from 0.
constexpr int LabelIndexFor(int globalKey)
{
    return globalKey - 1;
}
/// A letter that several answers begin with picks none.
constexpr bool AcceleratorResolves(int matchCount)
{
    return matchCount == 1;
}
constexpr int PartyPickerResult(bool cancelled)
{
    return cancelled ? PartyPickerCancelled : PartyPickerChose;
}
/// From a place in the roster to an actor's number.
constexpr int TextVariableForMember(int activeRosterValue)
{
    return activeRosterValue + 1;
}

} // namespace DialogChoiceMenu

/// What one can ask about: four columns of words, with the farewell in the last corner. `count` is how many words are
/// offered.
namespace KeywordMenu {

inline constexpr int FarewellActionId = 1;

constexpr bool Opens(int count)
{
    return count > 0;
}
int SlotCount(int count);
int FarewellSlot(int count);
/// Canonical.
Area SlotRect(int slot, int count);

/// The flag that marks a word as asked about.
int AskedFlag(int globalKey);
constexpr bool AlreadyAsked(int askedFlagValue)
{
    return askedFlagValue != 0;
}

} // namespace KeywordMenu

/// One button for each member of the party, and one to cancel.
namespace PartyMemberPicker {

constexpr int ButtonCount(int members)
{
    return members + 1;
}
constexpr int CancelIndex(int members)
{
    return members;
}

} // namespace PartyMemberPicker

} // namespace Quillmere
