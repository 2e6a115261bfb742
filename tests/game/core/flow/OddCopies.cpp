// Other editions of the old game may hold what the made-up one doesn't. Here many oddities meet in one copy, and it can
// be played all the same.
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/GeneralResourceProvider.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/writer/Archive.hpp"
#include "sample/writer/Compression.hpp"
#include "sample/writer/SaveGames.hpp"
#include "sample/writer/Templates.hpp"
#include "sample/writer/Things.hpp"
#include "sample/writer/Zones.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// The made-up game in a folder of its own. Files beside its archive replace those inside.
struct Copy : TestFolder {
    const GeneralResourceProvider Files{SampleGame()}; // as they were

    Copy() { std::filesystem::copy(SampleGame(), *this, std::filesystem::copy_options::recursive); }

    void Write(const std::string& name, const Data& data) const { WriteFile(*this / name, data); }
    template <class Record>
    void Change(const std::string& name, const std::function<void(Record&)>& change) const
    {
        const auto record = Files.GetResource<Record>(name);
        change(*record);
        Write(name, Sample::Encode(*record));
    }
};

/// The archive has leftovers, and the new game's file a header. Pictures, sounds, and the layouts of the map and of
/// towns have other formats.
void PackForDisks(const Copy& copy)
{
    Data archive = ReadFile(copy / "VELMARK.001", 1 << 28);
    archive[GeneralResourceProvider::FileNameLength - 1] = std::byte{'X'}; // the end of a longer name
    const Data old = Sample::EncodeArchive({{"GAME.FNT", Bytes("old")}, {"REQ_MAIN.DAT", Bytes("old")}});
    archive.insert(archive.end(), old.begin(), old.end());
    std::filesystem::remove(copy / "VELMARK.001");
    copy.Write("velmark.001", archive);

    for (const auto& [name, place] : copy.Files.GetDictionary()) {
        if (name.ends_with(".BMX") || name.ends_with(".SCX") || name == "REQ_FMAP.DAT" || name == "REQ_GDS.DAT")
            copy.Write(name, Bytes("other"));
    }
    copy.Write("ZAZ.IR", Bytes("other"));
    const Data start = ReadFile(copy / "STARTUP.GAM", 1 << 20);
    copy.Write("STARTUP.GAM", ByteWriter().Zeros(SaveGameOffsets::HeaderSize).Bytes(start).Take());
}

/// Buttons have the keys of other letters, their templates other names, and there are no labels.
void Translate(const Copy& copy)
{
    constexpr int afterKeys = 128;
    for (const auto& [name, place] : copy.Files.GetDictionary()) {
        if (name.starts_with("LBL_"))
            copy.Write(name, {});
        if (!name.starts_with("REQ_SMP") && name != "REQ_OPT1.DAT")
            continue;
        UserInterface screen = Sample::AsInFile(*copy.Files.GetResource<UserInterface>(name));
        for (UiElement& button : screen.MenuEntries)
            button.ActionId += button.ActionId < afterKeys;
        copy.Write(name, {});
        copy.Write(name.substr(4), Sample::EncodeTemplate(screen));
    }
}

/// The tables have given up those whom the party fights, a spell that it knows, and the oaks on its way.
void LeaveGaps(const Copy& copy)
{
    constexpr int newt = 25, oak = 20;
    copy.Change<ZoneTable>("COMBAT.TBL", [](ZoneTable& models) { models.Entries[newt].Dat = {}; });
    copy.Change<CreatureNames>("MNAMES.DAT", [](CreatureNames& names) { names.Creatures[newt].Name = ""; });
    copy.Change<CreatureBitmaps>("BNAMES.DAT", [](CreatureBitmaps& pictures) {
        std::erase_if(pictures.Creatures, [](const CreatureSprite& one) { return one.CreatureId == newt; });
    });
    copy.Change<SpellList>("SPELLS.DAT", [](SpellList& list) { list.Spells[SpellIds::Emberlash].Name = ""; });
    copy.Change<ZoneTable>("Z01.TBL", [](ZoneTable& models) {
        auto& meshes = models.Entries[oak].Dat.Lods.at(0).Meshes;
        for (int depth = 0; depth < 30; depth++) // as if it never ended
            meshes = {{.Children = meshes}};
    });
}

/// No enemy in the new game's file has any health yet, and there is a byte too many.
void BlankNewGame(const Copy& copy)
{
    SaveGameData start = *copy.Files.GetResource<SaveGame>("STARTUP.GAM")->Data;
    for (SaveGameActorData& enemy : start.ActorStateData)
        enemy.Health = enemy.Stamina = {};
    copy.Write("STARTUP.GAM", ByteWriter().Bytes(Sample::EncodeSaveBody(start)).U8(0x1A).Take());
}

