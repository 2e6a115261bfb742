/*
 * Pins down the dialogue rules that work on plain numbers and need no session, resources or pages:
 * which style, speaker, yaw, payment or button place follows from which input. The calls pass
 * their input as arguments and compare what comes back, often at the edge where a rule changes its
 * answer. The speaker rule also keeps state of its own, so its test looks at fields as well as at
 * the result.
 */
#include "game/dialogue/rules/ActorFaceCache.hpp"
#include "game/dialogue/rules/DialogAudio.hpp"
#include "game/dialogue/rules/DialogBackdrop.hpp"
#include "game/dialogue/rules/DialogButtonRow.hpp"
#include "game/dialogue/rules/DialogChoiceMenu.hpp"
#include "game/dialogue/rules/DialogMoney.hpp"
#include "game/dialogue/rules/DialogPanelMarks.hpp"
#include "game/dialogue/rules/DialogSpeakerNamePill.hpp"
#include "game/dialogue/rules/DialogSpeakerSentinel.hpp"
#include "game/dialogue/rules/DialogTypeResolver.hpp"
#include "game/dialogue/rules/DialogWorldAnchor.hpp"
#include "game/dialogue/rules/KeywordMenu.hpp"
#include "game/dialogue/rules/KeywordPrompt.hpp"
#include "game/dialogue/rules/PartyMemberPicker.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(DialogTypeResolver, EntryThenSpeakerThenPlaceDecide)
{
    // A non-zero type in the entry wins: type 3 gives style 3 though an actor and all three
    // context flags are set. Without one, an actor turns the first flag's 5 into 1.
    const struct {
        DialogContext context;
        std::uint8_t type;
        int actor, style;
    } cases[] = {
        {{}, 0, 0, 2},
        {{true, false, false}, 0, 0, 5},
        {{false, true, false}, 0, 0, 6},
        {{false, false, true}, 0, 0, 6},
        {{true, true, true}, 3, 4, 3},
        {{true, false, false}, 0, 4, 1},
    };
    for (const auto& c : cases)
        EXPECT_EQ(DialogTypeResolver::ResolveEffectiveStyleId(c.context, c.type, c.actor), c.style);
}

TEST(DialogBackdrop, StandsBehindFullScreensAndIsolatedPalettes)
{
    DialogEntry entry;
    EXPECT_FALSE(DialogBackdrop::DrawsFullScreenBackdrop(&entry));
    entry.Flags = DialogEntryFlags::IsolatePalette;
    EXPECT_TRUE(DialogBackdrop::DrawsFullScreenBackdrop(&entry));
    EXPECT_TRUE(DialogBackdrop::DrawsFullScreenBackdrop({}, DialogType::PlainFullScreen));
    EXPECT_FALSE(DialogBackdrop::DrawsFullScreenBackdrop(nullptr));
}

TEST(DialogBackdropCamera, TurnsTowardTheSpeaker)
{
    // Slots hold members counted from 0 while speakers count from 1: speaker 1 is member 0, found
    // at index 1, and speaker 2 is member 1, who isn't here.
    const std::uint8_t party[] = {3, 0, 5};
    EXPECT_EQ(DialogBackdropCamera::SpeakerSlot(party, 1), 1);
    EXPECT_EQ(DialogBackdropCamera::SpeakerSlot(party, 2), -1);
    EXPECT_EQ(DialogBackdropCamera::SpeakerSlot(party, 7), -1);
    // Slot 0 turns to 0x9400, and its neighbours lie 0x2800 to either side: 0x6C00 for slot 1,
    // 0xBC00 for slot 2. A speaker without a slot leaves the yaw as it was.
    EXPECT_EQ(DialogBackdropCamera::YawFor(0x1000, 2), 0xBC00);
    EXPECT_EQ(DialogBackdropCamera::YawFor(0x1000, 1), 0x6C00);
    EXPECT_EQ(DialogBackdropCamera::YawFor(0x1000, 0), 0x9400);
    EXPECT_EQ(DialogBackdropCamera::YawFor(0x1000, -1), 0x1000);
}

