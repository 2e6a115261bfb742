#pragma once

#include "game/core/IGameFlow.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// The party on its way, in a small window. Every dialogue is read at once, and agreed to.
class Journey : public testing::Test {
protected:
    enum Save { OnTheLakeRoad = 2, InTheMine = 4 }; // of those that come with the made-up game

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
        game.PlayUntil([&] { return game.services.Get<IScreenNavigator>().Current() == screen; });
        game.Play(1);
    }

    Camera Lens() const { return world.Camera()->Lens(); }

    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    HeadlessGame game{[this](Services& s) { s.Put<IDialogManager>(dialogs); }, 400, 300};
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameState& state = game.services.Get<GameSession>().State;
    WorldRuntime& world = game.services.Get<WorldRuntime>();
};

} // namespace Quillmere
