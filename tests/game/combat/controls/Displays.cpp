/*
 * Drives the fight displays for desktop and phone without a real fight and checks their layout,
 * their texts and what they report. A prepared moment of a fight is turned into a model and shown,
 * a simulated pointer or finger acts on the panel, and the display's signals are written down as
 * short texts in the order they come. Most tests then compare that list, or the texts that can be
 * seen, with what is expected. The last test does the same for the menu of quarrels, which is
 * opened by itself. The choice of old or new letters and the catalog of strings are global, so a
 * test sets them before it builds a display.
 */
#include "engine/platform/HiddenWindow.hpp"
#include "engine/ui/widgets/Label.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/combat/view/BoardMarks.hpp"
#include "game/options/GameOptions.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/dev/FightDisplay.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Screen {
    const char* what;
    int width, height;
    bool isPhone;
};
constexpr Screen Desktop{"desktop", 1600, 1200, false}, Phone{"phone", 2340, 1080, true};

/// A display over nothing, and a list of what it has told.
struct Shown {
    // The callbacks below capture this object's address, so it must stay where it was built and
    // not be copied or moved.
    explicit Shown(const Screen& screen = Desktop) : game({}, screen.width, screen.height)
    {
        game.services.Get<GameFonts>().Install();
        game.window.dotsPerInch = 392; // a phone's, if it is one
        // The phone or desktop display is chosen here once; a test that wants the other builds a
        // new Shown.
        display = MakeCombatHud(game.services, game.panel.Open("fight", 0), screen.isPhone);
        const auto hear = [this](const char* what) { return [this, what] { told.push_back(what); }; };
        // The inner lambda is generic, so one helper serves signals that carry different types, as
        // long as ToText knows them.
        const auto hearOf = [this](const char* what) {
            return [this, what](auto of) { told.push_back(fmt::format("{} {}", what, ToText(of))); };
        };
        heard.push_back(display->ConfirmPressed.Connect(hear("confirm")));
        heard.push_back(display->CancelPressed.Connect(hear("cancel")));
        heard.push_back(display->HeroCardRequested.Connect(hear("card")));
        heard.push_back(display->ResetViewPressed.Connect(hear("view")));
        heard.push_back(display->StoneActivated.Connect(hearOf("do")));
        heard.push_back(display->StoneDescribed.Connect(hearOf("describe")));
        heard.push_back(display->SwitchPressed.Connect(hearOf("switch to")));
        heard.push_back(display->FoeRowChosen.Connect(
            [this](EnemyIndex foe) { told.push_back(fmt::format("foe {}", BoardMarks::LetterFor(foe))); }));
        // An empty value means that the pointer has left the rows, and it is told as well.
        heard.push_back(display->FoeRowHovered.Connect([this](std::optional<EnemyIndex> foe) {
            told.push_back(foe ? fmt::format("over {}", BoardMarks::LetterFor(*foe)) : "over none");
        }));
    }

    void Show(std::string_view moment)
    {
        // A new model is made at each call, even for the same moment, so the display can't tell by
        // the pointer that nothing has changed.
        display->Show(std::make_shared<const CombatHudModel>(Tools::MomentOfFight(moment)));
        game.Frames(2);
    }
    // Hands over the list and empties it, so each call gives only what was told since the one
    // before.
    std::vector<std::string> Told() { return std::exchange(told, {}); }

    HeadlessGame game;
    std::shared_ptr<ICombatHud> display;
    std::vector<std::string> told;
    // Declared last and therefore destroyed first, while the display and the list that the
    // callbacks write to still exist.
    std::vector<Connection> heard;
};

using Words = std::vector<std::string>;

/// Texts that reach out of their boxes, of what clips them, or of the window.
Words CutOff(const Ui::Element& element, Rect room)
{
    Words cut;
    // What isn't shown can't be cut off, and its children are passed over with it.
    if (element.Resolved().display == Ui::Display::None || element.Resolved().visibility == Ui::Visibility::Hidden)
        return cut;
    const Rect box = element.Bound();
    const std::string text = element.Text();
    const auto fits = [&](const Rect& inner) {
        // One unit of tolerance on each side keeps rounding in the layout from counting as a
        // fault.
        constexpr float slack = 1;
        return inner.x >= room.x - slack && inner.y >= room.y - slack && inner.Right() <= room.Right() + slack &&
               inner.Bottom() <= room.Bottom() + slack;
    };
    if (!text.empty() && !fits(box))
        cut.push_back(fmt::format("{} lies outside", text));
    // The box may lie well inside the room while the text is wider than the box, so labels are
    // measured too.
    if (const auto* const label = dynamic_cast<const Ui::Label*>(&element); label && !text.empty()) {
        float longest = 0; // word
        std::string line = text;
        if (element.Resolved().whiteSpace == Ui::WhiteSpace::NoWrap) {
            longest = label->Width(text);
        } else {
            // Text that may wrap breaks at spaces, so only its longest word has to fit into the
            // width. For "choose a target" that is the wider of "choose" and "target", not the
            // whole phrase.
            for (const auto word : std::views::split(text, ' '))
                longest = std::max(longest, label->Width(std::string_view(word.begin(), word.end())));
        }
        if (longest > element.Content().width + 1)
            cut.push_back(fmt::format("{} is too long", text));
    }
    // The element itself was judged by the old room; only its children are held to its own box.
    // Intersecting keeps the limits set further up.
    if (element.Resolved().overflow == Ui::Overflow::Hidden)
        room = room.Intersect(box);
    for (const Ui::ElementPtr& child : element.Children())
        std::ranges::move(CutOff(*child, room), std::back_inserter(cut));
    return cut;
}

