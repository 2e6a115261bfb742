/*
 * Tests the finished world of the sample: its files as a whole, its first save, and the triggers
 * on its tiles. The files are read with the game's own extractors and compared with single values
 * that the sources are known to give, so a change in the sources may call for new numbers here.
 * The last test needs no game and feeds short texts to the readers of containers and places.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/records/rules/ResourceConfig.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/resources/world/TileEventExtractor.hpp"
#include "sample/world/Containers.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/SaveGames.hpp"
#include "sample/writer/Triggers.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/SmallCopy.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

TEST(SampleWorld, EveryFileReadsAndIsWrittenAgainAsItWas)
{
    // Compared with an empty list rather than asked for its size, so that a failure prints the
    // faults themselves.
    EXPECT_EQ(CheckFolder(SampleGame()).faults, std::vector<std::string>{});
}

TEST(SampleWorld, IsToldFromOtherCopies)
{
    const TestFolder other;
    WriteSmallCopy(other);
    EXPECT_TRUE(IsMadeUp(SampleGame()));
    EXPECT_FALSE(IsMadeUp(other));
}

TEST(SampleWorld, ADamagedFirstSaveIsFound)
{
    const TestFolder folder;
    // The damage is done to a copy, because other tests read the sample's own folder.
    std::filesystem::copy(SampleGame(), folder, std::filesystem::copy_options::recursive);
    Data save = ReadFile(folder / "STARTUP.GAM", 1 << 20);
    // Flipping a bit changes the byte whatever it was. The save can still be read, but the change
    // is lost when it is written again, and that is how the checker finds it.
    save[300'000] ^= std::byte{1}; // behind all containers
    WriteFile(folder / "STARTUP.GAM", save);
    EXPECT_EQ(CheckFolder(folder).faults,
              std::vector<std::string>{"STARTUP.GAM: written again it differs from byte 300000 on"});
}

TEST(SampleWorld, TheOptionsOpenTheDoorOfTheCheats)
{
    const auto config = ResourceConfig::Parse(ReadText(SampleGame() / "RESOURCE.CFG", 1000));
    EXPECT_TRUE(config.KnockKnock);
    EXPECT_EQ(config.NonRotatingMap, false);
}

TEST(SampleWorld, TheFirstSaveHoldsThePartyAndItsGoods)
{
    Stream file = Stream::Open(SampleSave());
    const SaveGame save = SaveGameExtractor::Extract("", file);
    // Stops here if the body couldn't be read, as everything below looks into it.
    ASSERT_TRUE(save.Data);
    EXPECT_TRUE(EncodeSaveBody(*save.Data) == save.TempGameData);

    const SaveGameStateData& state = save.Data->StateData;
    EXPECT_EQ(state.ActorNames[2], "Sorrel");
    EXPECT_EQ(state.PartyActors[1].Health.Current, 41);
    // Each of these fields holds 16 spells: 34 is 2 * 16 + 2, so it is bit 2 of the third field,
    // and 1 << 2 is 4.
    EXPECT_EQ(state.PartyActors[2].KnownSpells3, 4); // spell 34
    EXPECT_EQ(state.PartyConfigurationData.NumberOfActivePartyCharacters, 3);

    int owners = 0;
    int free = 0;
    for (const auto& zone : save.Data->ZoneContainerStateData.Zones) {
        for (const SaveGameContainerData& container : zone.Containers) {
            owners += container.OwnerActorNumber().has_value();
            free += container.ContainerType == SaveGameContainerType::Free;
        }
    }
    EXPECT_EQ(owners, 6);
    EXPECT_EQ(free, 12); // bags to put down, in two zones
    // The 22 in the last slot is the index into CombatStateData that the next check uses.
    EXPECT_EQ(save.Data->WorldStateData.EnemyPartyActorSlots.at(2), (std::vector<std::int16_t>{20, -1, 22}));
    EXPECT_EQ(save.Data->CombatStateData[22].CreatureType, 25);
}

TEST(SampleWorld, TriggersLeadToTheirDefinitions)
{
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    const auto fights = files->GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    const auto landing = files->GetResource<TileEventTile>("T011016.DAT");
    const TileEventTrigger& moths = landing->Chapters[0].Triggers.at(1);
    // A trigger names its definition twice, by its number among the records and by its key; both
    // must lead to the same record.
    EXPECT_EQ(moths.EntryKey, fights->Records.at(moths.EntryNumber).Key);
    EXPECT_EQ(fights->Records[1].Payload.EnemySetup.Slots[0].CreatureKey, "base:mnames:27");
    // In the second chapter only the shrine is left, but it keeps its number.
    EXPECT_EQ(landing->Chapters[1].Triggers.size(), 3u);
    EXPECT_EQ(landing->Chapters[1].Triggers[2].Type, TileEventType::Bkgr);
    // The place of the first chapter's fight is still taken, by a trigger of another type; if it
    // were dropped, the shrine would move up to 1.
    EXPECT_EQ(landing->Chapters[1].Triggers[1].Type, TileEventType::Comm);
}

TEST(SampleWorld, NobodyWalksRoundTheLastFight)
{
    const auto hill =
        ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResource<TileEventTile>("T011116.DAT");
    const TileEventTrigger& tower = hill->Chapters[1].Triggers.at(1);
    const TileEventTrigger& priest = hill->Chapters[1].Triggers.at(2);
    ASSERT_EQ(tower.Type, TileEventType::Bkgr);
    ASSERT_EQ(priest.Type, TileEventType::Comb);
    // The fight's area reaches beyond the tower's on all four sides, so whoever comes to the tower
    // on foot has to cross it first.
    EXPECT_LT(priest.StartX, tower.StartX);
    EXPECT_GT(priest.EndX, tower.EndX);
    EXPECT_LT(priest.StartY, tower.StartY);
    EXPECT_GT(priest.EndY, tower.EndY);
}

std::string ErrorOf(const std::function<void()>& run)
{
    // Only InvalidData counts as a mistake in a source; any other exception leaves this function
    // and fails the test.
    try {
        run();
        return "no error";
    } catch (const Errors::InvalidData& error) {
        return error.what();
    }
}

TEST(SampleWorld, MistakesInSourcesNameTheirLine)
{
    const auto containerOf = [](std::string_view lines) {
        Sources sources;
        // The item is in a file of its own, so the lines of the things count from 1.
        sources.Read("item 82 \"rope\"\n", "items.txt");
        sources.Read(lines, "things.txt");
        return ErrorOf([&] { ContainerOf(sources, *sources.Of("thing").at(0)); });
    };
    EXPECT_EQ(containerOf("thing 1\n  is Chest 2\n  holds rope 1, rope 2\n"), "no error");
    EXPECT_EQ(containerOf("thing 1\n  is Chest 2\n  holds robe 1\n"), "things.txt:3: there is no item \"robe\"");
    EXPECT_EQ(containerOf("thing 1\n  is Chest 2\n  holds rope\n"), "things.txt:3: how many of \"rope\"?");
    EXPECT_EQ(containerOf("thing 1\n  is Chest 1\n  holds rope 1, rope 2\n"), "things.txt:3: it holds only 1 things");
    // Only the place is compared, "things.txt:3:" being 13 characters long; the wording is left
    // open.
    EXPECT_EQ(containerOf("thing 1\n  is Chest 1\n  lock Hardness 1\n").substr(0, 13), "things.txt:3:");
    EXPECT_EQ(ErrorOf([] { Place::Parse("1/10:3,4", "a.txt:1"); }),
              "a.txt:1: \"1/10:3,4\" is no place such as 1/10,16:14,14");
    EXPECT_EQ(ErrorOf([] { Place::Parse("1/10,16:14,40", "a.txt:1"); }),
              "a.txt:1: \"1/10,16:14,40\" is no place such as 1/10,16:14,14"); // a tile has 40 rows
    // A tile is 40 cells of 1600, hence 64000, and 800 leads to the middle of the cell: 640000 +
    // 22400 + 800 = 663200.
    EXPECT_EQ(Place::Parse("1/10,16:14,0", "").X(), 10 * 64000 + 14 * 1600 + 800);
}

} // namespace
