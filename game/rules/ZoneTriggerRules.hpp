#pragma once

/// The way out of a zone asks first.
namespace Quillmere::ZoneTriggerRules {

inline constexpr int ProceedResult = 0; // the answer that lets the party through

constexpr bool CanCross(int confirmDialogId)
{
    return confirmDialogId != 0;
}
constexpr bool CrossesAfterPrompt(int confirmDialogId, int dialogResult)
{
    return CanCross(confirmDialogId) && dialogResult == ProceedResult;
}
/// Whether the party leaves the zone once the player has answered.
constexpr bool CrossesAfterPrompt(int confirmDialogId, bool accepted)
{
    return CanCross(confirmDialogId) && accepted;
}

} // namespace Quillmere::ZoneTriggerRules
