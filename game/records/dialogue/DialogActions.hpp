#pragma once

#include "game/records/GameTimers.hpp"
#include "game/records/LayoutHint.hpp"
#include "game/records/party/ActorAttribute.hpp"
#include "game/records/party/ActorCondition.hpp"
#include "game/records/state/Effect.hpp"

/// What dialogues do to the game. Actions name characters by an "operand": below 2 it means the whole party, and 2 to 7
/// mean the characters whom the dialogue's texts call "@0" to "@5".
namespace Quillmere {

/// The numbers of the actions in old files.
enum class DialogActionType {
    NullAction,
    SetTextVariable,
    GiveItem,
    RemoveItem,
    SetGlobalValue,
    ChangeFace,
    ResizeDialog,
    SubAction,
    ApplyCondition,
    ChangeAttribute,
    GetPartyAttribute,
    PlaySound,
    PlayAudio,
    AdvanceTime,
    SetTemporaryFlag,
    DisposeActorFaces,
    PushDialogEntry,
    ChangeParty,
    Heal,
    LearnSpell,
    Teleport,
    SetReturnValue,
    SetTimer,
    UseItem,
};
BOOST_DESCRIBE_ENUM(DialogActionType, NullAction, SetTextVariable, GiveItem, RemoveItem, SetGlobalValue, ChangeFace,
                    ResizeDialog, SubAction, ApplyCondition, ChangeAttribute, GetPartyAttribute, PlaySound, PlayAudio,
                    AdvanceTime, SetTemporaryFlag, DisposeActorFaces, PushDialogEntry, ChangeParty, Heal, LearnSpell,
                    Teleport, SetReturnValue, SetTimer, UseItem)

struct DialogActionBase {
    virtual ~DialogActionBase() = default;

protected:
    DialogActionBase() = default;
    DialogActionBase(const DialogActionBase&) = default;
    DialogActionBase& operator=(const DialogActionBase&) = default;
};
using DialogActionPtr = std::shared_ptr<const DialogActionBase>;

struct NullDialogAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::NullAction;
};
BOOST_DESCRIBE_STRUCT(NullDialogAction, (), ())

struct SetTextVariableAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::SetTextVariable;

    int Slot = 0;   // 0 to 5, for "@0" to "@5" in texts
    int Source = 0; // what fills the slot: a character, a name or a number
    int Aux = 0;    // the slot to copy when no random member fits, counted from 1
};
BOOST_DESCRIBE_STRUCT(SetTextVariableAction, (), (Slot, Source, Aux))

struct GiveItemAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::GiveItem;

    int ObjectId = 0;
    int Actor = 0; // an operand; bit 0x80 is ignored
    int Amount = 0;
    int Cost = 0; // in groats; the party pays it if it gets the item
};
BOOST_DESCRIBE_STRUCT(GiveItemAction, (), (ObjectId, Actor, Amount, Cost))

struct RemoveItemAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::RemoveItem;

    int ObjectId = 0;
    int Amount = 0;
};
BOOST_DESCRIBE_STRUCT(RemoveItemAction, (), (ObjectId, Amount))

/// Stands for two actions of old files: SetGlobalValue and SetTemporaryFlag.
struct GlobalEffectAction final : DialogActionBase {
    EffectPtr Effect;
};
BOOST_DESCRIBE_STRUCT(GlobalEffectAction, (), (Effect))

struct ChangeFaceAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::ChangeFace;

    int Actor1 = 0;
    int Actor2 = 0;
    int Actor3 = 0;
    int Actor4 = 0;
};
BOOST_DESCRIBE_STRUCT(ChangeFaceAction, (), (Actor1, Actor2, Actor3, Actor4))

/// Where the entry's panel lies.
struct ResizeDialogAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::ResizeDialog;

    LayoutLength Left;
    LayoutLength Top;
    LayoutLength Width;
    LayoutLength Height;

    LayoutHint ToLayoutHint() const { return {.Width = Width, .Height = Height, .Left = Left, .Top = Top}; }
};
BOOST_DESCRIBE_STRUCT(ResizeDialogAction, (), (Left, Top, Width, Height))

enum class SubActionType {
    PayPartyMoney,    // GlobalKeys::DialogAmount, in groats
    RewardPartyMoney, // GlobalKeys::DialogValue, in groats
    CountArmorState,
    CancelCombatEncounter,  // lets the party meet the monsters of encounter Field2 again
    CancelCombatEncounter2, // counts encounter Field2 as won; 0: all encounters of the zone
    MoveContainer,
    MoveContainerKeepSource,
    IncrementGlobal30015, // Field2: by how much
    GambleRoll,           // Field2, Field4: sides of the party's and the house's die; Field6: percent of the stake won
    BlessAllPartySwords,
    RelocateContainers,
    CapReward, // raises the house's money to Field2, if it has less
    SetTutorialFlag,
    ExtinguishTorches,
    EmptyTrapCacheContainer,
    BoostPrimarySpeakerAttribute512,
    SyncTamlinMarekSpells,
};
BOOST_DESCRIBE_ENUM(SubActionType, PayPartyMoney, RewardPartyMoney, CountArmorState, CancelCombatEncounter,
                    CancelCombatEncounter2, MoveContainer, MoveContainerKeepSource, IncrementGlobal30015, GambleRoll,
                    BlessAllPartySwords, RelocateContainers, CapReward, SetTutorialFlag, ExtinguishTorches,
                    EmptyTrapCacheContainer, BoostPrimarySpeakerAttribute512, SyncTamlinMarekSpells)

struct SubAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::SubAction;

    Quillmere::SubActionType SubActionType{};
    std::uint16_t Field2 = 0;
    std::uint16_t Field4 = 0;
    std::uint16_t Field6 = 0;
};
BOOST_DESCRIBE_STRUCT(SubAction, (), (SubActionType, Field2, Field4, Field6))

