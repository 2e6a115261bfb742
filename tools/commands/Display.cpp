/*
 * Builds the fight display in a headless game, puts it into a chosen moment, clicks on what the
 * options name and saves a picture. The options after the first five arguments may be mixed
 * freely, since each step searches them all for the words it needs; a word that no step knows is
 * passed over. The order of the steps matters: language and style sheets are set before the
 * display is made, and clicks come once it has been shown.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/controls/hud/ICombatHud.hpp"
#include "game/options/GameOptions.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/FightDisplay.hpp"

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
    GameOptions::Enhanced.Set(!has("old"));
    if (has("qps"))
        UiStrings::SetCatalog(std::make_shared<const UiStringCatalog>(
            UiStringCatalog::Embedded()->TranslatedBy(*LanguagePack::Pseudo())));
    const int width = ParseInt(arguments[2]), height = ParseInt(arguments[3]);
    HeadlessGame game({}, width, height, arguments[0]);
    Services& services = game.services;
    services.Get<GameFonts>().Install();
    for (const std::string& option : options) {
        if (option.ends_with(".css"))
            game.panel.AddSheet(Ui::StyleSheet::Parse(ReadText(option, 1 << 20), option));
    }

    const Ui::ElementPtr document = game.panel.Open("display", 0);
    document->Style().BackgroundColor(Rgba{0.28f, 0.4f, 0.2f, 1});
    // Set before MakeCombatHud, which is told about the phone separately; the two must agree.
    game.window.dotsPerInch = has("phone") ? 392 : 96;
    const auto display = MakeCombatHud(services, document, has("phone"));
    display->Show(std::make_shared<const CombatHudModel>(Tools::MomentOfFight(arguments[4])));
    auto& quarrels = services.Get<IShootMenu>();
    quarrels.UseEnhancedDisplay(true, {});
    if (has("quarrels"))
        quarrels.Open({12, 0, 5, 0, 1, 0, 0, 40}, 1);
    game.Play(0.5);
    // A second pass over the options, because the elements must exist before they can be clicked.
    for (const std::string& option : options) {
        if (option.starts_with('#'))
            game.hand.Click(option);
    }
    // Gives the clicks time to take effect before the picture is taken.
    game.Play(0.5);
    WriteFile(arguments[1], EncodePng(game.Picture()));
    return 0;
}
