/*
 * Opens one encounter of a game folder, lets a teller play it with orders read from standard
 * input, and prints what the teller says. The fight is then closed, and with a fourth argument the
 * session is written out as a saved game. The save has to come last, because it is made from the
 * ground's session after Close has been handed the finished fight.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/FightGround.hpp"
#include "tools/dev/FightTeller.hpp"
#include "tools/dev/NewFile.hpp"

#include <iostream>

using namespace Quillmere;

COMMAND(
    Fight, "fight", "FOLDER ENCOUNTER [SEED [OUT.GAM]]",
    "fights, by lines such as 'thrust A', 'move 3,5', 'cast 4 10 A', 'use 11 3,5', 'ask swing B', 'rest' and 'flee', "
    "or without them, by itself")
{
    if (arguments.size() < 2 || arguments.size() > 4)
        throw Tools::WrongUse();
    // Looked at before the fight, so that a refused name costs nobody the orders of a whole fight.
    if (arguments.size() == 4)
        Tools::CheckIsNew(arguments[3]);
    SetLogSink([](LogLevel level, std::string_view, std::string_view message, const std::exception_ptr&) {
        if (level >= LogLevel::Warning)
            fmt::print(stderr, "{}\n", message);
    });
    Tools::FightGround ground(arguments[0]);
    // A negative seed wraps round in the cast below: -1 becomes 18446744073709551615.
    const int seed = arguments.size() > 2 ? ParseInt(arguments[2]) : 1;
    const auto fight = ground.Open(ParseInt(arguments[1]), static_cast<std::uint64_t>(seed));
    Tools::FightTeller teller(fight, [](const std::string& line) { fmt::print("{}\n", line); });
    teller.Play([]() -> std::optional<std::string> {
        std::string line;
        return std::getline(std::cin, line) ? std::optional(line) : std::nullopt;
    });
    ground.Close(*fight);
    if (arguments.size() == 4)
        WriteFile(arguments[3], SaveGameWriter::Write(*ground.Session, "").Bytes);
    return 0;
}
