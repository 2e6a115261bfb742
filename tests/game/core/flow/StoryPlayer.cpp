#include "tests/game/core/flow/StoryPlayer.hpp"

#include "engine/base/Files.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>
#include <numbers>

namespace Quillmere {

static const char* Stations()
{
    return std::getenv("QUILLMERE_STATIONS");
}

StoryPlayer::StoryPlayer() : game({}, Stations() ? 800 : 400, Stations() ? 600 : 300) {}

void StoryPlayer::Load(int save)
{
    const Path file = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / fmt::format("SAVE{:02}.GAM", save);
    const Task<bool> loads = flow.LoadSave(file.string());
    ReadOnTo<InGameScreen>();
    EXPECT_TRUE(game.Finish(loads));
}

void StoryPlayer::Show(std::string_view station)
{
    if (!Stations())
        return;
    const Path folder = Stations();
    std::filesystem::create_directories(folder);
    WriteFile(folder / fmt::format("{:02} {}.png", ++_pictures, station), EncodePng(game.Picture()));
}

void StoryPlayer::WaitUntil(const std::function<bool()>& done, std::string_view what)
{
    constexpr double longest = 60;
    for (double seconds = 0; seconds < longest; seconds += 0.05) {
        if (done())
            return;
        Wait(0.05);
    }
    throw Errors::NotFound(fmt::format("A minute, and no {} at {}. {}", what, Place(), game.panel.Describe()));
}

void StoryPlayer::Press(std::string_view key)
{
    game.Tap(fmt::format("<Keyboard>/{}", key));
    Wait(0.5);
}

void StoryPlayer::Click(std::string_view what)
{
    WaitUntil([&] { return game.hand.Sees(what) && game.panel.WhyNoClick(*game.hand.Find(what)).empty(); }, what);
    game.hand.Click(what);
    Wait(0.5);
}

void StoryPlayer::Drag(std::string_view what, std::string_view to)
{
    const Vec2 end = game.hand.Find(to)->Bound().Centre();
    game.hand.PointAt(what);
    game.hand.Press();
    game.hand.Move(end - Vec2{30, 30});
    game.hand.Move(end);
    game.hand.Release();
    Wait(1);
}

// ---- On the way

std::string StoryPlayer::Place() const
{
    const auto cell = [](int position) { return position % Sample::Place::TileSize / Sample::Place::CellSize; };
    return fmt::format("{}/{},{}:{},{}", session.Place.CurrentZone, session.Place.WorldX(), session.Place.WorldY(),
                       cell(session.Place.PositionX), cell(session.Place.PositionY));
}

bool StoryPlayer::Travels() const
{
    return IsOnTop(game.services.Share<InGameScreen>()) && !flow.Busy() && !IsSpokenTo() &&
           session.Talk.DialogsPlaying < 1 && !game.services.Get<IWorldFight>().FightInProgress() &&
           !game.services.Get<ILocationScenePlayer>().IsOpen();
}

/// Towards what lies so far east and north.
static int HeadingTo(int x, int y)
{
    return static_cast<int>(std::lround(std::atan2(-x, y) / (2 * std::numbers::pi) * 65536));
}

void StoryPlayer::Move(std::string_view key)
{
    game.Tap(fmt::format("<Keyboard>/{}", key));
    const PartyMovement* party = world.Party();
    for (int i = 0; i < 100 && party && (party->IsGliding() || party->IsTurnGliding()); party = world.Party(), i++)
        Wait(0.05);
}

void StoryPlayer::TurnTo(int heading)
{
    for (int turns = 0; turns < 16; turns++) {
        const int off = static_cast<std::int16_t>(heading - session.Place.Rotation);
        if (std::abs(off) <= 2048)
            return;
        Move(off > 0 ? "a" : "d");
    }
}

bool StoryPlayer::WalkTo(std::string_view place, std::string_view until)
{
    const auto goal = Sample::Place::Parse(place, "test");
    const std::size_t before = heard.size();
    int stops = 0;
    for (int steps = 0; steps < 300 && stops < 20; steps++) {
        if (!Travels()) {
            Show(fmt::format("on the way to {}", place.substr(place.find(',') + 1)));
            if (game.services.Get<IWorldFight>().FightInProgress())
                LetThemFight();
            Read();
            if (IsAsked() || (!until.empty() && heard.find(until, before) != heard.npos))
                return false;
            Wait(0.5);
            stops++;
            continue;
        }
        const int x = goal.X() - session.Place.PositionX, y = goal.Y() - session.Place.PositionY;
        if (session.Place.CurrentZone == goal.zone && std::max(std::abs(x), std::abs(y)) <= (_isCareful ? 400 : 800))
            return true;
        TurnTo(HeadingTo(x, y));
        Move("w");
    }
    Show("lost");
    ADD_FAILURE() << "No way to " << place << " from " << Place();
    return false;
}

void StoryPlayer::StandAt(std::string_view place)
{
    _isCareful = true;
    WalkTo(place);
    _isCareful = false;
}

void StoryPlayer::PointAtThing(std::string_view place, Hand& hand)
{
    const auto at = Sample::Place::Parse(place, "test");
    TurnTo(HeadingTo(at.X() - session.Place.PositionX, at.Y() - session.Place.PositionY));
    const Rect view = game.hand.Find("#WorldViewport")->Bound();
    for (WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>(true)) {
        const auto lies = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
        const auto boxes = thing->Object().FindAll<ClickBox>();
        if (!InteractionProfileTable::Find(thing->Type()) || boxes.empty() || std::abs(lies.X - at.X()) > 900 ||
            std::abs(lies.Y - at.Y()) > 900)
            continue;
        const Vec3 seen =
            world.Camera()->Lens().ToView(boxes.front()->Object().World().Point(boxes.front()->box.centre));
        return hand.Move({view.x + seen.x * view.width, view.y + (1 - seen.y) * view.height});
    }
    throw Errors::NotFound(fmt::format("Nothing to click at {}.", place));
}

void StoryPlayer::ClickThingAt(std::string_view place, PointerButton button)
{
    PointAtThing(place, game.hand);
    game.hand.Press(button);
    game.hand.Release(button);
    Wait(0.5);
}

void StoryPlayer::ClickIn(std::string_view room, int hotspot)
{
    WaitUntil([&] { return game.hand.Sees(room); }, room);
    Wait(1);
    Show(room);
    Click(fmt::format("#hotspot_{}", hotspot));
    Wait(0.5);
}

void StoryPlayer::Take(const std::shared_ptr<RuntimeContainer>& goods, int object)
{
    Wait(1);
    const auto& items = goods->Items;
    const auto item = std::ranges::find(items, object, [](const RuntimeItemPtr& item) { return item->ObjectId; });
    ASSERT_NE(item, items.end());
    Drag(fmt::format("#item_slot_{}", item - items.begin()), "#hotspot_2");
    Show("goods");
    Press("escape");
    Wait(1);
}

void StoryPlayer::ClimbTheLadder()
{
    WalkTo("2/21,20:32,20");
    Show("the ladder");
    ClickThingAt("2/21,20:34,20");
    Answer("Yes"); // to try the lock
    TryKey(SaltcellarKey);
    Answer("Yes");
    ReadOnTo<InGameScreen>();
}

void StoryPlayer::TryKey(int object)
{
    WaitUntil([&] { return game.hand.Sees("#lock_body"); }, "lock");
    const auto& keys = session.Containers.SharedKeysInventory()->Items;
    const auto before = std::ranges::count_if(keys, [&](const auto& key) { return key->ObjectId < object; }); // sorted
    Drag(fmt::format("#item_slot_{}", before), "#lock_body");
    Show("the lock");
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
    return IsSpokenTo() && (game.hand.Sees("#OrvKeywordGrid") || game.hand.Sees("#OrvDialogConfirmRow"));
}

std::string StoryPlayer::Words() const
{
    const auto texts =
        game.panel.Root().FindAll([](const Ui::Element& element) { return element.Name() == "OrvDialogBody"; });
    std::string words;
    if (texts.empty())
        return words;
    for (const Ui::ElementPtr& line : texts.back()->Children())
        words += line->Text() + " ";
    return words;
}

std::string StoryPlayer::Read()
{
    std::string all;
    for (int pages = 0; pages < 60 && IsSpokenTo(); pages++) {
        Wait(0.4);
        all += Words();
        if (IsAsked())
            break;
        Press("space");
    }
    heard += all;
    return all;
}

std::string StoryPlayer::Answer(std::string_view word)
{
    const std::string all = Read();
    Click(word);
    return all;
}

void StoryPlayer::LetThemFight()
{
    const IWorldFight& fight = game.services.Get<IWorldFight>();
    WaitUntil(
        [&] {
            Read(); // about those who wait there
            return !fight.FightInProgress() || (fight.ActingHeadId() >= 0 && (game.hand.Sees("#imagebutton_30") ||
                                                                              game.hand.Sees("#ec-stone-AutoResolve")));
        },
        "turn");
    Wait(1);
    Show("fight");
    const bool isNew = game.hand.Sees("#ec-stone-AutoResolve");
    Press("a");
    if (isNew) // which shows first what it would do
        Press("a");
    for (int seconds = 0; seconds < 300 && fight.FightInProgress(); seconds++) {
        Wait(1);
        Read();
    }
    EXPECT_FALSE(fight.FightInProgress());
}

} // namespace Quillmere
