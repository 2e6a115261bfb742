/*
 * Plays whole fights without a window and checks what the player sees and what his input does.
 * Meet builds the zone, shows the travel screen and sets off the hotspot. From there a test feeds
 * mouse, finger, keys or pad and runs frames until a member waits for an order again. Whether
 * Acting has changed is the usual proof that an order was given or not. PlaceOf depends on the
 * present camera, so a place on the screen holds only until the view moves. Tests that change
 * combatants directly have the board drawn again before they point at it.
 */
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/input/Devices.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/combat/board/ArenaCorpse.hpp"
#include "game/combat/board/TurnMarks.hpp"
#include "game/combat/controls/hud/PhoneHud.hpp"
#include "game/combat/creatures/CreatureFigure.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldPicker.hpp"
#include "tests/game/world/fights/FightInZone.hpp"

namespace Quillmere {

/// The newts of the quarry, as the player sees them: the test has only a mouse, a finger or keys.
struct EnhancedFightOnScreen : testing::Test {
    const int width;
    const std::shared_ptr<ScriptedPick> pick; // null: spells are chosen on the real screen

    explicit EnhancedFightOnScreen(int width = 800, std::shared_ptr<ScriptedPick> pick = {}) : width(width), pick(pick)
    {
    }

    // Declared before game, because game's constructor runs the lambda below, which puts these
    // dialogs and the pick among the services. For the same reason pick stands above both.
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    HeadlessGame game{[this](Services& s) {
                          s.Put<IDialogManager>(dialogs);
                          if (pick)
                              s.Put<ISpellScreens>(pick);
                      },
                      width, 600};
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();
    FightInView& fights = game.services.Get<FightInView>();

    // Meet fills it after two frames of travel and before the hotspot starts the fight, so tests
    // can tell whether the view has come back as it was.
    Camera before; // of the travel view

    // Tests call this before Meet, so that the fight already begins without a mouse.
    void TakeMouseAway()
    {
        Devices& devices = game.services.Get<Devices>();
        devices.hasMouse = false;
        devices.hasTouch = true;
    }
    void StandAt(std::string_view place) { Quillmere::StandAt(session, place); }
    // The zone is built and the travel camera noted at `from`; then the position jumps to `to`,
    // where the hotspot starts the fight. The option is set before all this, so isEnhanced decides
    // in which look the fight begins. The defaults lead to the two newts.
    void Meet(bool isEnhanced = true, std::string_view from = "1/12,15:20,20", std::string_view to = "1/12,15:22,20")
    {
        GameOptions::Enhanced.Set(isEnhanced);
        BeginSampleGame(session);
        StandAt(from);
        game.Finish(world.BuildAsync());
        world.Party()->SyncToCamera();
        game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
        game.Frames(2);
        before = Lens();
        StandAt(to);
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
        PlayToNextTurn();
        game.Play(0.3); // now the player can see it
    }
    // Foes act and animations run until a member waits or the fight is gone. If a member waits
    // already, the condition holds at once, so an order has to be taken up before this is called,
    // or it returns in the same turn.
    void PlayToNextTurn()
    {
        game.PlayUntil([this] { return !fights.Current || Acting(); });
        game.Frames(2);
    }
    /// Shows what the test has changed on the board.
    void Redraw()
    {
        // Assigning a Cell changes the combatant but not his figure. Pointing goes by what is
        // seen, so the figures must be laid out anew, and the arena must have come to rest.
        game.services.Get<IArena>().Redraw();
        game.PlayUntil([this] { return !fights.ArenaBusy(); });
    }
    // Null means two things: there is no fight, or nobody waits for an order because something is
    // still being shown or a foe acts. An expectation that Acting differs from a member therefore
    // also holds in the moment right after his order.
    CombatantPtr Acting() const { return fights.Current ? fights.Current->Hand->Waiting() : nullptr; }
    // Needs a running fight, for Current is null before it begins and after it ends.
    CombatEncounter& Board() const { return fights.Current->Encounter(); }
    std::string FirstOfLog() const
    {
        // Asking for as many lines as there are puts the oldest in front. The log must hold at
        // least one line.
        const auto& log = fights.Current->Runtime->State.Log;
        return log.Last(log.Count(), log.Count()).front();
    }
    /// Whether one sees where somebody can go.
    bool Marks() const
    {
        const auto all = world.Scene()->Root->FindAll<MeshRenderer>();
        // The marks are known by the name of their scene object, so a renamed object would make
        // this false without any change on the screen.
        return std::ranges::any_of(all, [](const auto* mark) { return mark->Object().name == "ReachFill"; });
    }
    Camera Lens() const { return world.Camera()->Lens(); }

