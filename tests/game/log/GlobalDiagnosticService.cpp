/*
 * Checks how crashes and unawaited errors end up in critical_errors.log, and how that file keeps
 * within its size. The crashing tests run their body through EXPECT_DEATH in a child process, so
 * the parent judges by what the child left on disk in a TestFolder. The others call
 * HandleUnhandledException, Entry or Append directly, or let a TestLoop carry a task to its
 * failure. LogLines counts what reaches the ordinary log meanwhile.
 */
#include "game/log/GlobalDiagnosticService.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/tasks/Task.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <csignal>
#include <gtest/gtest.h>
#include <sstream>
#include <thread>

namespace Quillmere {

// Read limit of 1,048,576 bytes, four times the 262,144 that a log reaches in
// AFullFileIsMovedAside.
constexpr std::uint64_t Most = 1 << 20;

TEST(GlobalDiagnosticService, CrashesInARowLeaveAReadableLog)
{
    const TestFolder folder;
    const auto crash = [&](const char* text) {
        GlobalDiagnosticService service(folder);
        service.Initialize();
        std::thread([=] { throw Errors::NotFound(text); }).join(); // a test would catch an error of its own thread
    };
    // Each crash has a child process of its own, so the second finds the first one's entry in the
    // file and has to add to it.
    EXPECT_DEATH(crash("No such door."), "No such door");
    EXPECT_DEATH(crash("No such key."), "No such key");

    std::string entries;
    std::istringstream log(ReadText(folder / "critical_errors.log", Most));
    for (std::string line; std::getline(log, line);) {
        // The number of frames is not fixed, so a run of them counts as one "a stack". Other lines
        // must have a "] " behind their time, which is cut off with it.
        if (!line.starts_with("at "))
            entries += line.substr(line.find(']') + 2) + "\n"; // without its time
        else if (!entries.ends_with("a stack\n"))
            entries += "a stack\n";
    }
    EXPECT_EQ(entries, "Unhandled exception (terminating): Quillmere.Errors.NotFound: No such door.\n"
                       "a stack\n"
                       "Unhandled exception (terminating): Quillmere.Errors.NotFound: No such key.\n"
                       "a stack\n");
}

TEST(GlobalDiagnosticService, TwoThreadsMayCrashAtOnce)
{
    const TestFolder folder;
    const auto crash = [&] {
        GlobalDiagnosticService service(folder);
        service.Initialize();
        const auto fail = [] { throw Errors::NotFound("No such door."); };
        // The sink runs while the first error is being logged. It starts another thread that
        // throws, and the 200 ms let that one terminate while the first is still busy. Detached,
        // because a join would wait for a thread that ends in a crash.
        SetLogSink([&](auto&&...) { // the first one is about to write
            std::thread(fail).detach();
            std::this_thread::sleep_for(std::chrono::milliseconds(200));
        });
        std::thread(fail).join();
    };
    EXPECT_DEATH(crash(), "");
    // Which thread gets to write is open, so they throw the same text and one entry is enough.
    EXPECT_NE(ReadText(folder / "critical_errors.log", Most).find("No such door."), std::string::npos);
}

TEST(GlobalDiagnosticService, KnowsOfCrashesWithoutAnError)
{
    for (const auto& [signal, name] : {std::pair(SIGSEGV, ": Segmentation fault"), std::pair(SIGABRT, ": Aborted")}) {
        // A new folder for each signal, or the first one's entry could hide that the second left
        // none.
        const TestFolder folder;
        const auto crash = [&] {
            // Has to come before Initialize, or it would undo any handler set there.
            std::signal(signal, SIG_DFL); // sanitizers have taken it
            GlobalDiagnosticService service(folder);
            service.Initialize();
            std::raise(signal);
        };
        EXPECT_DEATH(crash(), "");
        const Path log = folder / "critical_errors.log";
        ASSERT_TRUE(std::filesystem::exists(log)) << name;
        EXPECT_NE(ReadText(log, Most).find(name), std::string::npos) << ReadText(log, Most);
    }
}

TEST(GlobalDiagnosticService, WhatFailsInEachFrameHidesNothing)
{
    const TestFolder folder;
    const LogLines lines;
    const GlobalDiagnosticService service(folder);
    // Each call gets a new exception object, so repeats have to be recognised by what they say.
    // The two texts are counted apart: 250 calls each log times 1, 10 and 100, which makes 3 + 3 =
    // 6 lines, where one shared count would give 3.
    for (const char* text : {"The first clue.", "The component is destroyed."})
        for (int frame = 0; frame < 250; frame++)
            service.HandleUnhandledException(std::make_exception_ptr(Errors::InvalidOperation(text)), false);
    EXPECT_EQ(lines.All().size(), 6u) << "the first, the tenth and the hundredth time";
}

TEST(GlobalDiagnosticService, RecordsWhatNoFlowAwaitedUntilItEnds)
{
    TestLoop game;
    const TestFolder folder;
    const LogLines lines;
    {
        GlobalDiagnosticService service(folder);
        service.Initialize();
        // Starting the service must not create the file; only an entry does.
        EXPECT_FALSE(std::filesystem::exists(folder / "critical_errors.log"));
        // The task suspends before it throws, so the error arises in a later frame, outside the
        // call to Forget.
        Forget([]() -> Task<> {
            co_await NextUpdate();
            throw Errors::NotFound("No such door.");
        });
        game.Frames(2);
    }
    // The service is destroyed by now, so this error must not reach the file. If it did, the log
    // would no longer end with the door.
    ReportLostError(Log(""), std::make_exception_ptr(Errors::NotFound("After the end.")));
    const std::string log = ReadText(folder / "critical_errors.log", Most);
    // There is no stack here, which leaves an empty line at the end of the entry.
    EXPECT_TRUE(log.ends_with("] Unhandled exception: Quillmere.Errors.NotFound: No such door.\n\n")) << log;
}

TEST(GlobalDiagnosticService, ALongStackIsCut)
{
    const auto error = std::make_exception_ptr(std::runtime_error("Deep."));
    const auto linesOf = [&](int count) {
        std::string stack = "at 1";
        for (int i = 2; i <= count; i++)
            stack += fmt::format("\nat {}", i);
        return GlobalDiagnosticService::Entry(error, false, {}, stack);
    };
    EXPECT_TRUE(linesOf(200).ends_with("\nat 199\nat 200\n"));
    // At most 200 lines of a stack stay: of 250, the last 250 - 200 = 50 are only counted. Exactly
    // 200 stay whole, without such a note.
    EXPECT_TRUE(linesOf(250).ends_with("\nat 200\n... 50 more lines\n"));
    EXPECT_NE(linesOf(1).find("] Unhandled exception: std.runtime_error: Deep.\nat 1\n"), std::string::npos);
}

TEST(GlobalDiagnosticService, AFullFileIsMovedAside)
{
    const TestFolder folder;
    const Path file = folder / "critical_errors.log";
    const Path previous = folder / "critical_errors-prev.log";
    WriteFile(previous, "older");
    WriteFile(file, std::string(262'000, 'a'));
    // 262,000 + 144 = 262,144 bytes is just the limit, so the text still fits and the previous
    // file stays as it was.
    GlobalDiagnosticService::Append(file, std::string(144, 'b'), GlobalDiagnosticService::MostBytes);
    EXPECT_EQ(std::filesystem::file_size(file), 262'144u);
    EXPECT_EQ(ReadText(previous, Most), "older");
    // One more byte would pass the limit. The full file replaces the previous one, whose "older"
    // is lost, and a new file starts with this text alone.
    GlobalDiagnosticService::Append(file, "c", GlobalDiagnosticService::MostBytes);
    EXPECT_EQ(ReadText(file, Most), "c");
    EXPECT_EQ(std::filesystem::file_size(previous), 262'144u);
}

TEST(GlobalDiagnosticService, ALinkInItsPlaceIsMovedAside)
{
    const TestFolder folder;
    const Path file = folder / "critical_errors.log", letter = folder / "letter";
    WriteFile(letter, "the player's own");
    // The target is relative to the link's own folder, so it means the letter beside it.
    std::filesystem::create_symlink("letter", file);
    // Appending through the link would change the letter, so a plain file has to take the link's
    // place.
    GlobalDiagnosticService::Append(file, "c", GlobalDiagnosticService::MostBytes);
    EXPECT_EQ(ReadText(letter, Most), "the player's own");
    EXPECT_EQ(ReadText(file, Most), "c");
}

TEST(GlobalDiagnosticService, AFolderThatCantBeWrittenStopsNobody)
{
    const TestFolder folder;
    // A plain file where the service expects its folder, so no log can be created beneath it.
    WriteFile(folder / "file", "");
    const LogLines lines;
    const GlobalDiagnosticService service(folder / "file");
    service.HandleUnhandledException(std::make_exception_ptr(Errors::NotFound()), false);
    // The failed write neither throws nor adds a line of its own; the error is still logged once.
    EXPECT_EQ(lines.All().size(), 1u);
}

} // namespace Quillmere
