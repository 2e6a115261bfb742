#pragma once

/// The buttons below a dialogue. Their action ids count from 128.
namespace Quillmere {

namespace DialogChoiceMenu {

inline constexpr int EntryActionIdBase = 128;
inline constexpr int DismissedResult = 1;
inline constexpr int PartyPickerCancelled = 1;
inline constexpr int PartyPickerChose = 0;

constexpr bool DismissalPressesLastEntry(int pollResult)
{
    return pollResult == DismissedResult;
}
/// -1 for another action.
constexpr int EntryIndexOf(int actionId)
{
    return actionId < EntryActionIdBase ? -1 : actionId - EntryActionIdBase;
}
/// A letter that several answers begin with picks none.
constexpr bool AcceleratorResolves(int matchCount)
{
    return matchCount == 1;
}
/// Where a branch stands in the record of an old dialogue.
constexpr int BranchOffset(int branchIndex)
{
    constexpr int first = 9, size = 10;
    return first + size * branchIndex;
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

namespace DialogChoiceEntries {

constexpr int ActionIdFor(int branchIndex)
{
    return branchIndex + DialogChoiceMenu::EntryActionIdBase;
}
/// Keywords count from 1, their list from 0.
constexpr int LabelIndexFor(int globalKey)
{
    return globalKey - 1;
}

} // namespace DialogChoiceEntries

} // namespace Quillmere
