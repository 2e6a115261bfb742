/*
 * Casts spells from the first key to their effect: on the ring by each kind of hand, in a fight,
 * through the locator's map and the spyglass, and while the screens are being left. The Casting
 * fixture loads a save, sets the party and the remembered caster and school, and offers the steps:
 * open, pick a sign, let the ring fill, pick a place. A place's number and one make the power,
 * which is also what the caster pays, so most tests compare the strength before and after. The
 * last test runs a whole cast in a small game of its own and leaves it on the way.
 */
#include "game/ui/spells/CastScreen.hpp"

#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartySpells.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/CastMenuSelection.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/spells/FieldSpellCaster.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"
#include "game/ui/spells/SpellInfoPanel.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "tests/game/ui/travel/Journey.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

namespace Quillmere {

namespace {

// Numbers of characters and not of slots: in the usual party of these three Sorrel has slot 1 and
// Anise slot 2.
constexpr int Tansy = 0, Sorrel = 2, Anise = 3;

class Casting : public Journey {
protected:
    void SetUp() override { Begin(InTheMine); }

    // SetUp calls this, and a test may call it again for another save or party. The save is loaded
    // first, because the party and the remembered choice are written over what it brings.
    void Begin(Save save, std::vector<std::uint8_t> members = {Tansy, Sorrel, Anise})
    {
        Load(save);
        party.SetActiveParty(static_cast<int>(members.size()), members);
        session.Spells.CastMenuSchool = 0;
        session.Spells.CastMenuCasterSlot = 1;
        game.Play(1);
    }
    void Open()
    {
        game.Tap("<Keyboard>/c");
        WaitFor<CastScreen>();
    }
    /// A sign or a place of the ring, which count at the press.
    void Pick(std::string_view what, PointerButton button = PointerButton::Primary)
    {
        game.hand.PointAt(what);
        game.hand.Press(button);
        game.hand.Release(button);
    }
    // Long enough for the signs of a new school to come or for the ring to fill after a sign; at
    // 0.1 seconds it is still filling.
    void Settle() { game.Play(1.5); }
    // The service hands out the screen whether it is shown or not, so its state has to be asked.
    bool IsOpen() const { return game.services.Get<CastScreen>().IsActiveAndEnabled(); }
    // What is left to pay with once conditions are counted; for someone drunk it is not the same
    // as Pool.
    int Strength(int character) { return party.EffectivePool(character); }

