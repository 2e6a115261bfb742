/*
 * Follows a game from the bytes of a save into a GameSession and back again. The fixture's loader
 * fills one shared session from the sample game or from altered copies of its save, and the tests
 * read that session afterwards. SaveGameService later writes the same session to a file, which the
 * loader takes in again. A load has to be all or nothing: either the session is replaced as a
 * whole or it stays as it was.
 */
#include "game/core/saves/GameStateLoader.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/records/saves/SaveGame.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
class Loading : public testing::Test, public TestLoop {
protected:
    Loading()
    {
        // The path comes first, as the assets are prepared from it.
        OrvResourceSettings::SetGamePath(SampleGame().string());
        ResourceManagementInitializer::InitializeResourceManagement(assets);
    }

    /// A save made of the first one.
    std::string Save(std::string_view name, const std::function<void(Data&)>& change)
    {
        // Works on a copy in the test's own folder, so the sample stays as it is for other tests.
        Data bytes = ReadFile(SampleSave(), 1 << 20);
        change(bytes);
        WriteFile(folder / name, bytes);
        return (folder / name).string();
    }

    bool IsLogged(std::string_view part) const { return log.Text().find(part) != std::string::npos; }

    TestFolder folder;
    LogLines log;
    Assets assets;
    // The order of these members matters: files is made from assets, and the loader from files and
    // session.
    std::shared_ptr<GameSession> session = std::make_shared<GameSession>();
    std::shared_ptr<IResourceProviderService> files = std::make_shared<AddressableResourceProviderService>(assets);
    std::shared_ptr<GameStateLoader> loader =
        std::make_shared<GameStateLoader>(files, session, std::make_shared<DialogManager>(session, files, nullptr));
};
} // namespace

TEST_F(Loading, ANewGameBeginsWithItsFirstChapter)
{
    ASSERT_TRUE(loader->LoadNewGame()) << log.Text();
    EXPECT_EQ(session->Progress.Chapter, 1);
    EXPECT_EQ(session->Progress.PartyGold, 480); // its own and the chapter's
    // Counted in steps of two seconds: 43200 are a whole day and 11700 another six and a half
    // hours.
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, 43200 + 11700);
    EXPECT_EQ(session->Place.WorldX(), 10);
    EXPECT_TRUE(session->Place.MapMarker.Visible);
    EXPECT_EQ(session->Party.ActivePartyMemberNames(), (std::vector<std::string>{"Tansy", "Borage", "Sorrel"}));
    EXPECT_EQ(session->Party.EffectivePool(0), 52 + 48);
    EXPECT_EQ(session->Containers.CountCarriedBy(0, 72), 6);
    EXPECT_EQ(session->Roster.CreatureNameOf(25), "brine newt");
    EXPECT_FALSE(session->SavedAt());
    EXPECT_TRUE(IsLogged("GameSession hydrated from STARTUP.GAM: chapter 1, zone 1"));
}

