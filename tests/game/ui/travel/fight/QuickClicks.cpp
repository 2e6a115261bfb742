/*
 * Checks how many orders come of input that follows in quick succession, by mouse, Enter, letter
 * keys and touch. Meet loads a save, reads its dialogs away, sets off the fight and returns when a
 * member waits; the tests call it before they give any input. Click then plays a chosen span of
 * time after the button is released, and it is this span that decides whether the next click
 * counts. The outcome is read from the Parry flags of the party and from who is waiting.
 */
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

/// In both looks: whoever clicks twice by habit has given one order.
struct QuickClicks : testing::TestWithParam<bool> {
    HeadlessGame game{{}, 800, 600};
    GameSession& session = game.services.Get<GameSession>();
    FightInView& fights = game.services.Get<FightInView>();

    // Returns at once if no dialog is playing. The 0.7 seconds after a tap leave the dialog time
    // to go before the count is looked at again.
    void Read()
    {
        while (session.Talk.DialogsPlaying > 0) {
            game.Tap("<Keyboard>/space");
            game.Play(0.7);
        }
    }
    void Meet()
    {
        GameOptions::Enhanced.Set(GetParam());
        // The load is kept as a task and finished after Read, since dialogs may come up on its way
        // and would hold it up if nobody read them.
        const Task<bool> way = game.services.Get<IGameFlow>().LoadSave(SampleSave(2).string());
        game.Play(3);
        Read();
        game.Finish(way);
        StandAt(session, "1/12,15:22,20");
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
        game.Play(1);
        Read();
        game.PlayUntil([this] { return fights.Current && fights.Current->Hand->Waiting(); });
        game.Play(2);
    }
    void PointAtDefend() { game.hand.PointAt(GetParam() ? "#ec-stone-Defend" : "#imagebutton_32"); }
    // No frame runs between press and release. The time between two clicks is thus what the first
    // one is given: Click(0.2) and then Click(0.1) lie 0.2 seconds apart.
    void Click(double secondsToNext, PointerButton button = PointerButton::Primary)
    {
        game.hand.Press(button);
        game.hand.Release(button);
        game.Play(secondsToNext);
    }
    auto Defenders() const
    {
        return std::ranges::count_if(fights.Current->Encounter().Party,
                                     [](const CombatantPtr& who) { return who->Has(CombatantFlags::Parry); });
    }
};
INSTANTIATE_TEST_SUITE_P(OldAndNew, QuickClicks, testing::Bool());

TEST_P(QuickClicks, GiveOneOrder)
{
    Meet();
    PointAtDefend();
    Click(0.2);
    Click(0.1);
    EXPECT_EQ(Defenders(), 1);
    // With the 0.1 seconds after the second click this makes 0.4, long enough for Enter to count
    // as a new order.
    game.Play(0.3);
    game.Tap("<Keyboard>/enter"); // presses the button, too
    game.Play(0.2);
    EXPECT_EQ(Defenders(), 2);
}

TEST_P(QuickClicks, OfTheKeyEnterGiveOneOrder)
{
    Meet();
    PointAtDefend();
    for (int presses = 0; presses < 2; presses++) {
        game.Tap("<Keyboard>/enter");
        game.Play(0.2);
    }
    EXPECT_EQ(Defenders(), 1);
}

TEST_P(QuickClicks, ThatTakeTheirTimeGiveTwo)
{
    Meet();
    PointAtDefend();
    // Together with GiveOneOrder this brackets the limit: 0.2 seconds apart is one order, 0.4
    // seconds apart is two.
    Click(0.4);
    Click(0.1);
    EXPECT_EQ(Defenders(), 2);
}

TEST_P(QuickClicks, LoseNoOrderWhenTheFirstComesTooEarly)
{
    Meet();
    PointAtDefend();
    // At 0.4 seconds apart every click counts, so the members get their orders one after another
    // until none waits.
    while (fights.Current->Hand->Waiting())
        Click(0.4);
    while (!fights.Current->Hand->Waiting()) { // the foes act
        Click(0);
        // A click falls every 12 frames at most, and the wait breaks off when a member's turn
        // comes. The last vain click is therefore recent, and the one that follows must not be
        // taken for its double.
        for (int frames = 0; frames < 12 && !fights.Current->Hand->Waiting(); frames++)
            game.Frames(1);
    }
    game.Frames(2);
    const CombatantPtr acting = fights.Current->Hand->Waiting();
    Click(0.1);
    EXPECT_TRUE(acting->Has(CombatantFlags::Parry));
}