    GameSession& session = game.services.Get<GameSession>();
    PartyMembers& party = session.Party;
    ISpellScreens& spells = game.services.Get<ISpellScreens>();
};

} // namespace

TEST_F(Casting, SorrelLightsTheMine)
{
    const int before = Strength(Sorrel);
    // Taken before the screen opens, to be held against the lit mine and against the dark one that
    // returns.
    const Image dark = game.Picture();
    Open();
    Pick("#spell_symbol_2");
    Settle();
    // The fifth place, for a power of 5, hence the five points paid below.
    Pick("#ring_4");
    WaitFor<InGameScreen>();
    EXPECT_EQ(dialogs->Shown.back(), 200);
    EXPECT_EQ(session.Marching.EventActor, Sorrel) << "whom it can name";
    EXPECT_EQ(Strength(Sorrel), before - 5);
    EXPECT_EQ(session.Spells.PaletteEventMask, 2) << "the strip has a sign";
    // Adds up the red of the lower middle of the picture: half its width, and the rows from one
    // half to five sixths of its height.
    const auto brightness = [](const Image& picture) {
        long sum = 0;
        for (int y = picture.height / 2; y < picture.height * 5 / 6; y++)
            for (int x = picture.width / 4; x < picture.width * 3 / 4; x++)
                sum += picture.pixels[y * picture.width + x].r;
        return sum;
    };
    // At least half as bright again, so that a slight flicker can't pass for a lamp.
    EXPECT_GT(brightness(game.Picture()), brightness(dark) * 3 / 2);
    // Outlasts the spell; the second played after it lets the picture follow the clock.
    session.Clock.AdvanceHours(8);
    game.Play(1);
    EXPECT_EQ(session.Spells.PaletteEventMask, 0);
    EXPECT_EQ(brightness(game.Picture()), brightness(dark));
}

TEST_F(Casting, EachLineOfASpellHasItsRow)
{
    constexpr int lines = 8;
    constexpr float height = 50;
    Open();
    game.hand.PointAt("#spell_symbol_2");
    const auto page = game.hand.Find("#cast_page")->Children();
    ASSERT_EQ(page.size(), lines) << "its name, six about it, and how its caster is";
    // Each line is measured against the one before, so two lines on the same row are found
    // wherever they stand.
    for (std::size_t i = 1; i < page.size(); i++)
        EXPECT_GE(page[i]->Layout().box.y - page[i - 1]->Layout().box.y, height) << i;
}

TEST_F(Casting, ThePageCountsWhatTheRingCounts)
{
    const int own = party.Pool(Sorrel);
    party.ConditionsOf(Sorrel)->Set(ActorCondition::Drunk, 50);
    // Without a difference between the two numbers the check below would prove nothing.
    ASSERT_NE(Strength(Sorrel), own);
    Open();
    game.hand.PointAt("#spell_symbol_2");
    EXPECT_TRUE(game.hand.Sees(fmt::format("Health/Stamina:  {} of {}", own, party.EffectivePoolMax(Sorrel))));
}

TEST_F(Casting, LongWordsStayOnTheirRowAndOnThePage)
{
    // The language has to be set and the packs read again before the screen opens, as the page is
    // written with them.
    OrvResourceSettings::SetLanguage("qps");
    LanguagePacks::Reload();
    Open();
    game.hand.PointAt("#spell_symbol_2");
    game.Play(0.5);
    const auto page = game.hand.Find("#cast_page")->Children();
    ASSERT_GT(page.size(), 2);
    // Begins with the second line, so the spell's name is left out of the measuring.
    for (std::size_t i = 1; i < page.size(); i++) {
        const Rect line = page[i]->Layout().box;
        EXPECT_LE(line.Right(), SpellInfoPanel::BodyRight + 1) << page[i]->Text();
        // A line broken in two would be higher than this.
        EXPECT_LT(line.height, 80) << page[i]->Text();
    }
}

TEST_F(Casting, TheRingHasGemsAlsoBeforeASpellIsChosen)
{
    Open();
    // Measured anew at each call, once with no sign chosen and once with the ring filled; the two
    // lists have to agree place by place.
    const auto sizes = [&] {
        std::vector<Vec2> all;
        for (int place = 0; place < CastRing::PositionCount; place++) {
            const Rect gem = game.hand.Find(fmt::format("#ring_{}", place))->Bound();
            all.push_back({gem.width, gem.height});
        }
        return all;
    };
    const std::vector<Vec2> atRest = sizes();
    Pick("#spell_symbol_2");
    Settle();
    EXPECT_EQ(atRest, sizes());
}

TEST_F(Casting, AFingerBesideTheRingMeansItsNearestPlace)
{
    constexpr float onAPhone = 178;
    game.window.dotsPerInch = onAPhone;
    const int before = Strength(Sorrel);
    Open();
    Pick("#spell_symbol_2");
    Settle();
    const Vec2 sign = game.hand.Find("#spell_symbol_2")->Bound().Centre(),
               tenth = game.hand.Find("#ring_9")->Bound().Centre();
    // Six tenths of the way from the sign to the tenth place, so the finger comes down beside the
    // ring. The nearest place counts, and ten points are paid.
    game.finger.Move(sign + (tenth - sign) * 0.6f);
    game.finger.Press();
    game.finger.Release();
    WaitFor<InGameScreen>();
    EXPECT_EQ(Strength(Sorrel), before - 10);

    // Puts out the first light, so that the second cast starts like the first.
    session.Spells.PaletteEventMask = 0;
    Open();
    Pick("#spell_symbol_2");
    Settle();
    const auto middleOf = [&](const char* what) { return game.hand.Find(what)->Bound().Centre(); };
    // Places 0 and 15 lie opposite each other, so the middle of the ring is halfway between them.
    const Vec2 middle = (middleOf("#ring_0") + middleOf("#ring_15")) * 0.5f, sixth = middleOf("#ring_5");
    // Comes down within the ring near the sixth place, slides to the ninth and is lifted there.
    // Nine points are paid and not six, so for a finger the lifting decides: 10 + 9 = 19.
    game.finger.Move(sixth + (middle - sixth) * 0.3f);
    game.finger.Press();
    game.finger.PointAt("#ring_8");
    game.finger.Release();
    WaitFor<InGameScreen>();
    EXPECT_EQ(Strength(Sorrel), before - 19) << "it may slide there";
}

TEST_F(Casting, ByMouseTouchKeysAndPad)
{
    const auto touch = [](Hand& hand, std::string_view what) {
        hand.PointAt(what);
        hand.Press();
        hand.Release();
    };
    const auto isThere = [&](std::string_view what) {
        const auto focused = game.panel.Focused();
        return focused && "#" + focused->Name() == what;
    };
    const auto byTab = [&](std::string_view what) {
        // The limit of sixty ends the search when a place can't be reached, and the check after it
        // then names the place.
        for (int i = 0; i < 60 && !isThere(what); i++)
            game.Tap("<Keyboard>/tab");
        EXPECT_TRUE(isThere(what)) << what;
        game.Tap("<Keyboard>/enter");
    };
    const auto byPad = [&](std::string_view what) {
        const Vec2 to = game.hand.Find(what)->Bound().Centre();
        for (int i = 0; i < 60 && !isThere(what); i++) {
            const auto focused = game.panel.Focused();
            // While nothing has the focus, the way is reckoned from a point in the middle of the
            // screen.
            const Vec2 way = to - (focused ? focused->Bound().Centre() : Vec2{800, 600});
            // For the bar the pad first goes sideways until it is within 30 of the goal and then
            // down; for anything higher it first finds the row and then goes along it.
            const bool isAcross = to.y > 676 ? std::abs(way.x) > 30 : std::abs(way.y) < 30; // the bar lies below
            game.Tap(isAcross    ? way.x > 0 ? "<Gamepad>/dpad/right" : "<Gamepad>/dpad/left"
                     : way.y > 0 ? "<Gamepad>/dpad/down"
                                 : "<Gamepad>/dpad/up");
        }
        EXPECT_TRUE(isThere(what)) << what;
        game.Tap("<Gamepad>/buttonSouth");
    };
    const std::pair<const char*, std::function<void(std::string_view)>> ways[] = {
        {"mouse", [&](std::string_view what) { touch(game.hand, what); }},
        {"finger", [&](std::string_view what) { touch(game.finger, what); }},
        {"keys", byTab},
        {"pad", byPad},
    };
    for (const auto& [name, choose] : ways) {
        SCOPED_TRACE(name);
        const int before = Strength(Anise);
        Open();
        // Slot 2, where Anise stands, whose strength is measured here.
        choose("#hotspot_130");
        game.Frames(2);
        choose("#imagebutton_4"); // the third school
        Settle();
        choose("#spell_symbol_17");
        Settle();
        choose("#ring_9");
        game.Play(0.5);
        auto& map = game.services.Get<LocatorMapScreen>();
        EXPECT_TRUE(map.IsActiveAndEnabled()) << "ten points are always enough";
        // Tells the ways apart by the type of the lambda within the std::function: keys and pad
        // leave the map by a button of their own, while mouse and finger press the one on the
        // screen.
        if (choose.target_type() == typeid(byTab))
            game.Tap("<Keyboard>/e");
        else if (choose.target_type() == typeid(byPad))
            game.Tap("<Gamepad>/buttonEast");
        else
            choose("#imagebutton_18");
        WaitFor<InGameScreen>();
        EXPECT_EQ(Strength(Anise), before - 10);
        EXPECT_EQ(session.Spells.CastMenuCasterSlot, 2);
        EXPECT_EQ(session.Spells.CastMenuSchool, 2);
        // Put back, so that the next way has to choose caster and school itself and doesn't find
        // them chosen.
        session.Spells.CastMenuSchool = 0;
        session.Spells.CastMenuCasterSlot = 1;
    }
}

TEST_F(Casting, OneGivesUpInEachPhase)
{
    const int before = Strength(Sorrel);
    for (const char* way : {"<Keyboard>/escape", "<Gamepad>/buttonEast", "#imagebutton_1"}) {
        for (const double power : {0., 0.1, 1.5}) { // the signs, the ring that fills, the full ring
            SCOPED_TRACE(fmt::format("{} {}", way, power));
            Open();
            // In the first phase no sign is picked and no time passes.
            if (power > 0)
                Pick("#spell_symbol_2");
            game.Play(power);
            // A way that begins with # is a place to click, the others are keys to tap.
            if (*way == '#')
                game.hand.Click(way);
            else
                game.Tap(way);
            WaitFor<InGameScreen>();
            EXPECT_FALSE(IsOpen());
        }
    }
    // Looked at after all nine rounds: giving up may cost nothing in any of them.
    EXPECT_EQ(Strength(Sorrel), before);
    EXPECT_EQ(session.Spells.PaletteEventMask, 0);
}

TEST_F(Casting, EscapePressedTwiceOpensNoMenu)
{
    for (const double pause : {0.05, 0.15}) {
        Open();
        game.Tap("<Keyboard>/escape");
        EXPECT_FALSE(IsOpen()) << "at once";
        // The second escape comes while the screen is already closed but hardly gone. It must not
        // reach the screen beneath, and the second played afterwards gives a menu the time to
        // show.
        game.Play(pause);
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
    }
}

TEST_F(Casting, AThumbOnTheMousesSideCastsNothing)
{
    Open();
    for (const char* what : {"#spell_symbol_2", "#ring_9"}) {
        Pick(what, PointerButton::Back);
        Settle();
    }
    // Had the sign and the place counted, the spell would have been cast and the screen closed.
    EXPECT_TRUE(IsOpen());
}

TEST_F(Casting, WhoCantCastIsTold)
{
    Open();
    game.hand.Click("#hotspot_128");
    EXPECT_EQ(dialogs->Shown.back(), CastMenuSelection::NotASpellcasterDialog);
    EXPECT_EQ(session.Marching.EventActor, Tansy);
    // The choice stays with Sorrel, although Tansy was pressed.
    EXPECT_EQ(session.Spells.CastMenuCasterSlot, 1);

    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
    // Now only two walk along, so the third slot has nobody in it.
    Begin(InTheMine, {Tansy, Sorrel});
    Open();
    // Forgets what was said about Tansy, so that anything found below is new.
    dialogs->Shown.clear();
    game.hand.Click("#hotspot_130");
    game.Play(0.5);
    EXPECT_TRUE(dialogs->Shown.empty()) << "nobody stands there";
}

TEST_F(Casting, TheSecondOfTwoQuickChangesCounts)
{
    Open();
    game.hand.Click("#hotspot_130");
    game.hand.Click("#imagebutton_4");
    // Pressed while the school chosen just before is still on its way. The signs of that one must
    // not arrive late and cover the right ones.
    game.hand.Click("#imagebutton_3");
    Settle();
    EXPECT_TRUE(game.hand.Sees("#spell_symbol_8"));
    EXPECT_FALSE(game.hand.Sees("#spell_symbol_17"));
    EXPECT_EQ(session.Spells.CastMenuSchool, 1);
}

TEST_F(Casting, FightersFindTheirSchools)
{
    // A fighter's school is kept here and not in the session. The screen writes the choice back
    // into it, which is why it reads 3 after the click.
    const auto school = std::make_shared<int>(0);
    const auto choose = [&](int slot, std::shared_ptr<int> shown) {
        const auto chosen =
            spells.ChooseInFightAsync({.PartySlot = slot, .FightActorCount = 3, .School = std::move(shown)});
        WaitFor<CastScreen>();
        return chosen;
    };
    auto chosen = choose(2, school);
    game.hand.Click("#imagebutton_5");
    Settle();
    Pick("#spell_symbol_25"); // there is but one power
    EXPECT_EQ(game.Finish(chosen)->Power, 6);
    EXPECT_EQ(*school, 3);
    EXPECT_EQ(session.Spells.CastMenuSchool, 0) << "on the way it is another one";

    // Another fighter with a school of his own: 0 again, although the one before has gone on to 3.
    chosen = choose(1, std::make_shared<int>(0));
    Pick("#spell_symbol_4");
    Settle();
    Pick("#ring_7");
    const auto spoon = game.Finish(chosen);
    EXPECT_EQ(std::pair(spoon->SpellId, spoon->Power), std::pair(4, 8));

    chosen = choose(2, school);
    // School 3 was remembered, so its sign is there without a click.
    EXPECT_TRUE(game.hand.Sees("#spell_symbol_25"));
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(chosen));
    // Slot 0 is Tansy, and no school is handed over at all. She is told that she can't, and the
    // screen still has to be left before the task ends.
    chosen = choose(0, nullptr);
    EXPECT_EQ(dialogs->Shown.back(), CastMenuSelection::NotASpellcasterDialog);
    game.Tap("<Keyboard>/escape");
    game.Finish(chosen);
}