TEST_F(Loading, ASaveThatIsRefusedLeavesTheGameAsItWas)
{
    ASSERT_TRUE(loader->LoadNewGame());
    // A mark of the running game. It is looked at after all the refusals, so a loader that wrote
    // into the session before it had checked the save would be found out.
    session->Progress.PartyGold = 7;
    const std::string newer = Save("newer.gam", [](Data& d) { d[SaveGameOffsets::HeaderVersion] = std::byte{23}; });
    const std::string shorter = Save("short.gam", [](Data& d) { d.resize(5000); });
    // Offsets of the body count from the end of the header, hence the sum of the two.
    const std::string nowhere = Save(
        "nowhere.gam", [](Data& d) { d[SaveGameOffsets::HeaderSize + SaveGameOffsets::CurrentZone] = std::byte{77}; });
    const std::string nobody = Save("nobody.gam", [](Data& d) { // one sector can't be read any more
        std::fill_n(d.begin() + 512, 512, std::byte{0xff});
    });
    EXPECT_FALSE(loader->LoadFromFile(nowhere));
    EXPECT_TRUE(IsLogged("there is no zone Z77.TBL"));
    EXPECT_FALSE(loader->LoadFromFile(nobody));
    EXPECT_TRUE(IsLogged("has nobody in its party"));
    EXPECT_FALSE(loader->LoadFromFile(newer));
    EXPECT_TRUE(IsLogged("has unsupported version 23 (expected 22)."));
    EXPECT_FALSE(loader->LoadFromFile(shorter));
    EXPECT_FALSE(loader->LoadFromFile((folder / "none.gam").string()));
    EXPECT_TRUE(IsLogged("Exception loading save game from"));
    // The zone is asked for before anything tries to load it, so the log names the zone and not
    // some resource.
    EXPECT_FALSE(IsLogged("resource not found"));
    // A blank path is a mistake of the caller and throws, while a file that isn't there gives
    // false.
    EXPECT_THROW((void)loader->LoadFromFile("  "), Errors::Argument);
    EXPECT_EQ(session->Progress.PartyGold, 7);
    EXPECT_TRUE(session->IsActive());

    EXPECT_TRUE(loader->LoadFromFile(Save("good.gam", [](Data&) {})));
    EXPECT_EQ(session->Progress.PartyGold, 240); // without what a chapter brings
    EXPECT_EQ(session->Source(), GameSessionSource::LoadSave);
}

TEST_F(Loading, TheMarkOfAnEarlierDefeatMeansNothing)
{
    constexpr int mark = SaveGameOffsets::HeaderSize + SaveGameOffsets::PartyDeathState;
    // The file says that the party is down, but that state isn't taken over, or the loaded game
    // would be lost at once.
    ASSERT_TRUE(loader->LoadFromFile(Save("lost.gam", [](Data& d) { d[mark] = std::byte{2}; })));
    EXPECT_FALSE(session->PartyIsDown());
}

TEST_F(Loading, WhatLiesBehindASaveIsNoPartOfIt)
{
    // 115 bytes more than the save needs. The body is cut to its proper length instead of being
    // refused for its size.
    ASSERT_TRUE(loader->LoadFromFile(Save("padded.gam", [](Data& d) { d.resize(d.size() + 115); })));
    EXPECT_TRUE(session->HasBackingBody()); // so the game can be saved again
}

TEST_F(Loading, WhoeverHearsOfANewGameSeesItsBeginning)
{
    std::optional<int> gold;
    // Notes the gold at the moment of the event. If the chapter's gift came later, the two sums
    // would differ; if the event never came, the empty optional would equal no number.
    const Connection loaded = session->Loaded.Connect([&] { gold = session->Progress.PartyGold; });
    ASSERT_TRUE(loader->LoadNewGame());
    EXPECT_EQ(session->Progress.PartyGold, gold);
}

TEST_F(Loading, APartyBeginsItsChapterRested)
{
    ASSERT_TRUE(loader->LoadNewGame());
    // Pretends that the zone has been entered already. The chapter must set this back to 0, so
    // that the zone counts as new even if the party stays in it.
    session->Place.EnteredZone = session->Place.CurrentZone; // its monsters are dead
    ASSERT_TRUE(loader->ApplyChapterStart(2));
    EXPECT_EQ(session->Progress.LastRestTicks, session->Progress.GameTimeIn2Seconds);
    EXPECT_EQ(session->Place.EnteredZone, 0);
}

TEST_F(Loading, WhoeverJoinsForAChapterIsOnTheirFeet)
{
    static constexpr std::uint8_t teasel = 4; // was left near death
    // Stands in for the chapter's set-up and does the worst: it brings a dying member into the
    // party while the chapter begins. Healing them has to come after this call, since before it
    // teasel isn't among the active.
    struct Setup final : IChapterSetup {
        PartyMembers& party;
        explicit Setup(PartyMembers& party) : party(party) {}

        void RunChapterSetup(int) override
        {
            party.ConditionsOf(teasel)->Set(ActorCondition::NearDeath, 100);
            party.SetActiveParty(1, std::array{teasel});
        }
    };
    loader = std::make_shared<GameStateLoader>(files, session, std::make_shared<Setup>(session->Party));
    ASSERT_TRUE(loader->LoadNewGame());
    EXPECT_EQ(session->Party.RankOf(teasel, ActorCondition::NearDeath), 0);
    EXPECT_EQ(session->Progress.PartyDeathState, 0);
}