    Vec2 PlaceOf(BoardCell cell) { return OnScreen(fights.Current->Board->PlaceOf(cell)); }
    Vec2 OnScreen(Vec3 place)
    {
        const Vec3 seen = Lens().ToView(place);
        const Rect view = game.hand.Find("#WorldViewport")->Bound();
        // The camera counts from 0 at the bottom to 1 at the top, the panel downwards in its own
        // units. In a view 600 high that starts at y = 0, a height of 0.25 becomes 0.75 * 600 =
        // 450.
        return {view.x + seen.x * view.width, view.y + (1 - seen.y) * view.height};
    }
    /// The cell that is meant by whoever points at a fighter. 1 is the top of his head.
    std::optional<BoardCell> MeantBy(const Combatant& who, float height)
    {
        const auto figures = world.Scene()->Root->FindAll<CreatureFigure>();
        const auto figure = std::ranges::find_if(figures, [&](const CreatureFigure* one) {
            // The figure is sought by where it stands in the world, not by its fighter, so after a
            // changed Cell this works only once the board is redrawn.
            return fights.CellAtPoint(one->Object().World().place) == who.Cell;
        });
        const Box& seen = (*figure)->Object().Find<ClickBox>()->box;
        // The height counts from the lower edge of the click box: 0 gives the centre minus half
        // the height, 0.5 the centre and 1 the upper edge. 0.9 is the centre plus 0.8 of the half,
        // and 1.05 lies just above the box.
        const Vec3 place{seen.centre.x, seen.centre.y + seen.half.y * (2 * height - 1), 0};
        game.hand.Move(OnScreen((*figure)->Object().World().Point(place)));
        game.Frames(3);
        return fights.Current->Board->Marks->Cursor;
    }
    /// Whom he can reach, or else a cell on the way.
    std::optional<BoardCell> Goal() const
    {
        const FightForecasts& forecasts = fights.Current->Runtime->Forecasts;
        const CombatantPtr acting = Acting();
        const Combatant& foe = *Board().NearestOpponent(*acting);
        // If there is a way to strike from, the foe's own cell is the goal, for pressing it walks
        // and strikes in one order.
        if (!forecasts.WayToThrustAt(*acting, foe).empty())
            return foe.Cell;
        std::optional<BoardCell> best;
        // Starting from the present distance admits only cells that are really nearer. If there is
        // none, the result stays empty and Win lets the member defend. A foe 5 columns and 2 rows
        // away is at distance 5, the larger of the two.
        int nearest = CombatGrid::ChebyshevDistance(acting->Cell, foe.Cell);
        for (const BoardCell cell : CombatGrid::ByRow) {
            const int distance = CombatGrid::ChebyshevDistance(cell, foe.Cell);
            // Of equally near cells the first in ByRow is kept, as the comparison is strict. The
            // way is sought last, so it is worked out only for free cells that would be an
            // improvement.
            if (distance < nearest && !Board().LiveCombatantAt(cell) && !forecasts.WayTo(*acting, cell).empty()) {
                nearest = distance;
                best = cell;
            }
        }
        return best;
    }
    /// By the first who can.
    void Cast()
    {
        const FightPanels& panels = fights.Current->Runtime->Panels;
        // Members who can't cast defend, one turn each, until one comes who can. Acting is
        // dereferenced on each pass, so the fight must last that long.
        while (panels.WhyNotCast(*Acting()) != CombatCapability::CastRefusal::None) {
            game.Tap("<Keyboard>/d");
            game.Tap("<Keyboard>/d");
            PlayToNextTurn();
        }
        game.Tap("<Keyboard>/c");
    }
    void ChooseHotSpoon() { ChooseHotSpoon(game.hand); }
    // The two signs are pressed one after the other on the spell screen, with time for each to
    // take effect. The hand is a parameter so that a finger can do the same. Afterwards a target
    // is still to be picked, unless a foe was held before.
    void ChooseHotSpoon(Hand& hand)
    {
        Cast();
        game.Play(2);
        for (const char* sign : {"#spell_symbol_4", "#ring_4"}) {
            hand.PointAt(sign);
            hand.Press();
            hand.Release();
            game.Play(1.5);
        }
    }
    void WinByABlow()
    {
        CombatRuntime& fight = *fights.Current->Runtime;
        const CombatantPtr acting = Acting(), newt = Board().Enemies[0];
        // With the second newt gone, the first is the last foe, and the blow that fells him ends
        // the fight.
        fight.Harm.Kill(*Board().Enemies[1], CombatEncounter::Fall::Unseen);
        // So little is left that any harm kills him.
        newt->Health = 1;
        newt->Stamina = 0;
        acting->Cell = newt->Cell + BoardStep{0, -1};
        Redraw();
        // The outcome of the blow must not hang on chance. The dice are fixed only after the
        // redraw, right before the blow that needs them.
        fight.State.Rnd = [](int) { return 0; };
        // The first enemy is struck by a direct order and not by the pointer, so this works in
        // both looks. It returns while the blow is still to be shown; callers wait for HasEnded
        // themselves.
        fights.ClickCombatant({0, false}, true);
    }
    /// Turn after turn. Whoever can't get nearer defends.
    void Win(const std::function<void(Vec2)>& press)
    {
        // The limit of 200 turns makes a fight that gets nowhere fail at the expectations below
        // instead of running for ever.
        for (int turn = 0; fights.Current && turn < 200; turn++) {
            const CombatantPtr acting = Acting();
            if (const auto goal = Goal())
                press(PlaceOf(*goal));
            // The same member still waiting means that the press gave no order, or that there was
            // no goal. Without defending, the turn would never pass on.
            if (Acting() == acting) {
                game.Tap("<Keyboard>/d");
                game.Tap("<Keyboard>/d");
            }
            PlayToNextTurn();
        }
        EXPECT_FALSE(fights.Current);
        EXPECT_EQ(session.Story.GetGlobalValue(5222), 1) << "the newts are beaten";
    }
};

TEST_F(EnhancedFightOnScreen, IsWonByMouse)
{
    Meet();
    // Meet has returned, so this is the camera over the board. After the victory the view must be
    // lower than this.
    const Camera travelling = Lens();
    Win([this](Vec2 place) {
        game.hand.Move(place);
        game.hand.Press();
        game.hand.Release();
        game.Frames(2);
    });
    game.Play(1);
    EXPECT_LT(Lens().position.y, travelling.position.y) << "the party sees with its own eyes again";
    EXPECT_EQ(Lens().nearClip, before.nearClip) << "also what is right before it";
}

TEST_F(EnhancedFightOnScreen, IsWonByTouch)
{
    TakeMouseAway();
    PhoneHud::Override(true);
    Meet();
    Win([this](Vec2 place) {
        // The first tap only marks the goal and the second carries it out. The pause after each
        // lets it be taken in before the next begins.
        for (int tap = 0; tap < 2; tap++) {
            game.finger.Move(place);
            game.finger.Press();
            game.finger.Release();
            game.Play(0.4);
        }
    });
}

TEST_F(EnhancedFightOnScreen, AFingerThatRestsOnAFoeOrItsLetterLooksAtIt)
{
    TakeMouseAway();
    PhoneHud::Override(true);
    Meet();
    const CombatantPtr newt = Board().Enemies[0];
    // Each pass uses a turn of its own: first the finger rests on the figure, then on the letter
    // in the list.
    for (const bool isLetter : {false, true}) {
        SCOPED_TRACE(isLetter);
        const CombatantPtr acting = Acting();
        // No member has this number, so finding the acting one there later shows that this very
        // look was carried out and not an earlier one.
        session.Marching.EventActor = -1;
        const Vec2 place = isLetter ? game.finger.Find(".ec-phone-foe")->Bound().Centre() : PlaceOf(newt->Cell);
        // Whatever is still chosen is dropped first, so that the short tap below chooses and
        // doesn't already carry out.
        game.finger.Click("#ec-phone-cancel");
        game.finger.Move(place);
        game.finger.Press(); // now it is chosen, and another tap would strike
        game.finger.Release();
        game.Play(1);
        game.finger.Press();
        // Resting this long turns the press into the wish to look. It has to win over the second
        // tap on a chosen foe, which would strike.
        game.Play(0.8);
        game.finger.Release();
        game.Play(0.5);
        EXPECT_EQ(Acting(), acting) << "it is asked first";
        game.finger.Click("#ec-phone-confirm");
        game.Play(1);
        EXPECT_EQ(session.Marching.EventActor, acting->Character);
        EXPECT_EQ(session.Story.DialogCreatureType(), newt->Creature);
        PlayToNextTurn();
    }
}

TEST_F(EnhancedFightOnScreen, APhoneAsksForATapOnlyWhenItGivesAnOrder)
{
    const std::string advice = "round 1 · tap a foe or a square";
    TakeMouseAway();
    PhoneHud::Override(true);
    Meet();
    EXPECT_TRUE(game.finger.Sees(advice));
    // The highest number each time makes the retreat fail, so that there is something to read.
    fights.Current->Runtime->State.Rnd = [](int sides) { return sides - 1; };
    Completion<> read;
    // The dialog stays open until read is set, which gives the test a moment in which the page is
    // certainly there.
    dialogs->Thinking = read.AsTask();
    game.finger.Click("#ec-tile-BackOrRetreat");
    game.Play(0.5);
    game.finger.Click("#ec-phone-confirm");
    game.Play(1);
    EXPECT_FALSE(game.finger.Sees(advice)) << "first the player reads that there is no way out";
    read.Set();
    PlayToNextTurn();
    game.Play(1);
    EXPECT_TRUE(game.finger.Sees(advice));
}

TEST_F(EnhancedFightOnScreen, WhoeverFightsByItselfCanBeStoppedAtOnce)
{
    Meet();
    game.hand.Click("#ec-stone-AutoResolve");
    game.Play(0.4); // else it is a double click
    EXPECT_TRUE(fights.Current->Hand->MembersActAlone());
    // Only two frames follow this click, so the flag has to change in the middle of the member's
    // action and not at the next turn.
    game.hand.Click("#ec-stone-AutoResolve");
    game.Frames(2);
    EXPECT_FALSE(fights.Current->Hand->MembersActAlone()) << "while the first one still acts";
}

TEST_F(EnhancedFightOnScreen, ArrowsMoveANearViewAndNotThePointer)
{
    Meet();
    const ICursorManager& cursor = game.services.Get<ICursorManager>();
    game.services.Get<IArena>().Zoom(0.5f, {0.5f, 0.6f}); // else one sees the whole board
    game.hand.Move(PlaceOf(Acting()->Cell));
    game.Frames(2);
    const Vec2 pointer = cursor.CanonicalPosition();
    // Hides the fixture's member of the same name: here it is the view over the board, not that of
    // travel.
    const Vec3 before = Lens().position;
    game.Hold("<Keyboard>/leftArrow");
    game.Play(0.8);
    game.LetGo("<Keyboard>/leftArrow");
    EXPECT_NE(Lens().position, before);
    EXPECT_EQ(cursor.CanonicalPosition(), pointer);
    // The counterpart: Tab does lead the pointer, so the pointer that stayed before was not simply
    // stuck.
    game.Tap("<Keyboard>/tab");
    game.Frames(2);
    EXPECT_NE(cursor.CanonicalPosition(), pointer) << "to the first stone";
}

TEST_F(EnhancedFightOnScreen, AKeyThatMovesTheViewOrSwingsGivesNoOrder)
{
    Meet();
    auto& keys = game.services.Get<InputBindings>();
    const auto acting = Acting();
    for (const char* slot : {"pan_right", "swing"}) {
        keys.Set(*std::ranges::find(keys.Slots(), slot, &RebindSlot::Id), "<Keyboard>/d"); // D defends
        // Two presses, because two taps of D are what gives the order to defend. A single one
        // would prove nothing.
        for (int press = 0; press < 2; press++) {
            game.Tap("<Keyboard>/d");
            game.Play(0.5);
        }
        EXPECT_EQ(Acting(), acting) << slot;
    }
}

TEST_F(EnhancedFightOnScreen, ArrowsLeaveThePointerAtWhomAShotIsAimed)
{
    Meet();
    const CombatantPtr shooter = Board().Party[1];
    // The turn is handed over by force: nobody but the shooter is left ready, and Current points
    // to him. Both are needed, as the one says who may still act and the other who acts now.
    for (const CombatantPtr& who : Board().Party)
        who->Clear(CombatantFlags::Ready);
    shooter->Set(CombatantFlags::Ready);
    Board().Current = shooter.get();
    game.services.Get<IArena>().Zoom(0.5f, {0.5f, 0.6f});
    game.Tap("<Keyboard>/c");
    game.Frames(2);
    // Casting by a member who shoots instead leads straight to the choice of a target. Without a
    // pending pick the arrows would be tested in the wrong state.
    ASSERT_TRUE(fights.PickPending());
    game.hand.Move({400, 200});
    const ICursorManager& cursor = game.services.Get<ICursorManager>();
    const Vec2 pointer = cursor.CanonicalPosition();
    game.Hold("<Keyboard>/leftArrow");
    game.Play(0.8);
    game.LetGo("<Keyboard>/leftArrow");
    EXPECT_EQ(cursor.CanonicalPosition(), pointer);
}

TEST_F(EnhancedFightOnScreen, NoStoneComesBackAfterTheLastWords)
{
    Meet();
    // The world is hidden the moment a dialog appears, as under a page that covers it.
    dialogs->OnShown = [this](int) { dialogs->HidesTheWorld = true; };
    game.Tap("<Keyboard>/f");
    game.Tap("<Keyboard>/f");
    game.PlayUntil([this] { return dialogs->HidesTheWorld; });
    game.Frames(2);
    // The world comes back into sight while the arena still stands but the fight is decided.
    // Stones that asked only whether the world is visible would return here.
    dialogs->HidesTheWorld = false;
    game.Frames(2);
    EXPECT_TRUE(fights.ArenaShown());
    EXPECT_FALSE(game.hand.Sees("#ec-stone-Defend"));
}

TEST_F(EnhancedFightOnScreen, TheLogDoesNotFlashBetweenTwoForecasts)
{
    Meet();
    const CombatantPtr acting = Acting(), newt = Board().Enemies[0];
    for (const CombatantPtr& enemy : Board().Enemies)
        enemy->Clear(CombatantFlags::Ready); // a member is next
    // He has to outlive the blow, or the fight would end and no other member would get a turn.
    newt->Health = 90;
    acting->Cell = newt->Cell + BoardStep{0, -1};
    Redraw();
    game.hand.Move(PlaceOf(newt->Cell));
    game.hand.Press();
    game.hand.Release();
    // The expectation stands inside the condition, so it is checked each time the condition is
    // asked and not only at the end. A log that shows for a moment between the two turns is caught
    // as well.
    game.PlayUntil([&] {
        EXPECT_FALSE(game.hand.Sees("Fight log"));
        return Acting() && Acting() != acting && !fights.ArenaBusy();
    });
}

TEST_F(EnhancedFightOnScreen, NothingBlinksWhenSomebodyOnlyDefends)
{
    Meet();
    const CombatantPtr first = Acting();
    game.Tap("<Keyboard>/d");
    // The second press is the order itself. The key stays down while the six frames after it are
    // looked at one by one, since a blink may last a single frame.
    game.Hold("<Keyboard>/d");
    for (int frame = 0; frame < 6; frame++) {
        EXPECT_FALSE(game.hand.Find("#ec-stone-Defend")->HasClass("ec-stone--off")) << frame;
        EXPECT_TRUE(Marks()) << frame;
        game.Frames(1);
    }
    // The next member must already wait after those frames; otherwise the loop would have seen
    // only the old turn.
    EXPECT_TRUE(Acting() && Acting() != first);
}

TEST_F(EnhancedFightOnScreen, NobodySwingsBehindAPageOfHelp)
{
    Meet();
    Acting()->Cell = Board().Enemies[0]->Cell + BoardStep{0, -1};
    Redraw();
    const CombatantPtr acting = Acting();
    Completion<> read;
    // The page of help opened by the next click can't close before read is set, so the first swing
    // surely falls behind it.
    dialogs->Thinking = read.AsTask();
    game.hand.Click("#ec-stone-Defend", PointerButton::Secondary);
    game.hand.Move(PlaceOf(Board().Enemies[0]->Cell));
    const auto swing = [this] {
        game.hand.Press(PointerButton::Middle);
        game.hand.Release(PointerButton::Middle);
        game.Frames(2);
    };
    swing();
    EXPECT_EQ(Acting(), acting);
    read.Set();
    game.Frames(2);
    // The very same swing now succeeds, which shows that the page alone held the first one back
    // and not the place or the distance.
    swing();
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, ASpellGoesToTheFoeWhoWasHeldBeforeItWasChosen)
{
    Meet();
    Combatant& newt = *Board().Enemies[0];
    // Enough for him to survive the spell, so that the turn passes on and the fight doesn't end.
    newt.Health = newt.Stamina = 90;
    game.hand.Move(PlaceOf(newt.Cell));
    // The secondary button holds the foe without giving an order. The spell takes him as its
    // target afterwards.
    game.hand.Press(PointerButton::Secondary);
    game.hand.Release(PointerButton::Secondary);
    const CombatantPtr caster = Acting();
    constexpr auto line = "All is quiet";
    // Written before the spell and given time to be shown. It must still be there while the spell
    // flies, when no newer line has taken its place.
    fights.Current->Runtime->State.Log.Add(line);
    game.Play(0.5);
    ChooseHotSpoon();
    // ChooseHotSpoon picks no target, so an arena that is already busy means that the held foe was
    // taken without asking.
    ASSERT_TRUE(fights.ArenaBusy()) << "the spell flies";
    EXPECT_TRUE(game.hand.Sees(line)) << "what the log told before is no news";
    game.Play(1);
    EXPECT_FALSE(fights.PickPending());
    EXPECT_NE(Acting(), caster);
}

TEST_F(EnhancedFightOnScreen, AFingerAimsASpellByAFoesLetter)
{
    TakeMouseAway();
    Meet();
    game.finger.Click("#ec-tile-Cast");
    game.Play(2);
    for (const char* sign : {"#spell_symbol_4", "#ring_4"}) {
        game.finger.PointAt(sign);
        game.finger.Press();
        game.finger.Release();
        game.Play(1);
    }
    game.finger.Click("Cast");
    game.Play(1.5);
    ASSERT_TRUE(fights.PickPending());
    // The first row of the list is taken, and the log below names its foe by the letter A.
    game.finger.Click(".ec-phone-foe");
    game.Play(2);
    EXPECT_FALSE(fights.PickPending());
    EXPECT_NE(FirstOfLog().find("casts at A"), std::string::npos) << FirstOfLog();
}

TEST_F(EnhancedFightOnScreen, WhoeverWasStruckLastIsHeldAsATurnBeginsAndNotAgain)
{
    Meet();
    // Asked anew at each call, because what is held changes with turns and keys.
    const auto held = [this] { return fights.Current->Hand->Plans.Held.Foe; };
    Combatant& newt = *Board().Enemies[1];
    newt.Health = newt.Stamina = 90;
    Acting()->Cell = newt.Cell + BoardStep{0, -1};
    game.hand.Move(PlaceOf(newt.Cell));
    game.hand.Press();
    game.hand.Release();
    // The pointer leaves the newt, so that what is held afterwards comes from the blow and not
    // from pointing at him.
    game.hand.Move({5, 5});
    game.Frames(2);
    PlayToNextTurn();
    EXPECT_EQ(held(), EnemyIndex(1));
    // The key is tapped twice, and Escape closes what it has opened. With H the same member still
    // acts afterwards; with P his turn is spent.
    const auto lookAt = [this](const char* key) {
        game.Tap(key);
        game.Tap(key);
        game.Play(1);
        game.Tap("<Keyboard>/escape");
        game.Play(1);
    };
    const CombatantPtr acting = Acting();
    lookAt("<Keyboard>/h");
    EXPECT_EQ(Acting(), acting);
    EXPECT_EQ(held(), EnemyIndex(1)) << "a sheet costs no turn";
    lookAt("<Keyboard>/p");
    PlayToNextTurn();
    EXPECT_NE(Acting(), acting);
    EXPECT_EQ(held(), EnemyIndex(1)) << "the next one's turn";
    // The first Escape lets the foe go. The second round shows that he isn't taken up again within
    // the same turn.
    for (int times = 0; times < 2; times++) {
        game.Tap("<Keyboard>/escape");
        game.Play(0.3);
        EXPECT_FALSE(held());
    }
}

TEST_F(EnhancedFightOnScreen, APadSwingsWithBothShoulders)
{
    Meet();
    const CombatantPtr acting = Acting(), newt = Board().Enemies[1];
    newt->Health = newt->Stamina = 90;
    acting->Cell = newt->Cell + BoardStep{0, -1};
    game.hand.Move(PlaceOf(newt->Cell));
    game.Frames(2);
    // One shoulder is held while the other is tapped, so both are down at once. That must arrive
    // as one swing, which the log's first line confirms by name.
    game.Hold("<Gamepad>/leftShoulder");
    game.Tap("<Gamepad>/rightShoulder");
    game.LetGo("<Gamepad>/leftShoulder");
    PlayToNextTurn();
    EXPECT_TRUE(FirstOfLog().starts_with(session.Party.NameOf(acting->Character) + " swings")) << FirstOfLog();
}

TEST_F(EnhancedFightOnScreen, AFingerThatStaysOnAnOldStoneIsToldWhatItDoes)
{
    constexpr int whatDefendDoes = 266;
    TakeMouseAway();
    Meet(false);
    const CombatantPtr acting = Acting();
    game.finger.PointAt("#imagebutton_32");
    game.finger.Press();
    // A short press would give the order. Resting for 0.8 seconds has to show the explanation
    // instead, and letting go afterwards must not defend after all.
    game.Play(0.8);
    game.finger.Release();
    game.Frames(2);
    EXPECT_EQ(dialogs->Shown.back(), whatDefendDoes);
    EXPECT_EQ(Acting(), acting);
}

/// With room beside the old screen.
struct OldFightByTouch : EnhancedFightOnScreen {
    // The window is 1300 wide and 600 high instead of 800 by 600, which leaves space at the side
    // for buttons made for fingers.
    OldFightByTouch() : EnhancedFightOnScreen(1300) {}