TEST(CastingInAFight, TheSpellWaitsForItsTarget)
{
    FightInZone zone(true);
    zone.Enter("1/12,15:20,20");
    zone.StepTo("1/12,15:22,20");
    zone.PlayToNextTurn();
    ASSERT_TRUE(zone.IsAsked());
    // The others rest until it is Sorrel's turn, as she is the one who casts.
    while (zone.fights.Current->Hand->Acting()->Character != Sorrel) {
        zone.Command(CombatCommand::Rest);
        zone.PlayToNextTurn();
    }
    const CombatantPtr sorrel = zone.fights.Current->Hand->Acting();
    const int strength = sorrel->Health + sorrel->Stamina;
    const auto& screen = zone.game.services.Get<CastScreen>();
    // Fixed, so that the sign picked below is on the page whatever she used before.
    sorrel->SpellSchool = 0;
    zone.Command(CombatCommand::Cast);
    zone.game.Play(1.5);
    EXPECT_TRUE(zone.game.hand.Sees("Sorrel")) << "with her numbers";
    EXPECT_FALSE(zone.game.hand.Sees("#hotspot_128")) << "nobody else can be chosen";
    for (const char* place : {"#spell_symbol_4", "#ring_7"}) {
        zone.game.Play(1.5);
        zone.game.hand.PointAt(place);
        zone.game.hand.Press();
        zone.game.hand.Release();
    }
    zone.game.PlayUntil([&] { return !screen.IsActiveAndEnabled(); });
    zone.game.Play(0.5);
    EXPECT_EQ(zone.fights.Current->Hand->Acting(), sorrel);
    // Choosing a spell costs nothing yet: her turn goes on and she pays once the target is
    // clicked.
    EXPECT_EQ(sorrel->Health + sorrel->Stamina, strength);
    zone.fights.ClickCombatant({0, false}, true);
    zone.game.Frames(2);
    zone.PlayToNextTurn();
    // The eighth place costs eight points; she may have lost more by the next turn, so this is
    // only a limit.
    EXPECT_LE(sorrel->Health + sorrel->Stamina, strength - 8);
}

