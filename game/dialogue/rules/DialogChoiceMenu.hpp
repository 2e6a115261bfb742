#pragma once

/// The buttons below a dialogue. Their action ids count from 128.
namespace Quillmere::DialogChoiceMenu {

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

} // namespace Quillmere::DialogChoiceMenu
