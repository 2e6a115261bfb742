/*
 * Plays the story as a person would: it looks at session and screen to decide, acts through
 * `StoryHands`, and lets time pass after each act. `WalkTo` is the centre of a journey: it goes in
 * short strides, and when something stops the party it reads what is said or hands over to
 * `LetThemFight`. What must appear first goes through `WaitUntil`, which throws when it doesn't
 * come. `Read` adds each talk to `heard`, which walks and tests can search. Pictures are written
 * along the way if a folder is named in the environment.
 */
#include "tests/game/core/flow/StoryPlayer.hpp"

#include "engine/base/Files.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/rules/CombatCommands.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/state/GlobalFlagLayout.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/DialogWords.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>
#include <numbers>

namespace Quillmere {

// Null when the variable isn't set; then no pictures are written and the window keeps its usual
// size.
static const char* Stations()
{
    return std::getenv("QUILLMERE_STATIONS");
}

// Size and dots per inch grow together: 400 by 300 at 96 becomes 800 by 600 at 192, so the picture
// gets finer while its proportions stay.
static int Pixels(int usual)
{
    return Stations() ? 2 * usual : usual;
}

StoryPlayer::StoryPlayer(const Means& means, bool isEnhanced, int framesASecond, StoryWindow window, const Path& copy)
    : game({}, Pixels(window.width), Pixels(window.height), copy), hands(game, means, framesASecond),
      _isEnhanced(isEnhanced)
{
    game.window.dotsPerInch = static_cast<float>(Pixels(window.dotsPerInch));
    if (means.name == ByFinger.name) {
        auto& devices = game.services.Get<Devices>();
        devices.hasMouse = false;
        devices.hasTouch = true;
    }
    GameOptions::Enhanced.Set(isEnhanced);
}

static std::string FileOf(int save)
{
    return (TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / fmt::format("SAVE{:02}.GAM", save)).string();
}

void StoryPlayer::Load(int save)
{
    // Begun but not yet awaited, because somebody has to read on through the pages that come
    // before the travel screen.
    const Task<bool> loads = flow.LoadSave(FileOf(save));
    ReadOnTo<InGameScreen>();
    EXPECT_TRUE(game.Finish(loads));
}

void StoryPlayer::ExpectToBeAt(int save)
{
    Stream file = Stream::Open(FileOf(save));
    const SaveGameStateData then = SaveGameExtractor::Extract("", file).Data->StateData;
    EXPECT_EQ(session.Progress.Chapter, then.ChapterNumber);
    EXPECT_EQ(session.Place.CurrentZone, then.CurrentZoneNumber);
    EXPECT_NEAR(session.Place.PositionX, then.PositionX, 1600) << Place();
    EXPECT_NEAR(session.Place.PositionY, then.PositionY, 1600) << Place();
    const auto& party = then.PartyConfigurationData;
    // The saved list has a fixed length; only its first `NumberOfActivePartyCharacters` entries
    // count.
    EXPECT_TRUE(std::ranges::equal(session.Marching.ActivePartyIndices,
                                   std::span(party.ActivePartyCharacters).first(party.NumberOfActivePartyCharacters)));
    for (const int flag : {300, 301, 302, 303}) { // the story's
        const GlobalFlagLayout::Position at = *GlobalFlagLayout::LowPosition(flag);
        // The flag is one bit of this byte: with a byte of 4 and `Bit` 2, 4 >> 2 & 1 gives 1.
        const int bits = std::to_integer<int>(then.GlobalFlags[at.Byte]);
        EXPECT_EQ(session.Story.GetGlobalValue(flag), bits >> at.Bit & 1) << flag;
    }
}

// Begins with the party on its way and nothing open, so that `Leave` brings up the menu. The walk
// in between matters: without a change of place, the last check would pass even if nothing had
// been restored.
void StoryPlayer::SaveAndRestore(std::string_view name, std::string_view elsewhere)
{
    const std::string place = Place();
    Leave();
    Choose("Save");
    if (hands.With().name != ByPad.name) // it has no letters
        game.Type(name);
    Show("saving");
    Confirm("Save");
    ReadOnTo<InGameScreen>();
    WalkTo(elsewhere);
    EXPECT_NE(Place(), place);
    Leave();
    Choose("Restore");
    Wait(0.5); // he looks which game is marked
    Show("restoring");
    Confirm("Restore");
    ReadOnTo<InGameScreen>();
    EXPECT_EQ(Place(), place);
}

void StoryPlayer::Show(std::string_view station)
{
    if (!Stations())
        return;
    const Path folder =
        Path(Stations()) / fmt::format("{} by {}", _isEnhanced ? "enhanced" : "old", hands.With().name) / part;
    std::filesystem::create_directories(folder);
    // The number runs on through all parts, so the files sort in the order they were seen.
    WriteFile(folder / fmt::format("{:02} {}.png", ++_pictures, station), EncodePng(game.Picture()));
}

// Counts game time in steps of 0.05 s, not time on the clock. `done` may act as well, as when it
// reads a dialogue; the time it spends in that isn't counted towards the minute.
void StoryPlayer::WaitUntil(const std::function<bool()>& done, std::string_view what)
{
    constexpr double longest = 60;
    for (double seconds = 0; seconds < longest; seconds += 0.05) {
        if (done())
            return;
        Wait(0.05);
    }
    Show("stuck");
    throw Errors::NotFound(
        fmt::format("{}: a minute, and no {} at {}. {}", part, what, Place(), game.panel.Describe()));
}

bool StoryPlayer::CanChoose(std::string_view what) const
{
    // `Find` is dereferenced, so `Sees` has to come first. An empty reason from `WhyNoClick` means
    // that a click would reach it.
    return game.hand.Sees(what) && game.panel.WhyNoClick(*game.hand.Find(what)).empty();
}

void StoryPlayer::Choose(std::string_view what)
{
    WaitUntil([&] { return CanChoose(what); }, what);
    Wait(0.3); // what he chooses may just have appeared
    hands.Choose(what);
    Wait(0.5);
}

void StoryPlayer::Confirm(std::string_view button)
{
    hands.Confirm(button);
    Wait(0.5);
}

void StoryPlayer::Leave()
{
    hands.Leave();
    Wait(1);
}

void StoryPlayer::Bring(std::string_view what, std::string_view to)
{
    hands.Bring(what, to);
    Wait(1);
}

// ---- On the way

std::string StoryPlayer::Place() const
{
    // The cell within its tile: if a tile were 100 wide and a cell 10, position 234 would lie in
    // cell 3.
    const auto cell = [](int position) { return position % Sample::Place::TileSize / Sample::Place::CellSize; };
    return fmt::format("{}/{},{}:{},{}", session.Place.CurrentZone, session.Place.WorldX(), session.Place.WorldY(),
                       cell(session.Place.PositionX), cell(session.Place.PositionY));
}

// While any of this fails, the walking controls may mean something else or nothing, so `Move` lets
// go and `WalkTo` looks for the cause.
bool StoryPlayer::Travels() const
{
    return IsOnTop(game.services.Share<InGameScreen>()) && !flow.Busy() && !IsSpokenTo() && session.PartyIsFree() &&
           !game.services.Get<IFightInView>().FightInProgress();
}

/// Towards what lies so far east and north.
static int HeadingTo(int x, int y)
{
    // A full circle is 65536, with 0 in the north and growing to the left: west is 16384, south
    // 32768, east -16384.
    return static_cast<int>(std::lround(std::atan2(-x, y) / (2 * std::numbers::pi) * 65536));
}

void StoryPlayer::Move(StoryHands::Step step, const std::function<bool()>& goesOn)
{
    // Also stops when a talk, a fight or another screen interrupts, so that the key isn't held
    // down into it.
    hands.Walk(step, [&] { return Travels() && goesOn(); });
    const PartyMovement* party = world.Party();
    // Waits up to five seconds for the last step to glide out, so that position and rotation are
    // final when read. The party is asked for anew each time, as it may be gone meanwhile.
    for (int i = 0; i < 100 && party && (party->IsGliding() || party->IsTurnGliding()); party = world.Party(), i++)
        Wait(0.05);
}

void StoryPlayer::TurnTo(int heading)
{
    for (int turns = 0; turns < 16; turns++) {
        // The cast wraps the difference into half a circle either way, which gives the shorter
        // turn. From 1000 to 60000 it is 59000, which becomes -6536: a little to the right.
        const int off = static_cast<std::int16_t>(heading - session.Place.Rotation);
        // 2048 is a thirty-second of the circle, about 11 degrees; closer than that counts as
        // facing it.
        if (std::abs(off) <= 2048)
            return;
        // The condition is false at once, so each round is a single tap.
        Move(off > 0 ? StoryHands::Left : StoryHands::Right, [] { return false; });
    }
}

// True only on arrival in the right zone. False when a question is open, which is left for the
// caller to answer, when `until` has been heard, or when no way was found; the last also fails the
// test.
bool StoryPlayer::WalkTo(std::string_view place, std::string_view until)
{
    const auto goal = Sample::Place::Parse(place, "test");
    // `until` is searched for from here on, so the same words from an earlier talk don't end this
    // walk.
    const std::size_t before = heard.size();
    int stops = 0;
    bool hasBumped = false;
    // How far off still counts as there, on the longer of the two axes.
    const int near = !_isCareful ? 800 : _isEnhanced ? 250 : 400; // a key held there stops at each small step
    for (int steps = 0; steps < 300 && stops < 20; steps++) {
        if (!Travels()) {
            if (IsSpokenTo())
                Show(fmt::format("on the way to {}", place.substr(place.find(',') + 1)));
            if (game.services.Get<IFightInView>().FightInProgress())
                LetThemFight();
            Read();
            if (IsAsked() || (!until.empty() && heard.find(until, before) != heard.npos))
                return false;
            Wait(0.5);
            stops++;
            continue;
        }
        const int x = goal.X() - session.Place.PositionX, y = goal.Y() - session.Place.PositionY;
        if (session.Place.CurrentZone == goal.zone && std::max(std::abs(x), std::abs(y)) <= near)
            return true;
        // After a bump one stride goes ahead without turning back to the goal, or the party would
        // run into the same wall again.
        if (!hasBumped)
            TurnTo(HeadingTo(x, y));
        constexpr int far = 4000, halfASecond = 10;
        // Far away it walks for ten rounds of 0.05 s. Careful steps in the enhanced game last 2 to
        // 7 rounds, changing each time, so that it doesn't swing to and fro over the goal by equal
        // strides. Otherwise it is one tap.
        int frames = std::max(std::abs(x), std::abs(y)) > far ? halfASecond : near < 400 ? 2 + steps % 6 : 0;
        Move(StoryHands::Ahead, [&] { return frames-- > 0; });
        // The offsets from before the stride still hold, so the party hasn't moved.
        const bool stands = x == goal.X() - session.Place.PositionX && y == goal.Y() - session.Place.PositionY;
        // True for one stride at most; if that is blocked too, the next one turns towards the goal
        // again.
        hasBumped = stands && !hasBumped; // a narrow way turns the party itself
    }
    Show("lost");
    ADD_FAILURE() << "No way to " << place << " from " << Place() << ": " << session.Place.PositionX << ", "
                  << session.Place.PositionY << ", " << session.Place.Rotation;
    return false;
}

// The narrower `near` holds for this one walk.
void StoryPlayer::StandAt(std::string_view place)
{
    _isCareful = true;
    WalkTo(place);
    _isCareful = false;
}

// Turns first, because the place on the screen is worked out from where the party looks. The
// result is the centre of the thing's click box as seen there.
Vec2 StoryPlayer::FaceThing(std::string_view place)
{
    const auto at = Sample::Place::Parse(place, "test");
    if (!world.Scene())
        throw Errors::NotFound(fmt::format("{} can't be seen: the party isn't on the road.", place));
    TurnTo(HeadingTo(at.X() - session.Place.PositionX, at.Y() - session.Place.PositionY));
    for (WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>(true)) {
        const auto lies = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
        const auto boxes = thing->Object().FindAll<ClickBox>();
        // Passes over what can't be acted upon, has no box, or lies more than 900 away on either
        // axis. The first that fits is taken, not the nearest.
        if (!InteractionProfileTable::Find(thing->Type()) || boxes.empty() || std::abs(lies.X - at.X()) > 900 ||
            std::abs(lies.Y - at.Y()) > 900)
            continue;
        return game.SeenAt(boxes.front()->Object().World().Point(boxes.front()->box.centre));
    }
    throw Errors::NotFound(fmt::format("Nothing to click at {}.", place));
}

void StoryPlayer::ClickThingAt(std::string_view place)
{
    hands.PointAt(FaceThing(place));
    hands.Click();
    Wait(0.5);
}

void StoryPlayer::ChooseIn(std::string_view room, int spot)
{
    WaitUntil([&] { return game.hand.Sees(room); }, room);
    Wait(1);
    Show(room);
    Choose(fmt::format("#hotspot_{}", spot));
    Wait(0.5);
}

void StoryPlayer::LeaveRoom(std::string_view room)
{
    // The sign may show before the way out can be clicked, so both are awaited.
    WaitUntil([&] { return game.hand.Sees(room) && CanChoose(hands.WayOut()); }, room);
    Wait(2); // whatever showed there goes first
    Leave();
}

// The index is also the number in `#item_slot_…`. Of several alike, the first is taken.
int StoryPlayer::IndexOf(int object, const RuntimeContainer& goods)
{
    const auto item = std::ranges::find(goods.Items, object, [](const RuntimeItemPtr& item) { return item->ObjectId; });
    if (item == goods.Items.end())
        throw Errors::NotFound(fmt::format("There is no {} among the goods.", object));
    return static_cast<int>(item - goods.Items.begin());
}

void StoryPlayer::Take(const std::shared_ptr<RuntimeContainer>& goods, int object)
{
    Wait(1);
    Show("goods");
    Bring(fmt::format("#item_slot_{}", IndexOf(object, *goods)), "#hotspot_2");
    Leave();
}

// Uses the pointer with each device, even where `Choose` would move the focus, and doesn't wait
// for the element: it has to show already.
void StoryPlayer::PointAndClick(std::string_view what)
{
    hands.PointAt(game.hand.Find(what)->Bound().Centre());
    hands.Click();
}

void StoryPlayer::Rest()
{
    PointAndClick("#imagebutton_18");
    Wait(2);
    Show("a camp");
    if (CanChoose("Camp until Healed")) // else nobody is tired
        Choose("Camp until Healed");
    Wait(1);
    // The condition reads as well, since a talk during the night would otherwise cover the button
    // until the wait runs out.
    const auto isMorning = [&] {
        Read(); // who is hungry says so
        return CanChoose("Exit");
    };
    WaitUntil(isMorning, "morning");
    Show("rested");
    Choose("Exit");
    Wait(1);
    Read();
}

void StoryPlayer::LightATorch()
{
    PointAndClick("#hotspot_2");
    Wait(1.5);
    const RuntimeContainerPtr pack = session.Containers.ActivePartyPacks().front();
    const int torch = IndexOf(Torch, *pack);
    PointAndClick(fmt::format("#item_slot_{}", torch));
    // Elsewhere this click follows the one above without a pause, and the two together use the
    // torch.
    if (_isEnhanced && hands.With().name == ByFinger.name) // two quick taps may be meant for two things
        Choose("#imagebutton_22");
    else
        hands.Click();
    Wait(1);
    // Looked up again, as the torch may have another slot once it burns.
    EXPECT_TRUE(pack->Items[IndexOf(Torch, *pack)]->Has(ItemFlags::Lit));
    Leave();
}

void StoryPlayer::ClimbTheLadder()
{
    WalkTo("2/21,20:32,20");
    Show("the ladder");
    ClickThingAt("2/21,20:34,20");
    // Two questions come, one before the lock shows and one after the key has been tried.
    Answer("Yes"); // to try the lock
    TryKey(SaltcellarKey);
    Answer("Yes");
    ReadOnTo<InGameScreen>();
}

void StoryPlayer::TryKey(int object)
{
    WaitUntil([&] { return game.hand.Sees("#lock_body"); }, "lock");
    const auto& keys = session.Containers.SharedKeysInventory()->Items;
    // The slot is the number of keys with a smaller id: among 61, 63 and 70, key 63 lies in slot
    // 1. The party must own the key, for this doesn't check it.
    const auto before = std::ranges::count_if(keys, [&](const auto& key) { return key->ObjectId < object; }); // sorted
    Show("the lock");
    Bring(fmt::format("#item_slot_{}", before), "#lock_body");
    Wait(1);
    Read();
}

// ---- What is said

bool StoryPlayer::IsSpokenTo() const
{
    return session.Talk.DialogsPlaying > 0 && game.hand.Sees("#OrvDialogPage"); // a room describes itself
}

bool StoryPlayer::IsAsked() const
{
    const auto shows = [&](std::string_view answers) { // they are hidden until the text's last page
        return game.hand.Sees(answers) && game.hand.Find(answers)->Resolved().visibility == Ui::Visibility::Visible;
    };
    return IsSpokenTo() && (shows("#OrvKeywordGrid") || shows("#OrvDialogConfirmRow"));
}

// Stops at a question without answering it, and returns an empty text if nobody speaks. A space
// after each page keeps the words of two pages apart.
std::string StoryPlayer::Read()
{
    std::string all;
    for (int pages = 0; pages < 60 && IsSpokenTo(); pages++) {
        Wait(0.4);
        all += DialogWords(game.panel) + " ";
        if (IsAsked())
            break;
        hands.GoOn();
        Wait(0.5);
    }
    heard += all;
    return all;
}

std::string StoryPlayer::Answer(std::string_view word)
{
    std::string all;
    // Reading is part of the condition, so several talks in a row are all gathered before the
    // answer can be chosen.
    const auto readsOn = [&] { // a picture may move for a while before somebody speaks
        all += Read();
        return CanChoose(word);
    };
    WaitUntil(readsOn, word);
    Wait(0.3); // he looks what he can say
    Show(fmt::format("asked, and says {}", word));
    Choose(word);
    return all;
}

// Whatever isn't `AutoResolve` gets the control for `Defend`.
std::string StoryPlayer::Stone(CombatCommand command) const
{
    using namespace CombatCommands;
    const bool isAuto = command == CombatCommand::AutoResolve;
    const bool isPhone = game.hand.Sees("#ec-phone-grid");
    return _isEnhanced ? fmt::format("#ec-{}-{}", isPhone ? "tile" : "stone", isAuto ? "AutoResolve" : "Defend")
                       : fmt::format("#imagebutton_{}", isAuto ? AutoResolveId : DefendId);
}

/// Where a finger has only pointed so far.
void StoryPlayer::ConfirmTap(std::string_view button)
{
    // If the button doesn't show, the first tap was enough and nothing more is done.
    if (hands.With().name == ByFinger.name && CanChoose(button))
        Choose(button);
}

void StoryPlayer::Press(CombatCommand command)
{
    Choose(Stone(command));
    ConfirmTap("#ec-phone-confirm");
}

// Also true once the fight is over; otherwise a wait for the next turn would run into its limit
// after the last blow.
bool StoryPlayer::IsTheirTurn()
{
    Read(); // about those who wait there
    const IFightInView& fight = game.services.Get<IFightInView>();
    return !fight.FightInProgress() ||
           (fight.ActingHeadId() >= 0 && !fight.ArenaBusy() && game.hand.Sees(Stone(CombatCommand::Defend)));
}

void StoryPlayer::LetThemFight()
{
    const IFightInView& fight = game.services.Get<IFightInView>();
    WaitUntil([&] { return IsTheirTurn(); }, "turn");
    Show("fight");
    // A route set beforehand means escaping instead of fighting, and it has to be decided before
    // any command is given.
    if (!wayOut.empty())
        return LeaveTheTrap();
    for (const int member : session.Marching.ActivePartyIndices) // else one story in a hundred ends here, by bad luck
        (*session.Party.StatsOf(member))[ActorAttribute::Health] = {.Base = 200, .Max = 200};
    Press(CombatCommand::AutoResolve);
    for (int seconds = 0; seconds < 300 && fight.FightInProgress(); seconds++) {
        Wait(1);
        Read();
    }
    EXPECT_FALSE(fight.FightInProgress());
}

void StoryPlayer::LeaveTheTrap()
{
    const IFightInView& fight = game.services.Get<IFightInView>();
    // Whoever acts first is the one who goes. A fight must be on, or there is no acting cell to
    // read.
    const auto whoGoes = fight.CombatantAt(*fight.ActingCell());
    for (int turns = 0; turns < 40 && fight.FightInProgress(); turns++) {
        const BoardCell from = *fight.ActingCell();
        // A cell is crossed off only when the one whose turn it is stands on it, so a step that
        // didn't come off is tried again.
        if (!wayOut.empty() && from == wayOut.front())
            wayOut.erase(wayOut.begin());
        // The others defend, and so does the one who goes once the route is used up.
        if (!wayOut.empty() && fight.CombatantAt(from) == whoGoes) {
            hands.PointAt(game.SeenAt(fight.PlaceOf(wayOut.front())));
            hands.Click();
            ConfirmTap(_isEnhanced ? "#ec-phone-confirm" : "#touch-move");
        } else {
            Press(CombatCommand::Defend);
        }
        Wait(1);
        WaitUntil([&] { return IsTheirTurn(); }, "turn");
        Show("in the trap");
    }
    EXPECT_FALSE(fight.FightInProgress());
    // Left over cells would make the next fight another escape.
    wayOut.clear();
}

} // namespace Quillmere
