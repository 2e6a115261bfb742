/*
 * Opens the character sheets, the book of spells and the temple through IPartyScreens and uses
 * them by mouse, keys, pad and touch. The Sheets fixture loads a new game and puts in scripted
 * dialogues, so that a test can read the numbers of those that were asked for; the TempleScreen
 * tests keep the game's own dialogues, as they look at what appears on the panel. A showing is a
 * task that stays open while the test acts, and is finished once the screen has gone. Illness,
 * gold and skills are set in the session beforehand and read there afterwards.
 */
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/rules/party/ChangedAttributes.hpp"
#include "game/rules/party/SkillEmphasis.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

class Sheets : public testing::Test {
protected:
    Sheets() : game([this](Services& s) { s.Put<IDialogManager>(dialogs); })
    {
        // The session below was already fetched before this load, so the tests rely on loading to
        // fill that same object.
        game.services.Get<IGameStateLoader>().LoadNewGame();
    }

    Task<> Show(int member)
    {
        // The task is handed back unfinished, with the sheet open; half a second is played so that
        // a caller can press things at once.
        Task<> showing = game.services.Get<IPartyScreens>().ShowSheetAsync(member);
        game.Play(0.5);
        return showing;
    }
    // Needs an open sheet, since the name is read from the first child of its plate.
    std::string Shown() { return game.hand.Find("#sheet_name_plate")->Children()[0]->Text(); }
    int Marks()
    {
        return static_cast<int>(
            game.panel.Root().FindAll([](const Ui::Element& e) { return e.Name() == "OrvCharacterSheetMark"; }).size());
    }

    // The order of these three matters: the game's set-up reads the dialogues, and the session is
    // asked of the finished game.
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
};

} // namespace

TEST_F(Sheets, ArePagesToTurn)
{
    const Task<> showing = Show(0);
    EXPECT_EQ(Shown(), "Tansy");
    game.hand.Click("#button_49");
    EXPECT_EQ(Shown(), "Borage") << "by mouse";
    game.Tap("<Keyboard>/space");
    EXPECT_EQ(Shown(), "Sorrel") << "by keys";
    game.Tap("<Keyboard>/1");
    EXPECT_EQ(Shown(), "Tansy");
    // The pad's button presses whatever has the focus, so the focus is put there first.
    game.panel.Focus(game.hand.Find("#button_49"));
    game.Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(Shown(), "Borage") << "by pad";
    game.finger.Click("#button_49");
    EXPECT_EQ(Shown(), "Sorrel") << "by touch";
    game.finger.Click("#button_49");
    EXPECT_EQ(Shown(), "Tansy") << "round and round";
    game.Tap("<Keyboard>/escape");
    game.Finish(showing);
    EXPECT_FALSE(game.hand.Sees("#OrvCharacterSheet"));
}

TEST_F(Sheets, SkillsAreMarkedAndExplained)
{
    const Task<> showing = Show(0);
    ActorStats& stats = *session.Party.StatsOf(0);
    // Both limits are set by hand, so the test doesn't hang on what a new game gives: the first
    // skill can be learnt, and the second, with a limit of 0, can't be marked.
    stats[ActorAttribute::Defense].Max = 50;
    stats[ActorAttribute::AccuracyCrossbow].Max = 0;
    game.hand.Click("#hotspot_128");
    // The first hotspot, 128, belongs to attribute 4, as the flag shows.
    EXPECT_EQ(session.Story.GetGlobalValue(SkillEmphasis::FlagFor(0, 4)), 1);
    EXPECT_EQ(Marks(), 1);
    game.hand.Click("#hotspot_129");
    EXPECT_EQ(Marks(), 1) << "nobody studies what they never learnt";
    // The same click again takes the mark away.
    game.hand.Click("#hotspot_128");
    EXPECT_EQ(Marks(), 0);

    game.hand.Click("#hotspot_133", PointerButton::Secondary);
    EXPECT_EQ(dialogs->Shown, std::vector{323});
    // The row counted from the first hotspot: 133 - 128 = 5.
    EXPECT_EQ(session.Story.GetGlobalValue(30000), 5);
    game.Tap("<Keyboard>/2");
    game.hand.Click("#hotspot_57", PointerButton::Secondary);
    EXPECT_EQ(dialogs->Shown.back(), 105) << "who is this?";
    // The same story value now holds the number of a character, the second of the party, and no
    // row.
    EXPECT_EQ(session.Story.GetGlobalValue(30000), session.Marching.ActivePartyIndices[1]);
}

