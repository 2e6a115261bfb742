/*
 * Plays real fights through the enhanced controller, with a scripted display in place of the drawn
 * one. A test points at a cell or a fighter, reads the forecast from the model, gives the order
 * and lets frames pass until a member waits again or the fight is over. The forecast is then
 * compared with what has happened. With a mouse a click carries out what is shown, while with a
 * finger it only chooses and a confirmation must follow. The fight has to be entered before a
 * controller is made, because the controller is built on the current fight.
 */
#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/controls/hud/EnhancedCombatController.hpp"
#include "game/combat/fight/FightFiles.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/options/GameOptions.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/ScriptedHud.hpp"

namespace Quillmere {

/// The newts of the quarry are fought with a display that shows first what an order would do.
struct EnhancedFights : testing::Test, FightInZone {
    ScriptedHud hud;
    // Empty until the test has chosen mouse or touch. It is declared after the display it is built
    // on, so it is destroyed first.
    std::optional<EnhancedCombatController> control;

    // Enhanced must be set before the fight starts, as a change during a fight counts only from
    // the next turn on.
    EnhancedFights()
    {
        GameOptions::Enhanced.Set(true);
        Enter("1/12,15:20,20");
        StepTo("1/12,15:22,20");
        PlayToNextTurn();
    }
    void PlayToNextTurn() // the last order is carried out first
    {
        game.Frames(2);
        // This also returns when the fight has ended, so a caller that can't be sure must look at
        // the current fight before it asks for the one who waits.
        game.PlayUntil([this] { return !fights.Current || Hand().Waiting(); });
    }
    // Lets members who can't cast defend, one turn after another, until one is reached whom
    // nothing keeps from casting.
    CombatantPtr PlayToCaster()
    {
        while (Fight().Panels.WhyNotCast(*Hand().Waiting()) != CombatCapability::CastRefusal::None) {
            hud.StoneActivated.Raise(CombatCommand::Defend);
            PlayToNextTurn();
        }
        return Hand().Waiting();
    }
    void Control(bool isTouch) { control.emplace(fights.Current, hud, isTouch); }
    FightHand& Hand() { return *fights.Current->Hand; }
    // The field keeps the model alive, so the reference and later uses of the field hold until the
    // next call. There must be a model: once the fight is over, ask the controller itself.
    const CombatHudModel& Model() { return *(model = control->Model(6)); }
    Combatant& Enemy(EnemyIndex index) { return *Board().EnemyAt(index); }
    void PointAt(const Combatant& who) { control->Point(who.Cell, Fight().Fighters.IdentityOf(who)); }
    /// The nearest cell to a foe that the one who acts can walk to.
    BoardCell Towards(const Combatant& acting, BoardCell goal)
    {
        // Starts from his own cell, which is returned when no other is nearer. Only a smaller
        // distance replaces the best, so of equal cells the first by row wins.
        BoardCell best = acting.Cell;
        for (const BoardCell cell : CombatGrid::ByRow) {
            // An empty way means that the cell can't be reached.
            if (!Fight().Forecasts.WayTo(acting, cell).empty() && !Board().LiveCombatantAt(cell) &&
                CombatGrid::ChebyshevDistance(cell, goal) < CombatGrid::ChebyshevDistance(best, goal))
                best = cell;
        }
        return best;
    }
    void Key(int code)
    {
        // The key must be taken by the controller; one that is passed over fails the test here.
        EXPECT_TRUE(control->Key(code));
        game.Frames(2);
    }

