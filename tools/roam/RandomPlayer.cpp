/*
 * Plays seeded rounds on a headless game: chooses a beginning, does up to 300 random deeds, looks
 * for a way back to the road or the title, and ends at the main menu. Most deeds go through
 * simulated devices, while a few, such as HearNews and FellFoes, change the game's state directly.
 * Wait plays the frames through the watcher and then has it look at the result. The choices come
 * from _random, so a Roll added, removed or moved changes all that follows in a round with the
 * same seed.
 */
#include "tools/roam/RandomPlayer.hpp"

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/travel/CameraLift.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/support/SampleGame.hpp"

namespace Quillmere::Roam {

RandomPlayer::RandomPlayer(Record& record) : _record(record)
{
    ModLayers::Initialize(SampleGame().parent_path() / "mods", ModMode::Enhanced, {});
}

void RandomPlayer::PlayRound(int seed)
{
    constexpr int deeds = 300;
    _record.BeginRound(seed);
    _random = Random(static_cast<std::uint64_t>(seed));
    // The game draws from its own generator. It needs the seed as well, or fights and the like
    // would differ when a round is repeated.
    EngineRandom() = Random(static_cast<std::uint64_t>(seed));
    _game.services.Get<InputBindings>().Reset(); // the last round may have unbound the keys that lead home
    bool& isWanted = _game.services.Get<GameExit>().IsWanted;
    try {
        Begin();
        // isWanted refers to the game's own flag, so a deed that quits the game ends the loop
        // before the next one.
        for (int i = 0; i < deeds && !isWanted; i++)
            Act();
        if (!FindsWayOut())
            _watcher.Fault("no way out");
        _watcher.LookBack();
        if (_watcher.Travels())
            Save();
    } catch (const std::exception& error) {
        _watcher.Fault(error.what());
    }
    // Left at true, this would end the next round before its first deed, and IsFree would report
    // success at once.
    isWanted = false; // the player has quit, and begins again
    RestAtTheTitle();
}

/// Ends each round in the same state, so that a growth of memory shows.
void RandomPlayer::RestAtTheTitle()
{
    _window.Resize(800, 600);
    GameOptions::Enhanced.Set(false);
    Forget(_flow.ShowMainMenu());
    Wait(120);
    _game.Picture(); // drawing frees what the GPU no longer needs
}

// ---- Where a round begins

void RandomPlayer::Begin()
{
    _beginnings.TidyUp();
    // Gives 800 to 1600 by 600 to 1200, in steps of 100.
    _window.Resize(800 + Roll(9) * 100, 600 + Roll(7) * 100);
    GameOptions::Enhanced.Set(Roll(2) == 0);
    // Of ten rounds, about one begins at the title, one with a new game and two with a save of his
    // own. While there is no such save, 2 and 3 fall through to a made beginning, which then takes
    // eight of ten.
    const int where = Roll(10);
    if (where == 0) {
        Forget(_flow.ShowMainMenu());
    } else if (where == 1) {
        Forget(_flow.StartNewGame(Roll(2) == 0));
    } else if (const auto& own = _watcher.Saves(); where < 4 && !own.empty()) {
        _record.Did("loads his own save");
        Load(own.back()); // the latest save, so that a repeated round does the same
    } else {
        const Beginnings::Beginning beginning = _beginnings.Make(_random);
        _record.Did(beginning.told);
        Load(beginning.save);
        if (Roll(5) < 2)
            EnterSomewhere();
        else
            SetOff();
    }
}

void RandomPlayer::Load(const Path& save)
{
    _record.Did(fmt::format("finds {}", save.filename().string()));
    Forget(_flow.LoadSave(save.string()));
    // Plays 60 frames so that the load can get on before the caller goes further.
    Wait(60);
}

/// Reads the dialogues with which a chapter begins.
void RandomPlayer::Read()
{
    constexpr int patience = 40;
    // Each page gets one press and 10 frames of 0.05 seconds. The limit of 40 keeps a screen that
    // never gives way to the road from holding up the round.
    for (int pages = 0; pages < patience && !_watcher.Travels(); pages++) {
        _game.Tap("<Keyboard>/space");
        Wait(10, 0.05);
    }
}

/// Goes straight to what waits ahead, on the road or on the map.
void RandomPlayer::SetOff()
{
    constexpr int longest = 100;
    Read();
    if (Roll(2) == 0) {
        Tap("<Keyboard>/m");
        Wait(20, 0.05);
    }
    _game.Hold("<Keyboard>/w");
    // Walks for at most 100 frames of 0.05 seconds, 5 seconds in all, and stops early at a
    // dialogue or a fight. The key is let go in either case, or it would stay down during the
    // deeds that follow.
    for (int i = 0; i < longest && _session.Talk.DialogsPlaying < 1 && !_fight.FightInProgress(); i++)
        Wait(1, 0.05);
    _game.LetGo("<Keyboard>/w");
}

/// Enters a place that takes money: an inn, a shop, a forge or a temple.
void RandomPlayer::EnterSomewhere()
{
    // Entries that appear more than once are chosen more often: 1G comes up three times in eight.
    constexpr std::pair<int, char> rooms[] = {{1, 'C'}, {1, 'G'}, {1, 'G'}, {1, 'G'},
                                              {1, 'E'}, {1, 'F'}, {3, 'A'}, {5, 'A'}};
    Read();
    // If Read ran out of patience, some other screen is still open, and the room isn't entered on
    // top of it.
    if (!_watcher.Travels())
        return;
    const auto [scene, letter] = Any(rooms);
    _record.Did(fmt::format("enters room {}{}", scene, letter));
    // The scene player takes the letter as a number from 1: 'A' - '@' is 1, 'C' is 3 and 'G' is 7.
    Forget(_game.services.Get<ILocationScenePlayer>().RunAsync(scene, letter - '@'));
    Wait(60);
}

// ---- What he does

void RandomPlayer::Act()
{
    constexpr double steps[] = {TestLoop::Step, TestLoop::Step, 0.05, 0.1};
    // Out of forty, one changes settings and two bring news. The rest are split evenly between
    // purpose and chance, but on the road ActOnPurpose declines and chance takes over, so there he
    // always acts at random unless he saves.
    const int happens = Roll(40);
    if (happens == 0)
        ChangeSettings();
    else if (happens < 3)
        HearNews();
    else if (_watcher.Travels() && Roll(60) == 0)
        Save();
    else if (Roll(2) == 0 || !ActOnPurpose())
        ActAtRandom();
    Wait(1 + Roll(19), Any(steps)); // gives the watcher frames between a talk and packing
}

void RandomPlayer::ActAtRandom()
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
    // The bounds add up to shares of thirty: 6 walks, 4 keys, 7 clicks, 2 right-clicks, 2 drags, 4
    // taps, 1 wipe, 2 pad buttons and 2 disturbances. To change one share, move all the bounds
    // after it.
    const int what = Roll(30);
    if (what < 6)
        Walk();
    else if (what < 10)
        Tap(fmt::format("<Keyboard>/{}", Any(keys)));
    else if (what < 17)
        Click(_game.hand, SomePlace());
    else if (what < 19)
        Click(_game.hand, SomePlace(), PointerButton::Secondary);
    else if (what < 21)
        Drag(_game.hand, SomePlace(), SomePlace());
    else if (what < 25)
        Click(_game.finger, SomePlace());
    else if (what < 26)
        Drag(_game.finger, SomePlace(), SomePlace());
    else if (what < 28)
        Tap(fmt::format("<Gamepad>/{}", Any(buttons)));
    else
        Disturb();
}