TEST_F(Sheets, WhatHasChangedIsShownOnce)
{
    const int flag = ChangedAttributes::FlagFor(0, 6);
    session.Story.SetGlobalFlag(flag, true);
    // Finds the skill by its words. If they were missing both times, the last check would compare
    // Transparent with itself and fail.
    const auto color = [&] {
        const auto found = game.panel.Root().FindAll([](const Ui::Element& e) { return e.Text() == "Accy: Melee"; });
        return found.empty() ? Ui::Transparent : found.front()->Resolved().color;
    };
    const Task<> showing = Show(0);
    const Rgba changed = color();
    // The flag is cleared as soon as the sheet is up, so the sheet itself has to remember what it
    // has to colour until it is closed.
    EXPECT_EQ(session.Story.GetGlobalValue(flag), 0);
    game.hand.Click("#hotspot_128");
    EXPECT_EQ(color(), changed) << "as long as the screen shows";
    game.Tap("<Keyboard>/escape");
    game.Finish(showing);
    const Task<> again = Show(0);
    EXPECT_NE(color(), changed);
}

TEST_F(Sheets, CastersHaveABook)
{
    const Task<> showing = Show(0);
    EXPECT_FALSE(game.hand.Sees("#button_31")) << "Tansy can't cast";
    game.Tap("<Keyboard>/3");
    game.hand.Click("#button_31");
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees("#OrvSpellBookBox"));
    EXPECT_FALSE(game.hand.Sees("#OrvCharacterSheet"));
    // On the sheet this key turns to Tansy. Under the open book it must do nothing, which the name
    // "Sorrel" proves once the book is shut.
    game.Tap("<Keyboard>/1");
    EXPECT_TRUE(game.hand.Sees("#OrvSpellBookBox"));
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.hand.Sees("#OrvSpellBookBox"));
    EXPECT_EQ(Shown(), "Sorrel");
    game.hand.Click("#button_31");
    game.Frames(2);
    // A touch beside the book shuts the book alone; the sheet beneath goes on, so its task isn't
    // done.
    game.finger.PointAt("#OrvSpellBookScrim");
    game.finger.Press();
    game.finger.Release();
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#OrvSpellBookBox"));
    EXPECT_FALSE(showing.IsDone());
}

TEST_F(Sheets, TheBookShutsWithTheNextClickHoweverQuick)
{
    const Task<> showing = Show(0);
    game.Tap("<Keyboard>/3");
    // Pointed at just once: the first click opens the book, and the second, a tenth of a second
    // later, shuts it from the same spot.
    game.hand.PointAt("#button_31");
    for (const bool isOpen : {true, false}) {
        game.hand.Press();
        game.hand.Release();
        game.Play(0.1);
        EXPECT_EQ(game.hand.Sees("#OrvSpellBookBox"), isOpen);
    }
}

TEST_F(Sheets, OneShowingEndsForAllWhoAsked)
{
    // The second request finds the sheet open and turns it to another member. One escape then has
    // to end both tasks, or the later Finish would wait in vain.
    const Task<> first = Show(0), second = Show(1);
    EXPECT_EQ(Shown(), "Borage");
    game.Tap("<Keyboard>/escape");
    game.Finish(first);
    game.Finish(second);
    EXPECT_FALSE(game.services.Get<ScreenNavigator>().Current());
}

