#include "engine/base/Random.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/input/Controls.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/System.hpp"
#include "engine/platform/Window.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/Game.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/start/StartSequence.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/ui/travel/map/IOverheadMapScreen.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/model/rules/WorldLight.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/Hand.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"
#include "tools/dev/Duel.hpp"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <ctime>
#include <malloc.h>

using namespace Quillmere;

namespace {

/// The whole program in a window that can't be seen. Mesa does everything but draw.
class Session : TestLoop {
public:
    explicit Session(benchmark::State& state) : _state(state)
    {
        _services.Put<IDialogManager>(std::make_shared<ScriptedDialogs>());
        _services.Build();
        Forget(_services.Share<StartSequence>()->RunAsync({.State = "MainMenuState"}));
        FrameLoop::Current().Run(
            [&] { return _services.Get<ScreenNavigator>().Current() != _services.Share<MainMenu>(); });
        Play(1);
    }

    /// Finds the slowest frame while `act` runs and for some seconds after it, by the thread's own clock. Also counts
    /// how many of the next 60 frames are drawn although nothing changes.
    void Measure(const std::string& what, const std::function<void()>& act, double seconds = 1)
    {
        _slowest = 0;
        _before = Now();
        act();
        Play(seconds);
        _state.counters[what] = _slowest;
        _drawn = 0;
        Play(1);
        if (_drawn > 0)
            _state.counters[what + ", drawn at rest"] = _drawn;
    }

    void Travel()
    {
        _slowestDrawn = 0; // not counted: building the land while the screen is dark has its own limit
        Finish(_services.Get<IGameFlow>().StartNewGame(false));
        Play(1);
        _state.counters["first sight"] = _slowestDrawn;
    }

    void Open(const std::string& what, const std::function<Task<>()>& open)
    {
        const auto& screens = _services.Get<ScreenNavigator>();
        const ScreenPtr before = screens.Current();
        std::optional<Task<>> shown;
        const auto isOpen = [&] { return !shown->IsDone() || screens.Current() != before; };
        Measure(what, [&] { shown = open(); });
        if (!isOpen())
            _state.SkipWithError(fmt::format("No {} opened.", what).c_str());
        for (int tries = 0; tries < 5 && isOpen(); tries++) {
            for (const bool down : {true, false}) {
                _services.Get<Devices>().Feed({.kind = DeviceEvent::Key, .index = Controls::EscapeKey, .down = down});
                Frames(1);
            }
            Play(1);
        }
        if (isOpen())
            _state.SkipWithError(fmt::format("No way out of the {}.", what).c_str());
        _state.counters[what] = _slowest; // leaving counts, too
    }
    template <class T>
    void Open(const std::string& what)
    {
        Open(what, [this] { return _services.Get<ScreenNavigator>().PushAndWaitAsync(_services.Share<T>()); });
    }

    void Fight()
    {
        const auto at = Sample::Place::Parse("1/12,15:22,20", "newts");
        SessionPlace& party = _services.Get<GameSession>().Place;
        party.PositionX = at.X();
        party.PositionY = at.Y();
        const auto begin = [&] {
            _services.Get<IHotspotService>().ActivateAtPartyPosition(party.PositionX, party.PositionY);
        };
        Measure("fight", begin, 5);
        if (_services.Get<FightInView>().Current)
            CastInFight();
        else
            _state.SkipWithError("Nobody fights.");
    }