/// Does what a player wants on this screen. False on the road, where this one only wanders about.
bool RandomPlayer::ActOnPurpose()
{
    if (_watcher.Travels())
        return false;
    auto choices = Choices();
    if (_watcher.Sees("LocationScreen") && choices.size() > 1 && Roll(4) > 0)
        choices.pop_back(); // keeps the way out for later
    // Reads choices when it is called, so it must run only after the check for an empty list;
    // there is nothing to draw from an empty one.
    const auto any = [&] { return Any(choices)->Bound().Centre(); };
    // The fight comes first because its screen has choices of its own, which would otherwise take
    // every turn. One time in four they still get their chance.
    if (_fight.ActingHeadId() >= 0 && _game.hand.Sees("#WorldViewport") && Roll(3) > 0)
        Fight();
    else if (choices.empty())
        Tap("<Keyboard>/space");
    else if (_watcher.Sees("InventoryMenu") && choices.size() > 4) // these choices are goods, not answers
        Pack(choices);
    else
        Click(_game.hand, any());
    return true;
}

void RandomPlayer::Wait(int frames, double seconds)
{
    const auto opened = [this] { return std::pair(_navigator.Current(), _session.Talk.DialogsPlaying > 0); };
    for (int i = 0; i < frames; i++) {
        // Taken anew for each frame, so that what opens or closes while Hurry plays its own frames
        // isn't taken for another change.
        const auto before = opened();
        _watcher.Play(seconds);
        if (opened() != before && Roll(4) == 0)
            Hurry();
    }
    // The watcher looks once after all the frames, not after each. A longer wait therefore puts
    // more changes between two looks.
    _watcher.Look();
}

