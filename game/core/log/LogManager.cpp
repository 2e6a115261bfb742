/*
 * Formats log entries and writes them to the error stream and to a file, keeping the file of the
 * run before under another name. Initialize opens the file through Begin and installs a sink,
 * which turns each entry into text with Line. If the file can't be opened, logging goes on to the
 * error stream alone.
 */
#include "game/core/log/LogManager.hpp"

#include "engine/base/Errors.hpp"
#include "engine/platform/Folders.hpp"
#include "game/core/log/ErrorText.hpp"
#include "game/core/log/LocalTime.hpp"

#include <cstdio>

namespace Quillmere::LogManager {

static std::string_view TagOf(LogLevel level)
{
    constexpr std::array<std::string_view, 6> tags = {"VERB", "DBUG", "INFO", "WARN", "EROR", "FATL"};
    // The level is the index, so the tags must stay in the order of LogLevel; at() throws for a
    // level beyond the table.
    return tags.at(static_cast<std::size_t>(level));
}

std::string Line(std::chrono::system_clock::time_point at, LogLevel level, std::string_view category,
                 std::string_view message, const std::exception_ptr& error)
{
    // Cuts the 11 characters of date and blank, so "yyyy-MM-dd 12:34:56" leaves "12:34:56".
    std::string line =
        fmt::format("{} [{}] ", LocalTime(at).substr(std::string_view("yyyy-MM-dd ").size()), TagOf(level));
    if (!category.empty())
        line += fmt::format("[{}] ", category);
    line += message;
    if (error)
        line += "\n" + DescribeWithCauses(error);
    // Trailing blanks and line ends go, because the sink adds its own line end.
    return line.substr(0, line.find_last_not_of(" \t\r\n") + 1);
}

Path PreviousOf(const Path& file)
{
    // "game.log" becomes "game-prev.log" in the same folder.
    return file.parent_path() / fmt::format("{}-prev{}", file.stem().string(), file.extension().string());
}

/// Null when it can't be written.
static std::shared_ptr<std::FILE> Begin(const Path& file)
{
    try {
        MakePrivateFolder(file.parent_path());
    } catch (const Error&) {
        return {};
    }
    std::error_code nothingKept; // there is no file yet
    // Must come before the file is opened, because mode "w" empties what is there.
    std::filesystem::rename(file, PreviousOf(file), nothingKept);
    std::FILE* const opened = std::fopen(file.c_str(), "w");
    return opened ? std::shared_ptr<std::FILE>(opened, &std::fclose) : nullptr;
}

void Initialize(const Path& path)
{
    const std::shared_ptr<std::FILE> file = Begin(path);
    // The sink holds a copy of the shared pointer, so the file stays open until the sink is gone.
    SetLogSink(
        [file](LogLevel level, std::string_view category, std::string_view message, const std::exception_ptr& error) {
            const std::string line = Line(std::chrono::system_clock::now(), level, category, message, error) + "\n";
            for (std::FILE* const to : {stderr, file.get()}) {
                if (!to)
                    continue;
                std::fwrite(line.data(), 1, line.size(), to);
                std::fflush(to); // the last line before a crash counts most
            }
        });
    // Comes after the sink is set, so that this warning at least reaches the error stream.
    if (!file)
        Log("").Write(LogLevel::Warning, fmt::format("{} can't be written: this log is kept nowhere.", path.string()));
}

} // namespace Quillmere::LogManager