TEST(FightDisplays, CutOffNoText)
{
    // Nothing in the loop puts the catalog back, so the case in the game's own language comes
    // first. With 4 screens and 9 moments this makes 3 * 4 * 9 = 108 looks.
    for (const auto [isForeign, isOld] : {std::pair(false, true), {true, true}, {true, false}}) {
        GameOptions::Enhanced.Set(!isOld); // drawn letters
        // A pseudo language stands in for real translations, so the layout is tried with strings
        // other than its own.
        if (isForeign)
            UiStrings::SetCatalog(std::make_shared<const UiStringCatalog>(
                UiStringCatalog::Embedded()->TranslatedBy(*LanguagePack::Pseudo())));
        for (const Screen& screen : {Desktop, {"wide", 1920, 1080, false}, Phone, {"small phone", 1334, 750, true}}) {
            Shown shown(screen);
            for (const char* moment : {"turn", "swing", "refused", "walk", "aim", "foe", "member", "theirs", "auto"}) {
                SCOPED_TRACE(fmt::format("{} on the {}{}{}", moment, screen.what,
                                         isForeign ? " in a foreign language" : "", isOld ? " in old letters" : ""));
                shown.Show(moment);
                const Ui::Element& all = shown.game.panel.Root();
                // Comparing with an empty list, rather than asking whether it is empty, makes a
                // failure print the texts at fault.
                EXPECT_EQ(CutOff(all, all.Bound()), Words());
            }
        }
    }
}

TEST(FightDisplays, HaveRoomForManyConditionsAndLongNamesOfGear)
{
    for (const bool isOld : {true, false}) {
        GameOptions::Enhanced.Set(!isOld); // drawn letters
        Shown shown;
        shown.Show("weary");
        const Ui::Element& all = shown.game.panel.Root();
        EXPECT_EQ(CutOff(all, all.Bound()), Words());
    }
}

TEST(FightDisplays, LayNothingOutWhenNothingHasChanged)
{
    for (const Screen& screen : {Desktop, Phone}) {
        Shown shown(screen);
        shown.Show("swing");
        // Shown twice before counting, so that whatever settles after the first showing is already
        // done.
        shown.Show("swing");
        const auto looks = shown.game.panel.Looks();
        shown.Show("swing");
        EXPECT_EQ(shown.game.panel.Looks(), looks) << screen.what;
        // A moment that does differ must move the count, or the check above would prove nothing.
        shown.Show("walk");
        EXPECT_NE(shown.game.panel.Looks(), looks) << screen.what;
    }
}

TEST(FightDisplays, TheDesktopTellsWhatIsPressed)
{
    Shown shown;
    EXPECT_FALSE(shown.display->Shown());
    shown.Show("swing");
    EXPECT_TRUE(shown.display->Shown());
    Hand& hand = shown.game.hand;
    hand.Click("#ec-stone-Defend");
    // This stone is expected to tell Shoot here: the name of the element isn't the command it
    // gives.
    hand.Click("#ec-stone-Cast");
    // The secondary button asks for an explanation instead of giving the order: the stone is
    // described, and the medallion asks for the hero's card.
    for (const char* explained : {"#ec-stone-Rest", "#ec-desk-medallion"}) {
        hand.PointAt(explained);
        hand.Press(PointerButton::Secondary);
        hand.Release(PointerButton::Secondary);
    }
    hand.Click("#ec-cam-reset");
    EXPECT_EQ(shown.Told(), (Words{"do Defend", "do Shoot", "describe Rest", "card", "view"}));

    shown.Show("turn");
    // The click first moves the pointer onto the row, so the hovering is told before the choice.
    // Moving away afterwards tells that no row is under it.
    hand.Click("Mine robber");
    hand.Move({300, 300});
    EXPECT_EQ(shown.Told(), (Words{"over G", "foe G", "over none"}));

    hand.PointAt("#ec-stone-Rest");
    EXPECT_EQ(hand.Find("#ec-desk-tip")->Text(), "foe beside Tansy");
    // The pointer still rests on the stone, yet the tip must go when the turn passes to the foes.
    shown.Show("theirs");
    EXPECT_FALSE(hand.Sees("#ec-desk-tip"));
    shown.display->Hide();
    EXPECT_FALSE(shown.display->Shown());
}

