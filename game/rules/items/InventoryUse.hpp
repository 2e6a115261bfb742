#pragma once

#include "engine/base/Random.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/records/sounds/ChapterSongMap.hpp"
#include "game/records/state/TopicFlags.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/party/ActorStatModifiers.hpp"
#include "game/rules/party/ChangedAttributes.hpp"
#include "game/rules/party/SkillEmphasis.hpp"
#include "game/rules/spells/SpellBook.hpp"

namespace Quillmere {

/// The character who uses an item, and where he is.
struct ItemUseContext {
    int PartySlot = 0; // the character's number plus 1
    ActorStats& Stats;
    ActorConditions& Conditions;
    Quillmere::KnownSpells& KnownSpells;
    std::span<ActorStatModifiers::Slot> StatModifiers;
    std::function<int(ActorAttribute)> EffectiveStat; // with spells, potions and conditions

    std::uint32_t GameTime = 0;
    int Chapter = 0;
    int Zone = 0;
    bool IsUnderground = false;
    bool InLocationScene = false;
    bool InCombat = false;
    std::function<void()> ClearCombatPoison; // fights have a poison flag of their own

    Dice Random;
    ReadGlobal ReadFlag;
    ChangedAttributes::WriteGlobal WriteFlag;
    std::function<bool(int character)> IsPartyMember;
    std::function<Quillmere::KnownSpells*(int character)> SpellsOfCharacter;

    // The party's one light. If these functions are empty, no light can be lit
    std::function<bool()> ItemLightBurning;
    std::function<void(int ticks)> LightItem;
    std::function<void()> ExtinguishItemLight;
};

enum class ItemUseOutcome {
    Returned = -4,  // no sound is played; the pack may have changed
    NotPorted = -3, // the item has no use
    ReadOrLit = -2, // a note or a light; its sound is played
    Handled = -1,   // callers treat it like Applied
    NoEffect = 0,
    Applied = 1, // the item was used, and its sound is played
};
BOOST_DESCRIBE_ENUM(ItemUseOutcome, Returned, NotPorted, ReadOrLit, Handled, NoEffect, Applied)

/// What the player is shown after a use.
struct ItemUseResult {
    ItemUseOutcome Outcome = ItemUseOutcome::NotPorted;
    int DialogId = 0;           // 0: none
    int DialogVar0 = 0;         // the object or the map of which the dialogue speaks
    bool SourceRemoved = false; // the item is used up
    int MusicTrack = ChapterSongMap::NoChange;
    int PrefaceDialogId = 0; // a dialogue that comes before DialogId; 0: none
    bool OpensSpyglassView = false;
    bool RaisesCameraOnClose = false;

    bool operator==(const ItemUseResult&) const = default;
};
BOOST_DESCRIBE_STRUCT(ItemUseResult, (),
                      (Outcome, DialogId, DialogVar0, SourceRemoved, MusicTrack, PrefaceDialogId, OpensSpyglassView,
                       RaisesCameraOnClose))

namespace InventoryUse {

// What is said
inline constexpr int UsedRecord = 1800002;
inline constexpr int NoRepairRecord = 1800030;
inline constexpr int PotionRefusedRecord = 1800032;
inline constexpr int NaphthaExplosionRecord = 1800046;
inline constexpr int AntiVenomCuredRecord = 1800047;
inline constexpr int NotNowRecord = 1800048;

bool CanUseOnAnotherItem(ObjectType type);

/// Uses an item of a pack, alone or on another item there. Without a context most uses do nothing.
ItemUseResult Use(RuntimeContainer& pack, RuntimeItemPtr source, RuntimeItemPtr target, const ObjectInfoSet& objects,
                  const ItemUseContext* context);

} // namespace InventoryUse

namespace ItemStatEffects {

inline constexpr int UsedFlagBase = 6476;
inline constexpr int SlotStride = 20;
inline constexpr int SpareFlagBase = 6452; // for flags that would withdraw topics: those of the sixth member

/// The story's flag that a member has read a book.
constexpr int UsedFlagKey(int partySlot, int objectId)
{
    const int flag = UsedFlagBase + (partySlot - 1) * SlotStride + objectId;
    return flag < WithdrawnTopics ? flag : SpareFlagBase + objectId % SlotStride;
}

} // namespace ItemStatEffects

namespace ItemLight {
/// To be called when the light's time is over. False when nothing was lit.
bool BurnDown(RuntimeContainer& pack);
} // namespace ItemLight

namespace ItemUseSound {
/// Whether the item's sound is played after a use.
bool Sounds(ItemUseOutcome outcome);
} // namespace ItemUseSound

} // namespace Quillmere