/// Presses several keys at once, in the frame in which something opens or closes.
void RandomPlayer::Hurry()
{
    constexpr const char* keys[] = {"b", "c", "e", "f", "m", "o", "1", "2", "escape", "space", "enter"};
    constexpr int atOnce = 3;
    auto& devices = _game.services.Get<Devices>();
    std::string told = "hurries";
    std::vector<int> pressed;
    for (int i = 0; i < atOnce; i++) {
        const std::string key = fmt::format("<Keyboard>/{}", Any(keys));
        told += " " + key;
        pressed.push_back(devices.Find(key)->index);
    }
    _record.Did(told);
    // All keys go down before one frame is played, and all come up before the next, so the game
    // meets them together. Tapping them one by one would spread them over several frames.
    for (const bool down : {true, false}) {
        for (const int key : pressed)
            devices.Feed({.kind = DeviceEvent::Key, .index = key, .down = down});
        _watcher.Play(TestLoop::Step);
    }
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
    // One walk in eight uses a stick, with each axis between -1 and 1. The stick must be set back
    // to the middle afterwards, or it would go on steering through later deeds.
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

/// The nearest things of the world that answer a click.
std::vector<Vec2> RandomPlayer::ThingsInSight()
{
    constexpr std::size_t most = 3;
    // The map sorts by depth, so the first three entries are the nearest. Of two things at exactly
    // the same depth, only the first is kept.
    std::map<float, Vec2> places;           // by distance
    if (!_game.hand.Sees("#WorldViewport")) // another screen still fades away
        return {};
    const Rect view = _game.hand.Find("#WorldViewport")->Bound();
    const WorldRuntime& world = _game.services.Get<WorldRuntime>();
    for (const WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>()) {
        const auto boxes = thing->Object().FindAll<ClickBox>();
        // Leaves out things without an interaction profile, and those without a box, for which
        // front() would have nothing to return.
        if (!InteractionProfileTable::Find(thing->Type()) || boxes.empty())
            continue;
        const Vec3 middle = boxes.front()->Object().World().Point(boxes.front()->box.centre);
        const float depth = world.Camera()->Lens().ToView(middle).z;
        // A point behind the camera can still land inside the view when projected, hence the test
        // for a positive depth.
        if (const Vec2 place = _game.SeenAt(middle); depth > 0 && view.Contains(place))
            places.emplace(depth, place);
    }
    std::vector<Vec2> nearest;
    for (const auto& [depth, place] : places | std::views::take(most))
        nearest.push_back(place);
    return nearest;
}

/// All that can be clicked now: answers, buttons, goods, doors.
std::vector<Ui::ElementPtr> RandomPlayer::Choices()
{
    const bool casts = _watcher.Sees("CastScreen");
    return _game.panel.Root().FindAll([&](const Ui::Element& element) {
        // For these signs a width above 0 is enough. WhyNoClick isn't asked, since another element
        // takes the click in their place.
        if (casts && (element.Name().starts_with("spell_symbol_") || element.Name().starts_with("ring_")))
            return element.Bound().width > 0; // the table below takes the click
        return (element.Focusable() || element.HasClass("ec-stone")) && _game.panel.WhyNoClick(element).empty();
    });
}

/// A place to click, mostly on something that can be clicked.
Vec2 RandomPlayer::SomePlace()
{
    _game.panel.Update(); // the window may have been resized
    const Rect window = _game.panel.Root().Bound();
    const auto on = [this](const Rect& place) {
        return Vec2{place.x + static_cast<float>(_random.NextReal()) * place.width,
                    place.y + static_cast<float>(_random.NextReal()) * place.height};
    };
    // 0 means anywhere in the window. On the road, 1 to 3 try the things in sight first. If that
    // yields nothing, 1 takes any element without children, clickable or not, and 2 and 3 join 4
    // and 5 in taking one of the Choices.
    const int how = Roll(6);
    if (how == 0)
        return on(window);
    if (how < 4 && _watcher.Travels()) {
        if (const auto things = ThingsInSight(); !things.empty())
            return Any(things);
    }
    const auto all =
        how > 1 ? Choices()
                : _game.panel.Root().FindAll([](const Ui::Element& element) { return element.Children().empty(); });
    // An element may reach beyond the window, or have nothing to pick at the point drawn, so up to
    // 20 points are tried before any place in the window will do.
    for (int tries = 0; tries < 20 && !all.empty(); tries++) {
        const Vec2 place = on(Any(all)->Bound());
        if (window.Contains(place) && _game.panel.Pick(place))
            return place;
    }
    return on(window);
}

void RandomPlayer::Click(Hand& hand, Vec2 place, PointerButton button)
{
    // Picked before the press, since the click may close the screen and take the element away.
    const Ui::ElementPtr thing = _game.panel.Pick(place);
    _record.Did(fmt::format("{} {:.0f} {:.0f}: {}",
                            &hand == &_game.finger             ? "taps at"
                            : button == PointerButton::Primary ? "clicks at"
                                                               : "right-clicks at",
                            place.x, place.y, thing ? thing->Name() + " " + thing->Text() : "nothing"));
    hand.Move(place);
    hand.Press(button);
    if (Roll(8) == 0)
        Wait(Roll(60)); // holds the button for a while
    hand.Release(button);
}

void RandomPlayer::Drag(Hand& hand, Vec2 from, Vec2 to)
{
    _record.Did(fmt::format("{} from {:.0f} {:.0f} to {:.0f} {:.0f}", &hand == &_game.finger ? "wipes" : "drags",
                            from.x, from.y, to.x, to.y));
    hand.Move(from);
    hand.Press();
    // Stops halfway and plays up to 4 frames there, so that the game can see a drag under way and
    // not just a jump from start to end.
    hand.Move(from + (to - from) * 0.5f);
    Wait(Roll(5));
    hand.Move(to);
    hand.Release();
}

/// Saves on the road, through the menu.
void RandomPlayer::Save()
{
    _record.Did("saves the game");
    Tap("<Keyboard>/escape");
    // Save is clicked twice, with 20 frames before each click for the screen to come up. If the
    // button is missing or can't be clicked, he gives up quietly, for not every moment allows
    // saving.
    for (const char* name : {"", "Lamp"}) {
        Wait(20, 0.05);
        if (!_game.hand.Sees("Save") || !_game.panel.WhyNoClick(*_game.hand.Find("Save")).empty())
            return;
        _game.Type(name);
        _game.hand.Click("Save");
    }
    Wait(40, 0.05);
}

/// Clicks a cell where a click does something: a step, a blow, or what waits for its target.
void RandomPlayer::Fight()
{
    if (Roll(8) == 0)
        FellFoes();
    std::vector<BoardCell> cells;
    for (const BoardCell cell : CombatGrid::ByColumn) {
        // Asks the fight itself which cells take a click now, so the list follows whatever is
        // being chosen, be it a step or a target.
        if (_fight.TakesCell(cell))
            cells.push_back(cell);
    }
    // No cell takes a click, for instance while something else is going on, so he clicks elsewhere
    // to keep the round moving.
    if (cells.empty())
        return Click(_game.hand, SomePlace());
    const BoardCell cell = Any(cells);
    _record.Did(fmt::format("clicks the cell {},{}", cell.Column, cell.Row));
    _game.hand.Move(_game.SeenAt(_fight.PlaceOf(cell)));
    const PointerButton button = Roll(3) == 0 ? PointerButton::Secondary : PointerButton::Primary;
    _game.hand.Press(button);
    _game.hand.Release(button);
}

/// Kills all foes, for otherwise the player would seldom see what comes after a fight.
void RandomPlayer::FellFoes()
{
    // There may be no fight in view, in which case this does nothing and leaves no line in the
    // record.
    const auto fight = _game.services.Get<FightInView>().Current;
    if (!fight)
        return;
    _record.Did("fells all foes");
    CombatRuntime& board = *fight->Runtime;
    for (const CombatantPtr& foe : board.State.Encounter.Enemies) {
        // The dead stay in the list of enemies, so they are passed over and not killed twice.
        if (!foe->IsDead())
            board.Harm.Kill(*foe, CombatEncounter::Fall::Shown);
    }
}

/// Gives a thing to a member of the party or to the shop, shows it to a mender, or uses it.
void RandomPlayer::Pack(const std::vector<Ui::ElementPtr>& choices)
{
    const auto things = _game.panel.Root().FindAll(
        [](const Ui::Element& element) { return element.HasClass("item-cell") && element.Bound().width > 0; });
    std::vector<Vec2> takers; // members of the party, and what stands for the ground, a chest or a shop
    for (const Ui::ElementPtr& choice : choices) {
        const std::string& name = choice->Name();
        if (name == "hotspot_2" || name == "hotspot_3" || name == "hotspot_4" || name == "hotspot_32")
            takers.push_back(choice->Bound().Centre());
    }
    // Of ten, 0 clicks any choice, 1 and 2 click a taker, 3 to 6 drag a thing to a taker, and 7 to
    // 9 click a thing twice. Without things or takers only the first is possible, since Any needs
    // something to draw from.
    const int what = Roll(10);
    if (what == 0 || things.empty() || takers.empty())
        return Click(_game.hand, Any(choices)->Bound().Centre());
    if (what < 3)
        return Click(_game.hand, Any(takers));
    // The place is worked out once, so both clicks below land on the same spot even if the first
    // one changes the screen.
    const Vec2 thing = Any(things)->Bound().Centre();
    if (what < 7)
        return Drag(_game.hand, thing, Any(takers));
    Click(_game.hand, thing);
    Click(_game.hand, thing);
}

/// Presses the old game's hidden key chord; on the map it must be held.
void RandomPlayer::Cheat()
{
    _record.Did("tries to cheat");
    constexpr const char* chord[] = {"<Keyboard>/rightShift", "<Keyboard>/leftAlt", "<Keyboard>/k"};
    for (const char* key : chord)
        _game.Hold(key);
    // Holds the chord for up to 199 frames, for a short press isn't enough on the map.
    Wait(Roll(200));
    for (const char* key : chord)
        _game.LetGo(key);
}

/// Events that the player doesn't cause, or seldom.
void RandomPlayer::Disturb()
{
    auto& devices = _game.services.Get<Devices>();
    // 6 and 7 share a branch, which makes holding a key during a click twice as likely as any
    // other disturbance.
    switch (Roll(9)) {
    case 0:
        _record.Did("looks at another window");
        return devices.Feed({.kind = DeviceEvent::Lost});
    case 1:
        _record.Did("loses the pad");
        return devices.Feed({.kind = DeviceEvent::PadLost});
    case 2:
        // Gives 320 to 1919 by 240 to 1439, so it also reaches sizes smaller than those a round
        // begins with. The record then tells the size that the window reports.
        _window.Resize(320 + Roll(1600), 240 + Roll(1200));
        return _record.Did(fmt::format("makes the window {} x {}", _window.Width(), _window.Height()));
    case 3:
        _record.Did("turns the wheel");
        return _game.hand.Wheel(static_cast<float>(Roll(7) - 3));
    case 4:
        _record.Did("types");
        return _game.Type(Any({"Lamp", "moth 7", "\u00e9\u4e2d"}));
    case 5:
        return Cheat();
    case 6:
    case 7: {
        const std::string key = Any({"<Keyboard>/leftShift", "<Keyboard>/rightShift", "<Keyboard>/leftCtrl"});
        _record.Did("holds " + key);
        _game.Hold(key);
        Click(_game.hand, SomePlace());
        return _game.LetGo(key);
    }
    default:
        _record.Did("looks");
        _game.Picture();
    }
}

/// Changes settings at any moment.
void RandomPlayer::ChangeSettings()
{
    constexpr const GameOptions::Switch* looks[] = {&EnhancedFeature::FullScreenTravel, &EnhancedFeature::MouseLook,
                                                    &EnhancedFeature::ContinuousMovement, &EnhancedFeature::Sky};
    // Each of the three kinds of change comes up a third of the time: one in three here, then half
    // of what is left, then the rest.
    if (Roll(3) == 0) {
        GameOptions::Enhanced.Set(!GameOptions::Enhanced());
        return _record.Did("changes the look");
    }
    if (Roll(2) == 0) {
        const GameOptions::Switch& look = *Any(looks);
        look.Set(!look());
        return _record.Did(fmt::format("switches {}", look.Key));
    }
    auto& preferences = _game.services.Get<IPreferencesService>();
    Preferences chosen = preferences.Current();
    // The numbers rolled become enum values directly, so each bound must match the count of values
    // in its enum.
    chosen.StepSize = static_cast<StepSize>(Roll(3));
    chosen.TurnSize = static_cast<TurnSize>(Roll(3));
    chosen.DetailLevel = static_cast<DetailLevel>(Roll(4));
    preferences.Apply(chosen);
    _record.Did(fmt::format("chooses {} steps, {} turns and {} detail", ToText(chosen.StepSize),
                            ToText(chosen.TurnSize), ToText(chosen.DetailLevel)));
}

/// Applies the effects that dialogues on the road can have, at any place.
void RandomPlayer::HearNews()
{
    const bool isHeard = _session.Talk.DialogsPlaying > 0 || _watcher.Travels() || _watcher.Sees("OverheadMapScreen");
    // News is applied only where a dialogue could bring it, and not while the flow is busy or the
    // world isn't built, for the effects below act on both.
    if (!isHeard || _flow.Busy() || !_game.services.Get<WorldRuntime>().IsBuilt())
        return;
    constexpr std::uint8_t rations = 72;
    const int member = _session.Marching.ActivePartyIndices[0];
    const bool isOutside = !_fight.ArenaShown() && !_watcher.Sees("InventoryMenu");
    // Indoors, in an arena or among the packs the roll ends at 4, which keeps out the passing of
    // time, wounds, a new party, peace and a chapter's end. 3 and 4 have no case of their own and
    // fall to the teleport at the bottom.
    switch (Roll(isOutside ? 10 : 5)) {
    case 0:
        _record.Did("learns something");
        _session.Party.ModifyStatOf(member, ActorAttribute::Barding, 512, StatChangeMode::Absolute);
        return;
    case 1:
        _record.Did("gets more than he can carry");
        _session.Containers.GroundPile()->Items.push_back(
            std::make_shared<RuntimeItem>(RuntimeItem{.ObjectId = rations, .Variable = 1}));
        return;
    case 2:
        _record.Did("is to look from above");
        return CameraLift::Request(_session);
    case 5: {
        const int hours = 1 + Roll(12);
        _record.Did(fmt::format("loses {} hours", hours));
        return _session.Clock.AdvanceHours(hours);
    }
    case 6: {
        const int loss = 1 + Roll(40); // most members survive this
        _record.Did(fmt::format("loses {} points of health", loss));
        // Health is passed in 256ths of a point: a loss of 5 points is 1280.
        return _session.Party.HurtActiveParty(loss * 256);
    }
    case 7: {
        const std::array others{static_cast<std::uint8_t>(Roll(_session.Party.Count())), std::uint8_t(member)};
        _record.Did(fmt::format("goes on with {}", others[0]));
        // If the member drawn is already the first of the party, both entries are the same and
        // only one is counted. With member 2 and a roll of 2, {2, 2} would otherwise put him in
        // the party twice.
        return _session.Party.SetActiveParty(others[0] == others[1] ? 1 : 2, others);
    }
    case 8:
        if (!_fight.FightInProgress()) // true only after the fight's first dialogue
            return;
        _record.Did("makes peace");
        _game.services.Get<IEncounters>().ResolveEncounters(0);
        return;
    case 9:
        // Ends a chapter only one time in four, since it moves the whole story on.
        if (Roll(4) > 0)
            return;
        _record.Did("has come to the end of a chapter");
        _session.Progress.ChapterTransitionPending = ChapterTransition::AdvanceRequest;
        return;
    default:
        const TeleportDestination& destination = Any(_beginnings.Destinations());
        _record.Did(fmt::format("is sent to {}", destination.Id));
        _session.Teleport.Queue(destination);
    }
}

// ---- The end of a round

bool RandomPlayer::IsFree()
{
    if (_game.services.Get<GameExit>().IsWanted || _watcher.IsAtTheTitle())
        return true;
    if (!_watcher.Travels())
        return false;
    const auto heading = _session.Place.Rotation;
    // Seeing the road isn't proof enough that he can play on, so he presses the key for a turn and
    // checks that the heading changes. The test itself turns the party.
    _game.Tap("<Keyboard>/a");
    Wait(30);
    return _session.Place.Rotation != heading;
}

bool RandomPlayer::FindsWayOut()
{
    constexpr int most = 2000, told = 40, patience = 500;
    int turns = 0, lastTurn = 0;
    for (int tries = 0; tries < most; tries++) {
        // After 40 tries the record stops writing deeds, so that the lines before a fault still
        // show how he got stuck and not hundreds of attempts to leave. BeginRound switches it on
        // again.
        _record.hasEnough = tries > told;
        if (IsFree())
            return true;
        // Remembers the try at which the number of turns last changed, which tells a fight that
        // goes on from one that has stopped.
        if (const int now = _watcher.Turns(); now != std::exchange(turns, now))
            lastTurn = tries;
        // After 500 tries, a fight that had a turn within the last 250 is taken as endless but
        // sound. At try 600 with the last turn at 400, it passes; with the last turn at 300, he
        // tries on, and a fight that stands still ends as a fault after 2000.
        if (tries > patience && _fight.FightInProgress() && tries - lastTurn < patience / 2) {
            _record.Reached("a fight without an end, such as a trap that wants thought");
            return true;
        }
        // Tries these keys at random, since one may open what another closes.
        constexpr const char* keys[] = {"escape", "escape", "escape", "space", "enter", "a"};
        // 0 to 5 choose a key, half of them escape, and 6 clicks somewhere, which helps where no
        // key closes the screen.
        if (const int how = Roll(7); how < 6)
            Tap(fmt::format("<Keyboard>/{}", keys[how]));
        else
            Click(_game.hand, SomePlace());
        Wait(20, 0.05);
    }
    return false;
}

} // namespace Quillmere::Roam