TEST_F(Loading, AnotherNewGameKnowsNothingOfTheOneBefore)
{
    ASSERT_TRUE(loader->LoadNewGame());
    // From here on one thing is spoilt in each part of the session: a dead monster, a flag, a weak
    // hero, an empty pack and a place to save. The second new game has to put every one of them
    // right.
    SaveGameCombatData dead = *session->Roster.CombatRecordOf(ActorSlot{20});
    dead.CombatStatus |= 2;
    const DirtyCombatantEdit edits[] = {{ActorSlot{20}, dead}};
    session->Roster.StageCombatantEdits(edits);
    session->Story.SetGlobalFlag(300, true);
    (*session->Party.StatsOf(0))[ActorAttribute::Health].Base = 1;
    session->Containers.GetActorInventory(0)->Items.clear();
    session->SetSaveLocation("mine", 3);

    ASSERT_TRUE(loader->LoadNewGame());
    EXPECT_FALSE(session->Roster.RosterActorIsFlaggedDead(ActorSlot{20}));
    EXPECT_EQ(session->Story.GetGlobalValue(300), 0);
    EXPECT_EQ((*session->Party.StatsOf(0))[ActorAttribute::Health].Base, 52);
    EXPECT_FALSE(session->Containers.GetActorInventory(0)->Items.empty());
    EXPECT_FALSE(session->SavedAt());
}

TEST_F(Loading, PreparedSavesBeginInTheMiddle)
{
    TestSaves::Seed(folder / "no game", folder);
    // Without a game to take saves from, not even the folder is made.
    EXPECT_FALSE(std::filesystem::exists(folder / "Saves"));
    TestSaves::Seed(SampleGame(), folder);
    SaveGameDirectoryService saves(folder);
    ASSERT_EQ(saves.ListDirectories().size(), 1u);
    const auto slots = saves.ListSlots(saves.ListDirectories()[0].Name);
    ASSERT_FALSE(slots.empty());
    // The slots are loaded in turn into the one session, so what is checked below about party and
    // story belongs to the last of them.
    for (const SaveSlotInfo& slot : slots)
        EXPECT_TRUE(loader->LoadFromFile(slot.FullPath.string())) << log.Text();
    EXPECT_EQ(slots.back().DisplayName, "A sack of salt");
    EXPECT_EQ(slots.back().ChapterNumber, 2);
    EXPECT_EQ(session->Party.ActivePartyMemberNames(), (std::vector<std::string>{"Borage", "Teasel", "Dill"}));
    EXPECT_EQ(session->Story.GetGlobalValue(301), 1);
}

