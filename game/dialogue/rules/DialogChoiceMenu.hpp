#pragma once

namespace Quillmere {

namespace DialogChoiceMenu {

inline constexpr int EntryActionIdBase = 128;
inline constexpr int DismissedResult = 1;
inline constexpr int PartyPickerCancelled = 1;
inline constexpr int PartyPickerChose = 0;

constexpr bool DismissalPressesLastEntry(int pollResult) // unused
{
    return pollResult == DismissedResult;
}
/// Returns -1 when the action is no answer. Unused.
constexpr int EntryIndexOf(int actionId)
{
    return actionId < EntryActionIdBase ? -1 : actionId - EntryActionIdBase;
}
/// A letter with which several answers begin picks none. Unused.
constexpr bool AcceleratorResolves(int matchCount)
{
    return matchCount == 1;
}
/// The byte at which a branch begins in an entry of an old dialogue file. Unused.
constexpr int BranchOffset(int branchIndex)
{
    constexpr int first = 9, size = 10;
    return first + size * branchIndex;
}
constexpr int PartyPickerResult(bool cancelled)
{
    return cancelled ? PartyPickerCancelled : PartyPickerChose;
}
/// Characters count from 0, actors from 1.
constexpr int TextVariableForMember(int activeRosterValue)
{
    return activeRosterValue + 1;
}

} // namespace DialogChoiceMenu

namespace DialogChoiceEntries {

constexpr int ActionIdFor(int branchIndex) // unused
{
    return branchIndex + DialogChoiceMenu::EntryActionIdBase;
}
/// A keyword's place in the KeywordList. Keywords count from 1, places from 0.
constexpr int LabelIndexFor(int globalKey)
{
    return globalKey - 1;
}

} // namespace DialogChoiceEntries

} // namespace Quillmere