    std::shared_ptr<const CombatHudModel> model;
};

TEST_F(EnhancedFights, OneIsWonWithTheMouseAndWhatIsForetoldComesTrue)
{
    Control(false);
    int blows = 0, steps = 0;
    // The limit of 200 turns makes a fight that gets nowhere fail instead of running on.
    for (int turn = 0; fights.Current && turn < 200; turn++) {
        const CombatantPtr acting = Hand().Waiting();
        ASSERT_TRUE(acting);
        Combatant& foe = *Board().NearestOpponent(*acting);
        PointAt(foe);
        // This call renews the model; the lines after it read the same one through the field.
        ASSERT_TRUE(Model().Forecast);
        EXPECT_EQ(model->CardFoe, Board().IndexOf(foe));
        EXPECT_EQ(model->ActorSlot, acting->PartySlot);
        // If the foe can't be struck from here, walk nearer; if that isn't allowed either, defend,
        // so that the turn ends and the loop goes on.
        if (!model->Forecast->Allowed) {
            const BoardCell cell = Towards(*acting, foe.Cell);
            control->Point(cell, {});
            if (!Model().Forecast || !model->Forecast->Allowed) {
                hud.StoneActivated.Raise(CombatCommand::Defend);
                PlayToNextTurn();
                continue;
            }
        }
        // A copy, because the forecast would be gone with the model when the next one is made.
        const CombatForecast foretold = *model->Forecast;
        // Damage may be taken from both Health and Stamina, so the two are counted together.
        const int pool = foe.Health + foe.Stamina;
        control->Primary(false);
        game.Frames(3);
        EXPECT_EQ(acting->Cell, foretold.Path.back());
        EXPECT_NE(fights.Current ? Hand().Waiting() : nullptr, acting) << "it ends the turn";
        if (foretold.Action == ForecastAction::Thrust) {
            blows++;
            // A foe with Health 12 and Stamina 6 that is left with 9 and 0 has taken 18 - 9 - 0 =
            // 9.
            const int damage = pool - std::max(0, foe.Health) - std::max(0, foe.Stamina);
            // A miss takes nothing, and a killing blow is cut off at 0 and may seem smaller than
            // it was; neither says whether the forecast was right.
            if (damage > 0 && !foe.IsDead()) {
                EXPECT_GE(damage, foretold.DamageLow);
                EXPECT_LE(damage, foretold.DamageHigh);
            }
        } else {
            steps++;
        }
        PlayToNextTurn();
    }
    EXPECT_FALSE(fights.Current);
    EXPECT_GT(blows, 0);
    EXPECT_GT(steps, 0);
    EXPECT_EQ(dialogs->Shown.back(), 32);
    // The controller is asked directly, since the helper would dereference the missing model.
    EXPECT_FALSE(control->Model(6)) << "there is nothing to show any more";
}

TEST_F(EnhancedFights, FingersChooseFirst)
{
    Control(true);
    const CombatantPtr acting = Hand().Waiting();
    const BoardCell cell = Towards(*acting, Board().Enemies[0]->Cell);
    control->Point(cell, {});
    control->Primary(false);
    game.Frames(2);
    // The same click that gives the order with a mouse has only chosen the way here.
    EXPECT_EQ(Hand().Waiting(), acting);
    EXPECT_EQ(Model().Forecast->Action, ForecastAction::Move);
    hud.CancelPressed.Raise();
    EXPECT_FALSE(Model().Forecast);
    // Cancelling drops the choice but not the place pointed at, so a click without pointing again
    // chooses it anew.
    control->Primary(false);
    hud.ConfirmPressed.Raise();
    game.Frames(2);
    EXPECT_EQ(acting->Cell, cell);
}

TEST_F(EnhancedFights, APhoneMarksOnlyWhereSomethingWillHappen)
{
    Control(true);
    // A reference, so the later checks see the cursor as it is at that time.
    const auto& cursor = fights.Current->Board->Marks->Cursor;
    control->Point(Towards(*Hand().Waiting(), Board().Enemies[0]->Cell), {});
    control->Primary(false);
    EXPECT_TRUE(cursor);
    hud.StoneActivated.Raise(CombatCommand::Rest);
    EXPECT_EQ(Model().Forecast->Action, ForecastAction::Rest);
    EXPECT_FALSE(cursor) << "there is no way to go";

    const CombatantPtr archer = Board().Party[1];
    // The turn is handed over directly: he becomes the current fighter and is also marked as
    // ready.
    Board().Current = archer.get();
    archer->Set(CombatantFlags::Ready);
    PointAt(*Board().Enemies[0]);
    control->Primary(false);
    EXPECT_TRUE(cursor);
    hud.StoneActivated.Raise(CombatCommand::Shoot);
    game.Frames(3);
    EXPECT_TRUE(control->Picking());
    EXPECT_FALSE(cursor) << "nobody is aimed at yet";
}

TEST_F(EnhancedFights, KeysRepeatABlowOrLetThePartyFightByItself)
{
    using namespace CombatCommands;
    constexpr int enter = 28;
    Control(false);
    const CombatantPtr first = Hand().Waiting();
    Key(RestId);
    EXPECT_EQ(Model().Forecast->Action, ForecastAction::Rest);
    EXPECT_EQ(Hand().Waiting(), first) << "the first press only shows it";
    Key(RestId);
    // Resting is recorded under the flag for defending.
    EXPECT_TRUE(first->Has(CombatantFlags::DefendCommand));
    PlayToNextTurn();
    // A key the controller has no use for is reported as not taken.
    EXPECT_FALSE(control->Key(30 + 100));

    // What one has done to a newt, the next one repeats
    Combatant& newt = *Board().Enemies[0];
    // Enough Health to outlive the first blow, so that there is still someone to repeat it on.
    newt.Health = 200;
    const CombatantPtr second = Hand().Waiting();
    // Puts the member right beside the newt. The loop doesn't stop at the first free cell, so the
    // last one that fits is kept.
    for (const BoardStep aside : {BoardStep{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
        if (const BoardCell cell = newt.Cell + aside; CombatGrid::InBounds(cell) && !Board().LiveCombatantAt(cell))
            second->Cell = cell;
    }
    PointAt(newt);
    ASSERT_TRUE(Model().Forecast->Allowed);
    control->Primary(false);
    // The pointer is taken off the newt, so the next forecast can only come from the blow before.
    control->Point({}, {});
    PlayToNextTurn();
    EXPECT_EQ(Model().Forecast->TargetSlot, 0);
    Key(enter);
    PlayToNextTurn();

    // As with resting, the first press shows and the second carries out.
    Key(AutoResolveId);
    Key(AutoResolveId);
    EXPECT_TRUE(Hand().MembersActAlone());
    EXPECT_TRUE(Model().AutoRunning);
    game.Play(1);
    Key(EscapeId);
    EXPECT_FALSE(Hand().MembersActAlone());
    // The members may be in the middle of something when stopped, so wait until one of them asks
    // for an order again.
    game.PlayUntil([&] { return !fights.Current || Hand().Waiting(); });
    ASSERT_TRUE(fights.Current) << "it was stopped before the end";
    // Weakened foes let the second run by themselves come to its end.
    for (const CombatantPtr& enemy : Board().Enemies)
        Weaken(*enemy);
    Key(AutoResolveId);
    Key(AutoResolveId);
    game.PlayUntil([&] { return !fights.Current; });
    EXPECT_EQ(session.Story.GetGlobalValue(5222), 1) << "the newts are beaten";
}

TEST_F(EnhancedFights, ASpellGoesToWhomThePlayerHolds)
{
    Control(false);
    const CombatantPtr caster = PlayToCaster();
    Combatant& newt = *Board().Enemies[1];
    const auto& spells = fights.Current->Game->Files->Spells.Spells;
    const auto bolt = std::ranges::find_if(spells, [](const auto& each) { return each.second.TargetingType == 0; });
    ASSERT_NE(bolt, spells.end());
    // This is the answer that the choice of a spell will get, at its lowest cost.
    pick->spell = CastChoice{bolt->first, bolt->second.MinimumCost};
    // Only the row is changed, so they stand side by side along the edge and keep their columns.
    for (const CombatantPtr& member : Board().Party)
        member->Cell.Row = 0; // nobody stands in the way

    hud.StoneActivated.Raise(CombatCommand::Cast);
    game.Frames(3);
    EXPECT_TRUE(control->Picking());
    EXPECT_EQ(Model().Sentence, bolt->second.Name + ": choose a target");
    EXPECT_TRUE(model->Foes[1].AimPercent);
    EXPECT_FALSE(control->Key(CombatCommands::RestId)) << "Escape is for the old stones, which drop the spell";
    hud.CancelPressed.Raise();
    game.Frames(3);
    EXPECT_FALSE(control->Picking()) << "so does a display";
    // Dropping the spell doesn't cost the turn: the same caster still waits.
    ASSERT_EQ(Hand().Waiting(), caster);

    PointAt(newt);
    // The secondary button holds on to the newt by inspecting it. The cast that follows takes it
    // as the target, so there is no picking in between.
    control->Secondary();
    EXPECT_EQ(Model().Forecast->Action, ForecastAction::Inspect);
    hud.StoneActivated.Raise(CombatCommand::Cast);
    game.Frames(5);
    EXPECT_FALSE(control->Picking());
    EXPECT_NE(Hand().Waiting(), caster) << "it was cast at once";
    EXPECT_EQ(caster->Target, &newt);
}

TEST_F(EnhancedFights, ADecoyWantsWhomItCopiesAndThenAFreeSquare)
{
    Control(false);
    const CombatantPtr caster = PlayToCaster();
    const Spell& fog = *fights.Current->Game->Files->Spells.Find(SpellIds::VeilOfMurk);
    pick->spell = CastChoice{SpellIds::VeilOfMurk, fog.MinimumCost};
    hud.StoneActivated.Raise(CombatCommand::Cast);
    game.Frames(3);
    EXPECT_EQ(Model().Sentence, fog.Name + ": choose a target");
    // The first click names the one to be copied, here the caster himself. It doesn't finish the
    // spell but moves it on to its second question.
    Hand().Click(caster, true);
    game.Frames(3);
    EXPECT_EQ(Model().Sentence, fog.Name + ": choose a free square");
    EXPECT_FALSE(Model().Waiting);
}

TEST_F(EnhancedFights, TheSwitchCountsFromTheNextTurnOn)
{
    Control(false);
    // Switched off in the middle of a turn: the fight stays enhanced until that turn is over, so
    // the member's order still goes through the new display.
    GameOptions::Enhanced.Set(false);
    game.Frames(3);
    EXPECT_TRUE(fights.IsEnhanced());
    hud.StoneActivated.Raise(CombatCommand::Defend);
    PlayToNextTurn();
    EXPECT_FALSE(fights.IsEnhanced());
    EXPECT_FALSE(control->Key(CombatCommands::RestId)) << "the old stones hear the keys again";
}

} // namespace Quillmere
