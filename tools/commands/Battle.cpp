#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/ui/Panel.hpp"
#include "game/combat/controls/hud/PhoneHud.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

namespace {

/// Plays a fight on the whole screen, step by step.
class Player {
public:
    explicit Player(HeadlessGame& game) : _game(game) {}

    /// "#ec-stone-Rest" clicks an element, "0.4,0.5" points at a place and "0.4,0.5!" clicks it, "<Keyboard>/r" presses
    /// a key, "3" waits so many seconds, "~300,0" drags the view by pixels, "=600,900" resizes the window, ">a.png"
    /// saves it.
    void Do(const std::string& step)
    {
        if (step.starts_with('>'))
            return Draw(step.substr(1));
        const std::size_t comma = step.find(',');
        const auto pair = [&](std::size_t from) {
            return Vec2{std::stof(step.substr(from, comma - from)), std::stof(step.substr(comma + 1))};
        };
        const Rect all = _game.panel.Root().Layout().box;
        if (step.starts_with('#')) {
            _game.hand.Click(step);
        } else if (step.starts_with('~')) {
            Drag({all.width / 2, all.height / 2}, _game.panel.FromScreen(pair(1)) - _game.panel.FromScreen({}));
        } else if (step.starts_with('=')) {
            const Vec2 size = pair(1);
            _game.window.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        } else if (step.starts_with('<')) {
            _game.Tap(step);
        } else if (comma != step.npos) {
            const Vec2 at = pair(0);
            _game.hand.Move({at.x * all.width, at.y * all.height});
            if (step.ends_with('!')) {
                _game.hand.Press();
                _game.hand.Release();
            }
        } else {
            _game.Play(std::stod(step));
        }
        _game.Play(0.5);
    }
    void Draw(const Path& file) const
    {
        auto& renderer = _game.services.Get<Renderer>();
        const Vec2 size{static_cast<float>(_game.window.Width()), static_cast<float>(_game.window.Height())};
        const Rect seen{0, static_cast<float>(renderer.Height()) - size.y, size.x, size.y}; // from the bottom
        WriteFile(file, EncodePng(renderer.ReadScreen(seen)));
    }

private:
    void Drag(Vec2 from, Vec2 way)
    {
        constexpr int steps = 10;
        _game.hand.Move(from);
        _game.hand.Press();
        for (int i = 1; i <= steps; i++)
            _game.hand.Move(from + way * (static_cast<float>(i) / steps));
        _game.hand.Release();
    }

    HeadlessGame& _game;
};

} // namespace

COMMAND(Battle, "battle", "FOLDER PLACE OUT.png WIDTH HEIGHT [phone] [old] [at HOUR] [soon] [STEP ...]",
        "walks into the fight at a place such as 1/10,14:28,15 and draws it when it has begun, or as soon as one sees "
        "it; steps are '#NAME' to click, '0.4,0.5' to point, '0.4,0.5!' to click there, '~300,0' to drag the view by "
        "pixels, '=600,900' for another window, '<Keyboard>/r', seconds, and '>a.png' for a picture, as the first one "
        "before the fight")
{
    if (arguments.size() < 5)
        throw Tools::WrongUse();
    auto steps = arguments.subspan(5);
    const auto takes = [&](std::string_view option) {
        const bool isThere = !steps.empty() && steps.front() == option;
        if (isThere)
            steps = steps.subspan(1);
        return isThere;
    };
    const bool isPhone = takes("phone");
    PhoneHud::Override(isPhone);
    GameOptions::SetEnhanced(!takes("old"));
    std::optional<int> hour;
    if (takes("at") && !steps.empty()) {
        hour = ParseInt(steps.front());
        steps = steps.subspan(1);
    }
    const bool isSoon = takes("soon");
    constexpr int most = 2560; // the largest size of the window
    HeadlessGame game([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); }, most, most,
                      arguments[0]);
    Services& services = game.services;
    game.window.Resize(ParseInt(arguments[3]), ParseInt(arguments[4]));
    game.window.dotsPerInch = isPhone ? 392 : 96;

    services.Get<GameFonts>().Install();

    auto& session = services.Get<GameSession>();
    game.Finish(services.Get<IGameStateLoader>().LoadNewGameAsync());
    const auto place = Sample::Place::Parse(arguments[1], "PLACE");
    session.Place.CurrentZone = session.Place.PreviousZone = static_cast<std::uint8_t>(place.zone);
    if (hour)
        session.Progress.GameTimeIn2Seconds = *hour * GameTime::UnitsPerDay / GameTime::HoursPerDay;
    session.Place.PositionX = place.X() - 4 * Sample::Place::CellSize; // some steps before the encounter
    session.Place.PositionY = place.Y();
    const Path save = std::filesystem::temp_directory_path() / fmt::format("battle-{}.gam", arguments[3]);
    WriteFile(save, SaveGameWriter::Write(session, "battle").Bytes);
    game.Finish(services.Get<IGameFlow>().LoadSave(save.string()));
    std::filesystem::remove(save);

    Player player(game);
    game.Play(1);
    if (!steps.empty() && steps.front().starts_with('>')) {
        player.Do(steps.front());
        steps = steps.subspan(1);
    }
    for (int tries = 0; tries < 50 && !services.Get<IFightInView>().FightInProgress(); tries++) { // some can be avoided
        session.Place.TileBoundaryCrossed = 1;
        for (const int steps : {4, 0})
            services.Get<IHotspotService>().ActivateAtPartyPosition(place.X() - steps * Sample::Place::CellSize,
                                                                    place.Y());
        game.Play(0.5);
    }
    game.Play(isSoon ? 0 : 6);
    for (const std::string& step : steps)
        player.Do(step);
    player.Draw(arguments[2]);
    return 0;
}