// ---- Temples

TEST_F(Sheets, TemplesCureOneAfterTheOther)
{
    const auto& party = session.Marching.ActivePartyIndices;
    // Turns a place in the party into a character's number, by which the conditions are kept.
    const auto sick = [&](int member) -> ActorConditions& { return *session.Party.ConditionsOf(party[member]); };
    // Everybody is made well first, so that who is treated, and for how much, depends only on what
    // is set below.
    for (const int member : {0, 1, 2})
        for (const ActorCondition condition : AllActorConditions)
            sick(member).Set(condition, 0);
    auto& screens = game.services.Get<IPartyScreens>();
    game.Finish(screens.HealAsync(100, 1));
    EXPECT_EQ(dialogs->Shown.size(), 1u) << "nobody is ill, so the screen stays shut";

    sick(0).Set(ActorCondition::Sick, 10);     // costs 50 groats
    sick(2).Set(ActorCondition::Poisoned, 10); // 110
    // One groat short for both: 159 - 50 leaves 109, and the second cure costs 110. Member 1 is
    // well and is passed over.
    session.Progress.PartyGold = 159;
    const Task<> visit = screens.HealAsync(100, 1);
    game.Play(0.5);
    game.hand.Click("#button_35");
    EXPECT_EQ(dialogs->Shown.back(), 1300078);
    EXPECT_EQ(session.Progress.PartyGold, 109);
    game.Play(0.3);
    game.hand.Click("#button_35");
    EXPECT_EQ(dialogs->Shown.back(), 1300076) << "one groat is missing";
    // A cure that can't be paid takes nothing and keeps the same patient, so the same button works
    // as soon as there are 110.
    EXPECT_EQ(session.Progress.PartyGold, 109);
    session.Progress.PartyGold = 110;
    game.Play(0.3);
    game.hand.Click("#button_35");
    EXPECT_EQ(session.Progress.PartyGold, 0);
    EXPECT_EQ(sick(2)[ActorCondition::Poisoned], 0);
    // Nobody is ill any more, so the visit has to end without another click.
    game.Finish(visit);
}

TEST(TempleScreen, StandsInTheDarkInBothLooks)
{
    // Kept small, since eighty pictures are drawn, forty for each look.
    constexpr int width = 320, height = 180;
    HeadlessGame game({}, width, height);
    game.services.Get<IGameStateLoader>().LoadNewGame();
    GameSession& session = game.services.Get<GameSession>();
    // Somebody has to be ill, or the temple wouldn't open.
    session.Party.ConditionsOf(session.Marching.ActivePartyIndices[0])->Set(ActorCondition::Sick, 10);
    Image old;
    for (const bool isEnhanced : {false, true}) {
        GameOptions::Enhanced.Set(isEnhanced);
        const Task<> visit = game.services.Get<IPartyScreens>().HealAsync(100, 1);
        Image picture;
        for (int frame = 0; frame < 40; frame++) { // it fades in
            game.Frames(1);
            // Looked at in each frame and not just at the end, because a light edge could show for
            // a moment while the screen fades in.
            picture = game.Picture();
            for (const int x : {5, width - 5})
                ASSERT_EQ(picture.pixels[height / 2 * width + x], (Pixel{0, 0, 0, 255})) << isEnhanced << " " << x;
        }
        // The plain look comes first, so its last frame is already at hand to compare with.
        if (isEnhanced)
            EXPECT_EQ(picture.pixels, old.pixels) << "no book's crease lies over it";
        old = picture;
        // Taking all screens away has to end the visit too, else the next line would not come
        // back.
        game.Finish(game.services.Get<ScreenNavigator>().Clear());
        game.Finish(visit);
    }
}

