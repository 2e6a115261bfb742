#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"
#include "game/dialogue/rules/DialogSlotTable.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// Finds out whom and what a dialogue speaks of.
namespace Quillmere::DialogSlotPopulator {

// What fills a slot. 1 to 6 are the characters themselves; an unknown source leaves it empty.
inline constexpr int KindChapterSpeaker = 7;
inline constexpr int KindPrimaryActor = 10;
inline constexpr int KindSecondaryActor = 11;
inline constexpr int KindTertiaryActor = 12;
inline constexpr int KindRandomFirst = 13;     // anyone of the party
inline constexpr int KindRandomOneHalf = 14;   // of characters 2, 3 and 5
inline constexpr int KindRandomOtherHalf = 15; // of characters 0, 1 and 4
inline constexpr int KindRandomLast = 16;      // of characters 1 and 5
inline constexpr int KindCreatureName = 17;
inline constexpr int KindObjectName = 18;
inline constexpr int SourceQuotedMoney = 19;
inline constexpr int SourcePartyMoney = 20;
inline constexpr int SourceQuotedNumber = 21;
inline constexpr int SourceGlobal30015 = 22;
inline constexpr int SourceGlobal30018 = 23;
inline constexpr int KindAttributeNameAndValue = 27; // always fills the first two slots
inline constexpr int KindShopOrTavernKeeper = 28;
inline constexpr int KindAttributeName = 29;
inline constexpr int KindPrimaryActorAlt = 30;
inline constexpr int KindRandomNotSpeaker = 31;

/// The slots that every dialogue begins with.
DialogSlotTable CreateForPlay(const DialogSlotContext& context);
/// Does nothing for a slot that doesn't exist. `aux` is for random sources: the slot, counted from 1, to copy when they
/// find nobody.
void Assign(DialogSlotTable& table, int slot, int kind, int aux, const DialogSlotContext& context);
/// What an entry itself fills in.
void ApplyEntryActions(DialogSlotTable& table, const DialogEntry& entry, const DialogSlotContext& context);

} // namespace Quillmere::DialogSlotPopulator
