/*
 * Plays recorded fights again and fails when the new text differs from the recording in any
 * character. PlayAgain takes the encounter, the seed and the marked command lines out of a
 * recording and hands the commands one by one to a teller whose output it collects. The test does
 * so for each file in the folder, so a new recording needs no new code, and a fight that differs
 * doesn't keep the others from being played.
 */
#include "engine/base/Files.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFile.hpp"
#include "tools/dev/FightGround.hpp"
#include "tools/dev/FightTeller.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr std::string_view CommandMark = "> ";

/// The fight that a recorded text tells, played again.
std::string PlayAgain(const std::string& recorded)
{
    std::istringstream lines(recorded);
    std::string title, line;
    std::getline(lines, title);
    int encounter = 0, seed = 0;
    if (std::sscanf(title.c_str(), "Encounter %d, seed %d", &encounter, &seed) != 2)
        throw Errors::InvalidData("The first line has to be like \"Encounter 3, seed 7\".");
    std::vector<std::string> commands;
    while (std::getline(lines, line)) {
        if (line.starts_with(CommandMark))
            commands.push_back(line.substr(CommandMark.size()));
    }

    Tools::FightGround ground(SampleGame(), SampleSave());
    std::string told = title + '\n';
    const auto print = [&](const std::string& text) { told += text + '\n'; };
    Tools::FightTeller teller(ground.Open(encounter, static_cast<std::uint64_t>(seed)), print);
    teller.Play([&, next = commands.begin()]() mutable -> std::optional<std::string> {
        if (next == commands.end())
            return {};
        // The command is told with its mark, as in the recording. Otherwise the texts could not
        // match, and the new text could not be played again.
        print(std::string(CommandMark) + *next);
        return *next++;
    });
    return told;
}

} // namespace

// When a fight goes another way, its text is left in the current folder: read it, and put it in the place of the old
// one if it is right.
TEST(Fights, GoAsTheyWereRecorded)
{
    const LogLines log;
    for (const auto& file : std::filesystem::directory_iterator(TestFile("tools/fights"))) {
        const std::string name = file.path().filename().string();
        const std::string before = ReadText(file.path(), 1 << 20);
        const std::string now = PlayAgain(before);
        if (now == before)
            continue;
        WriteFile(name, now);
        const auto other = std::ranges::mismatch(now, before).in1 - now.begin();
        // The reported line begins after the last line break before the first difference. That
        // offset is never 0, since PlayAgain copies the title unchanged, so the subtraction can't
        // wrap.
        const std::size_t line = now.rfind('\n', static_cast<std::size_t>(other) - 1) + 1;
        ADD_FAILURE() << name << " goes another way: " << now.substr(line, now.find('\n', line) - line);
    }
}