TEST(DialogWorldAnchor, KeepsPanelsOnTheView)
{
    const LayoutHint panel = LayoutHint::PxRect(0, 0, 300, 200);
    EXPECT_EQ(DialogWorldAnchor::Place(panel, 20, 700), LayoutHint::PxRect(70, 466, 300, 200));
    EXPECT_EQ(DialogWorldAnchor::Place(panel, 1600, 100), LayoutHint::PxRect(1230, 72, 300, 200));
    EXPECT_FALSE(DialogWorldAnchor::Place(LayoutHint(), 20, 700));
}

TEST(DialogSpeakerSentinel, FindsOutWhoSpeaks)
{
    // Raw 254 takes the member passed in, 2 here, and adds one for actor 3. Raw 241 reads index 1
    // of the slots, so a 4 there means actor 5. In 0x1FD only the low byte 0xFD counts. A named
    // member becomes PartySpeaker, a named stranger NpcSpeaker, and 0 changes neither.
    const struct {
        const char* what;
        int raw;
        std::vector<int> slots;
        int actor, partySpeaker, npcSpeaker;
        std::optional<int> primary;
    } cases[] = {
        {"the chapter's speaker", 254, {}, 3, 3, 20, 2},
        {"the same stranger as before", 0x1FD, {}, 20, 1, 20, {}},
        {"whoever speaks for the party", 255, {}, 1, 1, 20, {}},
        {"a member in a text slot", 241, {7, 4}, 5, 5, 20, 4},
        {"a stranger in a text slot", 241, {7, 9}, 0, 1, 20, {}},
        {"a slot that isn't there", 252, {7}, 0, 1, 20, {}},
        {"a member", 6, {}, 6, 6, 20, 5},
        {"another stranger", 8, {}, 8, 1, 8, {}},
        {"nobody", 0, {}, 0, 1, 20, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        DialogSpeakerSentinel speakers;
        speakers.Begin(0);
        speakers.NpcSpeaker = 20;
        EXPECT_EQ(speakers.Resolve(c.raw, 2, c.slots), c.actor);
        EXPECT_EQ(speakers.PartySpeaker, c.partySpeaker);
        EXPECT_EQ(speakers.NpcSpeaker, c.npcSpeaker);
        EXPECT_EQ(speakers.NewPrimaryActor, c.primary);
    }
}

TEST(KeywordMenu, SixteenWordsNeedOneRowMore)
{
    // The farewell needs a slot too, so 16 words make 17, while five words still get the full 16.
    // The extra row moves the farewell from y 1050 to 1086 in the same column.
    EXPECT_EQ(KeywordMenu::SlotCount(16), 17);
    EXPECT_EQ(KeywordMenu::SlotRect(KeywordMenu::FarewellSlot(16), 16), (Area{1185, 1086, 350, 78}));
    EXPECT_EQ(KeywordMenu::SlotCount(5), 16);
    EXPECT_EQ(KeywordMenu::SlotRect(KeywordMenu::FarewellSlot(5), 5), (Area{1185, 1050, 350, 78}));
    EXPECT_EQ(KeywordMenu::SlotRect(0, 5), (Area{60, 780, 350, 78}));
}

TEST(KeywordMenu, IsWorded)
{
    EXPECT_EQ(KeywordMenu::FarewellLabel(), "Farewell");
    EXPECT_EQ(KeywordPrompt::PromptFor("Brother Marc"), "Brother Marc was asked about:");
    EXPECT_EQ(PartyMemberPicker::CancelLabel(), "Cancel");
}

TEST(DialogChoiceMenu, CountsButtonsAndBranches)
{
    EXPECT_EQ(DialogChoiceMenu::EntryIndexOf(DialogChoiceEntries::ActionIdFor(3)), 3);
    EXPECT_EQ(DialogChoiceMenu::EntryIndexOf(127), -1);
    EXPECT_EQ(DialogChoiceMenu::BranchOffset(2), 29);
    EXPECT_FALSE(DialogChoiceMenu::AcceleratorResolves(2));
    EXPECT_TRUE(DialogChoiceMenu::DismissalPressesLastEntry(1));
    EXPECT_EQ(PartyMemberPicker::CancelIndex(3), PartyMemberPicker::ButtonCount(3) - 1);
}

TEST(ActorFaceCache, KeepsSixFaces)
{
    using ActorFaceCache::SlotFor;
    EXPECT_EQ(SlotFor(5, std::array{9, 0, 5, 0}), 2);
    EXPECT_EQ(SlotFor(6, std::array{9, 0, 5, 0}), 3) << "the last free one";
    // The 0 at index 6 lies beyond the six slots and can't be used.
    EXPECT_EQ(SlotFor(6, std::array{1, 2, 3, 4, 5, 7, 0}), -1);
    EXPECT_EQ(SlotFor(6, {}), -1);
    EXPECT_EQ(ActorFaceCache::PaletteNameFor(7), "ACT007.PAL");
    EXPECT_FALSE(ActorFaceCache::IsRemembered(49));
}

TEST(DialogWager, MovesTheStakeAndTheFund)
{
    using DialogWager::Result, DialogWager::Settle;
    // The stake is 100 at 50 percent, so a win pays 50, and a fund of 30 stops at 0 instead of
    // going below.
    EXPECT_EQ(Settle(5, 2, 100, 50, 30), (Result{true, DialogWager::PartyWins, 50, 0}));
    // The limit is tested before the stake is added: 59999 may grow to 60099, but 60000 takes
    // nothing more.
    EXPECT_EQ(Settle(2, 5, 100, 50, 59999), (Result{true, DialogWager::PartyLoses, -100, 60099}));
    EXPECT_EQ(Settle(2, 5, 100, 50, 60000).Fund, 60000);
    EXPECT_EQ(Settle(3, 3, 100, 50, 30), (Result{false, 0, 0, 30}));
    // 1000 * 4000 / 100 is 40000, which as a signed 16-bit number reads 40000 - 65536 = -25536.
    EXPECT_EQ(Settle(5, 2, 1000, 4000, 0).GoldDelta, -25536);
    // The die counts from 0: 4095 % 6 is 3.
    EXPECT_EQ(DialogWager::RollDie(4095, 6), 3);
    EXPECT_EQ(DialogWager::RollDie(17, 0), 0);
}

TEST(DialogMoneyGrant, CountsInGroats)
{
    EXPECT_EQ(DialogMoneyGrant::GroatsFor(53, 3), 30);
    EXPECT_EQ(DialogMoneyGrant::GroatsFor(54, 3), 3);
    EXPECT_EQ(DialogMoneyGrant::GroatsFor(60, 3), 0);
}

TEST(DialogAudio, SongsBeginAtAThousand)
{
    using enum DialogAudio::Kind;
    EXPECT_EQ(DialogAudio::KindOf(0), Silent);
    EXPECT_EQ(DialogAudio::KindOf(999), Sound);
    EXPECT_EQ(DialogAudio::KindOf(1000), Song);
}

TEST(DialogButtonRow, StandsAtEqualDistances)
{
    // 1500 by 600 is the 300 by 100 panel at five times its width and six times its height, so
    // both calls mean one row. Its buttons begin 500 apart, a third of the width.
    EXPECT_EQ(DialogButtonRow::ButtonRect(0, 300, 100, 2, 40, 8), (Area{395, 486, 250, 72}));
    EXPECT_EQ(DialogButtonRow::ButtonRectOnCanonicalPanel(1, 1500, 600, 2, 40, 8), (Area{895, 486, 250, 72}));
}

TEST(DialogSpeakerNamePill, GrowsWithTheName)
{
    using namespace DialogSpeakerNamePill;
    EXPECT_EQ(BarWidth(100), 275);
    // The fraction is dropped before 50 is added, giving 350, whereas 100 + 50 falls short of the
    // least width, 275.
    EXPECT_EQ(BarWidth(300.7f), 350);
    EXPECT_EQ(Left(300.7f), 580);
    EXPECT_EQ(LabelLeft(300.7f), 650);
    EXPECT_TRUE(ShowsFor(5, DialogEntryFlags::PreserveKeyword));
    EXPECT_FALSE(ShowsFor(5, {}));
    EXPECT_FALSE(ShowsFor(70, DialogEntryFlags::PreserveKeyword));
}

TEST(DialogStripeFill, BeginsAnywhereUnlessItIsFixed)
{
    EXPECT_EQ(DialogStripeFill::PhaseFor({}, -250), 50);
    EXPECT_EQ(DialogStripeFill::PhaseFor(DialogEntryFlags::FixedStripePattern, 77), 0);
}

} // namespace
