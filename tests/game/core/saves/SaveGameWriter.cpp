/*
 * Writes a loaded game back to bytes and checks that nothing but the intended fields differ. A
 * sample save is loaded into a session, a test edits the session, and the next write is compared
 * with the previous one as a list of field names with old and new values. Other tests load the
 * written bytes again, to see what survives the round trip. Limits of the format are covered as
 * well: some values are cut or replaced, while an impossible party raises an error.
 */
#include "game/core/saves/SaveGameWriter.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
using Lines = std::vector<std::string>;

/// The made-up game, as it was last written.
class Writing : public testing::Test {
protected:
    Writing() { Load(before); }

    // Also used in the middle of a test to replace the session with one read from freshly written
    // bytes.
    void Load(std::span<const std::byte> file)
    {
        Stream stream = Stream::Over(file);
        session.Initialize(SaveGameExtractor::ExtractShared("", stream), GameSessionSource::LoadSave);
    }

    Data Save() { return SaveGameWriter::Write(session, "Supper").Bytes; }
    /// Fills in what the game only keeps, and what it writes as it was: old saves from the middle of a game are full.
    void FillIn()
    {
        using namespace SaveGameOffsets;
        // Each pair is a first offset and the offset after the last, both counted from the start
        // of the body. Fields between the ranges keep the sample's values.
        constexpr std::pair<int, int> parts[] = {
            {PositionZ + 6, IsAutoTravelling},
            {SubTileStepCount, MapCameraZ + 4},
            {PartyActors, ActivePartySize},
            {ActivePartyMembers + ActivePartySlots, TimerPoolCount},
            {TimerPool, ZoneDataEntries},
            {ChapterGoldAmounts, EnemyPartyActorSlots},
            {SaveGameOffsets::EncounterFoughtTimes, CombatDataOffset + CombatDataSize}};
        for (const auto& [from, to] : parts) {
            // Values run from 1 to 100 and depend on the offset, for example 51 at offset 250. A
            // byte that is dropped to zero or moved to a neighbouring place is therefore noticed.
            for (int i = from; i < to; i++)
                before[HeaderSize + i] = std::byte(1 + i % 100);
        }
        // Set to the full number, so that every filled timer record counts as in use.
        before[HeaderSize + TimerPoolCount] = std::byte(TimerSlots);
        before[HeaderSize + PartyDeathState] = std::byte(1); // all are near death
    }
    /// What has changed in the save since the last call.
    Lines Changes()
    {
        const Data after = Save();
        const Lines lines = SaveDiff::Compare(before, after);
        before = after;
        return lines;
    }

    Data before = ReadFile(SampleSave(), 1 << 20);
    GameSession session;
};
} // namespace

TEST_F(Writing, AnUnchangedGameKeepsEveryByte)
{
    FillIn();
    Load(before);
    constexpr std::size_t body = SaveGameOffsets::HeaderSize;
    const Data file = Save();
    const auto bodyOf = [](const Data& save) { return std::span(save).subspan(body); };
    // The first comparison leaves out the head, because writing gives it a new name. Once that
    // file has been loaded and written again, the head must agree as well.
    EXPECT_TRUE(std::ranges::equal(bodyOf(file), bodyOf(before))) << fmt::format("{}", fmt::join(Changes(), "\n"));
    Load(file);
    EXPECT_TRUE(Save() == file);
}

TEST_F(Writing, OneChangeIsOneField)
{
    // Starts from a file made by the writer itself, so that the differences below come from the
    // edits alone.
    before = Save();
    session.Progress.PartyGold += 5;
    EXPECT_EQ(Changes(), (Lines{"StateData.PartyGold: 240, then 245"}));
    session.Story.SetGlobalFlag(500, true);
    session.Story.SetGlobalFlag(56361, true);
    EXPECT_EQ(Changes(), (Lines{"Flags.500: new, true", "Flags.56361: new, true"}));
    (*session.Party.StatsOf(1))[ActorAttribute::Health].Base = 9;
    // The session's Base is what the file keeps as Current.
    EXPECT_EQ(Changes(), (Lines{"StateData.PartyActors[1].Health.Current: 41, then 9"}));
    session.Party.ConditionsOf(0)->Set(ActorCondition::Drunk, 12);
    EXPECT_EQ(Changes(), (Lines{"StateData.PartyConfigurationData.ActorStatusEffects[0].Drunk: 0, then 12"}));
    session.FoughtTimes.Stamp(3, 77);
    EXPECT_EQ(Changes(), (Lines{"WorldStateData.CombatEncounterTimestamps.3: new, 77"}));
    session.Clock.ScheduleTimer(TimerType::Light, 0, 900);
    EXPECT_EQ(Changes().size(), 3u); // their number, its type and its time

    session.Marching.ActivePartyIndices = {0, 3};
    const Lines party = Changes();
    ASSERT_EQ(party.size(), 2u);
    EXPECT_TRUE(party[1].ends_with("ActivePartyCharacters[1]: 1, then 3")) << party[1];

    // A copy of the whole record is staged with one field altered, and the fields that stayed
    // equal must not show up as changes.
    SaveGameCombatData record = *session.Roster.CombatRecordOf(ActorSlot{20});
    record.CombatStatus = 2;
    const DirtyCombatantEdit edits[] = {{ActorSlot{20}, record}};
    session.Roster.StageCombatantEdits(edits);
    EXPECT_EQ(Changes(), (Lines{"CombatStateData[20].CombatStatus: 0, then 2"}));
}