struct ApplyConditionAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::ApplyCondition;

    int Target = 0; // an operand
    ActorCondition Condition{};
    int MinimumAmount = 0;
    int MaximumAmount = 0;
};
BOOST_DESCRIBE_STRUCT(ApplyConditionAction, (), (Target, Condition, MinimumAmount, MaximumAmount))

struct ChangeAttributeAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::ChangeAttribute;

    int Target = 0; // an operand
    ActorAttribute Attribute{};
    int MinimumAmount = 0;
    int MaximumAmount = 0;
    int Type = 0; // a StatChangeMode
};
BOOST_DESCRIBE_STRUCT(ChangeAttributeAction, (), (Target, Attribute, MinimumAmount, MaximumAmount, Type))

/// Stores an attribute in GlobalKeys::Attribute.
struct GetPartyAttributeAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::GetPartyAttribute;

    int Target = 0; // an operand
    ActorAttribute Attribute{};
};
BOOST_DESCRIBE_STRUCT(GetPartyAttributeAction, (), (Target, Attribute))

struct PlaySoundAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::PlaySound;

    int AudioId = 0;
};
BOOST_DESCRIBE_STRUCT(PlaySoundAction, (), (AudioId))

enum class PlayAudioTiming { BeforeActions, WithActions, AfterActions };
BOOST_DESCRIBE_ENUM(PlayAudioTiming, BeforeActions, WithActions, AfterActions)

struct PlayAudioAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::PlayAudio;

    int AudioId = 0; // below 1000 a sound, else a song
    PlayAudioTiming Timing{};
};
BOOST_DESCRIBE_STRUCT(PlayAudioAction, (), (AudioId, Timing))

struct AdvanceTimeAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::AdvanceTime;

    std::uint32_t Seconds = 0;
};
BOOST_DESCRIBE_STRUCT(AdvanceTimeAction, (), (Seconds))

struct DisposeActorFacesAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::DisposeActorFaces;
};
BOOST_DESCRIBE_STRUCT(DisposeActorFacesAction, (), ())

/// Keeps an entry for later: it is shown when the talk would end.
struct PushDialogEntryAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::PushDialogEntry;

    std::int32_t Offset = 0; // a place in the file, or with the top bit a dialogue's number
    std::string TargetKey;   // the kept entry's key; empty for none
    int Field4 = 0;
    int Field6 = 0;
};
BOOST_DESCRIBE_STRUCT(PushDialogEntryAction, (), (Offset, TargetKey, Field4, Field6))

struct ChangePartyAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::ChangeParty;

    int PartySize = 0;
    int Member1 = 0; // members are characters, counted from 0
    int Member2 = 0;
    int Member3 = 0;
};
BOOST_DESCRIBE_STRUCT(ChangePartyAction, (), (PartySize, Member1, Member2, Member3))

struct HealAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::Heal;

    int Target = 0; // an operand
    int Amount = 0;
};
BOOST_DESCRIBE_STRUCT(HealAction, (), (Target, Amount))

struct LearnSpellAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::LearnSpell;

    int Actor = 0; // an operand
    int SpellId = 0;
};
BOOST_DESCRIBE_STRUCT(LearnSpellAction, (), (Actor, SpellId))

struct TeleportAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::Teleport;

    int DestinationId = 0; // a row of TELEPORT.DAT
};
BOOST_DESCRIBE_STRUCT(TeleportAction, (), (DestinationId))

/// Ends the dialogue, whose caller gets this answer.
struct SetReturnValueAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::SetReturnValue;

    int Value = 0;
    int Field2 = 0;
    int Field4 = 0;
    int Field6 = 0;
};
BOOST_DESCRIBE_STRUCT(SetReturnValueAction, (), (Value, Field2, Field4, Field6))

struct SetTimerAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::SetTimer;

    TimerType Type{};
    TimerFlag Flag{};
    std::uint32_t Time = 0;         // in ticks of two seconds
    EffectPtr OnExpiry;             // what a timer for flags does
    std::optional<int> TimerTarget; // the key of a timer for lights or spells
};
BOOST_DESCRIBE_STRUCT(SetTimerAction, (), (Type, Flag, Time, OnExpiry, TimerTarget))

struct UseItemAction final : DialogActionBase {
    static constexpr auto Number = DialogActionType::UseItem;

    int ObjectId = 0;
    int Amount = 0;
};
BOOST_DESCRIBE_STRUCT(UseItemAction, (), (ObjectId, Amount))

/// An action with a number that has no name.
struct UnknownDialogAction final : DialogActionBase {
    int Field0 = 0; // the number
    std::uint16_t Field2 = 0;
    std::uint16_t Field4 = 0;
    std::uint16_t Field6 = 0;
    std::uint16_t Field8 = 0;
};
BOOST_DESCRIBE_STRUCT(UnknownDialogAction, (), (Field0, Field2, Field4, Field6, Field8))

template <>
struct FamilyOf<DialogActionBase>
    : Family<DialogActionBase, NullDialogAction, SetTextVariableAction, GiveItemAction, RemoveItemAction,
             GlobalEffectAction, ChangeFaceAction, ResizeDialogAction, SubAction, ApplyConditionAction,
             ChangeAttributeAction, GetPartyAttributeAction, PlaySoundAction, PlayAudioAction, AdvanceTimeAction,
             DisposeActorFacesAction, PushDialogEntryAction, ChangePartyAction, HealAction, LearnSpellAction,
             TeleportAction, SetReturnValueAction, SetTimerAction, UseItemAction, UnknownDialogAction> {};

} // namespace Quillmere