TEST_F(Loading, AGameIsSavedAndLoadedAgain)
{
    const auto saves = std::make_shared<SaveGameDirectoryService>(folder);
    const auto service = std::make_shared<SaveGameService>(session, saves, files);
    // No game has begun, so there is nothing to save: the answer is false and the disk stays
    // untouched.
    EXPECT_FALSE(Finish(service->SaveAsync("A.G01", 1, "too early")));
    EXPECT_FALSE(std::filesystem::exists(saves->SaveRoot()));
    saves->CreateDirectory("A");

    ASSERT_TRUE(loader->LoadNewGame());
    session->Place.PositionX += 64000; // to Skillet Hill
    session->Progress.PartyGold = 77;
    session->Clock.AdvanceHours(240);
    SessionContainers& goods = session->Containers;
    const auto [x, y] = std::pair(session->Place.PositionX, session->Place.PositionY);
    const RuntimeContainerPtr bag = goods.Claim(goods.ResolveGroundDropTarget(1, x, y));
    // The item goes into the bag first and leaves the pack after, so it is in both for a moment.
    // The count at the end makes sure that it was saved in one place only.
    bag->Items.push_back(goods.GetActorInventory(0)->Items[0]);
    bag->Changed();
    goods.GetActorInventory(0)->RemoveAt(0);
    const int sword = bag->Items[0]->ObjectId;
    ASSERT_TRUE(Finish(service->SaveAsync("A.G01", 1, "On the hill"))) << log.Text();
    // The time of writing is part of the place, so this can be put together only after the file is
    // there.
    const GameSession::SaveLocation place{"A.G01", 1, BookmarkSave::WrittenAt(*saves->SlotFullPath("A.G01", 1))};
    EXPECT_EQ(session->SavedAt(), place);
    // Slot 0 takes the bookmark and must not become the place of the game, which stays slot 1.
    ASSERT_TRUE(Finish(service->SaveAsync("A.G01", 0, "Copied Bookmark")));
    EXPECT_EQ(session->SavedAt()->Slot, 1) << "a bookmark is no game of its own";
    EXPECT_EQ(saves->ListSlots("A.G01").at(1).DisplayName, "On the hill");
    // A name that leads out of the folder of saves is refused.
    EXPECT_FALSE(Finish(service->SaveAsync("../A.G01", 1, "elsewhere")));

    const FullMapIcon marker = session->Place.MapMarker;
    // Another new game wipes gold, time and bag, so what is found below can only come from the
    // file.
    ASSERT_TRUE(loader->LoadNewGame());
    ASSERT_TRUE(loader->LoadFromFile(saves->SlotFullPath("A.G01", 1)->string()));
    EXPECT_EQ(session->SavedAt(), place);
    EXPECT_EQ(session->Progress.PartyGold, 77);
    // The new game began 30.5 hours in; 240 more make 270.5, and divided by 24 that is day 11.
    EXPECT_EQ(session->Clock.Day(), 11);
    EXPECT_EQ(session->Place.MapMarker, marker);
    EXPECT_EQ(goods.GetLiveContainerAt(1, x, y)->Items.at(0)->ObjectId, sword);
    EXPECT_EQ(goods.CountCarriedBy(0, sword), 0);
}

/// Old saves may name another zone as the one before. Their bodies are still those of the zone in which the party is.
TEST(OldSaves, KeepTheBodiesOfTheirZone)
{
    constexpr int pasture = 7, body = 2 * 35, stateSize = 12, lies = 4;
    Data save = ReadFile(SampleSave(pasture), 1 << 20);
    // Points into save's own buffer, so save must not change its size while this is in use.
    std::byte* const saved = save.data() + SaveGameOffsets::HeaderSize;
    // The case needs a save whose two zones differ; if they were the same, the test would prove
    // nothing.
    ASSERT_NE(saved[SaveGameOffsets::PreviousZone], saved[SaveGameOffsets::CurrentZone]);
    // Each body has 12 bytes and the last of them tells its kind. For body 70 that is 12 * 70 + 11
    // = 851 bytes into the table.
    saved[SaveGameOffsets::EncounterObjectStates + stateSize * body + stateSize - 1] = std::byte{lies};
    const TestFolder folder;
    WriteFile(folder / "OLD.GAM", save);

    HeadlessGame game;
    ASSERT_TRUE(game.services.Get<IGameStateLoader>().LoadFromFile((folder / "OLD.GAM").string()));
    // The count comes after the land is built, because building is the step that might take the
    // saved bodies for those of another zone and drop them.
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    GameSession& session = game.services.Get<GameSession>();
    EXPECT_EQ(session.EncounterActorStates.CountOfKind(lies), 1);
    const Data again = SaveGameWriter::Write(session, "").Bytes;
    // The difference of the pointers is the length of the header, so the same byte is compared in
    // both files. The odd previous zone is written back unchanged.
    EXPECT_EQ(again[saved - save.data() + SaveGameOffsets::PreviousZone], saved[SaveGameOffsets::PreviousZone]);
}

} // namespace Quillmere
