/*
 * Runs the random player from the command line for a number of minutes, or checks a folder of
 * saves from earlier runs. Play hands one record to one player for all rounds, prints memory use
 * on the way and ends with what was reached. The exit status is 0 without faults, 1 with faults
 * and 2 for wrong arguments.
 */
#include "engine/base/ProcessWide.hpp"
#include "engine/platform/System.hpp"
#include "tools/roam/RandomPlayer.hpp"

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <malloc.h>
#include <unistd.h>

using namespace Quillmere;

// Being weak, it has a null address when no sanitizer is linked in, and LiveMemory then asks the C
// library's allocator instead.
extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

constexpr int Endless = 1'000'000'000;

/// The memory in use, in MB, without what the program has freed but kept.
static double LiveMemory()
{
    const auto heap = mallinfo2();
    const std::size_t bytes = __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                                      : heap.uordblks + heap.hblkhd;
    return static_cast<double>(bytes) / (1 << 20);
}

/// The memory that the system has given to the program, in MB.
static double ResidentMemory()
{
    std::size_t all = 0, resident = 0;
    // The first two numbers are the total and the resident size, both in pages, hence the page
    // size below.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return static_cast<double>(resident * static_cast<std::size_t>(getpagesize())) / (1 << 20);
}

/// Plays `different` rounds again and again. Then nothing is seen for the first time, and growing memory shows.
static int Play(double minutes, int seed, int different)
{
    using Clock = std::chrono::steady_clock;
    const Path deeds = std::filesystem::absolute(fmt::format("roam-{}.txt", seed));
    fmt::print("What is done in a round stands in {}.\n", deeds.string());
    Roam::Record record(deeds);
    Roam::RandomPlayer player(record);
    const auto start = Clock::now();
    double next = 0;
    int rounds = 0;
    // Time is checked between rounds only, so the last round is always played to its end.
    for (double passed = 0; passed < minutes; rounds++) {
        // Seed 5 with 3 different rounds plays 5, 6, 7, 5, 6 and so on.
        player.PlayRound(seed + rounds % different);
        passed = std::chrono::duration<double, std::ratio<60>>(Clock::now() - start).count();
        // With repeated rounds, prints after each full pass, so that the lines compare equal work.
        // Otherwise prints about once a minute: after a line at 2.3 minutes, the next is due at 3.
        if (different < Endless ? (rounds + 1) % different == 0 : passed >= next) {
            fmt::print("{:5.1f} minutes, {:5} rounds, {:6.1f} MB in use, {:6.1f} MB resident\n", passed, rounds + 1,
                       LiveMemory(), ResidentMemory());
            std::fflush(stdout);
            next = std::floor(passed) + 1;
        }
    }
    fmt::print("\nReached in {} rounds:\n{}\n{} faults\n", rounds, record.Text(), record.Faults());
    return record.Faults() > 0;
}

int main(int count, char** words)
{
    char* end = nullptr;
    const bool isCheck = count == 3 && std::string_view(words[1]) == "saves";
    const double minutes = count > 1 && !isCheck ? std::strtod(words[1], &end) : 0;
    // Without arguments `end` stays null, but `minutes` is 0 then, so `*end` isn't reached.
    // Otherwise it rejects trailing characters, as in "5x".
    if (!isCheck && (minutes <= 0 || *end)) {
        fmt::print(stderr,
                   "roam MINUTES [SEED [ROUNDS]]   plays the made-up game without a plan, and says what goes wrong. A "
                   "round is played again by its number as the seed; so many rounds are repeated.\n"
                   "roam saves FOLDER              loads what was saved on the way, and compares it with the game\n");
        return 2;
    }
    KeepFreedMemory(); // as the game does
    const int different = count > 3 ? std::atoi(words[3]) : 0;
    const int status = isCheck
                           ? Roam::CheckSaves(words[2]) > 0
                           : Play(minutes, count > 2 ? std::atoi(words[2]) : 1, different > 0 ? different : Endless);
    ResetProcess();
    return status;
}
