/*
 * Drives a fight by keyboard and gamepad in a headless game, in the old look and in the enhanced
 * one as the test parameter says. The fixture's constructor sets the look, builds the world, puts
 * the party on the fight's spot and plays until a member waits for an order. SetUp then lets half
 * a second pass and forgets the dialogs shown so far, so that a test sees just its own. The tests
 * press keys and read the outcome from the current fight's Hand, from the scripted dialogs and
 * from the buttons' labels.
 */
#include "engine/input/Controls.hpp"
#include "engine/input/Devices.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "tests/game/core/flow/StoryHands.hpp"
#include "tests/game/world/fights/FightInZone.hpp"

namespace Quillmere {

/// The newts of the quarry, met in the old look and in the enhanced one.
struct KeysInAFight : testing::TestWithParam<bool> {
    std::shared_ptr<ScriptedDialogs> dialogs =
        std::make_shared<ScriptedDialogs>(std::map<int, int>{{CombatCommands::AbortGameDialogId, 1}});
    // Members are initialised in the order they are declared: dialogs has to exist before game,
    // whose setup lambda puts it among the services, and game before the references taken from it.
    HeadlessGame game{[this](Services& s) { s.Put<IDialogManager>(dialogs); }, 800, 600};
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();
    FightInView& fights = game.services.Get<FightInView>();
    StoryHands hands{game, ByPad, 60};

    KeysInAFight()
    {
        GameOptions::Enhanced.Set(GetParam());
        BeginSampleGame(session);
        StandAt(session, "1/12,15:20,20");
        game.Finish(world.BuildAsync());
        world.Party()->SyncToCamera();
        game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
        game.Frames(2);
        // The world was built with the party two cells away, at 20,20. Now it is set down on 22,20
        // without a walk, so the hotspot there has to be activated by hand.
        StandAt(session, "1/12,15:22,20");
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
        game.PlayUntil([this] { return fights.Current && fights.Current->Hand->Waiting(); });
    }
    void SetUp() override
    {
        game.Play(0.5);
        dialogs->Shown.clear();
    }
};
INSTANTIATE_TEST_SUITE_P(, KeysInAFight, testing::Bool());

// Leaves out the half second of SetUp, so its test begins as soon as a member waits.
struct KeysInTheDark : KeysInAFight {
    void SetUp() override {}
};
INSTANTIATE_TEST_SUITE_P(, KeysInTheDark, testing::Bool());

TEST_P(KeysInTheDark, GiveNoOrder)
{
    game.Frames(2);
    game.hand.PointAt(GetParam() ? "#ec-stone-AutoResolve" : "#imagebutton_30");
    // isLight is also the expected result: Enter two frames in changes nothing, and the same key a
    // second later is obeyed.
    for (const bool isLight : {false, true}) {
        game.Tap("<Keyboard>/enter");
        EXPECT_EQ(fights.Current->Hand->MembersActAlone(), isLight);
        game.Play(1);
    }
}

TEST_P(KeysInAFight, APadDoesntRunAwayWhoseStickPointsAtAFoe)
{
    game.Tap("<Gamepad>/dpad/right");
    game.Tap("<Gamepad>/dpad/right");
    // Without the focus on the retreat button the pad's south button couldn't run away anyway, and
    // the test would prove nothing.
    ASSERT_EQ(game.panel.Focused()->Name(), GetParam() ? "ec-stone-BackOrRetreat" : "imagebutton_33");
    const Fight& fight = *fights.Current;
    const BoardCell foe = fight.Encounter().NearestOpponent(*fight.Hand->Waiting())->Cell;
    hands.PointAt(game.SeenAt(fight.Board->PlaceOf(foe)));
    game.Frames(3);
    game.Tap("<Gamepad>/buttonSouth");
    game.Play(2);
    EXPECT_TRUE(dialogs->Shown.empty()) << "You run for it.";
    EXPECT_TRUE(fights.Current);
}

/// As of old no stone leads there.
TEST_P(KeysInAFight, APadOpensThePack)
{
    if (GetParam())
        hands.Choose("#ec-stone-CharacterScreen");
    else
        game.Tap("<Gamepad>/buttonWest");
    game.Play(2);
    EXPECT_TRUE(game.hand.Sees("#item_slot_0"));
}

TEST_P(KeysInAFight, AButtonHasTheKeyThatThePlayerLeavesIt)
{
    auto& keys = game.services.Get<InputBindings>();
    const auto bind = [&](std::string_view id, const std::string& path) {
        keys.Set(*std::ranges::find(keys.Slots(), id, &RebindSlot::Id), path);
    };
    bind("combat_overlay", "<Keyboard>/d"); // D defends
    bind("hotkey_r", "<Keyboard>/x");       // R rests
    const CombatantPtr first = fights.Current->Hand->Waiting();
    const auto press = [&](const char* key) {
        // The enhanced look may need a second press to confirm. Once the turn has passed on, the
        // loop must stop, or the next member would get the order, too.
        for (int times = 0; times < 2 && fights.Current->Hand->Waiting() == first; times++) {
            game.Tap(key);
            game.Play(0.5);
        }
    };
    press("<Keyboard>/d");
    EXPECT_EQ(fights.Current->Hand->Waiting(), first);
    press("<Keyboard>/x");
    // Nobody waits while others act, so Waiting is null for a time.
    game.PlayUntil([this] { return fights.Current->Hand->Waiting() != nullptr; });
    EXPECT_TRUE(first->Has(CombatantFlags::DefendCommand)) << "rests";
    if (!GetParam())
        return; // no letters on the old buttons
    game.Frames(2);
    EXPECT_EQ(game.hand.Find("#ec-stone-Rest")->Find("ec-stone-key")->Text(), "X");
    // D now belongs to another slot, so Defend has no key left to show, while A was not touched.
    EXPECT_EQ(game.hand.Find("#ec-stone-Defend")->Find("ec-stone-key")->Resolved().display, Ui::Display::None);
    EXPECT_EQ(game.hand.Find("#ec-stone-AutoResolve")->Find("ec-stone-key")->Text(), "A");
}

TEST_P(KeysInAFight, CtrlAndQMayLieWithinOneFrame)
{
    auto& devices = game.services.Get<Devices>();
    const int q = devices.Find("<Keyboard>/q")->index;
    // All four events are fed before a frame runs. By its end both keys are up again, so looking
    // at what is held then would miss the Q.
    for (const auto& [key, isDown] :
         {std::pair<int, bool>(Controls::LeftCtrl, true), {q, true}, {q, false}, {Controls::LeftCtrl, false}})
        devices.Feed({.kind = DeviceEvent::Key, .index = key, .down = isDown});
    game.Play(1);
    EXPECT_EQ(std::ranges::count(dialogs->Shown, CombatCommands::AbortGameDialogId), 1);
}

} // namespace Quillmere
