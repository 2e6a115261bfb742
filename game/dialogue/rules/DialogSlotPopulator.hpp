#pragma once

#include "game/dialogue/rules/DialogSlotContext.hpp"
#include "game/dialogue/rules/DialogSlotTable.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// Fills the slots for names in a dialogue's texts.
namespace Quillmere::DialogSlotPopulator {

// The kinds of names that can fill a slot. 1 to 6 are characters 0 to 5. An unknown kind leaves the old name there.
inline constexpr int KindChapterSpeaker = 7;
inline constexpr int KindPrimaryActor = 10;
inline constexpr int KindSecondaryActor = 11;
inline constexpr int KindTertiaryActor = 12;
inline constexpr int KindRandomFirst = 13;     // any party member
inline constexpr int KindRandomOneHalf = 14;   // character 2, 3 or 5
inline constexpr int KindRandomOtherHalf = 15; // character 0, 1 or 4
inline constexpr int KindRandomLast = 16;      // character 1 or 5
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

constexpr bool IsDrawn(int kind)
{
    return (kind >= KindRandomFirst && kind <= KindRandomLast) || kind == KindRandomNotSpeaker;
}

/// The slots that every dialogue begins with: somebody of the party stands in most.
DialogSlotTable CreateForPlay(const DialogSlotContext& context);
/// Fills those again whose people have left the party, unless they were chosen.
void ReplaceThoseWhoLeft(DialogSlotTable& table, const DialogSlotContext& context);
/// Whether whoever was drawn for a slot still travels with the party, and is in no earlier slot.
bool StillFits(const DialogSlotTable& table, int slot, const DialogSlotContext& context);
/// Fills a slot. When nobody fits a random kind, the character of slot `aux` - 1 is taken.
void Assign(DialogSlotTable& table, int slot, int kind, int aux, const DialogSlotContext& context);
/// Fills the slots that the entry's own actions name.
void ApplyEntryActions(DialogSlotTable& table, const DialogEntry& entry, const DialogSlotContext& context);
/// One entry of the old game speaks of its gift as "@0", and no action of it fills that slot.
void NameAmountOfGift(DialogSlotTable& table, const DialogEntry& entry);

} // namespace Quillmere::DialogSlotPopulator