TEST_F(Writing, GoodsAreWrittenWhereTheyAre)
{
    before = Save();
    // The writer has to look at the items themselves; relying on calls of Changed() would lose
    // this edit.
    const RuntimeContainerPtr pack = session.Containers.GetActorInventory(0);
    pack->Items[0]->Variable = 55; // and nobody says that the pack has changed
    const Lines lines = Changes();
    ASSERT_EQ(lines.size(), 1u) << fmt::format("{}", fmt::join(lines, "\n"));
    EXPECT_TRUE(lines[0].ends_with(".Items[0].Variable: 80, then 55")) << lines[0];

    // A thing on the ground is there again after loading.
    const auto bag = session.Containers.Claim(session.Containers.ResolveGroundDropTarget(1, 700000, 1000000));
    // The bag and the pack share the same item until it is removed from the pack, which makes this
    // a move and not a copy.
    bag->Items.push_back(pack->Items[0]);
    bag->Changed();
    pack->RemoveAt(0);
    const auto kept = pack->Items.size();
    Load(Save());
    // The 55 is the Variable given to the item above, so the thing has kept both its kind and its
    // amount.
    EXPECT_EQ(session.Containers.ContainerCountOf(1, 700000, 1000000, 19), 55);
    EXPECT_EQ(session.Containers.GetActorInventory(0)->Items.size(), kept);
}

TEST_F(Writing, WhatFindsNoRoomIsTold)
{
    const LogLines log;
    const RuntimeContainerPtr pack = session.Containers.GetActorInventory(0);
    // All 27 entries point to one item, which is enough here because only places are counted: 27
    // less the 24 slots leaves 3 to be dropped and reported.
    pack->Items.assign(27, std::make_shared<RuntimeItem>(RuntimeItem{19, 80}));
    pack->Changed();
    Load(Save());
    EXPECT_EQ(session.Containers.GetActorInventory(0)->Items.size(), 24u);
    EXPECT_EQ(log.Text(), "Warning: Save: container 0 in zone 0 holds 27 items but has 24 slots; the last 3 are not "
                          "saved.");
}

TEST_F(Writing, ACounterThatHasGrownTooLargeStopsNoSave)
{
    before = Save();
    // The file has one byte for this counter, so 259 wraps to 259 - 256 = 3 instead of stopping
    // the save.
    session.Place.SubTileStepCount = 259;
    EXPECT_EQ(Changes(), (Lines{"StateData.MovementData.SubTileStepCount: 0, then 3"}));
}

TEST_F(Writing, NamesKeepWhatTheOldLettersCanSay)
{
    // Letters that the old code page has are kept, such as Æ and á; ř and ø lose their marks, and
    // other scripts are spelled in Latin letters. What has no spelling becomes question marks, one
    // for each UTF-16 unit: two for the emoji, five for the Khmer word.
    constexpr std::pair<std::string_view, std::string_view> names[] = {
        {"Ærø Øl", "Æro Ol"},     {"Dvořák", "Dvorák"},       {"5 €", "5 ?"},           {"🍲", "??"},
        {"What?", "What?"},       {"Мост", "Most"},           {"Жук", "Zhuk"},          {"東", "dong"},
        {"Το σπίτι", "To spiti"}, {"ØÞøþĐđĦħ", "OThothDdHh"}, {"ıŁłŒœŦŧ", "iLlOEoeTt"}, {"ខ្មែរ", "?????"},
        {"第２章", "di2zhang"},
    };
    for (const auto& [name, kept] : names) {
        const std::string bytes = SaveGameWriter::EncodeCp437(name);
        EXPECT_EQ(Cp437Encoding::Decode(std::as_bytes(std::span(bytes))), kept) << name;
    }
    // The head has room for 90 letters of the name, so the other 110 are cut without an error.
    const Data file = SaveGameWriter::Write(session, std::string(200, 'x')).Bytes;
    Stream stream = Stream::Over(file);
    EXPECT_EQ(SaveGameExtractor::ReadHeader(stream).Name, std::string(90, 'x'));
}

TEST_F(Writing, TooLargeAPartyIsAnError)
{
    // Unlike items without room, party members are not dropped with a warning: the write throws. A
    // session that was never loaded is refused in the same way.
    session.Party.SetActiveParty(4, std::array<std::uint8_t, 4>{0, 1, 2, 3});
    EXPECT_THROW(Save(), Errors::Argument);
    EXPECT_THROW(SaveGameWriter::Write(GameSession(), ""), Errors::Argument);
}

} // namespace Quillmere