TEST_F(Casting, TheSpyglassLiesOverThePack)
{
    Begin(OnTheLakeRoad);
    // Lens and picture are kept from before the pack opens, for the check at the end that both
    // come back.
    const Camera before = Lens();
    const Image picture = game.Picture();
    Forget(game.services.Get<IPackVisits>().OpenMemberAsync(0));
    WaitFor<InventoryMenu>();
    const Image pack = game.Picture();
    for (const char* key : {"<Keyboard>/escape", "<Keyboard>/upArrow", "<Keyboard>/e", "<Mouse>/leftButton"}) {
        SCOPED_TRACE(key);
        const Task<> look = spells.LookThroughSpyglassAsync();
        game.Play(0.5);
        EXPECT_TRUE(game.hand.Sees("#OrvLocatorMarker"));
        // The button that closes a locator's map is missing here, so a key or a click has to end
        // the look.
        EXPECT_FALSE(game.hand.Sees("#imagebutton_18"));
        if (std::string_view(key).starts_with("<Mouse>"))
            Pick("#OrvMapMarker");
        else
            game.Tap(key);
        game.Finish(look);
        game.Frames(2);
        // The pack has to come back pixel by pixel after each of the four ways out.
        EXPECT_EQ(game.Picture().pixels, pack.pixels);
    }
    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
    EXPECT_EQ(Lens().farClip, before.farClip);
    EXPECT_EQ(game.Picture().pixels, picture.pixels);
}

