#pragma once

#include "game/records/IResource.hpp"
#include "game/records/dialogue/DialogActions.hpp"
#include "game/records/state/Condition.hpp"

namespace Quillmere {

/// A way from one entry to the next: by its offset in the same file, or by the number of a dialogue in any file.
struct DialogBranchBase {
    std::optional<int> TargetOffset; // 0 leads nowhere
    std::optional<int> TargetId;
    std::string TargetKey; // empty without a target

    virtual ~DialogBranchBase() = default;

protected:
    DialogBranchBase() = default;
    DialogBranchBase(const DialogBranchBase&) = default;
    DialogBranchBase& operator=(const DialogBranchBase&) = default;
};
BOOST_DESCRIBE_STRUCT(DialogBranchBase, (), (TargetOffset, TargetId, TargetKey))
using DialogBranchPtr = std::shared_ptr<const DialogBranchBase>;

/// A topic that the player can ask about.
struct KeywordChoiceBranch final : DialogBranchBase {
    int Keyword = 0;
};
BOOST_DESCRIBE_STRUCT(KeywordChoiceBranch, (DialogBranchBase), (Keyword))

/// The way that is taken when no other applies.
struct DefaultBranch final : DialogBranchBase {};
BOOST_DESCRIBE_STRUCT(DefaultBranch, (DialogBranchBase), ())

struct ConditionalBranch final : DialogBranchBase {
    ConditionPtr Condition;
};
BOOST_DESCRIBE_STRUCT(ConditionalBranch, (DialogBranchBase), (Condition))

template <>
struct FamilyOf<DialogBranchBase> : Family<DialogBranchBase, KeywordChoiceBranch, DefaultBranch, ConditionalBranch> {};

/// The style of an entry's page. Normal depends on whether somebody speaks. Files also use the numbers in between.
enum class DialogType {
    Normal = 0,
    ColoredWithoutBox = 1,
    PlainWithoutBox = 3,
    NormalInGame = 5,
    PlainFullScreen = 6,
};
BOOST_DESCRIBE_ENUM(DialogType, Normal, ColoredWithoutBox, PlainWithoutBox, NormalInGame, PlainFullScreen)

enum class DialogEntryFlags {
    None = 0,
    PreserveKeyword = 0x1, // the speaker's name is shown
    IsolatePalette = 0x2,  // drawn over a full-screen backdrop
    CenterText = 0x4,
    ChapterScaledTimer = 0x8,
    Legacy10 = 0x10,
    KeepAcceptingKeyboard = 0x20, // never closes by itself
    AutoAdvanceTimer = 0x40,      // closes by itself
    Legacy80 = 0x80,
    SaveScreenBehindDialog = 0x100,
    TextWithChoice = 0x200, // a button for each branch
    ChoiceMenu = 0x400,     // each branch is a topic to ask about
    TakeRandomBranch = 0x800,
    PartyMemberSelection = 0x1000, // the buttons are the party's members
    SkipOpenWipe = 0x2000,
    SkipWait = 0x4000,
    FixedStripePattern = 0x8000,
};
BOOST_DESCRIBE_ENUM(DialogEntryFlags, None, PreserveKeyword, IsolatePalette, CenterText, ChapterScaledTimer, Legacy10,
                    KeepAcceptingKeyboard, AutoAdvanceTimer, Legacy80, SaveScreenBehindDialog, TextWithChoice,
                    ChoiceMenu, TakeRandomBranch, PartyMemberSelection, SkipOpenWipe, SkipWait, FixedStripePattern)
template <>
inline constexpr bool IsFlags<DialogEntryFlags> = true;

/// A page of text, a menu, or an invisible step that only acts and branches.
struct DialogEntry {
    int Offset = 0;                  // place in the file, by which branches name the entry
    std::string Key;                 // "base:ddx:dial_z13:14835"
    std::optional<std::uint32_t> Id; // the dialogue's number, when one begins here
    std::string Text;
    Quillmere::DialogType DialogType{};
    int ActorNumber = 0; // who speaks; 0 for nobody
    DialogEntryFlags Flags{};
    std::vector<DialogActionPtr> Actions;
    std::vector<DialogBranchPtr> Branches;

    bool Has(DialogEntryFlags flag) const { return (Flags & flag) != DialogEntryFlags::None; }
    void Set(DialogEntryFlags flags) { Flags = Flags | flags; }
    void Clear(DialogEntryFlags flags) { Flags = Flags & ~flags; }
    const ResizeDialogAction* TryGetResizeAction() const;
    DialogEntry WithText(std::string text) const;
};
BOOST_DESCRIBE_STRUCT(DialogEntry, (), (Offset, Key, Id, Text, DialogType, ActorNumber, Flags, Actions, Branches))

/// A file such as DIAL_Z13.DDX, which has all dialogues with numbers from 1300000 to 1399999.
struct Dialog {
    static constexpr ResourceType Type = ResourceType::DDX;

    std::string Id;
    std::vector<DialogEntry> Entries;
};
BOOST_DESCRIBE_STRUCT(Dialog, (), (Id, Entries))

extern template const TypeInfo& TypeOf<Dialog>();

} // namespace Quillmere
