#pragma once

#include "game/rules/party/ActiveParty.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStat.hpp"

#include <functional>

/// What temples ask for a cure, in groats.
namespace Quillmere {

namespace TempleHeal {

inline constexpr int PerConditionFee = 10; // added to what the condition's rank costs

std::int64_t Price(const ActorConditions& conditions, int multiplierPercent);

} // namespace TempleHeal

enum class TempleHealOpening { Screen, NothingIsWrong, WoundsAreNotOurBusiness };

namespace TempleHealEntry {

inline constexpr int NothingIsWrongDialog = 1300075;
inline constexpr int WoundsAreNotOurBusinessDialog = 1300083;
inline constexpr int ModeThatTreatsWounds = 4;
inline constexpr std::string_view Layout = "REQ_HEAL.DAT";
inline constexpr std::string_view Palette = "INVENTOR.PAL";
inline constexpr int CureActionId = 35;
inline constexpr int NextActionId = 49;
inline constexpr int DoneActionId = 1;
inline constexpr int PriceQuoteDialog = 1300077;

/// What a temple says to a party that comes for help.
TempleHealOpening Decide(bool anyoneAfflicted, bool anyoneWounded, int mode);
/// The dialogue of an opening; 0 when the temple's screen opens instead.
int DialogFor(TempleHealOpening opening);

} // namespace TempleHealEntry

namespace TempleHealMenu {

inline constexpr int CannotAffordDialog = 1300076;
inline constexpr int CuredDialog = 1300078;
inline constexpr int ButtonHelpDialog = 1300074;
inline constexpr int CharacterDescriptionDialog = 105;
inline constexpr int HealingGrantedByCure = 20;
inline constexpr int HealingGrantedByFullCure = 100;
inline constexpr int ClearAmount = -100;
inline constexpr int FirstPortraitActionId = 2;
inline constexpr int PortraitActionId = 57;

constexpr bool RestoresHealth(int mode)
{
    return mode == TempleHealEntry::ModeThatTreatsWounds;
}
/// Where wounds are treated, each missing point of health and stamina costs one groat.
std::int64_t BillFor(std::int64_t afflictionPrice, int healthStaminaDeficit, int mode);
/// By how much a cure changes a condition's rank. It ends all conditions but Healing, which it begins.
int CureAmountFor(ActorCondition condition, int mode);
void Cure(ActorStats& stats, ActorConditions& conditions, int mode);

using AsksMember = std::function<bool(int slot)>;

/// The member whom the screen shows first.
int OpeningSlot(int partyCount, const AsksMember& afflicted, const AsksMember& wounded, int mode);
/// The next member after `current` who needs help. The party's count when there is none, which closes the screen.
int NextNeedy(int current, int partyCount, const AsksMember& needsHealing);
constexpr bool ClosesAfter(int slot, int partyCount)
{
    return slot >= partyCount;
}
/// -1 for another action.
constexpr int PartySlotForAction(int actionId)
{
    return ActiveParty::SlotForAction(actionId, FirstPortraitActionId);
}
int HelpDialogFor(int actionId);

} // namespace TempleHealMenu

} // namespace Quillmere
