#pragma once

/// The buttons below a dialogue.
namespace Quillmere::DialogChoiceMenu {

inline constexpr int PartyPickerCancelled = 1;
inline constexpr int PartyPickerChose = 0;
inline constexpr int ValueWrittenForChoice = 1; // to the key of the answer that was picked
inline constexpr int ClearedValue = 0;          // to all others before

/// Keywords count from 1, their list from 0.
constexpr int LabelIndexFor(int globalKey)
{
    return globalKey - 1;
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
