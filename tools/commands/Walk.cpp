/*
 * Walks the party through a zone by a string of one-letter steps and prints a line about its place
 * at the start and after each step. ZoneVisit supplies the world and the session; the steps go to
 * PartyMovement, and PrintPlace reads the result back from the session. A picture of the end can
 * be written as well.
 */
#include "engine/base/Text.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/ZoneVisit.hpp"

using namespace Quillmere;

namespace {

void PrintPlace(Tools::ZoneVisit& visit)
{
    const GameSession& game = visit.Session();
    const PartyPlace& place = visit.World().Party()->Place();
    const auto ground = place.Ground()->Scan(game.Place.PositionX, game.Place.PositionY);
    // Rotation has 65536 parts to a turn and runs against the printed degrees: 16384 is 90,
    // printed as 270. For 0 the subtraction gives 360, which the last % 360 makes 0.
    fmt::print("{},{}:{},{}  {:3} degrees  {:02}:{:02}  {}\n", game.Place.WorldX(), game.Place.WorldY(),
               WorldPlacement::SubCellOf(game.Place.PositionX), WorldPlacement::SubCellOf(game.Place.PositionY),
               (360 - static_cast<std::uint16_t>(game.Place.Rotation) * 360 / 65536) % 360,
               visit.Session().Clock.HourOfDay(), visit.Session().Clock.MinuteOfHour(),
               ground ? ToText(ground->Kind) : "nothing");
}

} // namespace

COMMAND(Walk, "walk", "FOLDER PLACE DEGREES STEPS [OUT.png]",
        "walks, and tells where the party is after each step; STEPS are f, b, l, r for the road and +")
{
    if (arguments.size() < 4 || arguments.size() > 5)
        throw Tools::WrongUse();
    Tools::ZoneVisit visit(arguments[0], arguments[1], ParseInt(arguments[2]));
    PartyMovement& party = *visit.World().Party();
    PrintPlace(visit);
    for (const char step : arguments[3]) {
        // The comma makes a turn count as moved, so only f, b and + can print a bump. Any letter
        // not named here turns right.
        const bool hasMoved = step == 'f'   ? party.MoveForward()
                              : step == 'b' ? party.MoveBackward()
                              : step == '+' ? party.TryEngageTravel()
                              : step == 'l' ? (party.TurnLeft(), true)
                                            : (party.TurnRight(), true);
        // A frame runs between the step and the printing, so the line shows the place as that
        // frame left it.
        visit.Frame();
        fmt::print("{} {}", step, hasMoved ? "      " : "bump  ");
        PrintPlace(visit);
    }
    if (arguments.size() == 5)
        visit.WritePicture(arguments[4]);
    return 0;
}