    /// Casts a lamp spell by clicks.
    void Cast()
    {
        const auto& screens = _services.Get<ScreenNavigator>();
        const ScreenPtr before = screens.Current();
        std::optional<Task<>> cast;
        const auto byHand = [&] {
            cast = _services.Get<ISpellScreens>().CastInWorldAsync();
            for (const char* place : {"#imagebutton_3", "#imagebutton_2", "#spell_symbol_0", "#ring_5"}) {
                Play(1.5);
                Hand hand(_services.Get<Ui::Panel>());
                hand.PointAt(place);
                hand.Press();
                hand.Release();
            }
            Play(3);
            GameClock& clock = _services.Get<GameSession>().Clock;
            using enum LightSourceDecay::Source; // a light that flickers would change each picture
            for (const auto source : {Item, Wyrmlight, WickShine, Gloamveil})
                clock.ExpireTimers(TimerType::Light, static_cast<int>(source));
            // In its light the party may slip past the foes of the fight.
            clock.ExpireTimers(TimerType::Spell, FieldSpells::EventIdOf(FieldSpells::Wyrmlight));
        };
        Measure("first spell", byHand);
        if (!cast->IsDone() || screens.Current() != before)
            _state.SkipWithError("Nothing was cast.");
    }

    /// Shows all effects of spells, one after the other.
    void CastInFight()
    {
        const auto fight = _services.Get<FightInView>().Current;
        IArena& arena = _services.Get<IArena>();
        const CombatEncounter& all = fight->Encounter();
        const auto cast = [&] {
            for (const SpellVisual& visual : Tools::Duel::Visuals())
                arena.PlaySpellVisual(visual, all.Party.front(), all.Enemies.front());
            while (arena.IsBusy())
                Play(0.1);
        };
        Measure("spells in the fight", cast);
    }

    Services& All() { return _services; }

private:
    static double Now()
    {
        timespec now{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
        return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
    }

    benchmark::State& _state;
    const LogLines _silent;
    const TestFolder _folder;
    Game _game{Folders::Under(_folder), std::make_shared<Window>("Quillmere", 1280, 960)};
    Services& _services = _game.services;
    double _before = 0, _begun = 0, _slowest = 0, _slowestDrawn = 0;
    Connection _beforeDrawing = FrameLoop::Current().Each(FramePhase::Layout, [this] { _begun = Now(); });
    int _drawn = 0;
    Connection _eachFrame = FrameLoop::Current().Each(FramePhase::EndOfFrame, [this] {
        const double now = Now();
        _slowestDrawn = std::max(_slowestDrawn, now - _begun);
        _slowest = std::max(_slowest, now - std::exchange(_before, now));
        _drawn += _services.Get<Renderer>().IsNew();
    });
};

/// Makes room on the heap beforehand: Mesa's empty driver never frees the vertices of a picture, and new pages would be
/// half of the measured time where they are slow, as in a virtual machine.
void FillHeap()
{
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    std::vector<Data>(700, Data(1 << 20));
}

/// The slowest frame, in ms, when something is first seen: the world, each screen, a spell, a fight. All must stay
/// below 8 ms.
void FirstTimes(benchmark::State& state)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("GALLIUM_NOOP", "1", 0);
    setenv("MESA_SHADER_CACHE_DISABLE", "true", 1); // as at the very first start
    OrvResourceSettings::SetGamePath(SampleGame().string());
    GameOptions::Enhanced.Set(state.range(0) != 0);
    FillHeap();
    for (auto _ : state) {
        EngineRandom() = Random(1); // the same fight each time
        Session session(state);
        Services& all = session.All();
        session.Travel();
        session.Open("pack", [&] { return all.Get<IPackVisits>().OpenMemberAsync(0); });
        session.Open("sheet", [&] { return all.Get<IPartyScreens>().ShowSheetAsync(0); });
        session.Open("map", [&] { return all.Get<IOverheadMapScreen>().OpenAsync(); });
        session.Open("camp", [&] { return all.Get<CampMenu>().OpenAsync(); });
        session.Open("spell", [&] { return all.Get<ISpellScreens>().CastInWorldAsync(); });
        session.Open<InGameMenu>("menu");
        session.Open<PreferencesMenu>("settings");
        session.Open<SaveGameMenu>("save");
        session.Open<LoadGameMenu>("load");
        session.Cast();
        session.Fight();
    }
    GameOptions::Enhanced.Set(false);
    KeepFreedMemory(); // from now on as in the game
}
BENCHMARK(FirstTimes)->ArgName("enhanced")->Arg(0)->Arg(1)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
