/*
 * Writes dialogue files, branch fields and action payloads by hand and compares what the decoders
 * make of them with expected values. Whole files go through Read and the extractor, while the
 * tests of branches and actions call the factories directly. Many results are compared through
 * ToText, so that one string pins the decoded kind together with its fields. The tests share no
 * state.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/dialogue/DdxExtractor.hpp"
#include "game/resources/dialogue/DialogActionFactory.hpp"
#include "game/resources/dialogue/DialogBranchFactory.hpp"
#include "tests/support/Bytes.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

Dialog Read(const Data& file)
{
    Stream stream = Stream::Over(file);
    return DdxExtractor::Extract("Old/DIAL_Z13.DDX", stream);
}

constexpr int ChoiceMenu = 0x400;

/// An entry's head; its branches, actions and text follow.
ByteWriter Entry(int branches, int actions, int textLength, int flags = 0)
{
    // The calls hand back a reference to a temporary writer, so its content is moved out before it
    // ends. The head takes 1 + 2 + 2 + 1 + 1 + 2 = 9 bytes.
    return std::move(ByteWriter().U8(5).U16(-2).U16(flags).U8(branches).U8(actions).U16(textLength));
}

TEST(DdxExtractor, ReadsEntriesAndNamesThem)
{
    constexpr int start = 10; // behind an index of one
    ByteWriter file;
    // The index is a count of 2 bytes, then an id and an offset of 4 bytes each for an entry, so
    // the first head lies at 2 + 8 = 10.
    file.U16(1).U32(1300005).U32(start);
    file.Bytes(Entry(2, 1, 7).Result());
    // A branch is key, value and bounds of 2 bytes each and a target of 4. With its top bit clear
    // the target is an offset in this file, 0x1234 = 4660; with the bit set, as in the next
    // branch, the rest is an entry's id.
    file.U16(0).U32(0).U32(0x1234);
    file.U16(300).U16(1).U16(0xFFFF).U32(0x80000005);
    file.U16(16).U32(0x80000007).U32(0);
    file.Bytes(Bytes({'s', 'o', 0xE1, 'u', 'p', '!', 0}));
    // The index doesn't name this entry. It is found because it starts where the first one ends,
    // and it gets no id.
    file.Bytes(Entry(1, 0, 1, ChoiceMenu).Result()).U16(0).U32(0).U32(0).U8(0);

    const Dialog dialog = Read(file.Result());
    ASSERT_EQ(dialog.Entries.size(), 2u);
    const DialogEntry& first = dialog.Entries[0];
    EXPECT_EQ(first.Id, 1300005u);
    EXPECT_EQ(first.Key, "base:ddx:dial_z13:10");
    EXPECT_EQ(first.DialogType, DialogType::NormalInGame);
    EXPECT_EQ(first.ActorNumber, -2);
    EXPECT_EQ(first.Text, "so<hi/>up!");
    EXPECT_EQ(ToText(first.Branches),
              "[DefaultBranch { TargetOffset = 4660, TargetId = , TargetKey = base:ddx:dial_z13:4660 }, "
              "ConditionalBranch { TargetOffset = , TargetId = 5, TargetKey = base:dialog:5, "
              "Condition = FlagCondition { Flag = 300, Set = True } }]");
    EXPECT_EQ(dynamic_cast<const PushDialogEntryAction&>(*first.Actions[0]).TargetKey, "base:dialog:7");

    const DialogEntry& menu = dialog.Entries[1];
    EXPECT_FALSE(menu.Id);
    EXPECT_EQ(menu.Text, "");
    // The key is 0 as in the default branch above, but the flag in the head makes it a keyword
    // choice. A target of 0 gives no TargetKey.
    EXPECT_EQ(ToText(menu.Branches),
              "[KeywordChoiceBranch { TargetOffset = 0, TargetId = , TargetKey = , Keyword = 0 }]");
}

TEST(DdxExtractor, WhatIsCutOrTwiceCostsNoOther)
{
    constexpr int start = 18;
    ByteWriter file;
    // Both ids point at 2 + 2 * 8 = 18. The entry comes out once and keeps the first id.
    file.U16(2).U32(7).U32(start).U32(8).U32(start).Bytes(Entry(0, 0, 0).Result());
    EXPECT_EQ(Read(file.Result()).Entries.at(0).Id, 7u);
    // The second entry needs 10 bytes of branch, 10 of action and 3 of text, so 23 zeros just
    // complete it; one byte less and it is dropped.
    Data whole = file.Bytes(Entry(1, 1, 3).Result()).Zeros(23).Take();
    EXPECT_EQ(Read(whole).Entries.size(), 2u);
    whole.pop_back();
    EXPECT_EQ(Read(whole).Entries.size(), 1u);
}

TEST(DialogBranchFactory, AsksForSeveralFlagsAtOnce)
{
    // For 56000 and 56010 the fields are split into bytes. The high byte of value picks flags, bit
    // 0 being key + 1, and the low byte marks those that must be unset: 0x0301 picks 56001 and
    // 56002 and inverts the first. The low byte of bounds is 1 for AllOf and 0 for AnyOf. Its high
    // byte holds chapters from bit 0 up: 0x05 gives 1 and 3, 0 an empty list, and 0xFF no chapter
    // condition.
    const struct {
        int key, value, bounds;
        const char* condition;
    } cases[] = {
        {56000, 0x0301, 0xFF01,
         "AllOf { Conditions = [FlagCondition { Flag = 56001, Set = False }, FlagCondition { Flag = 56002, Set = True "
         "}] }"},
        {56010, 0x8000, 0x0500,
         "AnyOf { Conditions = [FlagCondition { Flag = 56018, Set = True }, InChapters { Chapters = [1, 3] }] }"},
        {56000, 0, 0x0001, "AllOf { Conditions = [InChapters { Chapters = [] }] }"},
        {56005, 1, 0xFFFF, "FlagCondition { Flag = 56005, Set = True }"},
        {30002, 3, 0xFFFF, "VarCondition { Var = 2, Min = 3, Max =  }"},
        {30002, 3, 9, "VarCondition { Var = 2, Min = 3, Max = 9 }"},
    };
    for (const auto& c : cases) {
        const auto branch = DialogBranchFactory::Build(false, c.key, c.value, c.bounds, 0);
        EXPECT_EQ(ToText(dynamic_cast<const ConditionalBranch&>(*branch).Condition), c.condition);
    }
}

TEST(DialogActionFactory, ReadsEachKind)
{
    // Each kind reads the same eight bytes: 3, 64, 7, 0, 0xFE, 0xFF, 1, 0.
    const std::pair<int, const char*> cases[] = {
        {0, "NullDialogAction { }"},
        {1, "SetTextVariableAction { Slot = 16387, Source = 7, Aux = 65534 }"},
        {2, "GiveItemAction { ObjectId = 3, Actor = 64, Amount = 7, Cost = 65534 }"},
        {3, "RemoveItemAction { ObjectId = 16387, Amount = 7 }"},
        {4, "GlobalEffectAction { Effect = RawGlobalWriteEffect { Key = 16387, Value = 1 } }"},
        {5, "ChangeFaceAction { Actor1 = 16387, Actor2 = 7, Actor3 = 65534, Actor4 = 1 }"},
        {6, "ResizeDialogAction { Left = 81935px, Top = 42px, Width = 327670px, Height = 6px }"},
        {7, "SubAction { SubActionType = 16387, Field2 = 7, Field4 = 65534, Field6 = 1 }"},
        {8, "ApplyConditionAction { Target = 16387, Condition = 7, MinimumAmount = -2, MaximumAmount = 1 }"},
        {9, "ChangeAttributeAction { Target = 3, Attribute = AccuracyCasting, MinimumAmount = -2, MaximumAmount = 1, "
            "Type = 64 }"},
        {10, "GetPartyAttributeAction { Target = 16387, Attribute = AccuracyCasting }"},
        {11, "PlaySoundAction { AudioId = 16387 }"},
        {12, "PlayAudioAction { AudioId = 16387, Timing = 7 }"},
        {13, "AdvanceTimeAction { Seconds = 950278 }"},
        {14, "GlobalEffectAction { Effect = SetFlagEffect { Flag = 475139, Set = True, ForTicks = 131070 } }"},
        {15, "DisposeActorFacesAction { }"},
        {16, "PushDialogEntryAction { Offset = 475139, TargetKey = , Field4 = 65534, Field6 = 1 }"},
        {17, "ChangePartyAction { PartySize = 16387, Member1 = 7, Member2 = 65534, Member3 = 1 }"},
        {18, "HealAction { Target = 16387, Amount = 7 }"},
        {19, "LearnSpellAction { Actor = 16387, SpellId = 7 }"},
        {20, "TeleportAction { DestinationId = 16387 }"},
        {21, "SetReturnValueAction { Value = 16387, Field2 = 7, Field4 = 65534, Field6 = 1 }"},
        {22, "SetTimerAction { Type = SetFlag, Flag = Overwrite, Time = 131070, "
             "OnExpiry = SetFlagEffect { Flag = 7, Set = True, ForTicks =  }, TimerTarget =  }"},
        {23, "UseItemAction { ObjectId = 16387, Amount = 7 }"},
        {24, "UnknownDialogAction { Field0 = 24, Field2 = 16387, Field4 = 7, Field6 = 65534, Field8 = 1 }"},
    };
    // The words are 16387, 7, 65534 (or -2) and 1; as 32-bit values they are 475139 and 131070.
    // Kind 13 doubles 475139 to 950278 seconds, and kind 6 scales by 5 across and 6 down, so 7 * 6
    // = 42.
    const Data payload = Bytes({3, 64, 7, 0, 0xFE, 0xFF, 1, 0, 99});
    for (const auto& [type, action] : cases) {
        Stream stream = Stream::Over(payload);
        BinaryReader reader(stream);
        EXPECT_EQ(ToText(DialogActionFactory::Build(type, reader)), action);
        // The ninth byte comes next even after kinds that show no fields, such as 0 and 15;
        // otherwise a following action would be read from the wrong place.
        EXPECT_EQ(reader.U8(), 99) << "each takes eight bytes";
    }
}

TEST(DialogActionFactory, OtherTimersHaveATarget)
{
    const auto timer = [](int type) {
        const Data payload = Bytes({type, 128, 7, 0, 0, 0, 0, 0});
        Stream stream = Stream::Over(payload);
        BinaryReader reader(stream);
        return std::dynamic_pointer_cast<const SetTimerAction>(DialogActionFactory::Build(22, reader));
    };
    // Type 1 keeps the 7 as its target, while type 4 clears flag 7 on expiry, where type 3 above
    // sets it.
    EXPECT_EQ(timer(1)->TimerTarget, 7);
    EXPECT_FALSE(timer(1)->OnExpiry);
    EXPECT_EQ(ToText(timer(4)->OnExpiry), "SetFlagEffect { Flag = 7, Set = False, ForTicks =  }");
}

} // namespace
