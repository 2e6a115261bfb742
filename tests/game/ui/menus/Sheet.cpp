/*
 * Two small screens built on SheetScreen, a shelf that counts jars and a list of thirty buttons,
 * are put into a headless game with AddPlainScreen and used by mouse, keys and pad. They are shown
 * through the navigator or by ShowUntilClosedAsync, and a button's callback changes a field before
 * the sheet is written anew. The last test breaks the order of calls on purpose: it writes too
 * early, shows twice at once, and goes on after a failure.
 */
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/SheetScreen.hpp"
#include "tests/game/core/flow/StoryHands.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// What one writes for a screen with a list, a button and a way out.
class Shelf final : public SheetScreen {
public:
    using SheetScreen::Root, SheetScreen::ShowUntilClosedAsync, SheetScreen::WriteAnew;
    // Goes down by one with each press of "eat"; below zero it makes Write throw.
    int Jars = 2;

protected:
    void Write(Ui::Element& paper) override
    {
        AddTitle(paper, UiTemplates::ModsTitle);
        Ui::Element& list = AddList(paper, "jars");
        for (int jar = 1; jar <= Jars; jar++)
            AddLine(list, fmt::format("A jar of quinces, number {}", jar));
        // The title and the list are already on the paper here, but neither button is, so a sheet
        // that fails has no "leave". From Jars = 0 one press of "eat" gives -1 and ends here.
        if (Jars < 0)
            throw Errors::InvalidOperation("The shelf is empty.");
        AddButton(paper, "eat", UiTemplates::ModsUninstall, [this] {
            Jars--;
            // Must follow the countdown, since Write reads Jars to fill the list.
            WriteAnew();
        });
        AddButton(paper, "leave", UiTemplates::EnhancedCancel, [this] { Close(); });
    }
};

class Drawers final : public SheetScreen {
public:
    int Opened = 0;

protected:
    void Write(Ui::Element& paper) override
    {
        Ui::Element& list = AddList(paper, "drawers");
        // Each callback holds its own copy of the number, because the loop variable is gone when a
        // button is pressed.
        for (int drawer = 1; drawer <= 30; drawer++)
            AddButton(list, fmt::format("drawer-{}", drawer), fmt::format("Drawer {}", drawer),
                      [this, drawer] { Opened = drawer; });
    }
};

class Unready final : public SheetScreen {
    void Write(Ui::Element&) override {}
};

} // namespace

TEST(SheetScreen, IsUsedByMouseKeysAndPad)
{
    HeadlessGame game([](Services& services) { AddPlainScreen<Shelf>(services); });
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto shelf = game.services.Share<Shelf>();
    for (const Means& means : {ByMouse, ByKeys, ByPad}) {
        SCOPED_TRACE(means.name);
        StoryHands hands(game, means);
        // The same shelf serves all three means, and the pass before has left one jar on it.
        shelf->Jars = 2;
        const Task<> shown = navigator.PushAndWaitAsync(shelf);
        game.Play(1);
        hands.Choose("#eat");
        game.Frames(2);
        // Exactly one line, 2 - 1, shows that the old list was replaced and not added to.
        EXPECT_EQ(game.hand.Find("#jars")->Children().size(), 1u);
        hands.Choose("#leave");
        game.Finish(shown);
        EXPECT_NE(navigator.Current(), shelf);
    }
}

TEST(SheetScreen, LeadsKeysThroughAListOfButtons)
{
    HeadlessGame game([](Services& services) { AddPlainScreen<Drawers>(services); });
    const auto drawers = game.services.Share<Drawers>();
    game.Finish(game.services.Get<ScreenNavigator>().Push(drawers));
    // Opened keeps its value between the passes, so the two numbers have to differ.
    for (const auto& [means, drawer] : {std::pair(ByKeys, 20), {ByPad, 3}}) {
        StoryHands(game, means).Choose(fmt::format("#drawer-{}", drawer));
        EXPECT_EQ(drawers->Opened, drawer) << means.name;
    }
}

TEST(SheetScreen, BearsHaste)
{
    // Listens from before the game starts, because the shelf's error is looked for in the log:
    // finishing the task doesn't throw it.
    const LogLines log;
    HeadlessGame game([](Services& services) {
        AddPlainScreen<Shelf>(services, [](Shelf& shelf, Services&) {
            shelf.WriteAnew(); // too early
            EXPECT_THROW(shelf.Root(), Errors::InvalidOperation);
        });
        AddPlainScreen<Unready>(services, [](Unready&, Services&) { throw Errors::NotFound("There are no jars."); });
    });
    EXPECT_THROW(game.services.Get<Unready>(), Errors::NotFound);

    auto& shelf = game.services.Get<Shelf>();
    const Task<> shown = shelf.ShowUntilClosedAsync();
    EXPECT_THROW(shelf.ShowUntilClosedAsync().Result(), Errors::InvalidOperation) << "two would hear one answer";
    game.Play(1);
    shelf.Jars = 0;
    game.hand.Click("#eat");
    game.Finish(shown); // without a way out it closes
    EXPECT_NE(log.Text().find("The shelf is empty."), std::string::npos);
    // Jars is still -1, and a new showing ends in an error instead of waiting.
    EXPECT_THROW(game.Finish(shelf.ShowUntilClosedAsync()), Errors::InvalidOperation);
    shelf.WriteAnew(); // too late
}