/// Whose table has another size.
TEST_F(Casting, TheSpyglassHidesTheEnhancedPack)
{
    GameOptions::Enhanced.Set(true);
    Begin(OnTheLakeRoad);
    const auto look = [&] {
        Forget(game.services.Get<IPackVisits>().OpenMemberAsync(0));
        WaitFor<InventoryMenu>();
        const Task<> through = spells.LookThroughSpyglassAsync();
        game.Play(1);
        Image seen = game.Picture();
        // The first escape ends the look, the second closes the pack, so that the next call starts
        // from the road again.
        game.Tap("<Keyboard>/escape");
        game.Finish(through);
        game.Tap("<Keyboard>/escape");
        WaitFor<InGameScreen>();
        return seen;
    };
    const Image full = look();
    // With the things gone the pack looks different, so an equal picture means that nothing of it
    // shows beside the spyglass.
    session.Containers.GetActorInventory(Tansy)->Items.clear();
    EXPECT_EQ(look().pixels, full.pixels);
}

TEST_F(Casting, WhatCantLastCostsNothing)
{
    constexpr int noEffect = 1800003;
    GameClock& clock = session.Clock;
    // Fills the clock until there is no room for two more timers; each has a flag of its own.
    for (int flag = 7000; clock.HasRoomFor(2); flag++) // the story's own
        clock.ScheduleTimer(TimerType::ClearFlag, flag, 50'000);
    auto& caster = game.services.Get<FieldSpellCaster>();
    const int strength = Strength(Sorrel);
    dialogs->Shown.clear();
    // The order matters: the light has to be refused while one timer is still free, and the other
    // spell then takes that one and costs its 5 points.
    for (const int cost : {0, 5}) { // a light needs two timers, the other one
        const int spell = cost == 0 ? FieldSpells::Wyrmlight : FieldSpells::CipherSight;
        game.Finish(caster.CastAsync(Sorrel, {.SpellId = spell, .Power = 5, .Duration = 60}, {}));
        EXPECT_EQ(Strength(Sorrel), strength - cost);
        EXPECT_EQ(clock.HasTimer(TimerType::Spell, FieldSpells::EventIdOf(spell)), cost > 0);
    }
    // The list was emptied before the casts, so its first entry comes from the light that was
    // refused.
    EXPECT_EQ(dialogs->Shown.front(), noEffect);
}

TEST_F(Casting, ALocatorCostsAsMuchWhenItFails)
{
    constexpr int supper = 17, nothingNear = 212, power = 5;
    Begin(OnTheLakeRoad);
    auto& caster = game.services.Get<FieldSpellCaster>();
    const ActorStats before = *party.StatsOf(Anise);
    const Camera lens = Lens();
    bool hasFound = false, hasFailed = false;
    // Whether something is found changes from one try to the next, so the cast is repeated until
    // both ends have been seen, at most forty times.
    for (int tries = 0; tries < 40 && !(hasFound && hasFailed); tries++) {
        dialogs->Shown.clear();
        *party.StatsOf(Anise) = before;
        const int strength = Strength(Anise);
        const Task<> cast = caster.CastAsync(Anise, {.SpellId = supper, .Power = power}, {});
        // Paid as soon as the cast begins, before a frame has passed and before it is known
        // whether anything is found.
        EXPECT_EQ(Strength(Anise), strength - power);
        // After this a cast that failed is done, while one that succeeded still waits with its map
        // open.
        game.Play(0.2);
        (cast.IsDone() ? hasFailed : hasFound) = true;
        EXPECT_EQ(dialogs->Shown, cast.IsDone() ? std::vector{nothingNear} : std::vector<int>());
        EXPECT_EQ(game.hand.Sees("#OrvLocatorMarker"), !cast.IsDone());
        if (!cast.IsDone())
            game.Tap("<Keyboard>/escape");
        game.Finish(cast);
        // Failed or not, the camera has to stand where it stood.
        EXPECT_EQ(Lens().position, lens.position);
    }
    EXPECT_TRUE(hasFound && hasFailed);
}

TEST_F(Casting, ALocatorFindsAChestUnderground)
{
    // Asked of the map itself, without a caster, so nothing has to be paid.
    const Task<> look = game.services.Get<LocatorMapScreen>().LocateAsync(FieldSpells::LocatorTarget::Valuables);
    game.Play(0.5);
    EXPECT_TRUE(game.hand.Sees("#OrvLocatorMarker"));
    game.Tap("<Keyboard>/escape");
    game.Finish(look);
}

TEST_F(Casting, TheMapGoesWithTheScreenBeneath)
{
    Begin(OnTheLakeRoad);
    const Camera before = Lens();
    auto& map = game.services.Get<LocatorMapScreen>();
    const Task<> first = map.LocateAsync(FieldSpells::LocatorTarget::Food);
    // Asked for while the first look is still open; both tasks have to end when the map goes.
    const Task<> second = map.LocateAsync(FieldSpells::LocatorTarget::Food);
    game.Play(0.2);
    // Makes sure that the camera did move, else its return below would mean nothing.
    EXPECT_NE(Lens().position, before.position);
    Forget(game.services.Get<IPackVisits>().OpenMemberAsync(0));
    WaitFor<InventoryMenu>();
    EXPECT_TRUE(first.IsDone() && second.IsDone());
    EXPECT_FALSE(map.IsActiveAndEnabled());
    EXPECT_EQ(Lens().position, before.position);
}

namespace {

// Answers 0 after 0.3 seconds, so that a dialogue is also something one can leave in the middle.
// The token goes on to Delay, so a cancelled dialogue doesn't wait to its end.
class SlowReader final : public IDialogManager, public OwnsFlows {
public:
    Task<int> ShowById(int, CancelToken token) override
    {
        co_await Delay(0.3, Clock::Frame, token);
        co_return 0;
    }
};

/// Changes the school and casts a lamp, if the screen is still there.
Task<> PlayACast(std::shared_ptr<ISpellScreens> spells, std::shared_ptr<Ui::Panel> panel)
{
    // Both pointers are taken by value, so the coroutine keeps what it uses through its waits,
    // whatever the caller lets go.
    const Task<> cast = spells->CastInWorldAsync();
    for (const char* place : {"#imagebutton_3", "#imagebutton_2", "#spell_symbol_0", "#ring_5"}) {
        co_await Delay(1.5);
        Hand hand(*panel);
        // When the screen has been left, the place isn't there and the pressing stops. The cast is
        // still awaited below, so it has to end by itself.
        if (!hand.Sees(place))
            break;
        hand.PointAt(place);
        hand.Press();
        hand.Release();
    }
    co_await cast;
}

} // namespace

// The parameter is the enhanced look, off and on.
class CastingAnywhere : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(OldAndEnhanced, CastingAnywhere, testing::Bool());

TEST_P(CastingAnywhere, LeavesNothingBehind)
{
    std::unique_ptr<HeadlessGame> game;
    // The first function builds a new game and hands back the running cast together with the way
    // to leave it, a reset to the main menu. The second looks at what is left and takes the game
    // down.
    LeaveAtEachWait(
        [&] {
            game = std::make_unique<HeadlessGame>(
                [](Services& s) { s.Put<IDialogManager>(std::make_shared<SlowReader>()); }, 200, 150);
            GameOptions::Enhanced.Set(GetParam());
            game->services.Get<IGameStateLoader>().LoadNewGame();
            game->services.Get<GameSession>().Spells.CastMenuSchool = 0;
            return Scenario{PlayACast(game->services.Share<ISpellScreens>(), game->services.Share<Ui::Panel>()), [&] {
                                Forget(game->services.Get<ScreenNavigator>().ResetTo(game->services.Share<MainMenu>()));
                            }};
        },
        [&] {
            // Two seconds, so that a fade or a flow that outlived the screen would come to light.
            game->Play(2);
            EXPECT_FALSE(game->services.Get<CastScreen>().IsActiveAndEnabled());
            EXPECT_FALSE(game->hand.Sees("#screen-fade")) << "no still picture";
            // A layer left over from casting would still catch the keys in place of the menu.
            EXPECT_EQ(game->services.Get<InputLayerStack>().Target()->Id(), "MainMenu");
            game.reset();
        });
}

} // namespace Quillmere