TEST_P(QuickClicks, LetTheMembersActByThemselves)
{
    Meet();
    game.hand.PointAt(GetParam() ? "#ec-stone-AutoResolve" : "#imagebutton_30");
    Click(0.2);
    Click(0.2);
    EXPECT_TRUE(fights.Current->Hand->MembersActAlone()) << "the second click hasn't stopped them";
}

TEST_P(QuickClicks, OnAPageStrikeNobodyBeneathIt)
{
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Waiting();
    PointAtDefend();
    Click(1, PointerButton::Secondary); // what the button is for
    const Combatant& foe = *fights.Current->Encounter().NearestOpponent(*acting);
    game.hand.Move(game.SeenAt(fights.Current->Board->PlaceOf(foe.Cell)));
    // Two clicks over the foe, 0.2 seconds apart: even if the first puts the page away, the second
    // must not reach the foe. Afterwards the page is opened again for the other button.
    for (const PointerButton button : {PointerButton::Primary, PointerButton::Secondary}) {
        Click(0.2, button);
        Click(1, button);
        EXPECT_EQ(session.Talk.DialogsPlaying, 0);
        EXPECT_EQ(fights.Current->Hand->Waiting(), acting);
        PointAtDefend();
        Click(1, PointerButton::Secondary);
        game.hand.Move(game.SeenAt(fights.Current->Board->PlaceOf(foe.Cell)));
    }
}

TEST_P(QuickClicks, DontHoldUpWhoPressesLetters)
{
    Meet();
    // No time is played between the taps, yet both members defend: two taps for an order in the
    // new look, one in the old.
    for (int press = GetParam() ? 4 : 2; press > 0; press--) // the new look first shows what will come of it
        game.Tap("<Keyboard>/d");
    game.Play(0.3);
    EXPECT_EQ(Defenders(), 2);
}

/// In the old look, "Back" among the quarrels lies where "Retreat" comes back.
TEST_P(QuickClicks, PutAwayQuarrelsAndDontRun)
{
    constexpr int crossbow = 33, quarrel = 36;
    Meet();
    const CombatantPtr acting = fights.Current->Hand->Waiting();
    // The whole pack is replaced, so the shot doesn't depend on what the save holds.
    fights.Current->Runtime->Fighters.PackOf(*acting)->Items = {
        std::make_shared<RuntimeItem>(RuntimeItem{crossbow, 75, ItemFlags::Equipped}),
        std::make_shared<RuntimeItem>(RuntimeItem{quarrel, 20})};
    fights.Current->Hand->Command(CombatCommand::Shoot);
    game.Play(1);
    ASSERT_TRUE(fights.PickPending());
    game.hand.PointAt(GetParam() ? "#ec-shoot-33" : "#imagebutton_33");
    // The pointer stays where it is, so the second click lands on whatever has taken the place of
    // the quarrels.
    Click(0.2);
    EXPECT_FALSE(fights.PickPending());
    Click(1);
    EXPECT_EQ(fights.Current->Hand->Waiting(), acting);
    EXPECT_EQ(session.Talk.DialogsPlaying, 0) << "nobody runs";
}

TEST_P(QuickClicks, OfAFingerGiveOneOrder)
{
    Devices& devices = game.services.Get<Devices>();
    // Set before Meet, so that the fight's screen comes up with touch and no mouse.
    devices.hasMouse = false;
    devices.hasTouch = true;
    Meet();
    const auto tap = [&](std::string_view what) {
        game.finger.PointAt(what);
        game.finger.Press();
        game.finger.Release();
    };
    if (GetParam())
        tap("#ec-tile-Defend"); // only chooses
    game.Play(0.5);
    const std::string_view order = GetParam() ? "#ec-phone-confirm" : "#imagebutton_32";
    fights.Current->Hand->Plans.StruckLast = EnemyIndex(0); // on a phone, the next member is ready to strike him
    const CombatantPtr acting = fights.Current->Hand->Waiting();
    tap(order);
    game.Play(0.2);
    tap(order);
    game.Play(0.1);
    EXPECT_EQ(Defenders(), 1);
    // The count of defenders would miss a second tap that made the next member strike, so it also
    // matters who is waiting.
    EXPECT_TRUE(fights.Current->Hand->Waiting()) << "the next member has his turn";
    EXPECT_NE(fights.Current->Hand->Waiting(), acting);
}

} // namespace Quillmere