/// Creatures have one picture a side, and the frame lacks rows.
void SavePictures(const Copy& copy)
{
    copy.Change<ZoneTable>("COMBAT.TBL", [](ZoneTable& models) {
        constexpr std::size_t sides = 3;
        for (ZoneTableEntry& creature : models.Entries) {
            for (LodLevel& level : creature.Dat.Lods) {
                for (MeshRecord& action : level.Meshes)
                    action.MeshFaces.resize(std::min(action.MeshFaces.size(), sides));
            }
        }
    });
    const Data rows(320 * 150, std::byte{7});
    copy.Write("FRAME.SCX", ByteWriter().U16(0x27B6).Bytes(CompressedBlock(Sample::Packing::Lzw, rows)).Take());
}

struct OddCopy {
    const char* Name;
    void (*Change)(const Copy&);
    bool HasUnknownFormats = false;
};
constexpr OddCopy Copies[] = {{"from disks", PackForDisks, true},
                              {"translated", Translate},
                              {"with gaps in all tables", LeaveGaps},
                              {"with a blank new game", BlankNewGame},
                              {"with few pictures", SavePictures}};

} // namespace

/// In the old look and in the enhanced one.
struct OddCopies : testing::TestWithParam<std::tuple<OddCopy, bool>> {};
INSTANTIATE_TEST_SUITE_P(, OddCopies, testing::Combine(testing::ValuesIn(Copies), testing::Bool()));

TEST_P(OddCopies, CanBePlayed)
{
    const auto& [odd, isEnhanced] = GetParam();
    const Copy copy;
    odd.Change(copy);
    GameOptions::Enhanced.Set(isEnhanced);
    const LogLines log;
    HeadlessGame game({}, 800, 600, copy);
    auto& session = game.services.Get<GameSession>();
    auto& flow = game.services.Get<IGameFlow>();
    auto& fights = game.services.Get<FightInView>();
    const auto readUntil = [&](const std::function<bool()>& isReached) {
        for (int pages = 0; pages < 60 && !isReached(); pages++) {
            game.Tap("<Keyboard>/space");
            game.Play(1);
        }
        if (!isReached())
            throw Errors::InvalidOperation("Nothing more has come.\n" + log.Text());
    };
    const auto travelOn = [&] {
        readUntil([&] {
            return game.services.Get<ScreenNavigator>().Current() == game.services.Share<InGameScreen>() &&
                   !flow.Busy() && session.Talk.DialogsPlaying < 1;
        });
        game.Play(1);
    };
    const auto place = [&] { return std::pair(session.Place.PositionX, session.Place.PositionY); };
    const auto walk = [&] {
        const auto from = place();
        game.Hold("<Keyboard>/w");
        game.Play(1);
        game.LetGo("<Keyboard>/w");
        EXPECT_NE(place(), from);
    };
    Forget(flow.StartNewGame(false));
    travelOn();
    walk();

    const Task<> visit = game.services.Get<ILocationScenePlayer>().RunAsync(1, 1);
    readUntil([&] { return game.hand.Sees("Fennel Cross"); });
    game.Play(1);
    game.hand.Click("#hotspot_133"); // the road out of town
    game.Finish(visit);

    StandAt(session, "1/12,15:22,20");
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    const auto asked = [&] { return fights.Current ? fights.Current->Hand->Waiting() : nullptr; };
    readUntil([&] { return asked() != nullptr; });
    for (int turns = 0; asked() && turns < 60; turns++) {
        const CombatantPtr striker = asked();
        Combatant& foe = *fights.Current->Encounter().NearestOpponent(*striker);
        foe.Health = 1;
        foe.Stamina = 0;
        fights.ClickCombatant(fights.Current->Runtime->Fighters.IdentityOf(foe), true);
        game.Frames(2);
        if (asked() == striker) { // out of reach
            game.Tap("<Keyboard>/d");
            game.Tap("<Keyboard>/d");
        }
        readUntil([&] { return asked() || !fights.FightInProgress(); });
    }
    travelOn();
    constexpr int newtsAreBeaten = 5222;
    ASSERT_EQ(session.Story.GetGlobalValue(newtsAreBeaten), 1) << log.Text();

    const auto there = place();
    const auto choose = [&](std::string_view errand) {
        game.Tap("<Keyboard>/escape");
        for (int screens = 0; screens < 2; screens++) { // the menu, and that of saved games
            game.Play(1);
            game.hand.Click(errand);
        }
        game.Play(1);
        travelOn();
    };
    choose("Save");
    walk();
    choose("Restore");
    EXPECT_EQ(place(), there);
    EXPECT_EQ(log.Text().find("Error ") != std::string::npos, odd.HasUnknownFormats) << log.Text();
}

} // namespace Quillmere