    // Needs a cursor on the board. Where none may be there, tests read the optional itself.
    BoardCell Cursor() const { return *fights.Current->Board->Marks->Cursor; }
    void Press(std::string_view button)
    {
        game.finger.Click(button);
        game.Frames(2);
    }
    void Tap(BoardCell cell)
    {
        game.finger.Move(PlaceOf(cell));
        game.finger.Press();
        game.finger.Release();
        game.Frames(2);
    }
};

TEST_F(OldFightByTouch, ArrowsMoveACursorAndButtonsActThere)
{
    TakeMouseAway();
    Meet(false);
    const CombatantPtr acting = Acting();
    game.Frames(3);
    const BoardCell start = Cursor();
    Press("#touchpad_72");
    // The first arrow adds a row and the second a column: from {3, 2} the cursor goes to {3, 3}
    // and then to {4, 3}, while the member himself stays.
    EXPECT_EQ(Cursor(), start + (BoardStep{0, 1}));
    Press("#touchpad_77");
    EXPECT_EQ(Cursor(), start + (BoardStep{1, 1}));

    // A tap puts it somewhere else, and does nothing more
    Combatant& newt = *Board().NearestOpponent(*acting);
    // The member is put beside the newt so that a thrust is possible. There is no break, so the
    // last free side wins; cells off the board or taken are passed over.
    for (const BoardStep aside : {BoardStep{1, 0}, {-1, 0}, {0, -1}}) {
        if (const BoardCell cell = newt.Cell + aside; CombatGrid::InBounds(cell) && !Board().LiveCombatantAt(cell))
            acting->Cell = cell;
    }
    // The cursor is not on the foe yet, so there is nobody to thrust at. After the tap this button
    // takes the place of the one for moving.
    EXPECT_FALSE(game.finger.Sees("#touch-thrust"));
    Tap(newt.Cell);
    EXPECT_EQ(Cursor(), newt.Cell);
    EXPECT_EQ(Acting(), acting);
    EXPECT_FALSE(game.finger.Sees("#touch-move"));
    Press("#touch-thrust");
    game.Frames(3);
    EXPECT_NE(Acting(), acting);
}

TEST_F(OldFightByTouch, AnArrowThatLedIntoItMovesNoCursor)
{
    TakeMouseAway();
    Meet(true);
    // The first fight serves only to bring the touch arrows onto the screen and is broken off.
    fights.Current->Abandon();
    game.Play(2);
    EnhancedFeature::Combat.Set(false); // the arrows stay where they are
    game.finger.PointAt("#touchpad_72");
    // The finger is not lifted: it still rests on the arrow as the fight begins, like that of
    // somebody who walked into it.
    game.finger.Press();
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    PlayToNextTurn();
    game.Play(0.5);
    // The cursor begins at the acting member. Had the resting finger counted, it would stand a row
    // further on.
    EXPECT_EQ(Cursor(), Acting()->Cell);
}

TEST_F(OldFightByTouch, TheCursorStaysWhileASpellIsChosen)
{
    TakeMouseAway();
    Meet(false);
    const BoardCell newt = Board().Enemies[0]->Cell;
    // The cursor is set first, as the spell screen in between covers the board and might have
    // reset it.
    Tap(newt);
    ChooseHotSpoon(game.finger);
    ASSERT_TRUE(fights.PickPending());
    // The newt tapped beforehand is still under the cursor, so the button can cast at him at once.
    EXPECT_EQ(Cursor(), newt);
    EXPECT_TRUE(game.finger.Sees("Cast"));
}

TEST_F(OldFightByTouch, AButtonSaysThatItShoots)
{
    constexpr int crossbow = 33, quarrel = 36;
    TakeMouseAway();
    Meet(false);
    // Replacing the whole pack makes sure that the member can shoot, whoever of the party is
    // first.
    fights.Current->Runtime->Fighters.PackOf(*Acting())->Items = {
        std::make_shared<RuntimeItem>(RuntimeItem{crossbow, 75, ItemFlags::Equipped}),
        std::make_shared<RuntimeItem>(RuntimeItem{quarrel, 20})};
    // The order leads to choosing a target. Only with a foe under the cursor does the button then
    // name the shot.
    fights.Current->Hand->Command(CombatCommand::Shoot);
    game.Play(0.5);
    Tap(Board().Enemies[0]->Cell);
    EXPECT_TRUE(game.finger.Sees("Shoot"));
}

/// Also on a screen without room for buttons of its own.
TEST_F(EnhancedFightOnScreen, AFaceInTheOldLookOpensThePackAndDropsWhatReachesNobody)
{
    constexpr int net = 50;
    constexpr std::string_view face = "#OrvCombatParchmentPanelPortrait";
    TakeMouseAway();
    Meet(false);
    const CombatantPtr acting = Acting();
    // The net is alone in the pack and so lies in the first slot, which is tapped below.
    fights.Current->Runtime->Fighters.PackOf(*acting)->Items = {std::make_shared<RuntimeItem>(RuntimeItem{net, 1})};
    // The three taps build on each other: the face opens the pack, the slot takes up the net, and
    // the last button leads back to the board with a target to choose.
    for (const std::string_view what : {face, std::string_view("#item_slot_0"), std::string_view("#imagebutton_22")}) {
        game.finger.PointAt(what);
        game.finger.Press();
        game.finger.Release();
        game.Play(2);
    }
    ASSERT_TRUE(fights.PickPending());
    ASSERT_EQ(Acting(), acting);
    // While a target is being chosen, the same face no longer opens the pack. It ends the choice,
    // and the turn is spent.
    game.finger.Click(face);
    PlayToNextTurn();
    EXPECT_FALSE(fights.PickPending());
    EXPECT_NE(Acting(), acting);
}

TEST_F(OldFightByTouch, ShowsNoButtonsBeforeItsBoard)
{
    TakeMouseAway();
    Meet();
    fights.Current->Abandon();
    game.Play(2);
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    ASSERT_TRUE(fights.FightInProgress() && !fights.ArenaShown());
    // Single frames are needed here, for a button that shows too early might be seen in one frame
    // only.
    while (!fights.ArenaShown()) {
        game.Frames(1);
        // ArenaShown is asked again after the frame, because the board may have appeared in it,
        // and from then on the buttons are allowed.
        ASSERT_FALSE(!fights.ArenaShown() && game.finger.Sees("#touch-grid"));
    }
}

TEST_F(EnhancedFightOnScreen, WithoutRoomForThoseButtonsAFingerThatStaysSwings)
{
    TakeMouseAway();
    Meet(false);
    const CombatantPtr acting = Acting();
    Combatant& newt = *Board().NearestOpponent(*acting);
    // One row before the newt, so that he can be struck without walking.
    acting->Cell = newt.Cell + BoardStep{0, -1};
    Redraw();
    game.finger.Move(PlaceOf(newt.Cell));
    game.finger.Press();
    // Where no button can offer the swing, the long press stands for it. A short one would not
    // show the difference.
    game.Play(0.8);
    game.finger.Release();
    GameOptions::Enhanced.Set(true); // which keeps a log
    PlayToNextTurn();
    EXPECT_TRUE(FirstOfLog().starts_with(session.Party.NameOf(acting->Character) + " swings")) << FirstOfLog();
}

TEST_F(EnhancedFightOnScreen, ItsViewGoesRoundTheBoardAndNeverBelowTheGround)
{
    Meet();
    const CombatantPtr acting = Acting();
    const Camera before = Lens();
    const Rect view = game.hand.Find("#WorldViewport")->Bound();
    const Vec2 middle{view.x + view.width / 2, view.y + view.height / 2};
    // Twenty drags in each direction are far more than the view can follow, so both ends of its
    // range are reached. The height is checked after each drag, not only at the end.
    for (const float down : {-1.f, 1.f}) {
        for (int drag = 0; drag < 20; drag++) {
            game.hand.Move(middle);
            // The press and both moves keep the button down, so they make one drag. The last move
            // ends 250 units from the middle: 200 across and 150 along.
            game.hand.Press();
            game.hand.Move(middle + Vec2{100, down * 100});
            game.hand.Move(middle + Vec2{200, down * 150});
            game.hand.Release();
            ASSERT_GT(Lens().position.y, 2);
        }
    }
    EXPECT_GT(Length(Lens().position - before.position), 5);
    EXPECT_EQ(Acting(), acting) << "a drag is no click";

    game.hand.Move(middle);
    // Forty notches run into the limit on either side. The negative ones bring the view near, and
    // the far end must be more than twice as high.
    for (int notch = 0; notch < 40; notch++)
        game.hand.Wheel(-1);
    const float near = Lens().position.y;
    for (int notch = 0; notch < 40; notch++)
        game.hand.Wheel(1);
    EXPECT_LT(near * 2, Lens().position.y);
    EXPECT_GT(near, 1);
}

TEST_F(EnhancedFightOnScreen, TwoFingersThatZoomStrikeNobody)
{
    TakeMouseAway();
    Meet();
    const CombatantPtr acting = Acting();
    const BoardCell goal = *Goal();
    // A second finger on the same panel and devices, told apart from game.finger by the number 1.
    Hand other(game.panel, game.services.Get<Devices>(), 1);
    const auto press = [](Hand& hand, Vec2 place) {
        hand.Move(place);
        hand.Press();
    };
    const auto release = [this](Hand& hand) {
        hand.Release();
        game.Play(0.5);
    };
    const auto tap = [&] {
        press(game.finger, PlaceOf(goal));
        release(game.finger);
    };
    const auto zoom = [&] {
        // Taken once before the fingers land, because their movement changes the view and with it
        // where the goal is seen.
        const Vec2 place = PlaceOf(goal);
        press(game.finger, place);
        press(other, place + Vec2{200, 0});
        // The distance between the fingers grows from 200 to 215. That is little, so it would be
        // easy to mistake the first finger, which doesn't move at all, for a tap.
        other.Move(place + Vec2{215, 0});
        release(game.finger);
        release(other);
    };
    zoom(); // from now on the view stays where it is
    tap();
    // The goal is marked by now, so a zoom whose first finger counted as a tap would carry out the
    // order.
    zoom();
    EXPECT_EQ(Acting(), acting) << "he is only marked";
    tap();
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, AFingerThatTurnsTheViewStrikesNobody)
{
    // The mouse stays here as well, since the test lets both point at the same goal in turn.
    game.services.Get<Devices>().hasTouch = true;
    Meet();
    const CombatantPtr acting = Acting();
    const BoardCell goal = *Goal();
    Hand other(game.panel, game.services.Get<Devices>(), 1);
    const auto nobody = [] {};
    const auto touch = [&] {
        other.Move({100, 300});
        other.Press();
        other.Release();
    };
    // The finger goes 200 units aside and returns to where it began, so only the way between tells
    // it from a tap. The two callbacks let another finger touch the glass before the movement or
    // after it.
    const auto wipe = [&](const std::function<void()>& before, const std::function<void()>& after) {
        const Vec2 place = PlaceOf(goal);
        game.finger.Move(place);
        game.finger.Press();
        before();
        game.finger.Move(place + Vec2{200, 0});
        game.finger.Move(place);
        after();
        game.finger.Release();
        game.Play(0.5);
    };
    game.hand.Move(PlaceOf(goal)); // so it is marked
    wipe(nobody, nobody);
    EXPECT_EQ(Acting(), acting) << "after a mouse";
    wipe(nobody, touch);
    EXPECT_EQ(Acting(), acting) << "while another one touches the glass";
    wipe(touch, nobody);
    EXPECT_EQ(Acting(), acting) << "after another one has touched the glass";
    // A plain tap at the same place ends the turn, so the goal was marked all the time and the
    // wipes were really at risk of striking.
    game.finger.Move(PlaceOf(goal));
    game.finger.Press();
    game.finger.Release();
    game.Play(0.5);
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, AFingerIsHeardThoughTheMouseStillDrags)
{
    game.services.Get<Devices>().hasTouch = true;
    Meet();
    const CombatantPtr acting = Acting();
    const BoardCell goal = *Goal();
    game.hand.Move(PlaceOf(goal));
    game.hand.Press();
    // The mouse button is never let go, so its drag is still going on while the finger taps.
    game.hand.Move(PlaceOf(goal) + Vec2{200, 0});
    // Two taps at the most, as the first may only mark the goal. The loop stops once the member
    // has acted, so that the next one isn't given an order too.
    for (int tap = 0; tap < 2 && Acting() == acting; tap++) {
        game.finger.Move(PlaceOf(goal));
        game.finger.Press();
        game.finger.Release();
        game.Play(0.5);
    }
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, AClickRightAfterAQuickMoveIsNoDrag)
{
    Meet();
    const CombatantPtr acting = Acting();
    game.hand.Move({10, 10});
    // Events fed straight to the devices bypass the hand and its conversion, so the place has to
    // be given in the window's measure.
    const Vec2 goal = game.panel.ToScreen(PlaceOf(*Goal()));
    game.services.Get<Devices>().Feed({.kind = DeviceEvent::Move, .value = goal}); // in the frame of the press
    // The pointer comes from {10, 10} within the frame of the press. That long way lies before the
    // press and must not be counted as a drag.
    game.hand.Press();
    game.Frames(1);
    game.hand.Release();
    game.Frames(2);
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, AHandThatTremblesStillClicks)
{
    // At 192 dots per inch this is 9 / 192, about 0.05 inch. A limit for drags counted in bare
    // pixels would take it for a movement.
    constexpr float pixels = 9;
    game.window.dotsPerInch = 192; // a pixel is small
    Meet();
    const CombatantPtr acting = Acting();
    const Vec2 goal = PlaceOf(*Goal());
    game.hand.Move(goal);
    game.hand.Press();
    // The hand goes to and fro between the goal and 9 pixels beside it. The tenth move, with i =
    // 9, ends on the goal again. The division is needed because the hand takes panel units.
    for (int i = 0; i < 10; i++)
        game.hand.Move(goal + Vec2{i % 2 == 0 ? pixels / game.panel.PixelsPerUnit() : 0, 0});
    game.hand.Release();
    game.Frames(2);
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, AQuickDragOnASlowComputerIsNoClick)
{
    Meet();
    const CombatantPtr acting = Acting();
    const Vec2 goal = PlaceOf(*Goal());
    // The press falls 100 units beside the goal, and the release in the same frame as the arrival
    // there. The way between must count though no frame has shown it.
    game.hand.Move(goal + Vec2{100, 0});
    game.hand.Press();
    Devices& devices = game.services.Get<Devices>();
    devices.Feed({.kind = DeviceEvent::Move, .value = game.panel.ToScreen(goal)}); // in the frame of the release
    game.hand.Release();
    game.Frames(2);
    EXPECT_EQ(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, QuickSwipesOnASlowTabletAreNoTaps)
{
    Devices& devices = game.services.Get<Devices>();
    devices.hasTouch = true;
    devices.hasMouse = false;
    Meet();
    const CombatantPtr acting = Acting();
    const Vec2 goal = PlaceOf(*Goal());
    for (int swipe = 0; swipe < 2; swipe++) { // a second tap would carry out what the first one has chosen
        // The swipe starts 200 units aside. Both events fed below come before the next frame, so
        // the finger arrives and leaves without ever being seen on its way.
        game.finger.Move(goal + Vec2{200, 0});
        game.finger.Press();
        devices.Feed({.kind = DeviceEvent::Touch, .down = true, .value = game.panel.ToScreen(goal)});
        devices.Feed({.kind = DeviceEvent::Touch, .value = game.panel.ToScreen(goal)}); // in the same frame
        game.Play(1);
    }
    EXPECT_EQ(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, APadClicksOnASlowComputerWhileItsStickStillLeads)
{
    constexpr double slowFrame = 0.15;
    Meet();
    const CombatantPtr acting = Acting();
    // The pointer starts 20 units to the left, and the stick leads it to the right across the
    // goal.
    game.hand.Move(PlaceOf(*Goal()) - Vec2{20, 0});
    Devices& devices = game.services.Get<Devices>();
    const int shoulder = devices.Find("<Gamepad>/rightShoulder")->index;
    devices.Feed({.kind = DeviceEvent::Stick, .index = 1, .value = {0.5f, 0}});
    // Press and release each take a frame of 0.15 seconds, in which the stick moves the pointer a
    // good way. That must not turn the click into a drag.
    for (const bool down : {true, false}) {
        devices.Feed({.kind = DeviceEvent::Pad, .index = shoulder, .down = down});
        game.Frames(1, slowFrame);
    }
    game.Tilt("<Gamepad>/rightStick", {});
    game.Frames(2);
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, AClickMeansWhatLayThereThoughThePointerHasGoneOn)
{
    Meet();
    const CombatantPtr acting = Acting();
    game.hand.Move(PlaceOf(*Goal()));
    game.hand.Press();
    Devices& devices = game.services.Get<Devices>();
    // The events keep their order: the button is let go over the goal, and only then does the
    // pointer leave. Taking the place from the end of the frame would lose the click.
    devices.Feed({.kind = DeviceEvent::Button, .down = false});
    devices.Feed({.kind = DeviceEvent::Move, .value = {10, 590}}); // in the same frame
    game.Frames(2);
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, ItsViewShowsWhoeverActsAndStaysOverTheBoard)
{
    Meet();
    IArena& arena = game.services.Get<IArena>();
    const auto isSeen = [this](const Combatant& who) {
        const Vec3 seen = Lens().ToView(fights.Current->Board->PlaceOf(who.Cell));
        // In front of the camera and within the picture, but what stands in its lowest 27 percent
        // doesn't count as seen.
        return seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0.27f && seen.y < 1;
    };
    const CombatantPtr newt = Board().Enemies[1];
    // Repeated until the view can come no nearer and go no further, so that the single Pan below
    // is tried at the very edge.
    for (int i = 0; i < 20; i++)
        arena.Zoom(0.8f, {0.5f, 0.5f});
    for (int i = 0; i < 20; i++)
        arena.Pan({1, -1}, 1);
    EXPECT_FALSE(isSeen(*newt));
    const Vec3 corner = Lens().position;
    arena.Pan({1, -1}, 1);
    EXPECT_EQ(Lens().position, corner) << "there the board ends";
    game.Finish(arena.LookAtAsync(newt));
    game.Frames(2);
    EXPECT_TRUE(isSeen(*newt));
    // With so much speed the newt can walk far, which would drag along a view that followed him.
    // Current must be his too, as he is made to act out of turn.
    newt->Speed = 9;
    Board().Current = newt.get();
    const Vec3 there = Lens().position;
    game.Finish(fights.Current->LetActAsync(newt));
    EXPECT_EQ(Lens().position, there) << "it doesn't run after those who walk";
    // Back in the view of the start, the whole party has to fit in.
    arena.ResetView();
    for (const CombatantPtr& who : Board().Party)
        EXPECT_TRUE(isSeen(*who));
}

TEST_F(EnhancedFightOnScreen, WhatTwoFingersHoldStaysBetweenThemAsTheyZoomIn)
{
    TakeMouseAway();
    Meet();
    IArena& arena = game.services.Get<IArena>();
    const auto seen = [this](const Combatant& who) { return Lens().ToView(fights.Current->Board->PlaceOf(who.Cell)); };
    const Combatant& newt = *Board().Enemies[1];
    const Vec3 before = seen(newt);
    // Sixty steps of 0.98 make about 0.3 together. A small slip in each would add up, so the final
    // place tells whether the point between the fingers really stays fixed.
    for (int i = 0; i < 60; i++) // a frame each
        arena.Zoom(0.98f, {before.x, before.y});
    EXPECT_NEAR(seen(newt).x, before.x, 0.01f);
    EXPECT_NEAR(seen(newt).y, before.y, 0.01f);
    arena.ResetView();
    const Vec3 acting = seen(*Acting());
    EXPECT_TRUE(acting.x > 0.1f && acting.x < 0.9f && acting.y > 0.3f && acting.y < 0.86f);
}

TEST_F(EnhancedFightOnScreen, AnUprightPhoneShowsAFoeWithThoseToWhomHeGoes)
{
    TakeMouseAway();
    // Resized before Meet, so that the fight is laid out for the upright window from its start.
    game.window.Resize(450, 975);
    Meet();
    const CombatantPtr newt = Board().Enemies[0];
    // Three places towards the edges, two of them at opposite sides of the same row, since a
    // narrow view has the most trouble with what lies far apart.
    for (const BoardCell cell : {BoardCell{7, 6}, BoardCell{0, 6}, BoardCell{7, 3}}) {
        newt->Cell = cell;
        game.Finish(game.services.Get<IArena>().LookAtAsync(newt));
        game.Frames(2);
        for (const Combatant* const who : Board().AllCombatants()) {
            const Vec3 seen = Lens().ToView(fights.Current->Board->PlaceOf(who->Cell));
            // The margins are narrow at the sides and wide above and below: everybody must lie
            // between 0.3 and 0.86 of the height.
            EXPECT_TRUE(seen.x > 0.05f && seen.x < 0.95f && seen.y > 0.3f && seen.y < 0.86f)
                << "with a newt at column " << cell.Column << " one is at " << seen.x << ", " << seen.y;
        }
    }
}

struct AFightOnAnUprightPhone : EnhancedFightOnScreen {
    AFightOnAnUprightPhone() : EnhancedFightOnScreen(280) {}

    /// How much of the screen the party covers.
    auto PixelsOfParty()
    {
        const auto count = [this](Rgba tint) {
            // The figures are tinted directly, so the picture shows the party in a colour that can
            // be counted.
            const auto* const figures = world.Scene()->Root->FindAll<BoardFigures>().at(0);
            for (const CombatantPtr& member : Board().Party)
                figures->FigureOf(*member)->Tint(tint);
            game.Frames(1);
            // A pixel counts if red is strong and more than four times the green: 200 with 30
            // does, as 200 > 120, but 200 with 60 doesn't, as 240 is more.
            return std::ranges::count_if(game.Picture().pixels, [](Pixel p) { return p.r > 90 && p.r > 4 * p.g; });
        };
        const auto tinted = count({1, 0, 0, 1});
        // The second count takes off what is red without the tint, and at the same time gives the
        // figures their usual look back.
        return tinted - count({});
    }
};

TEST_F(AFightOnAnUprightPhone, ShowsThePartyLargerAsOneComesNearer)
{
    TakeMouseAway();
    Meet();
    game.Play(1);
    auto before = PixelsOfParty();
    EXPECT_GT(before, 500);
    for (int step = 1; step <= 3; step++) {
        const Vec3 place = Lens().ToView(fights.Current->Board->PlaceOf(Acting()->Cell));
        // Zooming about the acting member keeps the party in sight; otherwise part of it could
        // leave the picture, and the count would shrink.
        game.services.Get<IArena>().Zoom(0.8f, {place.x, place.y});
        const auto now = PixelsOfParty();
        // At 0.8 of the distance a figure is 1.25 times as large each way and covers about 1.56
        // times the pixels. 1.2 leaves room for parts that are hidden.
        EXPECT_GT(now, before * 1.2) << step;
        before = now;
    }
}

TEST_F(EnhancedFightOnScreen, NamesWhoeverWalks)
{
    Meet();
    const auto name = game.hand.Find("#ec-desk-banner-text");
    // Where each newt stood at first. One who is elsewhere while the arena is busy is on his way.
    std::map<const Combatant*, BoardCell> standing;
    for (const CombatantPtr& newt : Board().Enemies)
        standing[newt.get()] = newt->Cell;
    std::map<const Combatant*, std::string> walked;
    for (int turn = 0; turn < 8 && walked.size() < standing.size(); turn++) {
        game.Tap("<Keyboard>/d");
        game.Tap("<Keyboard>/d");
        // The banner is read while the fight runs on, because by the time a member waits again it
        // names somebody else.
        game.PlayUntil([&] {
            const Combatant* const acting = Board().Current;
            const auto from = standing.find(acting);
            // emplace keeps the first name found for a newt, so later frames can't mend one that
            // was wrong when he set out.
            if (from != standing.end() && from->second != acting->Cell && fights.ArenaBusy())
                walked.emplace(acting, name->Text());
            return Acting() != nullptr;
        });
    }
    // For a newt who never walked, the map yields an empty text, and the expectation fails too.
    EXPECT_TRUE(walked[Board().Enemies[0].get()].ends_with("A's turn"));
    EXPECT_TRUE(walked[Board().Enemies[1].get()].ends_with("B's turn"));
}

TEST_F(EnhancedFightOnScreen, LetsArrowsLeadOverItsStones)
{
    Meet();
    const CombatantPtr acting = Acting();
    // The pointer rests on a stone, so the arrows have a place to start from and don't belong to
    // the board.
    game.hand.Move(game.hand.Find("#ec-stone-Rest")->Bound().Centre());
    game.Tap("<Keyboard>/rightArrow");
    game.Tap("<Keyboard>/upArrow");
    EXPECT_EQ(game.panel.Focused(), game.hand.Find("#ec-stone-Defend"));
    game.Tap("<Keyboard>/enter");
    PlayToNextTurn();
    // The flag shows that this stone's own order was carried out; a changed turn alone could come
    // from any order.
    EXPECT_TRUE(acting->Has(CombatantFlags::Parry));
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, PointsAtAFoeByItsRow)
{
    Meet();
    const Combatant& newt = *Board().Enemies[1];
    game.hand.Move(PlaceOf({6, 2})); // and from the board at once to the list
    // The last row belongs to the second newt. The cursor has to follow the list although the
    // board was pointed at a moment before.
    game.hand.Move(game.hand.Find("#ec-desk-foe-rows")->Children().back()->Bound().Centre());
    game.Frames(3);
    EXPECT_EQ(fights.Current->Board->Marks->Cursor, newt.Cell);
}

TEST_F(EnhancedFightOnScreen, WhoPointsAtAFoesHeadMeansTheFoe)
{
    Meet();
    const Combatant& newt = *Board().Enemies.back();
    EXPECT_EQ(MeantBy(newt, 0.9f), newt.Cell);
    EXPECT_NE(MeantBy(newt, 1.05f), newt.Cell) << "one sees what is behind him";
}

// The parameter goes to Meet as isEnhanced, so each of these tests runs in the new view and in the
// old one.
struct PointingInAFight : EnhancedFightOnScreen, testing::WithParamInterface<bool> {
    void ExpectMeantFromFeetToHead(const Combatant& who)
    {
        for (const float height : {0.2f, 0.4f, 0.6f, 0.9f})
            EXPECT_EQ(MeantBy(who, height), who.Cell) << height;
    }
    void ExpectNeighboursApart()
    {
        const auto& figures = *world.Scene()->Root->FindAll<BoardFigures>().front();
        const auto& foes = Board().Enemies;
        // The test makes sense only if the two foes stand side by side at the start, the second
        // one column further.
        ASSERT_EQ(foes[1]->Cell, foes[0]->Cell + (BoardStep{1, 0}));
        for (const std::size_t foe : {0, 1}) {
            EXPECT_EQ(MeantBy(*foes[foe], 0.7f), foes[foe]->Cell) << foe;
            // 1 - foe is the other of the two. His figure must stay solid, as he stands beside the
            // place that is pointed at and not before it.
            EXPECT_EQ(figures.FigureOf(*foes[1 - foe])->Object().Find<MeshRenderer>()->seeThrough, 1) << foe;
        }
    }
};
INSTANTIATE_TEST_SUITE_P(InBothViews, PointingInAFight, testing::Bool());

TEST_P(PointingInAFight, MeansNotTheNeighbour)
{
    Meet(GetParam(), "1/10,14:16,18", "1/10,14:18,18");
    ExpectNeighboursApart();
}

TEST_P(PointingInAFight, MeansNotTheGiantBesideAGiant)
{
    Meet(GetParam(), "1/11,14:34,4", "1/11,14:34,6");
    ExpectNeighboursApart();
}

TEST_P(PointingInAFight, MeansNotTheOneBehind)
{
    Meet(GetParam(), "1/10,14:16,18", "1/10,14:18,18");
    const Combatant& before = *Board().Enemies[0];
    // The second foe comes one row behind the first, where their pictures overlap the most.
    Board().Enemies[1]->Cell = before.Cell + BoardStep{0, 1};
    Redraw();
    ExpectMeantFromFeetToHead(before);
}

TEST_P(PointingInAFight, MeansNotTheOneBehindWhoStandsOverABody)
{
    Meet(GetParam(), "1/10,14:16,18", "1/10,14:18,18");
    Combatant &body = *Board().Enemies[0], &behind = *Board().Enemies[1], &before = *Board().Enemies[2];
    // The body has to be dead before another fighter is put into its cell, and his fall is shown
    // so that it really lies there.
    fights.Current->Runtime->Harm.Kill(body, CombatEncounter::Fall::Shown);
    behind.Cell = body.Cell;
    before.Cell = body.Cell - BoardStep{0, 1};
    Redraw();
    ExpectMeantFromFeetToHead(before);
}

TEST_P(PointingInAFight, MeansADiamondAndNotTheBeamBehindIt)
{
    Meet(GetParam(), "1/12,14:26,9", "1/12,14:29,9");
    constexpr BoardCell diamond{2, 4};
    // Guards the number of the cell: if the board were laid out otherwise, the test would point at
    // empty ground.
    ASSERT_EQ(fights.Current->Runtime->State.Board.Grid.TerrainAt(diamond), CombatTerrain::Pushable);
    Acting()->Cell = diamond - BoardStep{0, 1};
    Redraw();
    // The higher the pointer, the more it lies over what is behind the diamond. At each height the
    // diamond itself must be meant.
    for (const float height : {0.3f, 0.9f, 1.5f}) {
        game.hand.Move(OnScreen(fights.Current->Board->PlaceOf(diamond) + Vec3{0, height, 0}));
        game.Frames(3);
        EXPECT_EQ(fights.Current->Board->Marks->Cursor, diamond) << height;
    }
}

TEST_P(PointingInAFight, SendsNobodyIntoTheBeamBehindADiamondOutOfReach)
{
    Meet(GetParam(), "1/12,14:26,9", "1/12,14:29,9");
    constexpr BoardCell diamond{2, 4}, beam{2, 5};
    // Two rows away, at {2, 2}, he doesn't stand next to the diamond and so can't push it.
    Acting()->Cell = diamond - BoardStep{0, 2};
    Redraw();
    // The beam's cell would be accepted as a goal from here, and the way leads through the beam. A
    // click that went past the diamond would therefore really send him there.
    ASSERT_TRUE(fights.TakesCell(beam));
    ASSERT_TRUE(fights.LeadsThroughABeam(beam));
    const auto acting = Acting();
    const BoardCell before = acting->Cell;
    for (const float height : {0.3f, 0.9f, 1.5f}) {
        game.hand.Move(OnScreen(fights.Current->Board->PlaceOf(diamond) + Vec3{0, height, 0}));
        game.hand.Press();
        game.hand.Release();
        game.Frames(3);
        EXPECT_EQ(acting->Cell, before) << height;
    }
}

TEST_P(PointingInAFight, MeansEachOfItsBodiesAfterwards)
{
    Meet(GetParam());
    // A copy of the list, because the encounter is out of reach once the fight is over, and the
    // number is compared after that.
    const auto enemies = Board().Enemies;
    for (std::size_t i = 0; i < enemies.size(); i++) {
        // The bodies are put side by side in row 4, from column 3 on, so that none hides another.
        enemies[i]->Cell = {3 + static_cast<int>(i), 4};
        fights.Current->Runtime->Harm.Kill(*enemies[i], CombatEncounter::Fall::Shown);
    }
    // Killing them directly ends no turn. The member has to defend before the fight finds that it
    // is won.
    game.Tap("<Keyboard>/d");
    game.Tap("<Keyboard>/d");
    game.PlayUntil([&] { return !fights.Current; });
    game.Play(2);
    const auto bodies = world.Scene()->Root->FindAll<ArenaCorpse>();
    ASSERT_EQ(bodies.size(), enemies.size());
    // The picker of the travel view is asked, for the bodies stay in the world after the board has
    // gone.
    const WorldPicker picker(*world.Camera(), game.services.Get<WorldViewport>(), {0, 0, 800, 600});
    for (const ArenaCorpse* const body : bodies) {
        const auto seen = picker.ScreenPointOf(body->Object().World().place + Vec3{0, 0.5f, 0});
        ASSERT_TRUE(seen);
        EXPECT_EQ(picker.Pick<ArenaCorpse>(*seen), body) << body->RosterSlot;
    }
}

struct FightWithAPotLid : EnhancedFightOnScreen, testing::WithParamInterface<bool> {
    // The scripted pick takes the place of the spell screens, so the spell is settled before the
    // test points at anybody.
    FightWithAPotLid() : EnhancedFightOnScreen(800, std::make_shared<ScriptedPick>()) {}
};

TEST_P(FightWithAPotLid, PointingAtAFriendsHeadMeansTheFriendWhenTheSpellCanBeCastOnHim)
{
    Meet(GetParam());
    const Combatant& friendly = *Board().Party[1];
    // Before the spell his cell is no goal. The same height is tried again below, so only the
    // pending spell can make the difference.
    EXPECT_NE(MeantBy(friendly, 0.9f), friendly.Cell) << "he hides no cell to which one can go";
    constexpr int potLid = 6;
    pick->spell = CastChoice{potLid, 5};
    Cast();
    game.Play(1);
    ASSERT_TRUE(fights.PickPending());
    EXPECT_EQ(MeantBy(friendly, 0.9f), friendly.Cell);
    // MeantBy has left the pointer on his head, and the click falls there.
    game.hand.Press();
    game.hand.Release();
    game.Frames(3);
    EXPECT_FALSE(fights.PickPending());
}
INSTANTIATE_TEST_SUITE_P(InBothViews, FightWithAPotLid, testing::Bool());

TEST_F(EnhancedFightOnScreen, AFoeWhomAnotherHidesCanBeMeantToo)
{
    Meet(false); // nobody turns the old view
    CombatEncounter& board = Board();
    const auto acting = Acting();
    Combatant &before = *board.Enemies[0], &behind = *board.Enemies[1];
    // Nobody moves in between, so the places are chosen by hand: one diagonal step from the
    // member, and a second foe straight behind the first.
    before.Cell = acting->Cell + BoardStep{1, 1};
    behind.Cell = before.Cell + BoardStep{0, 1};
    Redraw();
    const auto pointedAt = [&](BoardCell cell) {
        game.hand.Move(PlaceOf(cell));
        game.Frames(3);
        return fights.Current->Board->Marks->Cursor;
    };
    // Pointing at the ground of the hidden foe's cell must mean him, even though the other one's
    // picture lies over it.
    EXPECT_EQ(pointedAt(behind.Cell), behind.Cell);
    EXPECT_EQ(pointedAt(before.Cell), before.Cell);
    fights.Current->Runtime->Harm.Kill(behind, CombatEncounter::Fall::Unseen);
    EXPECT_EQ(pointedAt(behind.Cell), before.Cell) << "an empty cell is the picture's before it";
}

TEST_F(EnhancedFightOnScreen, AFoeInReachIsMeantByAllThatIsSeenOfHimBehindOneOutOfReach)
{
    Meet(false, "1/10,16:24,20", "1/10,16:26,20");
    const Combatant &before = *Board().Enemies[0], &behind = *Board().Enemies[1];
    // The front one is no goal for the acting member. Where the two pictures overlap, the one who
    // can be reached has to win.
    ASSERT_FALSE(fights.TakesCell(before.Cell));
    for (const float height : {0.1f, 0.3f, 0.5f, 0.7f})
        EXPECT_EQ(MeantBy(behind, height), behind.Cell) << height;
}

TEST_F(EnhancedFightOnScreen, WhatStandsBesideTheBoardDoesntAnswer)
{
    Meet(false);
    const auto things = WorldEntity::On(world.Scene()->Root->In());
    SceneObject& stump = (*std::ranges::find(things, "stump", &WorldEntity::Name))->Object();
    // Columns begin at 0, so -1 is right beside the board, where the thing is in plain sight.
    stump.SetWorldPosition(fights.Current->Board->PlaceOf({-1, 4}));
    game.Frames(1);
    // What was said as the fight began would otherwise be taken for an answer to the click.
    dialogs->Shown.clear();
    game.hand.Move(OnScreen(stump.World().Point(stump.Find<ClickBox>()->box.centre)));
    game.hand.Press();
    game.hand.Release();
    game.Frames(2);
    EXPECT_TRUE(dialogs->Shown.empty());
}

TEST_F(EnhancedFightOnScreen, OnlyWhoStandsBeforeThePlaceThatIsPointedAtIsSeeThrough)
{
    Meet();
    // Somebody who isn't acting, so that his look depends on nothing but the pointer.
    const CombatantPtr member = *std::ranges::find_if(Board().Party, [&](const auto& who) { return who != Acting(); });
    member->Cell = {6, 0};
    Redraw();
    const auto& figures = *world.Scene()->Root->FindAll<BoardFigures>().front();
    const auto isSeeThrough = [&](std::optional<BoardCell> cell) {
        // Without a cell the pointer goes to the corner of the window, away from the board.
        game.hand.Move(cell ? PlaceOf(*cell) : Vec2{1, 1});
        game.Frames(3);
        return figures.FigureOf(*member)->Object().Find<MeshRenderer>()->seeThrough < 1;
    };
    // He stands at {6, 0}, directly before this cell. {2, 1} lies in the same row but four columns
    // aside, and he hides nothing there.
    EXPECT_TRUE(isSeeThrough(BoardCell{6, 1}));
    EXPECT_FALSE(isSeeThrough(BoardCell{6, 0})) << "he stands there himself";
    EXPECT_FALSE(isSeeThrough(BoardCell{2, 1}));
    EXPECT_FALSE(isSeeThrough({})) << "nothing is pointed at";
}

TEST_F(EnhancedFightOnScreen, TheLastBlowIsToldBeforeTheLastWords)
{
    Meet();
    WinByABlow();
    const CombatRuntime& fight = *fights.Current->Runtime;
    game.PlayUntil([&] { return fight.State.HasEnded; });
    // With the count of 1 the newest line is taken. It has to be on the screen at the moment the
    // fight ends, before the last words cover it.
    EXPECT_TRUE(game.hand.Sees(fight.State.Log.Last(1, fight.State.Log.Count()).front()));
    EXPECT_TRUE(fights.Current->Board->Rings().empty()) << "it is nobody's turn";
}

TEST_F(EnhancedFightOnScreen, TheOldParchmentIsEmptyInAFoesTurn)
{
    Meet(false);
    ChooseHotSpoon();
    constexpr auto question = "Choose a target";
    EXPECT_TRUE(game.hand.Sees(question));
    // With no member ready any more, the cast is followed by a foe's turn, the one in which the
    // parchment must be empty.
    for (const CombatantPtr& member : Board().Party)
        member->Clear(CombatantFlags::Ready); // the newts are next
    game.hand.Move(PlaceOf(Board().Enemies[0]->Cell));
    game.hand.Press();
    game.hand.Release();
    game.PlayUntil([this] { return fights.ArenaBusy(); });
    // The question stays while the spell is on its way and goes only when the arena rests again.
    EXPECT_TRUE(game.hand.Sees(question));
    game.PlayUntil([this] { return !fights.ArenaBusy(); });
    game.Frames(1);
    EXPECT_FALSE(game.hand.Sees("#OrvCombatParchmentPanel"));
}

TEST_F(EnhancedFightOnScreen, TheOldParchmentStaysUnderTheLastWords)
{
    Meet(false);
    WinByABlow();
    // Holds the last words open, so that the parchment can be looked at under them.
    Completion<> read;
    dialogs->Thinking = read.AsTask();
    game.PlayUntil([this] { return fights.Current->Runtime->State.HasEnded; });
    game.Play(0.5);
    ASSERT_TRUE(fights.ArenaShown());
    EXPECT_TRUE(game.hand.Sees("#OrvCombatParchmentPanel"));
    // The page is turned so that the fight can come to its end before the test does.
    read.Set();
    game.Play(1);
}

TEST_F(EnhancedFightOnScreen, NobodyTurnsToAStrikerWhoIsStillOnHisWay)
{
    Meet();
    const FightBoard& board = *fights.Current->Board;
    const CombatantPtr acting = Acting(), newt = Board().Enemies[0];
    Board().Enemies[1]->Cell = {7, 12};
    // The whole party is put there first, the acting member included; he gets his own cell only
    // afterwards. In the other order he would be moved into the crowd as well.
    for (const CombatantPtr& other : Board().Party)
        other->Cell = {3, 6}; // in the way: he has to strike from the side
    acting->Cell = {3, 2};
    acting->Speed = 9;
    newt->Cell = {3, 7};
    newt->Health = 1;
    newt->Stamina = 0;
    game.services.Get<IArena>().Redraw();
    game.hand.Move(PlaceOf(newt->Cell));
    game.PlayUntil([this] { return !fights.ArenaBusy(); });
    game.Frames(2);

    const auto& figures = *world.Scene()->Root->FindAll<BoardFigures>().front();
    const CreatureFigure &striker = *figures.FigureOf(*acting), &struck = *figures.FigureOf(*newt);
    const std::uint16_t before = struck.Heading;
    fights.Current->Runtime->State.Rnd = [](int) { return 0; };
    game.hand.Press();
    game.hand.Release();
    // By the rules the newt is dead as soon as the blow is ordered, while the striker's figure is
    // still walking. That gap is what the test is about.
    ASSERT_TRUE(newt->IsDead());
    EXPECT_EQ(striker.Heading, board.FacingOf(4)) << "straight on";
    // The striker's Cell is already the one he strikes from, so the distance to it tells how far
    // his figure still has to go. Until it is below 0.1, the newt may not turn.
    for (; Length(striker.Place() - board.PlaceOf(acting->Cell)) > 0.1f; game.Frames(1))
        ASSERT_EQ(struck.Heading, before);
    game.Frames(2);
    EXPECT_NE(struck.Heading, before);
}

TEST_F(EnhancedFightOnScreen, TheOldStonesAreThereAsSoonAsTheSpellsAreGone)
{
    Meet(false);
    const FightPanels& panels = fights.Current->Runtime->Panels;
    while (panels.WhyNotCast(*Acting()) != CombatCapability::CastRefusal::None) {
        game.Tap("<Keyboard>/d");
        PlayToNextTurn();
    }
    ScreenNavigator& screens = game.services.Get<ScreenNavigator>();
    const ScreenPtr travel = screens.Current();
    game.Tap("<Keyboard>/c");
    game.Play(2);
    ASSERT_NE(screens.Current(), travel);
    game.Tap("<Keyboard>/escape");
    // Waits only until the travel screen is active again and no frame longer, since a stone that
    // comes late would be missed otherwise.
    game.PlayUntil([this] { return game.services.Get<InGameScreen>().IsActiveAndEnabled(); });
    for (int frame = 0; frame < 10; frame++) {
        const Ui::ElementPtr stone = game.hand.Find("#imagebutton_32");
        // An empty text means that nothing stands in the way of a click. It is asked in each of
        // ten frames, as a stone might also vanish again.
        ASSERT_EQ(game.panel.WhyNoClick(*stone), "") << frame;
        game.Frames(1);
    }
}

TEST_F(EnhancedFightOnScreen, TheOldFrameHidesTheCompass)
{
    Meet(false);
    const Ui::ElementPtr frame = game.hand.Find("#combat_frame"), compass = game.hand.Find("#OrvCompassWindow");
    // Only among children of the same parent do the indices tell who is drawn over whom; the later
    // one covers the earlier.
    ASSERT_EQ(frame->Parent(), compass->Parent());
    EXPECT_GT(frame->Index(), compass->Index());
}

TEST_F(EnhancedFightOnScreen, TheOldStonesAreNeverSeenWithoutTheirFrame)
{
    Meet(false);
    const CombatantPtr acting = Acting();
    const auto& travel = game.services.Get<InGameScreen>();
    const auto lookAndLeave = [&] {
        // Half of the frames watch the other screen open and half watch it close, with Escape in
        // the middle. The check runs in each, as a wrong picture would last only briefly.
        for (int frame = 0; frame < 120; frame++) {
            if (frame == 60) {
                EXPECT_FALSE(travel.IsActiveAndEnabled());
                game.Tap("<Keyboard>/escape");
            }
            game.Frames(1);
            ASSERT_TRUE(travel.IsActiveAndEnabled() || !game.hand.Sees("#imagebutton_19")) << frame;
        }
        PlayToNextTurn();
        EXPECT_TRUE(game.hand.Sees("#imagebutton_19"));
    };
    const Fight& fight = *fights.Current;
    // Not awaited, because the task ends only when the pack is closed, and the loop does that.
    // Looking into a stolen pack leaves the turn as it is, unlike the screen behind U.
    Forget(fight.Host->OpenStolenPack(fight.Runtime->Fighters.PackOf(*Board().Enemies[0])));
    lookAndLeave();
    EXPECT_EQ(Acting(), acting);
    game.Tap("<Keyboard>/u");
    lookAndLeave();
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, GoodsThatFindNoPackWaitForItsEnd)
{
    Meet();
    const RuntimeContainerPtr pile = session.Containers.GroundPile();
    // Goods on the ground would normally ask for a screen of their own. During the fight the
    // travel screen must stay, and the pile must keep them.
    pile->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{72, 3}));
    game.Play(1);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
    EXPECT_EQ(pile->Items.size(), 1u);
}

TEST_F(EnhancedFightOnScreen, NothingStandsBeforeTheBoardHoweverOneTurnsTheView)
{
    Meet();
    IArena& arena = game.services.Get<IArena>();
    const auto board = fights.Current->Board;
    const auto things = WorldEntity::On(world.Scene()->Root->In());
    SceneObject& tree = (*std::ranges::find(things, true, &WorldEntity::IsSprite))->Object();
    // Four rows beyond the far edge of the board, so it is out of the way as long as nobody turns
    // the view.
    tree.SetWorldPosition(board->PlaceOf({3, CombatGrid::Height + 4}));
    // The arena is shown anew so that it takes the moved tree into account.
    game.Finish(arena.ShowArenaAsync(board));
    EXPECT_TRUE(tree.IsActive()) << "it stands behind the board";
    // Turn counts in pixels, so 180 degrees are divided by the degrees that one pixel makes.
    const float halfTurn = 180 / EnhancedCombatLayout().OrbitDegreesPerPixel;
    // After the first half turn the tree is between the eye and the board and must be hidden;
    // after the second it is behind again and comes back.
    for (const bool isBehind : {false, true}) {
        arena.Turn({halfTurn, 0});
        game.Frames(2);
        EXPECT_EQ(tree.IsActive(), isBehind);
    }
    // A third half turn hides it once more, so that taking the arena away has something to
    // restore.
    arena.Turn({halfTurn, 0});
    game.Frames(2);
    game.Finish(arena.ShowArenaAsync(nullptr));
    EXPECT_TRUE(tree.IsActive());
}

TEST_F(EnhancedFightOnScreen, AWoodBehindThePartyDoesNotReachOverIt)
{
    Meet();
    const auto things = WorldEntity::On(world.Scene()->Root->In());
    SceneObject& wood = (*std::ranges::find(things, "edge of a wood", &WorldEntity::Name))->Object();
    const Vec3 eye = Lens().position, ahead = Lens().Forward();
    constexpr float back = 70, hill = 15;
    wood.SetWorldPosition({eye.x - back * ahead.x, hill, eye.z - back * ahead.z});
    // This direction is at right angles to the view: ahead.x * ahead.z - ahead.z * ahead.x = 0.
    wood.SetWorldRotation(Quaternion::Looking({ahead.z, 0, -ahead.x})); // its long side along the view
    const Box box = wood.FindAll<MeshRenderer>().back()->WorldBounds();
    // The wood's own place is 70 units behind the eye, yet its box reaches round the eye on both
    // axes. Judging by the place alone would leave it standing.
    ASSERT_LT(std::abs(eye.x - box.centre.x), box.half.x);
    ASSERT_LT(std::abs(eye.z - box.centre.z), box.half.z);
    game.Finish(game.services.Get<IArena>().ShowArenaAsync(fights.Current->Board));
    EXPECT_FALSE(wood.IsActive());
}

TEST_F(EnhancedFightOnScreen, LeavesTheTravelViewAsItWas)
{
    // The travel view then fills only a part of the window, so its aspect differs from that of the
    // fight, and a wrong one afterwards is noticed.
    EnhancedFeature::FullScreenTravel.Set(false);
    Meet();
    EXPECT_NE(Lens().aspect, before.aspect) << "it fills the window";
    for (const CombatantPtr& newt : Board().Enemies)
        fights.Current->Runtime->Harm.Kill(*newt, CombatEncounter::Fall::Shown);
    game.Tap("<Keyboard>/d");
    game.Tap("<Keyboard>/d");
    game.PlayUntil([this] { return !fights.ArenaShown(); });
    game.Frames(2);
    // The board has gone but the fight isn't over yet. Its desk must not outlast it into the
    // light.
    EXPECT_FALSE(game.hand.Sees("#ec-desk")) << "it goes while all is dark";
    game.PlayUntil([this] { return !fights.Current; });
    game.Frames(3);
    EXPECT_NEAR(Lens().fieldOfView, before.fieldOfView, 0.01);
    EXPECT_NEAR(Lens().aspect, before.aspect, 0.01);

    const Image after = game.Picture();
    // A zone built from nothing is the measure: each pixel has to agree, so neither the bodies nor
    // anything the arena hid may be missing.
    game.Finish(world.BuildAsync()); // as if one came here now
    world.Party()->SyncToCamera();
    game.Frames(3);
    const Image anew = game.Picture();
    EXPECT_TRUE(after.pixels == anew.pixels) << "with whoever fell";
}

TEST_F(EnhancedFightOnScreen, ItsViewComesBackWhenAMemberHasSpoken)
{
    for (const bool isEnhanced : {true, false}) {
        SCOPED_TRACE(isEnhanced);
        Meet(isEnhanced);
        // Keeps where cell {0, 0} was seen when the lambda was made, and measures from there how
        // far it has shifted on the screen.
        const auto moved = [this, board = PlaceOf({0, 0})] { return Length(PlaceOf({0, 0}) - board); };
        Connection speaks = world.TurnToSpeaker(1);
        EXPECT_GT(moved(), 100);
        // The view stays turned to the speaker as long as the connection lasts, so ending it is
        // what brings the board back.
        speaks.End();
        EXPECT_LT(moved(), 1);
    }
}

TEST_F(EnhancedFightOnScreen, ItsViewFitsAWindowThatChangesWhileAMemberSpeaks)
{
    Meet();
    Connection speaks = world.TurnToSpeaker(1);
    game.window.Resize(600, 800);
    game.Frames(2);
    // Measured after the resize, as the old place would mean nothing in a window of another shape.
    // Ending the speech must then leave the cell where the new window has put it.
    const Vec2 board = PlaceOf({0, 0});
    speaks.End();
    EXPECT_LT(Length(PlaceOf({0, 0}) - board), 1);
}

TEST_F(EnhancedFightOnScreen, WhoeverHasLostItStillSeesTheBattlefield)
{
    Meet();
    FightHarm& harm = fights.Current->Runtime->Harm;
    const CombatantPtr last = Acting();
    for (const CombatantPtr& member : Board().Party) {
        // The acting member is spared for now, because the fight needs him to pass the turn to a
        // newt.
        if (member != last)
            harm.Kill(*member, CombatEncounter::Fall::Shown);
    }
    game.Tap("<Keyboard>/d");
    game.Tap("<Keyboard>/d");
    harm.Kill(*last, CombatEncounter::Fall::Shown); // in a newt's turn
    game.PlayUntil([this] { return !fights.Current; });
    game.Frames(2);
    // The arena is still shown although Current is already null, so the two must not be taken for
    // the same thing.
    ASSERT_TRUE(fights.ArenaShown());
    EXPECT_TRUE(game.hand.Sees("#ec-desk")) << "under the last words";
    EXPECT_FALSE(game.hand.Sees("#combat_frame")) << "the old one's";
}

TEST_F(EnhancedFightOnScreen, TheNextOneForetellsAtOnceWhatIsUnderThePointer)
{
    Meet();
    game.hand.Move(PlaceOf(Board().Enemies[0]->Cell));
    // The pointer isn't moved again in either round. The second fight has to find the foe under it
    // by itself.
    for (int fight = 0; fight < 2; fight++) {
        game.Frames(5);
        EXPECT_TRUE(fights.Current->Board->Marks->Cursor);
        fights.Current->Abandon();
        game.Play(2);
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
        PlayToNextTurn();
    }
}

TEST_F(EnhancedFightOnScreen, GivesWayToTheOldOneInTheNextTurn)
{
    Meet();
    EXPECT_FALSE(game.hand.Sees("#imagebutton_32")) << "the old stones are hidden";
    GameOptions::Enhanced.Set(false);
    game.Frames(3);
    // Three frames after the change the running turn still has its new look, so the member isn't
    // robbed of the stones he is using.
    EXPECT_FALSE(game.hand.Sees("#imagebutton_32"));
    game.Tap("<Keyboard>/d");
    game.Tap("<Keyboard>/d");
    PlayToNextTurn();
    EXPECT_TRUE(game.hand.Sees("#imagebutton_32"));
    const CombatantPtr acting = Acting();
    // One click on the old stone must do, which shows that it works and isn't only drawn.
    game.hand.Click("#imagebutton_32");
    PlayToNextTurn();
    EXPECT_NE(Acting(), acting);
}

TEST_F(EnhancedFightOnScreen, WhoeverStealsGetsNoCoatAndNobodyElseGetsAnything)
{
    constexpr int coat = 48, rope = 81;
    Meet(false);
    const Fight& fight = *fights.Current;
    const auto goods = fight.Runtime->Fighters.PackOf(*fight.Encounter().Enemies[0]);
    goods->Items = {std::make_shared<RuntimeItem>(RuntimeItem{coat, 100, ItemFlags::Equipped}),
                    std::make_shared<RuntimeItem>(RuntimeItem{rope})};
    const auto& party = session.Marching.ActivePartyIndices;
    // His position in the active party, not his character's number, for the faces on the screen
    // are counted by position.
    const auto thief = std::ranges::find(party, Acting()->Character) - party.begin();
    Forget(fight.Host->OpenStolenPack(goods));
    game.Play(1);
    // Drags the item from its slot to a member's face and returns how many goods are left, so a
    // refusal shows as an unchanged number.
    const auto give = [&](int item, std::ptrdiff_t member) {
        const Vec2 from = game.hand.Find(fmt::format("#item_slot_{}", item))->Bound().Centre();
        game.hand.Move(from);
        game.hand.Press();
        game.hand.Move(from + Vec2{30, 30});
        game.hand.Move(game.hand.Find(fmt::format("#hotspot_{}", 2 + member))->Bound().Centre());
        game.hand.Release();
        game.Play(1);
        return goods->Items.size();
    };
    EXPECT_EQ(give(0, thief), 2u);
    // The remainder keeps the neighbour within a party of three: for a thief at 2 it is 0.
    EXPECT_EQ(give(1, (thief + 1) % 3), 2u);
    EXPECT_EQ(give(1, thief), 1u);
}

TEST(OldFight, FadesInWithItsStones)
{
    GameOptions::Enhanced.Set(false);
    HeadlessGame game({}, 800, 600);
    auto& session = game.services.Get<GameSession>();
    auto& fights = game.services.Get<FightInView>();
    BeginSampleGame(session);
    StandAt(session, "1/12,15:22,20");
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
    // Started by hand and not by Meet, which waits for a turn and would run past the moment the
    // board appears.
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    game.Play(1);
    game.Tap("<Keyboard>/enter"); // the first words
    game.PlayUntil([&] { return fights.ArenaShown(); });
    for (const CombatantPtr& enemy : fights.Current->Encounter().Enemies)
        enemy->Clear(CombatantFlags::Ready); // the party is first
    // Only a few frames are allowed after the board is there; by then the stones must be seen.
    game.Frames(5);
    EXPECT_TRUE(game.hand.Sees("#imagebutton_32"));
}

/// Though the mine itself is hidden there.
TEST(OldFight, AlsoBeginsForWhoWalksOnTheMapOfAMine)
{
    GameOptions::Enhanced.Set(false);
    const auto beginsAt = [](bool isOnMap) {
        // A quarter turn, if the whole circle is 0x10000 in 16 bits; the negative sign chooses its
        // side.
        constexpr std::int16_t east = -0x4000;
        // Each call plays a game of its own from the same place, so the two results can't
        // influence each other.
        HeadlessGame game({}, 400, 300);
        auto& session = game.services.Get<GameSession>();
        BeginSampleGame(session);
        StandAt(session, "2/21,20:8,20");
        session.Place.Rotation = east;
        game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
        game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
        if (isOnMap) {
            game.Tap("<Keyboard>/m");
            game.PlayUntil([&] { return game.hand.Sees("#OverheadMapScreen"); });
            game.Play(1);
        }
        // W is held and never let go, so the party walks until the fight stops it. Where it stands
        // then is compared.
        game.Hold("<Keyboard>/w");
        game.PlayUntil([&] { return game.services.Get<FightInView>().FightInProgress(); });
        return session.Place.PositionX;
    };
    // The same place on the map and in the mine means that what is shown has no influence on where
    // the foes notice the party.
    EXPECT_EQ(beginsAt(true), beginsAt(false));
}

} // namespace Quillmere