TEST(FightDisplays, ThePhoneTellsWhatIsTouched)
{
    Shown shown(Phone);
    shown.Show("swing");
    Hand& finger = shown.game.finger;
    finger.Click("#ec-tile-Defend");
    // Resting is refused here, so the tap shows the reason and gives no order; the list below has
    // no "do Rest".
    finger.Click("#ec-tile-Rest");
    EXPECT_EQ(finger.Find("#ec-phone-tip")->Text(), "foe beside Tansy");
    // The tip goes by itself; 4.1 seconds are enough for that.
    shown.game.Play(4.1);
    EXPECT_FALSE(finger.Sees("#ec-phone-tip"));
    finger.Click("#ec-phone-switch-Swing");
    finger.Click("#ec-phone-confirm");
    EXPECT_EQ(shown.Told(), (Words{"do Defend", "switch to Swing", "confirm"}));

    finger.Move(finger.Find("#ec-tile-Defend")->Bound().Centre());
    finger.Press();
    // Holding the finger down for 0.6 seconds explains the tile. Letting go must not give the
    // order as well, which is why the next list has no "do Defend".
    shown.game.Play(0.6);
    finger.Release();
    EXPECT_EQ(finger.Find("#ec-phone-tip")->Text(), "Tap and the current character defends for one turn.");
    finger.Click("#ec-phone-hero-chip");
    // The sheet is only put aside during the foes' turn and comes back with the member's, without
    // another tap.
    shown.Show("theirs");
    EXPECT_FALSE(finger.Sees("#ec-phone-sheet"));
    shown.Show("swing");
    EXPECT_TRUE(finger.Sees("Ferry sword · 92%")) << "it is still open";
    finger.Click("#ec-phone-cancel");
    EXPECT_FALSE(finger.Sees("#ec-phone-tip"));
    EXPECT_FALSE(finger.Sees("#ec-phone-sheet"));
    EXPECT_EQ(shown.Told(), (Words{"card", "cancel"}));

    shown.Show("theirs");
    finger.Click("#ec-phone-hero-chip");
    EXPECT_FALSE(finger.Sees("#ec-phone-sheet")) << "a foe has none";
}

TEST(FightDisplays, AFingerThatHasLeftATileDoesNothing)
{
    Shown shown(Phone);
    shown.Show("turn");
    Hand& finger = shown.game.finger;
    const Vec2 tile = finger.Find("#ec-tile-Defend")->Bound().Centre();
    finger.Move(tile);
    finger.Press();
    // Leaving the tile spoils the press for good: coming back before letting go doesn't revive it.
    finger.Move({tile.x, tile.y - 400});
    finger.Move(tile);
    finger.Release();
    EXPECT_EQ(shown.Told(), Words());
}

/// A point is 1/160 inch.
TEST(FightDisplays, ThePhoneReachesIntoItsCornersAndIsAsLargeOnEveryGlass)
{
    Shown shown({"usual phone", 2400, 1080, true});
    // Set after the constructor, which puts in a density of its own. At 480 dots per inch a point
    // is 480 / 160 = 3 pixels, hence the divisions by 3 below.
    shown.game.window.dotsPerInch = 480;
    shown.Show("turn");
    const Ui::Panel& panel = shown.game.panel;
    const auto placeOf = [&](std::string_view what) { // in points from the bottom left
        const Rect box = shown.game.finger.Find(what)->Bound();
        const Vec2 from = panel.ToScreen({box.x, box.Bottom()}), to = panel.ToScreen({box.Right(), box.y});
        return Rect{from.x / 3, from.y / 3, (to.x - from.x) / 3, (to.y - from.y) / 3};
    };
    const Rect confirm = placeOf("#ec-phone-confirm"), grid = placeOf("#ec-phone-grid");
    EXPECT_NEAR(confirm.x, 0, 0.5);
    EXPECT_NEAR(confirm.y, 0, 0.5);
    // The window is 2400 / 3 = 800 points wide, so the grid ends exactly at its right edge, while
    // the confirm button starts at 0, 0.
    EXPECT_NEAR(grid.Right(), 800, 0.5);
    EXPECT_NEAR(grid.width, 178, 0.5);
}

