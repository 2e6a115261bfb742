/*
 * Checks how log lines travel from a Log to the one sink shared by all threads, and how lost
 * errors reach both that sink and a listener. Each test first sets a sink of its own, replacing
 * the one before, and then looks at what it collected.
 */
#include "engine/base/Log.hpp"

#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

#include <thread>

using namespace Quillmere;

TEST(Log, LinesOfManyThreadsReachTheSinkOneByOne)
{
    std::map<std::string, int> lines; // without a lock of its own
    SetLogSink([&](LogLevel, std::string_view category, std::string_view message, const std::exception_ptr&) {
        lines[fmt::format("{}: {}", category, message)]++;
    });
    // The closure holds its own copy of the log, and each thread gets a copy of the closure.
    const auto write = [log = Log("Import")] {
        for (int i = 0; i < 1000; i++)
            log.Write(LogLevel::Information, "copied");
    };
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; i++)
        threads.emplace_back(write);
    // This thread writes as well: five writers with 1000 lines each make the 5000 expected below.
    write();
    for (std::thread& thread : threads)
        thread.join();
    // A Log without a category reaches no sink, so this line must be missing from the map. One
    // with an empty category does write, as the next tests show.
    Log().Write(LogLevel::Error, "silent");
    EXPECT_EQ(lines, (std::map<std::string, int>{{"Import: copied", 5000}}));
}

TEST(Log, ASinkMayWriteAndReplaceItself)
{
    std::string lines;
    SetLogSink([&](LogLevel, std::string_view, std::string_view first, const std::exception_ptr&) {
        lines += first;
        // Replaces the function that is still running, so that one has to stay alive until it
        // returns. A plain lock held during the call would block here, and again at the Write
        // below, which already goes to the new sink.
        SetLogSink(
            [&](LogLevel, std::string_view, std::string_view next, const std::exception_ptr&) { lines += next; });
        Log("").Write(LogLevel::Error, "b");
    });
    Log("").Write(LogLevel::Error, "a");
    EXPECT_EQ(lines, "ab");
}

TEST(Log, ASinkThatFailsStopsNobody)
{
    SetLogSink([](LogLevel, std::string_view, std::string_view, const std::exception_ptr&) {
        throw Errors::InputOutput("The disk is full.");
    });
    // An error in the sink must not reach the code that merely wanted to log.
    EXPECT_NO_THROW(Log("").Write(LogLevel::Debug, "one step more"));
}

TEST(Log, ALostErrorReachesTheLogAndTheListener)
{
    std::string lines;
    SetLogSink([&](LogLevel, std::string_view category, std::string_view message, const std::exception_ptr& error) {
        lines += fmt::format("{}: {} ({})", category, message, TextOf(error));
    });
    std::exception_ptr heard;
    SetLostErrorListener([&](std::exception_ptr error) { heard = std::move(error); });
    const auto error = std::make_exception_ptr(Errors::NotFound("No such door."));
    ReportLostError(Log("World"), error);
    // The text appears twice because the error is both the message and the attached exception.
    EXPECT_EQ(lines, "World: No such door. (No such door.)");
    // Two exception pointers are equal only if they refer to the same exception object, so the
    // listener got the original.
    EXPECT_EQ(heard, error);
}