TEST(TempleScreen, ADoubleClickOnItsWordsCuresNobodyElse)
{
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    GameSession& session = game.services.Get<GameSession>();
    // Two are ill, so that a click too many would find somebody to cure, and there is gold enough
    // to pay for it.
    for (const int member : {0, 1})
        session.Party.ConditionsOf(session.Marching.ActivePartyIndices[member])->Set(ActorCondition::Sick, 10);
    session.Progress.PartyGold = 1000;
    const Task<> visit = game.services.Get<IPartyScreens>().HealAsync(100, 1);
    game.Play(1);
    game.hand.Click("#button_35");
    game.Play(1);
    // What is left after the first cure; neither of the two quick clicks may change it.
    const int left = session.Progress.PartyGold;
    EXPECT_LT(left, 1000);
    // The pointer still lies on the button, with the healer's words over it. The first click sends
    // the words away, and the second, eight frames later, must not reach the button.
    for (int click = 0; click < 2; click++) {
        game.hand.Press();
        game.hand.Release();
        game.Frames(8);
    }
    EXPECT_FALSE(game.hand.Sees("#OrvDialog"));
    EXPECT_EQ(session.Progress.PartyGold, left);
    game.Play(1);
    // After a pause the same button cures the next one, so it was only the haste that didn't
    // count.
    game.hand.Click("#button_35");
    EXPECT_LT(session.Progress.PartyGold, left);
    game.Finish(game.services.Get<ScreenNavigator>().Clear());
    game.Finish(visit);
}

TEST(TempleScreen, ADoubleClickOnNextPassesOverNobody)
{
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    GameSession& session = game.services.Get<GameSession>();
    for (const int member : {0, 1})
        session.Party.ConditionsOf(session.Marching.ActivePartyIndices[member])->Set(ActorCondition::Sick, 10);
    const auto talks = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z13.DDX");
    constexpr std::uint32_t price = 1300077; // which the made-up copy tells without a name
    // The loaded dialogue is changed in place, hence the const_cast; this relies on the temple
    // being given the same object. The sign @ gives way to the name, so "for @" is read as "for
    // Tansy".
    std::ranges::find(const_cast<Dialog&>(*talks).Entries, price, &DialogEntry::Id)->Text = "for @";
    const Task<> visit = game.services.Get<IPartyScreens>().HealAsync(100, 1);
    game.Play(1);
    game.hand.PointAt("Next");
    for (const bool isLast : {false, true}) {
        EXPECT_TRUE(game.hand.Sees(isLast ? "for Borage" : "for Tansy"));
        // Two clicks 0.2 seconds apart and then a second of rest. Together they may go on by one
        // patient only: Borage after the first pair, and the end of the visit after the second.
        for (const double then : {0.2, 1.0}) {
            game.hand.Press();
            game.hand.Release();
            game.Play(then);
        }
        EXPECT_EQ(visit.IsDone(), isLast);
    }
}

TEST(TempleScreen, MayBeLeftWhileSomebodySpeaks)
{
    HeadlessGame game;
    game.services.Get<IGameStateLoader>().LoadNewGame();
    GameSession& session = game.services.Get<GameSession>();
    ActorConditions& conditions = *session.Party.ConditionsOf(session.Marching.ActivePartyIndices[0]);
    conditions.Set(ActorCondition::Sick, 10);
    session.Progress.PartyGold = 1000;
    const Task<> visit = game.services.Get<IPartyScreens>().HealAsync(100, 1);
    game.Play(0.5);
    game.hand.Click("#button_35");
    game.Play(0.5);
    EXPECT_TRUE(game.hand.Sees("#OrvDialog"));
    // The temple is left with the dialogue still open, which has to go along with it.
    game.Finish(game.services.Get<ScreenNavigator>().Clear());
    game.Finish(visit);
    // Gives anything that might still be under way the time to show itself.
    game.Play(0.5);
    EXPECT_FALSE(game.hand.Sees("#OrvDialog"));
    EXPECT_LT(session.Progress.PartyGold, 1000);
    EXPECT_EQ(conditions[ActorCondition::Sick], 0) << "what was paid for is done";
}
