/*
 * Shows one screen of the old game in a headless game and saves what it looks like. The screen is
 * found by its template file, filled with examples so that lists and fields aren't empty, and
 * opened through the navigator. Text fields and marks are added afterwards, because they need the
 * form and panel of the opened screen. One more frame then brings them into the picture.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/options/GameOptions.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/PlainMenu.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
struct ShownScreen final : PlainMenu {};

/// The name of the screen with this template.
std::string ScreenOf(const std::string& name, const std::string& folder)
{
    const auto screens = FindScreenFiles(*ResourceProviderFactory::CreateResourceProvider(folder));
    // The command takes the name of a template file, but screens are registered under their own
    // names, so the list is searched backwards from file to screen.
    for (const auto& [screen, files] : screens) {
        if (SameIgnoringCase(files.Template, name))
            return screen;
    }
    throw Errors::NotFound(fmt::format("data/screens.json has no screen with the template {}.", name));
}

/// Fills lists and fields with examples.
void Fill(ShownScreen& screen)
{
    screen.items = {{196, {"Before the mill", "Moths!", "Saltcellar, with the key", "After the soup"}},
                    {197, {"TANSY", "BORAGE"}}};
    screen.chosen = {{196, 2}, {197, 0}};
    screen.on = {192, 195, 200, 203, 205, 206};
}

void ShowFields(const ShownScreen& screen)
{
    UserInterfaceLoader& form = screen.Template();
    form.SetInputText(0, "TANSY");
    form.SetInputText(1, "Saltcellar, with the key");
    form.SetInputActive(1, true);
    // The text has 24 letters, so an empty selection from 24 to 24 puts the cursor at its end.
    form.SetInputSelection(1, 24, 24);
}

/// Draws an edge around buttons that can't be seen.
void MarkAreas(Ui::Panel& panel)
{
    // These elements have no picture of their own, so a border is the only sign of where they lie.
    for (const Ui::ElementPtr& area :
         panel.Root().FindAll([](const Ui::Element& element) { return element.Name().starts_with("hotspot_"); }))
        area->Style().BorderWidth(Ui::Px(5)).BorderColor(Rgba{1, 0.7f, 0.3f, 1});
}
} // namespace

COMMAND(Screen, "screen", "FOLDER NAME.DAT OUT.png [WIDTH HEIGHT [drawn]]",
        "draws a screen of the old game as players see it, in old or in drawn letters")
{
    // Four arguments would be a width without a height.
    if (arguments.size() < 3 || arguments.size() == 4 || arguments.size() > 6)
        throw Tools::WrongUse();
    const bool hasSize = arguments.size() > 3;
    const int width = hasSize ? ParseInt(arguments[3]) : 1600, height = hasSize ? ParseInt(arguments[4]) : 1200;
    // Any sixth word switches this on, whatever it says. It is set before the game is built.
    GameOptions::Enhanced.Set(arguments.size() == 6);
    const std::string name = ScreenOf(arguments[1], arguments[0]);
    HeadlessGame game([&](Services& s) { PlainMenu::Add<ShownScreen>(s, {name}); }, width, height, arguments[0]);
    const auto screen = game.services.Share<ShownScreen>();
    Fill(*screen);
    game.Finish(game.services.Get<ScreenNavigator>().ResetTo(screen));
    ShowFields(*screen);
    MarkAreas(game.panel);
    game.Frames(1);
    WriteFile(arguments[2], EncodePng(game.Picture()));
    return 0;
}
