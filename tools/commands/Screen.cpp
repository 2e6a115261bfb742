#include "engine/assets/Assets.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/core/Game.hpp"
#include "game/options/GameOptions.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/resources/screens/ScreenFiles.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "tests/support/PlainMenu.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {
struct ShownScreen final : PlainMenu {};

/// The name of the screen with this template.
std::string ScreenOf(const std::string& name, const std::string& folder)
{
    const auto screens = FindScreenFiles(*ResourceProviderFactory::CreateResourceProvider(folder));
    for (const auto& [screen, files] : screens) {
        if (SameIgnoringCase(files.Template, name))
            return screen;
    }
    throw Errors::NotFound(fmt::format("data/screens.json has no screen with the template {}.", name));
}

/// Lists and fields as a player would have them.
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
    form.SetInputSelection(1, 24, 24);
}

/// Places where nothing is to be seen get an edge.
void MarkAreas(Ui::Panel& panel)
{
    for (const Ui::ElementPtr& area :
         panel.Root().FindAll([](const Ui::Element& element) { return element.Name().starts_with("hotspot_"); }))
        area->Style().BorderWidth(Ui::Px(5)).BorderColor(Rgba{1, 0.7f, 0.3f, 1});
}
} // namespace

COMMAND(Screen, "screen", "FOLDER NAME.DAT OUT.png [WIDTH HEIGHT [drawn]]",
        "draws a screen of the old game as players see it, in old or in drawn letters")
{
    if (arguments.size() < 3 || arguments.size() == 4 || arguments.size() > 6)
        throw Tools::WrongUse();
    const bool hasSize = arguments.size() > 3;
    const int width = hasSize ? ParseInt(arguments[3]) : 1600, height = hasSize ? ParseInt(arguments[4]) : 1200;
    GameOptions::SetEnhanced(arguments.size() == 6);
    OrvResourceSettings::SetGamePath(arguments[0]);

    Game game(Folders::Under(std::filesystem::temp_directory_path()), std::make_shared<HiddenWindow>(width, height));
    ResourceManagementInitializer::InitializeResourceManagement(game.services.Get<Assets>());
    PlainMenu::Add<ShownScreen>(game.services, {ScreenOf(arguments[1], arguments[0])});
    game.services.Build();
    const auto screen = game.services.Share<ShownScreen>();
    Fill(*screen);
    const Task<> shown = game.services.Get<IScreenNavigator>().ResetTo(screen);
    while (!shown.IsDone())
        FrameLoop::Current().Frame(0.1);
    shown.Result();
    ShowFields(*screen);
    MarkAreas(game.services.Get<Ui::Panel>());
    FrameLoop::Current().Frame(0.1);
    WriteFile(arguments[2], EncodePng(game.services.Get<Renderer>().ReadScreen()));
    return 0;
}
