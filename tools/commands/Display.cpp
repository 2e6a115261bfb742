#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/combat/controls/ComposeFightMenus.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/options/GameOptions.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/FightDisplay.hpp"
#include "tools/dev/HiddenGame.hpp"

using namespace Quillmere;

COMMAND(
    Display, "display",
    "FOLDER OUT.png WIDTH HEIGHT MOMENT [phone] [quarrels] [old] [qps] [SHEET.css ...] ['#NAME' ...]",
    "draws the enhanced display of a fight: on a phone, in old letters, the test language or another look, and with "
    "parts of it clicked")
{
    if (arguments.size() < 5)
        throw Tools::WrongUse();
    const auto options = arguments.subspan(5);
    const auto has = [&](std::string_view option) { return std::ranges::find(options, option) != options.end(); };
    GameOptions::SetEnhanced(!has("old"));
    if (has("qps"))
        UiStrings::SetCatalog(std::make_shared<const UiStringCatalog>(
            UiStringCatalog::Embedded()->TranslatedBy(*LanguagePack::Pseudo())));
    const int width = ParseInt(arguments[2]), height = ParseInt(arguments[3]);
    Tools::HiddenGame game(arguments[0], {}, width, height);
    Services& services = game.services;
    services.Get<GameFonts>().Install();
    auto& panel = services.Get<Ui::Panel>();
    for (const std::string& option : options) {
        if (option.ends_with(".css"))
            panel.AddSheet(Ui::StyleSheet::Parse(ReadText(option, 1 << 20), option));
    }

    const Ui::ElementPtr document = panel.Open("display", 0);
    document->Style().BackgroundColor(Rgba{0.28f, 0.4f, 0.2f, 1});
    static_cast<HiddenWindow&>(services.Get<IWindow>()).dotsPerInch = has("phone") ? 392 : 96;
    const auto display = MakeCombatHud(services, document, has("phone"));
    display->Show(std::make_shared<const CombatHudModel>(Tools::MomentOfFight(arguments[4])));
    auto& quarrels = services.Get<IShootMenu>();
    quarrels.GiveWay(true, {});
    if (has("quarrels"))
        quarrels.Open({12, 0, 5, 0, 1, 0, 0, 40}, 1);
    const auto play = [] {
        for (int i = 0; i < 10; i++)
            FrameLoop::Current().Frame(0.05);
    };
    play();
    for (const std::string& option : options) {
        if (!option.starts_with('#'))
            continue;
        const Ui::ElementPtr part = panel.Root().Find(option.substr(1));
        if (!part)
            throw Errors::NotFound(fmt::format("There is no {}.", option));
        const Vec2 place = panel.ToScreen(part->Bound().Centre());
        for (const auto kind : {PointerInput::Move, PointerInput::Down, PointerInput::Up})
            panel.Feed({.kind = kind, .position = place});
        play();
    }
    WriteFile(arguments[1], EncodePng(services.Get<Renderer>().ReadScreen()));
    return 0;
}