/// What is shown for one moment, and what isn't.
TEST(FightDisplays, ShowWhatMattersNow)
{
    const struct {
        const char* moment;
        // The last list holds for both displays; the two before it are for one display each.
        Words desktop, phone, neither;
    } cases[] = {
        {"turn", {"Fight log", "Foes", "far"}, {"nothing chosen", "round 3 · tap a foe or a square"}, {"watching"}},
        {"swing",
         {"Walks 2, then thrusts Dusk moth A", "15–20", "4 Stamina", "A · Dusk moth"},
         {"Thrust ▶", "21–30 · −4 Stamina"},
         {"nothing chosen", "Fight log"}},
        {"refused", {"a swing needs a foe beside you"}, {"Thrust ▶"}, {"21–30"}},
        {"aim", {"Shoot: choose a target", "78%"}, {"Shoot: choose a target", "round 3", "78%"}, {"Retreat ▶"}},
        {"member", {"Tansy", "Ferry sword"}, {"Tansy"}, {}},
        {"theirs", {"Dusk moth B's turn", "The party", "watching"}, {"Dusk moth B's turn", "round 3", "+2 allies"}, {}},
        {"helper", {"Ember sprite's turn"}, {"Ember sprite's turn"}, {"!"}},
        {"auto", {"Stop"}, {"Stop", "round 3"}, {}},
    };
    for (const Screen& screen : {Desktop, Phone}) {
        // One display goes through the moments in turn, so a text left over from the moment before
        // is caught too: "nothing chosen" belongs to the first and must be gone in the second.
        Shown shown(screen);
        const Hand& hand = shown.game.hand;
        for (const auto& c : cases) {
            SCOPED_TRACE(fmt::format("{} on the {}", c.moment, screen.what));
            shown.Show(c.moment);
            for (const std::string& text : screen.isPhone ? c.phone : c.desktop)
                EXPECT_TRUE(hand.Sees(text)) << text;
            for (const std::string& text : c.neither)
                EXPECT_FALSE(hand.Sees(text)) << text;
        }
    }
}

TEST(FightDisplays, LayQuarrelsInARow)
{
    HeadlessGame game;
    IShootMenu& quarrels = game.services.Get<IShootMenu>();
    Words heard;
    // The connections are kept to the end of the test, and being declared after the list they are
    // destroyed before it.
    const Connection heardAll[] = {
        quarrels.QuarrelChosen.Connect([&](int kind) { heard.push_back(fmt::format("kind {}", kind)); }),
        quarrels.Cancelled.Connect([&] { heard.push_back("back"); }),
        quarrels.HelpRequested.Connect([&](int words) { heard.push_back(fmt::format("words {}", words)); }),
    };
    quarrels.UseEnhancedDisplay(true, {});
    // The list holds the number of quarrels by kind, and the last argument is the armed kind.
    // There are 4 of kind 1 and 1 of kind 4. A button's number is its kind plus 2, so 3 and 6 are
    // shown and 2, for kind 0, is not.
    quarrels.Open({0, 4, 0, 0, 1}, 1);
    game.Play(0.5);
    EXPECT_TRUE(game.hand.Sees("#ec-shoot-3") && game.hand.Sees("#ec-shoot-6"));
    EXPECT_FALSE(game.hand.Sees("#ec-shoot-2")) << "nobody has any of these";
    EXPECT_FALSE(game.hand.Sees("#imagebutton_3")) << "the old stones are away";
    EXPECT_TRUE(game.hand.Find("#ec-shoot-3")->HasClass("ec-shoot__button--chosen")) << "it is armed already";
    EXPECT_FALSE(game.panel.Pick({800, 900})) << "so a foe can be clicked at once";
    // The secondary button asks for help and doesn't choose; "kind 4" comes only from the click
    // after it.
    game.hand.Click("#ec-shoot-6", PointerButton::Secondary);
    EXPECT_EQ(quarrels.HoveredActionId(), 6);
    game.hand.Click("#ec-shoot-6");
    EXPECT_TRUE(game.hand.Find("#ec-shoot-6")->HasClass("ec-shoot__button--chosen"));
    EXPECT_FALSE(game.hand.Find("#ec-shoot-3")->HasClass("ec-shoot__button--chosen"));
    // The key for the digit 2 chooses kind 1, the same as button 3.
    game.Tap("<Keyboard>/2");
    game.hand.Click("#ec-shoot-33");
    EXPECT_EQ(heard, (Words{"words 258", "kind 4", "kind 1", "back"}));

    // Returning true claims the key, so the menu's own handling isn't what the last check hears.
    quarrels.KeyIntercept = [&](int key) {
        heard.push_back(fmt::format("key {}", key));
        return true;
    };
    quarrels.OpenForAutoResolve();
    game.Play(0.5);
    EXPECT_FALSE(game.hand.Sees("#ec-shoot") || game.hand.Sees("#imagebutton_33")) << "the display has a stone for it";
    game.Tap("<Keyboard>/escape");
    EXPECT_EQ(heard.back(), "key 1");
    quarrels.Close();
}

} // namespace
