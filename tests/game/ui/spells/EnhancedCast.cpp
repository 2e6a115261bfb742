/*
 * Plays the enhanced casting screen in a headless game and judges it by what can be seen on the
 * panel and by what a cast takes from the caster's pool. The fixture loads a state, sets a party
 * of three and offers steps to open, touch and leave the screen, which most tests string together.
 * A few tests build a bare panel and hand it to the layout directly, to try closed schools and
 * lacking elements. Loaded game data and options are changed before the screen opens, so that it
 * is built from the changed values.
 */
#include "engine/platform/HiddenWindow.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"
#include "game/ui/spells/CastScreen.hpp"
#include "game/ui/spells/enhanced/EnhancedCastLayout.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "tests/game/ui/travel/Journey.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/MarbleScreen.hpp"

namespace Quillmere {

namespace {

// These are member numbers, not places in the party. With members {0, 2, 3}, caster slot 1 holds
// member 2, which is why the pool of Sorrel is the one that a cast lowers.
constexpr int Tansy = 0, Sorrel = 2, Anise = 3;

/// Sorrel casts on the way, in marble.
class EnhancedCast : public Journey {
protected:
    void SetUp() override
    {
        GameOptions::Enhanced.Set(true);
        Load(InTheMine);
        const std::vector<std::uint8_t> members{Tansy, Sorrel, Anise};
        session.Party.SetActiveParty(3, members);
        session.Spells.CastMenuSchool = 0;
        session.Spells.CastMenuCasterSlot = 1;
    }
    void Open()
    {
        Forget(game.services.Get<ISpellScreens>().CastInWorldAsync());
        WaitFor<CastScreen>();
        game.Play(0.5);
    }
    void Leave()
    {
        game.Finish(game.services.Get<ScreenNavigator>().Close(game.services.Get<CastScreen>()));
        game.Play(0.2);
    }
    // Presses and releases on the same spot, so it is a tap and not a pull. The 1.5 seconds also
    // let the ring of powers finish filling; a tap made sooner is not taken as a power.
    void Touch(Hand& hand, std::string_view what)
    {
        hand.PointAt(what);
        hand.Press();
        hand.Release();
        game.Play(1.5);
    }
    // The word on the tablet that leads back serves as the mark that a spell is chosen and its
    // power is still open. The mouse hand does the looking whichever device did the choosing.
    bool ChoosesPower() const { return game.hand.Sees("Back"); }
    int Strength() { return session.Party.EffectivePool(Sorrel); }
};

} // namespace

TEST_F(EnhancedCast, OneThinksBetterOfASpellByMouseFingerKeysAndPad)
{
    // The inner lambda copies the key, because the parameter is gone by the time the returned
    // function runs. Focus is set directly, so this tries the confirming key and not the way there
    // by tabbing.
    const auto byKey = [&](const char* key) {
        return [this, key](std::string_view what) {
            game.panel.Focus(game.hand.Find(what));
            game.Tap(key);
            game.Play(1.5);
        };
    };
    const std::pair<const char*, std::function<void(std::string_view)>> ways[] = {
        {"mouse", [&](std::string_view what) { Touch(game.hand, what); }},
        {"finger", [&](std::string_view what) { Touch(game.finger, what); }},
        {"keys", byKey("<Keyboard>/enter")},
        {"pad", byKey("<Gamepad>/buttonSouth")},
    };
    for (const auto& [name, choose] : ways) {
        SCOPED_TRACE(name);
        // Read anew in each round, as all four ways draw on the same pool: every round ends with a
        // cast that costs 5.
        const int before = Strength();
        session.Spells.PaletteEventMask = 0;
        Open();
        choose("#spell_symbol_0");
        EXPECT_TRUE(ChoosesPower());
        choose(".enhanced-cast__tablet"); // the first one leads back
        EXPECT_FALSE(ChoosesPower());
        choose("#spell_symbol_0");
        choose("#imagebutton_3"); // another school does so, too
        EXPECT_FALSE(ChoosesPower());
        // Goes back to school 0, the one the fixture starts with. The buttons of the schools are
        // numbered two above the school itself.
        choose("#imagebutton_2");
        choose("#spell_symbol_2");
        // Places on the ring count from zero and powers from one, so ring_4 is power 5. That is
        // also the price checked below.
        choose("#ring_4");
        // Mouse, keys and pad cast as soon as a place on the ring is chosen, while a finger needs
        // the cast tablet as well. The name is wrapped in a string_view so that text is compared
        // and not pointers.
        if (std::string_view(name) == "finger") {
            EXPECT_TRUE(game.hand.Sees("5")) << "a finger only points at a power";
            choose(".enhanced-cast__tablet--cast");
        }
        WaitFor<InGameScreen>();
        EXPECT_EQ(Strength(), before - 5);
    }
}

TEST_F(EnhancedCast, ATapOnAnotherSignOrBesideTheRingIsUnderstood)
{
    Open();
    Touch(game.hand, "#spell_symbol_0");
    EXPECT_TRUE(game.hand.Sees("Hooded Lamp"));
    Touch(game.hand, "#spell_symbol_0");
    EXPECT_TRUE(ChoosesPower()) << "it is chosen already";
    // Another sign may be tapped without going back first: the choice of power stays open, now for
    // the new spell.
    Touch(game.hand, "#spell_symbol_2");
    EXPECT_TRUE(ChoosesPower());
    EXPECT_FALSE(game.hand.Sees("Hooded Lamp"));
    game.hand.PointAt("#ring_6");
    EXPECT_TRUE(game.hand.Sees("7"));
    game.hand.Move({800, 700});
    EXPECT_TRUE(game.hand.Sees("7")) << "the power stays when the pointer leaves";
    game.hand.PointAt("#spell_symbol_2");
    game.hand.Press(PointerButton::Middle);
    game.hand.Release(PointerButton::Middle);
    // The wheel was pressed and released on the chosen sign. Pointing must go on as before, so the
    // shown power moves from 7 to 5.
    game.hand.PointAt("#ring_4");
    EXPECT_TRUE(game.hand.Sees("5")) << "a press of the wheel begins nothing";
    game.hand.PointAt(".enhanced-cast__parch");
    game.hand.Press();
    game.hand.Release();
    game.Frames(2);
    EXPECT_FALSE(ChoosesPower());
    Leave();
}

TEST_F(EnhancedCast, AFingerFromASignFollowsTheRingOnlyAtItsEnd)
{
    constexpr const char* sign = "#spell_symbol_2";
    Open();
    Touch(game.finger, sign);
    Touch(game.finger, "#ring_4");
    Touch(game.finger, sign);
    EXPECT_TRUE(game.hand.Sees("5")) << "the spell is chosen already";
    // Presses on the sign and lets go elsewhere. Where the finger is lifted decides: on ring_6 the
    // power becomes 7, on the parchment the spell is given up.
    const auto pullTo = [&](std::string_view what) {
        game.finger.PointAt(sign);
        game.finger.Press();
        game.finger.PointAt(what);
        game.finger.Release();
        game.Play(0.5);
    };
    pullTo("#ring_6");
    EXPECT_TRUE(game.hand.Sees("7"));
    pullTo(".enhanced-cast__parch");
    EXPECT_FALSE(ChoosesPower()) << "away from all";
    Leave();
}

TEST_F(EnhancedCast, AFingerBesideAnotherSignMeansAPower)
{
    constexpr float onAPhone = 178;
    static_cast<HiddenWindow&>(game.services.Get<IWindow>()).dotsPerInch = onAPhone;
    Open();
    // Taps wherever the finger already is. The wait decides whether the next tap falls while the
    // ring is still filling.
    const auto tap = [&](double wait) {
        game.finger.Press();
        game.finger.Release();
        game.Play(wait);
    };
    game.finger.PointAt("#spell_symbol_2");
    tap(0.1);
    const Ui::ElementPtr table = game.hand.Find("#cast_table");
    // The offset is added in the table's own coordinates and then turned back into panel ones, so
    // it keeps its meaning at whatever scale the table is drawn. The spot lies about 45 units from
    // the middle of the other sign.
    const Vec2 sign = table->ToLocal(game.hand.Find("#spell_symbol_0")->Bound().Centre());
    game.finger.Move(table->ToPanel(sign + Vec2{42, -17}));
    tap(1.5);
    EXPECT_FALSE(game.hand.Sees("3")) << "the ring still filled";
    // The same spot is tapped again, now with the ring filled, and means power 3. The first tap
    // came 0.1 seconds after the spell was chosen and counted for nothing.
    tap(1.5);
    EXPECT_TRUE(game.hand.Sees("3"));
    EXPECT_FALSE(game.hand.Sees("Hooded Lamp")) << "that is the other sign";
    Leave();
}

/// A mod's spell may have one power, above those of the ring.
TEST_F(EnhancedCast, AFingerCastsWhatTheRingHasNoPlaceFor)
{
    constexpr int cost = 40, lamp = 2;
    const auto spells = game.services.Get<IResourceProviderService>().Load<const SpellList>("SPELLS.DAT");
    // Writes into the loaded list itself, which works only while the screen is given that same
    // object. Lowest and highest cost are both 40, so the cast tablet can be used with no place on
    // the ring touched.
    Spell& dear = const_cast<Spell&>(spells->Spells.at(lamp));
    dear.MinimumCost = dear.MaximumCost = cost;
    const int before = Strength();
    Open();
    Touch(game.finger, "#spell_symbol_2");
    Touch(game.finger, ".enhanced-cast__tablet--cast");
    EXPECT_EQ(Strength(), before - cost);
}

TEST_F(EnhancedCast, KeysTakeThePointerAlong)
{
    Open();
    const Ui::ElementPtr stage = CanonicalStage::Find(game.hand.Find(".enhanced-cast")->Parent()->shared_from_this());
    std::set<std::string> reached;
    for (int i = 0; i < 40; i++) {
        game.Tap("<Keyboard>/tab");
        const Ui::ElementPtr focused = game.panel.Focused();
        ASSERT_TRUE(focused);
        // The cursor keeps its place in stage coordinates and the bounds are in panel ones, hence
        // the conversion. After each step the pointer must lie within the element that has the
        // focus.
        EXPECT_TRUE(focused->Bound().Contains(stage->ToPanel(cursor->place))) << focused->Name();
        reached.insert(focused->Name());
    }
    EXPECT_TRUE(reached.contains("spell_symbol_0") && reached.contains("imagebutton_3"));
    Leave();
}

TEST_F(EnhancedCast, OnlyThePartyHasSockets)
{
    const std::vector<std::uint8_t> members{Tansy, Sorrel};
    session.Party.SetActiveParty(2, members);
    Open();
    // Sockets are numbered from 128 by party slot, so two members fill 128 and 129, and 130 must
    // not show.
    EXPECT_TRUE(game.hand.Sees("#hotspot_129"));
    EXPECT_FALSE(game.hand.Sees("#hotspot_130"));
    Leave();
}

TEST_F(EnhancedCast, TheOldScreenComesBackWhole)
{
    MarbleScreen::ExpectOldOneBack(game, [&] { Open(); }, [&] { Leave(); });
}

TEST_F(EnhancedCast, AQuietFrameChangesNothing)
{
    MarbleScreen::ExpectQuietFrames(game, [&] { Open(); }, [&] { Leave(); });
}

// Makes its own game instead of using the fixture, and needs a suite name of its own, since
// GoogleTest does not let TEST and TEST_F share one.
TEST(EnhancedCasting, AHundredOpeningsLeaveNothing)
{
    HeadlessGame game;
    GameOptions::Enhanced.Set(true);
    game.services.Get<IGameStateLoader>().LoadNewGame();
    // Weak pointers to const void can watch elements and textures in one list without keeping them
    // alive. Each round adds four, 400 in all.
    std::vector<std::weak_ptr<const void>> made;
    for (int i = 0; i < 100; i++) {
        Forget(game.services.Get<ISpellScreens>().CastInWorldAsync());
        game.Play(0.3); // the screen opens like a curtain
        MarbleScreen::PlayAt(game.panel, 800 + i * 13, 600 + i * 5, 3);
        const Ui::ElementPtr frame = game.hand.Find("#enhanced_stone_frame");
        for (const Ui::ElementPtr& element : {frame->Children().front(), game.hand.Find("#enhanced_cast_bench")}) {
            made.push_back(element);
            made.push_back(element->Style().BackgroundImage()->Find().texture);
        }
        game.Finish(game.services.Get<ScreenNavigator>().Clear());
        game.Frames(2);
    }
    // Checked after the loop, because the frame variable still holds its element until the end of
    // each round.
    EXPECT_TRUE(std::ranges::all_of(made, [](const auto& thing) { return thing.expired(); }));
    EXPECT_EQ(game.panel.Describe().find("cast"), std::string::npos) << game.panel.Describe();
}

TEST_F(EnhancedCast, ASchoolThatIsShutMayBeLookedAt)
{
    const Ui::ElementPtr screen = game.panel.Open("a mod's", 1), stage = CanonicalStage::GetOrCreate(screen);
    for (const int place : {1, 2, 3, 4, 5, 6, 7, 128, 129, 130})
        stage->Add(std::make_shared<Ui::Element>(fmt::format("{}_{}", place < 100 ? "imagebutton" : "hotspot", place)));
    // Button 4 stands for school 2, the one given as closed below. Button 5 stays open for
    // comparison.
    screen->Find("imagebutton_4")->SetEnabled(false);
    const auto ring = std::make_shared<CastRing>();
    ring->Positions = {{80, 370}, {630, 370}};
    const auto layout =
        EnhancedCastLayout::TryShow({game.services.Share<EnhancedArt>(), game.services.Share<TravelPieces>()}, screen,
                                    {.Ring = ring, .Closed = {2}});
    std::vector<int> heard;
    const Connection listens = layout->ClosedSchoolPressed.Connect([&](int school) { heard.push_back(school); });
    game.Frames(2);
    for (const Ui::ElementPtr& school : {screen->Find("imagebutton_4"), screen->Find("imagebutton_5")}) {
        game.hand.Move(school->Bound().Centre());
        game.hand.Press();
        game.hand.Release();
    }
    // Exactly one entry: the closed school reports itself once, and the press on the open one is
    // not heard here.
    EXPECT_EQ(heard, std::vector{2});
}

TEST_F(EnhancedCast, ASchoolThatIsShutOpensAlsoOnceThePointerHasPassedIt)
{
    constexpr int lastSchool = 7;
    const auto authored = game.services.Get<IResourceProviderService>().Load<const UserInterface>("REQ_CAST.DAT");
    std::ranges::find(const_cast<UserInterface&>(*authored).MenuEntries, lastSchool, &UiElement::ActionId)->Disabled =
        1;
    Open();
    const auto open = game.services.Get<CastScreen>().Object().Find<UserInterfaceLoader>()->CurrentNavWidgets();
    // Makes sure that the changed record took effect, as the shut school is then missing from the
    // widgets open to navigation.
    EXPECT_EQ(std::ranges::count(open, lastSchool, &NavWidget::ActionId), 0);
    // The pointer passes over the shut school and on to an open one before the press. School 7 - 2
    // = 5 must still open.
    for (const char* school : {"#imagebutton_7", "#imagebutton_2"}) {
        game.hand.PointAt(school);
        game.Play(0.2);
    }
    Touch(game.hand, "#imagebutton_7");
    EXPECT_EQ(session.Spells.CastMenuSchool, 5);
}

TEST_F(EnhancedCast, AScreenThatLacksAPlaceOrARingStaysAsItWas)
{
    const Ui::ElementPtr screen = game.panel.Open("a mod's", 1);
    CanonicalStage::GetOrCreate(screen)->Add(std::make_shared<Ui::Element>("imagebutton_1"));
    const std::string before = game.panel.Describe();
    const EnhancedCastLayout::Needs needs{.Art = game.services.Share<EnhancedArt>()};
    // Set up before both attempts, so that their messages are caught.
    const LogLines log;
    // This ring has no positions at all. The next one has a position, but the stage holds only
    // imagebutton_1, so imagebutton_2 is the place reported missing.
    EXPECT_FALSE(EnhancedCastLayout::TryShow(needs, screen, {.Ring = std::make_shared<CastRing>()}));
    const auto ring = std::make_shared<CastRing>();
    ring->Positions.push_back({355, 370});
    EXPECT_FALSE(EnhancedCastLayout::TryShow(needs, screen, {.Ring = ring}));
    EXPECT_NE(log.Text().find("EnhancedCast: REQ element 'imagebutton_2' missing; keeping the faithful layout."),
              std::string::npos);
    // A refused attempt must leave no half-built elements behind, so the whole panel is compared
    // with its earlier description.
    EXPECT_EQ(game.panel.Describe(), before);
}

} // namespace Quillmere
