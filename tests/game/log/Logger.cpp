/*
 * Checks the way of a log line from template to disk. Capture turns a value into a LogValue,
 * MessageTemplate::Render puts it into its hole, Logger adds level and category, and
 * LogManager::Line adds time, tag and error. The last tests call LogManager::Initialize on a real
 * file and look at which older files remain, and at what happens when standard error is closed.
 */
#include "game/log/Logger.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "game/log/LogManager.hpp"
#include "game/log/MessageTemplate.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

namespace Quillmere {

namespace {
enum class Lock { Open, Shut };
// Gives the enumerators their names at run time; the expected "Open" and "Shut" rest on it.
BOOST_DESCRIBE_ENUM(Lock, Open, Shut)

struct Door {
    int Number = 0;
    Lock State = Lock::Shut;
};
BOOST_DESCRIBE_STRUCT(Door, (), (Number, State))

template <class T>
struct Vault {
    // A type nested in a template, to see what becomes of the template's arguments in a category.
    struct Shelf {};
};
} // namespace

TEST(Logger, HolesShowTheirValues)
{
    // A positive width aligns right, a negative one left, and it counts characters, not bytes:
    // "äb" gets three spaces to fill 5. A hole that can't be parsed stays as written, and a format
    // that doesn't suit the value is ignored. Hex uses the value's own width, so a 16-bit -2 is
    // fffe. The tie 0.125 becomes 0.12. Text stands bare by itself but quoted and escaped inside a
    // list, while an enum is quoted by itself and bare inside a struct.
    const struct {
        std::string_view message;
        LogValue value;
        std::string_view line;
    } cases[] = {
        {"Zone {Zone}", Capture(3), "Zone 3"},
        {"{{Zone}} of } {", Capture(3), "{Zone} of } {"},
        {"{Name,5}|", Capture("ab"), "   ab|"},
        {"{Name,-5}|", Capture("äb"), "äb   |"},
        {"{Name,1}|", Capture("ab"), "ab|"},
        {"{Name,wide}", Capture("ab"), "{Name,wide}"},
        {"{@Name} {}", Capture("ab"), "{@Name} {}"},
        {"{Na\nme}", Capture("ab"), "{Na\nme}"},
        {"{Color:X2}", Capture(255), "FF"},
        {"{Color:x4}", Capture(std::int16_t(-2)), "fffe"},
        {"{Color:X2}", Capture("ab"), "ab"},
        {"{Pct:0.00} %", Capture(0.125), "0.12 %"},
        {"{Pct,6:0.0}", Capture(2), "   2.0"},
        {"{Value}", Capture(1.0), "1"},
        {"{Value}", Capture(0.1f), "0.1"},
        {"{Value}", Capture(std::numeric_limits<double>::infinity()), "\"inf\""},
        {"{Value}", Capture(true), "true"},
        {"{Value}", Capture(Lock::Open), "\"Open\""},
        {"{Value}", Capture(Door{7}), "Door { Number = 7, State = Shut }"},
        {"{Value}", Capture(Path("/old game")), "/old game"},
        {"{Value}", Capture(std::optional<int>()), "null"},
        {"{Value}", Capture(static_cast<const char*>(nullptr)), "null"},
        {"{Value}", Capture(std::make_shared<const Door>()), "Door { Number = 0, State = Shut }"},
        {"{Value}", Capture(std::vector{1, 2}), "[1,2]"},
        {"{Value}", Capture(std::vector<std::string>{"a\"\n\x01"}), R"(["a\"\n\u0001"])"},
        {"{Value}", Capture(std::map<std::string, int>{{"a", 1}}), R"({"a":1})"},
        {"{Value}", Capture(std::pair(2, "b")), R"([2,"b"])"},
        {"{Value}", Capture(Data{std::byte(10), std::byte(255)}), "0AFF"},
        {"{Value}", Capture(Data(2000)), "00000000000000000000000000000000... (2000 bytes)"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MessageTemplate::Render(c.message, {&c.value, 1}), c.line) << c.message;
    // Holes without a value stay visible instead of failing.
    EXPECT_EQ(MessageTemplate::Render("{Zone} {Zone}", {}), "{Zone} {Zone}");
}

TEST(Logger, WritesEachLevelButTrace)
{
    const LogLines lines;
    const Logger logger("Core");
    logger.LogTrace("never {Value}", 1);
    logger.LogDebug("{X} by {Y}", 2, 3);
    logger.LogError(std::make_exception_ptr(Errors::NotFound()), "No {Thing}.", "door");
    // The category comes from the type's full name, with dots for "::" and without the <int>.
    Logger::For<Vault<int>::Shelf>().LogCritical("lost");
    EXPECT_EQ(lines.Text(), "Debug Core: 2 by 3\n"
                            "Error Core: No door.\n"
                            "Critical Quillmere.(anonymous namespace).Vault.Shelf: lost");
}

TEST(LogManager, ALineHasItsTimeItsTagAndItsError)
{
    const auto at = std::chrono::system_clock::from_time_t(0) + std::chrono::milliseconds(25);
    const auto error = std::make_exception_ptr(
        Errors::InvalidData("The map is torn.", std::make_exception_ptr(Errors::EndOfStream("Cut off."))));
    // The space and line break at the end of the message are trimmed.
    const std::string plain = LogManager::Line(at, LogLevel::Warning, "Core.Saves", "Slot 3 is empty. \n", {});
    // Cuts "HH:MM", the part that depends on the time zone; 25 ms after the epoch leaves
    // ":00.025".
    EXPECT_EQ(plain.substr(5), ":00.025 [WARN] [Core.Saves] Slot 3 is empty."); // the hour is the zone's
    // An empty category drops its brackets too, and the inner error follows on a line of its own.
    EXPECT_EQ(LogManager::Line(at, LogLevel::Critical, "", "No map.", error).substr(5),
              ":00.025 [FATL] No map.\n"
              "Quillmere.Errors.InvalidData: The map is torn.\n"
              "because of Quillmere.Errors.EndOfStream: Cut off.");
}

/// What the first line of a log says: the first word behind its category.
static std::string Beginning(const Path& file)
{
    // With an error code, a missing folder counts as "none" instead of throwing.
    std::error_code none;
    if (!std::filesystem::exists(file, none))
        return "none";
    std::string text = ReadText(file, 32 << 20);
    // Skips the 7 characters of "[Core] ", so "[Core] crash start" gives "crash". The 20
    // characters kept are enough, as the words are short and the long lines go on with dots, where
    // the next line cuts.
    text = text.substr(text.find("[Core] ") + 7, 20);
    return text.substr(0, text.find_first_of(" .\n"));
}

TEST(LogManager, KeepsFourOlderFilesAndTheFirstOfEachStart)
{
    const TestFolder folder;
    const Path file = folder / "data/quillmere.log";
    const auto all = [&] {
        std::string text = Beginning(file);
        // Asks for a fifth older file as well, which must never exist.
        for (int older = 1; older <= 5; older++)
            text += " " + Beginning(LogManager::PreviousOf(file, older));
        return text;
    };
    testing::internal::CaptureStderr();
    // Each Initialize moves the file of the start before it one place back.
    for (const std::string_view start : {"crash", "second", "third"}) {
        LogManager::Initialize(file);
        Logger("Core").LogInformation("{Start} start", start);
    }
    EXPECT_EQ(all(), "third second crash none none none");
    LogManager::Initialize(file);
    for (int i = 0; i < 5; i++) // each is too long for a second in the same file
        Logger("Core").LogDebug("{Number}{Text}", i, std::string(9 << 20, '.'));
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << "warnings would be lost among other lines";
    // The fourth start pushed "crash" back, and the long lines then pushed it out. Of this start's
    // files the newest two stay, and 0 stays as its first, while 1 and 2 are dropped to leave room
    // for the earlier starts.
    EXPECT_EQ(all(), "4 3 0 third second none");
}

TEST(LogManager, NeverWritesIntoAFileThatGotTheNumberOfStandardError)
{
    const TestFolder folder;
    const auto play = [&] {
        close(STDOUT_FILENO); // as a desktop may start the game
        close(STDERR_FILENO);
        LogManager::Initialize(folder / "quillmere.log");
        // open returns the lowest free number. With 1 and 2 closed that may be 2, unless
        // Initialize has taken it, and a warning sent to standard error would then land in the
        // save.
        const int save = open((folder / "save.gam").c_str(), O_WRONLY | O_CREAT, 0600);
        Log("").Write(LogLevel::Warning, "a line");
        close(save);
        // Ends the child at once, without exit handlers, so the folder is left for the parent to
        // read.
        _exit(0);
    };
    EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
    EXPECT_EQ(ReadText(folder / "save.gam", 1000), "");
}

} // namespace Quillmere
