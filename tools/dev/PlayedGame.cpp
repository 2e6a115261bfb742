/*
 * Turns the words of a command line into a played game and its pictures. The constructor reads the
 * fixed arguments and the optional words, and keeps the rest as steps. Begin then puts the party
 * into the world by way of a save, and Finish does the steps in order and draws the last picture.
 * The steps are a view of the caller's strings, which must outlive this object.
 */
#include "tools/dev/PlayedGame.hpp"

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
#include "game/world/triggers/IHotspotService.hpp"
#include "tests/support/TestFolder.hpp"
#include "tools/dev/Command.hpp"

namespace Quillmere::Tools {

PlayedGame::PlayedGame(std::span<const std::string> arguments, const std::function<void(Services&)>& change)
{
    if (arguments.size() < 5)
        throw WrongUse();
    _place = Sample::Place::Parse(arguments[1], "PLACE");
    _file = arguments[2];
    _steps = arguments.subspan(5);
    // The optional words are taken in the order phone, old, at; one out of order stays behind as a
    // step.
    const bool isPhone = Takes("phone");
    PhoneHud::Override(isPhone);
    GameOptions::Enhanced.Set(!Takes("old"));
    if (Takes("at") && !_steps.empty()) {
        _hour = ParseInt(_steps.front());
        _steps = _steps.subspan(1);
    }
    constexpr int most = 2560; // the largest size of the window
    _game = std::make_unique<HeadlessGame>(change, most, most, arguments[0]);
    // The game starts at the largest size and then shrinks, so later "=" steps have room to grow
    // up to that size.
    _game->window.Resize(ParseInt(arguments[3]), ParseInt(arguments[4]));
    _game->window.dotsPerInch = isPhone ? 392 : 96;
    _game->services.Get<GameFonts>().Install();
}

// A word that isn't at the front changes nothing; one that is there is removed, so it never runs
// as a step.
bool PlayedGame::Takes(std::string_view word)
{
    const bool isThere = !_steps.empty() && _steps.front() == word;
    if (isThere)
        _steps = _steps.subspan(1);
    return isThere;
}

// Writes the changed session to a save and loads it, so that the game enters the place the way it
// enters any saved game.
void PlayedGame::Begin(int cells)
{
    Services& services = _game->services;
    auto& session = services.Get<GameSession>();
    services.Get<IGameStateLoader>().LoadNewGame();
    session.Place.CurrentZone = session.Place.EnteredZone = static_cast<std::uint8_t>(_place.zone);
    // In whole numbers the multiplication must come first: an hour divided by the hours of a day
    // would give 0.
    if (_hour)
        session.Progress.GameTimeIn2Seconds = *_hour * GameTime::UnitsPerDay / GameTime::HoursPerDay;
    session.Place.PositionX = _place.X() - cells * Sample::Place::CellSize;
    session.Place.PositionY = _place.Y();
    // Must stay in scope until the load is done, since the save lies in it.
    const TestFolder folder;
    const Path save = folder / "begin.gam";
    WriteFile(save, SaveGameWriter::Write(session, "begin").Bytes);
    const Task<bool> begins = services.Get<IGameFlow>().LoadSave(save.string());
    for (_game->Play(1); !begins.IsDone(); _game->Play(1))
        _game->Tap("<Keyboard>/escape"); // the page of its chapter
    begins.Result();
}

void PlayedGame::StepOn(int cells)
{
    // Only the flag changes here; the position goes to the call, and the one in the session stays
    // as it was.
    _game->services.Get<GameSession>().Place.TileBoundaryCrossed = 1;
    _game->services.Get<IHotspotService>().ActivateAtPartyPosition(_place.X() - cells * Sample::Place::CellSize,
                                                                   _place.Y());
}

// ---- Steps

void PlayedGame::Do(const std::string& step)
{
    if (step.starts_with('>'))
        return Draw(step.substr(1));
    // The signs in front are tested before the comma, because "~300,0" and "=600,900" hold one
    // too.
    const std::size_t comma = step.find(',');
    const auto pair = [&](std::size_t from) {
        return Vec2{std::stof(step.substr(from, comma - from)), std::stof(step.substr(comma + 1))};
    };
    const Rect all = _game->panel.Root().Layout().box;
    if (step.starts_with('#')) {
        _game->hand.Click(step);
    } else if (step.starts_with('~')) {
        // Subtracting the converted origin leaves only the scale of the panel, since a drag is a
        // distance and not a point.
        Drag({all.width / 2, all.height / 2}, _game->panel.FromScreen(pair(1)) - _game->panel.FromScreen({}));
    } else if (step.starts_with('=')) {
        const Vec2 size = pair(1);
        _game->window.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
    } else if (step.starts_with('<')) {
        _game->Tap(step);
    } else if (comma != step.npos) {
        const Vec2 at = pair(0);
        // Fractions of the panel: "0.4,0.5" on one of 1000 by 800 is the point 400, 400.
        _game->hand.Move({at.x * all.width, at.y * all.height});
        if (step.ends_with('!')) {
            _game->hand.Press();
            _game->hand.Release();
        }
    } else {
        _game->Play(std::stod(step));
    }
    // Gives the interface time to react, so "3" plays 3.5 seconds in all; a picture returns
    // earlier and adds none.
    _game->Play(0.5);
}

void PlayedGame::DrawBefore()
{
    if (_steps.empty() || !_steps.front().starts_with('>'))
        return;
    // The step is dropped afterwards, or Finish would draw it again.
    Do(_steps.front());
    _steps = _steps.subspan(1);
}

void PlayedGame::Finish()
{
    for (const std::string& step : _steps)
        Do(step);
    Draw(_file);
}

void PlayedGame::Draw(const std::string& file) const
{
    auto& renderer = _game->services.Get<Renderer>();
    const Vec2 size{static_cast<float>(_game->window.Width()), static_cast<float>(_game->window.Height())};
    // The window fills the top of the screen: with a renderer 2560 high and a window 900 high,
    // reading starts at 1660.
    const Rect seen{0, static_cast<float>(renderer.Height()) - size.y, size.x, size.y}; // from the bottom
    WriteFile(file, EncodePng(renderer.ReadScreen(seen)));
}

void PlayedGame::Drag(Vec2 from, Vec2 way)
{
    constexpr int steps = 10;
    _game->hand.Move(from);
    _game->hand.Press();
    // Moves in ten equal parts while pressed, so a drag of 300 passes 30, 60 and so on instead of
    // jumping.
    for (int i = 1; i <= steps; i++)
        _game->hand.Move(from + way * (static_cast<float>(i) / steps));
    _game->hand.Release();
}

} // namespace Quillmere::Tools
