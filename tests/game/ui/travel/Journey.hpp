/*
 * Gives travel tests a whole headless game in a small window, with scripted versions of dialogues,
 * pointer, fights, encounters and cheat screens. The game gets these as its services and the
 * fixture keeps them too, so a test can set what the game is told and read what it has asked for.
 * Load puts the party into a save, and WaitFor and Lens help to watch what follows.
 */
#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// Counts who hides the pointer, and remembers where it was put.
class ScriptedCursor final : public ICursorManager {
public:
    Connection Hide() override
    {
        hidden++;
        return GiveBack([this] { hidden--; });
    }
    void WarpTo(Vec2 canonical) override { place = canonical; }
    Vec2 CanonicalPosition() const override { return place; }

    // A count and not a flag, so with two holders the pointer stays hidden until both have given
    // it back.
    int hidden = 0;
    Vec2 place;
};

class ScriptedFight final : public IFightInView {
public:
    bool FightInProgress() const override { return isOn; }
    bool ArenaShown() const override { return isSeen; }

    // Set by the tests, each on its own, so a fight can be under way while its arena isn't shown.
    bool isOn = false, isSeen = false;
};

class ScriptedEncounters final : public IEncounters {
public:
    void HintEncounter(EncounterClick click) override { heard += fmt::format("hint {} ", click.Encounter); }
    void LootCorpse(EncounterClick click) override
    {
        heard += fmt::format("loot {} from {} ", click.Encounter, click.Distance);
    }
    bool CampIsWatched() const override { return isWatched; }

    // Requests in the order in which they came, such as "hint 5 loot 5 from 300 ".
    std::string heard;
    bool isWatched = false;
};

class ScriptedCheats final : public ICheatScreens {
public:
    Task<> OpenCheatCentralAsync() override
    {
        return Start([this] { opened += "central "; });
    }
    Task<> OpenCheatChestAsync() override
    {
        return Start([this] { opened += "chest "; });
    }

    std::string opened;
};

/// The party on its way, in a small window. Every dialogue is read at once, and agreed to.
class Journey : public testing::Test {
protected:
    explicit Journey(int width = 400, int height = 300) : _width(width), _height(height) {}

private:
    // Declared above game, whose initialiser reads them: members are made in the order of their
    // declaration.
    const int _width, _height;

protected:
    enum Save { OnTheLakeRoad = 2, BeforeFennelCross = 3, InTheMine = 4 }; // of those that come with the made-up game

    // The number of the save makes the file name, so OnTheLakeRoad, which is 2, becomes
    // SAVE02.GAM. A failed load ends only this method; the test that called it goes on.
    void Load(Save save)
    {
        const Path file = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / fmt::format("SAVE{:02}.GAM", int{save});
        ASSERT_TRUE(game.Finish(flow.LoadSave(file.string())));
        game.Play(1);
    }

    /// Frames until a screen is on top, and all that it shows.
    template <class T>
    void WaitFor()
    {
        const ScreenPtr screen = game.services.Share<T>();
        game.PlayUntil([&] { return game.services.Get<ScreenNavigator>().Current() == screen; });
        game.Play(1);
    }

    // Returns a copy, so a lens kept from before a change can be compared with the one after it.
    Camera Lens() const { return world.Camera()->Lens(); }

    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    std::shared_ptr<ScriptedCursor> cursor = std::make_shared<ScriptedCursor>();
    std::shared_ptr<ScriptedFight> fight = std::make_shared<ScriptedFight>();
    std::shared_ptr<ScriptedEncounters> encounters = std::make_shared<ScriptedEncounters>();
    std::shared_ptr<ScriptedCheats> cheats = std::make_shared<ScriptedCheats>();
    // The scripted services above must exist before this, and the references below are taken from
    // the finished game, so the order of these members has to stay.
    HeadlessGame game{[this](Services& s) {
                          s.Put<IDialogManager>(dialogs);
                          s.Put<ICursorManager>(cursor);
                          s.Put<IFightInView>(fight);
                          s.Put<IEncounters>(encounters);
                          s.Put<ICheatScreens>(cheats);
                      },
                      _width, _height};
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();
};

} // namespace Quillmere
