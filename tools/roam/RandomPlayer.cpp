#include "tools/roam/RandomPlayer.hpp"

#include "engine/base/Files.hpp"
#include "engine/graphics/Material.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/saves/ISaveGameDirectoryService.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/fights/IArena.hpp"
#include "game/world/fights/IWorldFight.hpp"
#include "sample/world/Place.hpp"
#include "sample/world/TileTriggers.hpp"
#include "tests/support/SampleGame.hpp"

namespace Quillmere::Roam {

constexpr std::uint64_t LargestSave = 1 << 20;

RandomPlayer::RandomPlayer(Record& record) : _record(record) {}

void RandomPlayer::PlayRound(int seed)
{
    constexpr int deeds = 300;
    _record.BeginRound(seed);
    _random = Random(static_cast<std::uint64_t>(seed));
    EngineRandom() = Random(static_cast<std::uint64_t>(seed));
    _game.services.Get<InputBindings>().Reset(); // he may have lost the keys that lead home
    _saves = _session.SnapshotEncounterActors.Connect([this] { _saved = SaveGameWriter::Write(_session, "").Bytes; });
    try {
        Begin();
        for (int i = 0; i < deeds && !_game.services.Get<GameExit>().IsWanted; i++)
            Act();
        if (!FindsWayOut())
            Fault("no way out");
        LookBack();
    } catch (const std::exception& error) {
        Fault(error.what());
    }
    _game.services.Get<GameExit>().IsWanted = false;                            // he has left the game, and comes again
    static_cast<HiddenWindow&>(_game.services.Get<IWindow>()).Resize(800, 600); // always the same, so that one can
    GameOptions::SetEnhanced(false);                                            // see what memory has grown
    Forget(_flow.ShowMainMenu());
    Wait(120);
}

// ---- Where a round begins

void RandomPlayer::Begin()
{
    static_cast<HiddenWindow&>(_game.services.Get<IWindow>()).Resize(800 + Roll(9) * 100, 600 + Roll(7) * 100);
    GameOptions::SetEnhanced(Roll(2) == 0);
    const int where = Roll(10);
    if (where == 0) {
        Forget(_flow.ShowMainMenu());
    } else if (where == 1) {
        Forget(_flow.StartNewGame(Roll(2) == 0));
    } else if (where < 4 && !_ownSaves.empty()) {
        const Path save = _ownSaves[Roll(static_cast<int>(_ownSaves.size()))];
        if (std::filesystem::exists(save)) {
            Load(save);
            for (int i = 0; i < 20 && !Travels(); i++)
                Wait(10);
            if (Travels())
                Compare(save, SaveGameWriter::Write(_session, "").Bytes, "loaded");
        }
    } else {
        Load(SaveNearATrigger());
    }
}

void RandomPlayer::Load(const Path& save)
{
    _record.Did(fmt::format("loads {}", save.filename().string()));
    Forget(_flow.LoadSave(save.string()));
    Wait(60);
}

/// One of the prepared saves, with the party where something happens.
Path RandomPlayer::SaveNearATrigger()
{
    struct Spot {
        int zone, x, y, chapter;
    };
    static const auto spots = [] { // by what happens there, so that towns come as often as fights
        std::map<TileEventType, std::vector<Spot>> all;
        Sample::ForEachTrigger(
            *ResourceProviderFactory::CreateResourceProvider(SampleGame()), [&](const Sample::PlacedTrigger& placed) {
                const Sample::Place place{placed.zone, placed.tileX, placed.tileY,
                                          (placed.trigger.StartX + placed.trigger.EndX) / 2,
                                          (placed.trigger.StartY + placed.trigger.EndY) / 2};
                all[placed.trigger.Type].push_back({placed.zone, place.X(), place.Y(), placed.chapter});
            });
        return all;
    }();
    constexpr int prepared = 8;
    const Path extras = TestSaves::ExtrasOf(SampleGame()) / "TestSaves";
    Stream stream = Stream::Open(extras / fmt::format("SAVE{:02}.GAM", 1 + Roll(prepared)));
    const auto session = std::make_shared<GameSession>();
    session->Initialize(std::make_shared<const SaveGame>(SaveGameExtractor::Extract("", stream)),
                        GameSessionSource::LoadSave);
    const std::vector<Spot>& alike = std::next(spots.begin(), Roll(static_cast<int>(spots.size())))->second;
    const Spot& spot = alike[Roll(static_cast<int>(alike.size()))];
    constexpr int quarter = 65536 / 4;
    constexpr int back = 4 * Sample::Place::CellSize;
    const int side = Roll(4); // he looks north, west, south or east, and has a few steps to go
    session->Progress.Chapter = spot.chapter;
    session->Place.CurrentZone = static_cast<std::uint8_t>(spot.zone);
    session->Place.PositionX = spot.x + (side == 1 ? back : side == 3 ? -back : 0);
    session->Place.PositionY = spot.y + (side == 0 ? -back : side == 2 ? back : 0);
    session->Place.Rotation = static_cast<std::int16_t>(side * quarter);
    const Path file = extras / "Roam.GAM";
    WriteFile(file, SaveGameWriter::Write(*session, "Roam").Bytes);
    _record.Did(fmt::format("is at {}/{},{} in chapter {}", spot.zone, session->Place.PositionX,
                            session->Place.PositionY, spot.chapter));
    return file;
}

// ---- What he does

void RandomPlayer::Act()
{
    constexpr const char* keys[] = {
        "a",         "b",          "c",       "d",          "e",         "f",         "g",       "h",
        "i",         "k",          "l",       "m",          "n",         "o",         "p",       "q",
        "r",         "s",          "t",       "v",          "w",         "x",         "y",       "1",
        "2",         "3",          "enter",   "space",      "escape",    "tab",       "upArrow", "downArrow",
        "leftArrow", "rightArrow", "home",    "end",        "pageUp",    "pageDown",  "numpad5", "numpad8",
        "numpad2",   "numpad4",    "numpad6", "numpadPlus", "backspace", "leftShift", "f5"};
    constexpr const char* buttons[] = {"buttonSouth", "buttonEast",   "buttonWest",    "buttonNorth", "select",
                                       "start",       "leftShoulder", "rightShoulder", "dpad/up",     "dpad/down",
                                       "dpad/left",   "dpad/right",   "leftStickPress"};
    const int what = Roll(24);
    if (what < 6)
        Walk();
    else if (what < 10)
        Tap(fmt::format("<Keyboard>/{}", Any(keys)));
    else if (what < 15)
        Click(_game.hand);
    else if (what < 17)
        Click(_game.hand, PointerButton::Secondary);
    else if (what < 18)
        Drag(_game.hand);
    else if (what < 20)
        Click(_game.finger);
    else if (what < 21)
        Drag(_game.finger);
    else if (what < 23)
        Tap(fmt::format("<Gamepad>/{}", Any(buttons)));
    else
        Disturb();
    constexpr double steps[] = {TestLoop::Step, TestLoop::Step, 0.05, 0.1};
    Wait(Roll(20), Any(steps));
}

/// Of this thread alone: others may be busy beside it.
static double ProcessorMilliseconds()
{
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return static_cast<double>(used.tv_sec) * 1e3 + static_cast<double>(used.tv_nsec) / 1e6;
}

void RandomPlayer::Wait(int frames, double seconds)
{
    const auto& navigator = _game.services.Get<IScreenNavigator>();
    const SessionPlace& place = _session.Place;
    for (int i = 0; i < frames; i++) {
        const bool travels = Travels();
        const int x = place.WorldX(), y = place.WorldY();
        const ScreenPtr screen = navigator.Current();
        const double before = ProcessorMilliseconds();
        _game.Frames(1, seconds);
        const double passed = ProcessorMilliseconds() - before;
        if (travels && Travels() && (x != place.WorldX() || y != place.WorldY()))
            _record.Took("a tile border", passed);
        else if (screen != navigator.Current())
            _record.Took("another screen", passed);
    }
    Look();
}

void RandomPlayer::Tap(const std::string& control)
{
    _record.Did(control);
    _game.Tap(control);
}

void RandomPlayer::Walk()
{
    constexpr const char* ways[] = {"w", "w", "w", "upArrow", "a", "d", "s"};
    constexpr int longest = 90;
    if (Roll(8) == 0) {
        const Vec2 way{static_cast<float>(_random.NextReal() * 2 - 1), static_cast<float>(_random.NextReal() * 2 - 1)};
        const char* const stick = Roll(2) ? "<Gamepad>/leftStick" : "<Gamepad>/rightStick";
        _record.Did(fmt::format("{} {:.1f} {:.1f}", stick, way.x, way.y));
        _game.Tilt(stick, way);
        Wait(Roll(longest));
        _game.Tilt(stick, {});
        return;
    }
    const std::string key = fmt::format("<Keyboard>/{}", Any(ways));
    const int frames = Roll(longest);
    _record.Did(fmt::format("{} for {} frames", key, frames));
    _game.Hold(key);
    Wait(frames);
    _game.LetGo(key);
}

/// Anywhere, or on something that takes clicks.
Vec2 RandomPlayer::SomePlace()
{
    const Rect window = _game.panel.Root().Bound();
    const auto on = [this](const Rect& place) {
        return Vec2{place.x + static_cast<float>(_random.NextReal()) * place.width,
                    place.y + static_cast<float>(_random.NextReal()) * place.height};
    };
    if (Roll(3) == 0)
        return on(window);
    const auto all = _game.panel.Root().FindAll([](const Ui::Element& element) { return element.Children().empty(); });
    for (int tries = 0; tries < 20 && !all.empty(); tries++) {
        const Vec2 place = on(all[Roll(static_cast<int>(all.size()))]->Bound());
        if (window.Contains(place) && _game.panel.Pick(place))
            return place;
    }
    return on(window);
}

void RandomPlayer::Click(Hand& hand, PointerButton button)
{
    const Vec2 place = SomePlace();
    const Ui::ElementPtr thing = _game.panel.Pick(place);
    _record.Did(fmt::format("{} {:.0f} {:.0f}: {}",
                            &hand == &_game.finger             ? "taps at"
                            : button == PointerButton::Primary ? "clicks at"
                                                               : "right-clicks at",
                            place.x, place.y, thing ? thing->Name() + " " + thing->Text() : "nothing"));
    hand.Move(place);
    hand.Press(button);
    if (Roll(8) == 0)
        Wait(Roll(60)); // some press long
    hand.Release(button);
}

void RandomPlayer::Drag(Hand& hand)
{
    const Vec2 from = SomePlace(), to = SomePlace();
    _record.Did(fmt::format("{} from {:.0f} {:.0f} to {:.0f} {:.0f}", &hand == &_game.finger ? "wipes" : "drags",
                            from.x, from.y, to.x, to.y));
    hand.Move(from);
    hand.Press();
    hand.Move(from + (to - from) * 0.5f);
    Wait(Roll(5));
    hand.Move(to);
    hand.Release();
}

/// What befalls a player without his doing, or seldom.
void RandomPlayer::Disturb()
{
    auto& devices = _game.services.Get<Devices>();
    auto& window = static_cast<HiddenWindow&>(_game.services.Get<IWindow>());
    switch (Roll(6)) {
    case 0:
        _record.Did("looks at another window");
        return devices.Feed({.kind = DeviceEvent::Lost});
    case 1:
        _record.Did("loses the pad");
        return devices.Feed({.kind = DeviceEvent::PadLost});
    case 2:
        window.Resize(320 + Roll(1600), 240 + Roll(1200));
        return _record.Did(fmt::format("makes the window {} x {}", window.Width(), window.Height()));
    case 3:
        _record.Did("turns the wheel");
        return _game.hand.Wheel(static_cast<float>(Roll(7) - 3));
    case 4:
        _record.Did("types");
        return _game.Type(Any({"Lamp", "moth 7", "\u00e9\u4e2d"}));
    default:
        _record.Did("looks");
        _game.Picture();
    }
}

// ---- What must hold

void RandomPlayer::Look()
{
    for (const std::string& error : _record.TakeErrors())
        Fault(error);
    std::set<std::string> now;
    for (const Ui::ElementPtr& document : _game.panel.Root().Children()) {
        if (document->Resolved().display == Ui::Display::Flex && !document->Children().empty())
            now.insert("shown: " + document->Name());
    }
    if (_game.services.Get<IWorldFight>().FightInProgress())
        now.insert(GameOptions::IsOn(EnhancedFeature::Combat) ? "a fight in the enhanced look" : "a fight");
    for (const std::string& thing : now) {
        if (!_seen.contains(thing))
            _record.Reached(thing);
    }
    _seen = std::move(now);
    const auto timers = _session.Clock.PendingTimers();
    const auto spells = std::ranges::count(timers, TimerType::Spell, &SaveGameTimerData::Type);
    if (spells > std::exchange(_spells, spells))
        _record.Reached("a spell that lasts");
    const int gold = _session.Progress.PartyGold;
    if (gold != std::exchange(_gold, gold) && _game.services.Get<ILocationScenePlayer>().IsOpen())
        _record.Reached("money changed in a town");
    if (!_saved.empty())
        CheckNewSaves();
}

void RandomPlayer::CheckNewSaves()
{
    const Path& root = _game.services.Get<ISaveGameDirectoryService>().SaveRoot();
    std::error_code none;
    for (const auto& file : std::filesystem::recursive_directory_iterator(root, none)) {
        if (!file.is_regular_file() || file.path().extension() != ".GAM" || file.last_write_time() <= _latestSave)
            continue;
        _latestSave = file.last_write_time();
        _ownSaves.push_back(file.path());
        _record.Reached("a save compared with the game");
        Compare(file.path(), std::exchange(_saved, {}), "saved");
        return;
    }
}

/// The save holds the running game, and stays itself when it is loaded and saved again.
void RandomPlayer::Compare(const Path& save, const Data& game, std::string_view when)
{
    const auto bodyOf = [](const Data& file) { return std::span(file).subspan(SaveGameOffsets::HeaderSize); };
    const Data file = ReadFile(save, LargestSave);
    const auto isTime = [](const std::string& line) { return line.starts_with("StateData.GameTimeIn2Seconds"); };
    auto lines = SaveDiff::Compare(bodyOf(file), bodyOf(game));
    std::erase_if(lines, isTime);
    if (!lines.empty())
        Fault(fmt::format("{} and the game differ when it is {}:\n{}", save.filename().string(), when,
                          fmt::join(lines, "\n")));

    const auto again = std::make_shared<GameSession>();
    Stream stream = Stream::Over(file);
    again->Initialize(std::make_shared<const SaveGame>(SaveGameExtractor::Extract("", stream)),
                      GameSessionSource::LoadSave);
    lines = SaveDiff::Compare(bodyOf(file), bodyOf(SaveGameWriter::Write(*again, "").Bytes));
    if (!lines.empty())
        Fault(fmt::format("a loaded save is another one:\n{}", fmt::join(lines, "\n")));
}

bool RandomPlayer::Travels()
{
    return _game.services.Get<IScreenNavigator>().Current() == _game.services.Share<InGameScreen>() && !_flow.Busy() &&
           _session.Talk.DialogsPlaying < 1 && !_game.services.Get<IWorldFight>().FightInProgress() &&
           !_game.services.Get<ILocationScenePlayer>().IsOpen();
}

/// At the title, or on the road with nothing that holds the party.
bool RandomPlayer::IsFree()
{
    if (_game.services.Get<GameExit>().IsWanted)
        return true;
    if (!Travels())
        return !_flow.Busy() && _session.Talk.DialogsPlaying < 1 &&
               _game.services.Get<IScreenNavigator>().Current() == _game.services.Share<MainMenu>();
    const auto heading = _session.Place.Rotation;
    _game.Tap("<Keyboard>/a");
    Wait(30);
    return _session.Place.Rotation != heading;
}

bool RandomPlayer::FindsWayOut()
{
    constexpr int most = 2000, told = 40, patience = 500;
    const IWorldFight& fight = _game.services.Get<IWorldFight>();
    int turns = 0;
    for (int tries = 0; tries < most; tries++) {
        _record.hasEnough = tries > told;
        if (IsFree())
            return true;
        if (const int acts = fight.ActingHeadId(); acts != std::exchange(_acts, acts))
            turns = tries;
        if (tries > patience && fight.FightInProgress() && tries - turns < patience / 2) {
            _record.Reached("a fight without an end, such as a trap that wants thought");
            return true;
        }
        constexpr const char* keys[] = {"escape", "space", "enter", "a"};
        if (tries % 6 < 4)
            Tap(fmt::format("<Keyboard>/{}", keys[tries % 6]));
        else if (tries % 6 == 4)
            Click(_game.hand);
        Wait(20, 0.05);
    }
    return false;
}

/// On the road, nothing is left of fights, camps and screens.
void RandomPlayer::LookBack()
{
    Wait(100, 0.05); // they may still fade
    if (!Travels())
        return; // somebody has come
    Services& services = _game.services;
    if (services.Get<IArena>().IsOnScreen() || Globals::Get(Name("_OrvFightLight")) != Vec4())
        Fault("a board or its light stays");
    if (services.Get<PartyUpkeepService>().RestQuality != 0)
        Fault("somebody still rests");
    constexpr int own = 2; // of the road
    if (const std::string keys = services.Get<InputLayerStack>().Describe(); std::ranges::count(keys, '\n') != own)
        Fault(fmt::format("others still take keys:\n{}", keys));
}

void RandomPlayer::Fault(const std::string& what)
{
    const int before = _record.Faults();
    _record.Fault(what);
    if (_record.Faults() == before)
        return;
    const std::string name = fmt::format("roam-fault-{}", _record.Seed());
    constexpr int width = 1600, height = 1200; // the renderer's
    static_cast<HiddenWindow&>(_game.services.Get<IWindow>()).Resize(width, height);
    _game.Frames(2);
    WriteFile(name + ".png", EncodePng(_game.Picture()));
    WriteFile(name + ".txt", fmt::format("{}\n{}\n", FrameLoop::Current().Describe(), _game.panel.Describe()));
    fmt::print("What is seen, and who waits: {}.png, {}.txt\n", name, name);
}

} // namespace Quillmere::Roam
