#pragma once

#include "game/rules/party/ActiveParty.hpp"

#include <vector>

/// What the buttons on the screen for casting choose: a school of spells or a caster.
namespace Quillmere::CastMenuSelection {

inline constexpr int None = -1;
inline constexpr int ExitActionId = 1;
inline constexpr int FirstSchoolActionId = 2;
inline constexpr int FirstPartySlotActionId = 128;
inline constexpr int SchoolCount = 6;
inline constexpr int DefaultSchool = 5;
inline constexpr int SchoolButtonHelpDialog = 311;
inline constexpr int ExitButtonHelpDialog = 312;
inline constexpr int NotASpellcasterDialog = 216;

int SchoolForAction(int actionId);
constexpr int PartySlotForAction(int actionId)
{
    return ActiveParty::SlotForAction(actionId, FirstPartySlotActionId);
}

/// `canCast` holds an answer for each member of the party.
bool CanSelect(int partySlot, const std::vector<bool>& canCast);
/// The remembered caster if he can cast, or else the first member who can. None when nobody can.
int ResolveCasterSlot(int rememberedSlot, const std::vector<bool>& canCast);

/// The remembered school, or DefaultSchool.
int ResolveSchool(int rememberedSchool);

} // namespace Quillmere::CastMenuSelection
