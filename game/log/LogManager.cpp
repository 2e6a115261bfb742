#include "game/log/LogManager.hpp"

#include "engine/base/Errors.hpp"
#include "engine/platform/Folders.hpp"
#include "game/log/ErrorText.hpp"
#include "game/log/LocalTime.hpp"

#include <csignal>
#include <cstdio>
#include <fcntl.h>
#include <unistd.h>

namespace Quillmere::LogManager {

static std::string_view TagOf(LogLevel level)
{
    constexpr std::array<std::string_view, 6> tags = {"VERB", "DBUG", "INFO", "WARN", "EROR", "FATL"};
    return tags.at(static_cast<std::size_t>(level));
}

std::string Line(std::chrono::system_clock::time_point at, LogLevel level, std::string_view category,
                 std::string_view message, const std::exception_ptr& error)
{
    std::string line =
        fmt::format("{} [{}] ", LocalTime(at).substr(std::string_view("yyyy-MM-dd ").size()), TagOf(level));
    if (!category.empty())
        line += fmt::format("[{}] ", category);
    line += message;
    if (error)
        line += "\n" + DescribeWithCauses(error);
    return line.substr(0, line.find_last_not_of(" \t\r\n") + 1);
}

Path PreviousOf(const Path& file, int olderBy)
{
    return file.parent_path() / fmt::format("{}-prev{}{}", file.stem().string(),
                                            olderBy > 1 ? std::to_string(olderBy) : "", file.extension().string());
}

namespace {
/// Starts a new file when one has grown too large, so that a long evening doesn't fill the disk.
class LogFile {
public:
    explicit LogFile(Path path) : _path(std::move(path)) { Begin(); }

    bool IsOpen() const { return _file != nullptr; }

    void Write(std::string_view line)
    {
        if (_written + line.size() > MostBytes)
            Begin();
        if (!_file)
            return;
        std::fwrite(line.data(), 1, line.size(), _file.get());
        std::fflush(_file.get()); // the last line before a crash counts most
        _written += line.size();
    }

private:
    void Begin()
    {
        constexpr int mostKept = 4;
        std::error_code nothingKept;               // ignored: there may be no older file
        const bool replacesItsLast = _begun++ > 2; // keeps the run's first file, which tells what went wrong first
        for (int older = replacesItsLast ? 1 : mostKept; older > 1; --older)
            std::filesystem::rename(PreviousOf(_path, older - 1), PreviousOf(_path, older), nothingKept);
        std::filesystem::rename(_path, PreviousOf(_path), nothingKept);
        std::filesystem::remove(_path, nothingKept); // else a link would be written through
        _file.reset(std::fopen(_path.c_str(), "w"));
        _written = 0;
    }

    struct Close {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };

    Path _path;
    std::unique_ptr<std::FILE, Close> _file;
    std::uint64_t _written = 0;
    int _begun = 0; // how many files this run has begun
};
} // namespace

/// Opens closed standard streams. Else the next file, such as a save, would get what is written to standard error.
static void OpenStandardFiles()
{
    int file = 0;
    while (file >= 0 && file <= STDERR_FILENO)
        file = open("/dev/null", O_RDWR);
    if (file >= 0)
        close(file);
}

void Initialize(const Path& path)
{
    OpenStandardFiles();
    std::signal(SIGPIPE, SIG_IGN); // the program that reads standard error may end first
    ReportErrors([&] { MakePrivateFolder(path.parent_path()); });
    const auto file = std::make_shared<LogFile>(path);
    SetLogSink(
        [file](LogLevel level, std::string_view category, std::string_view message, const std::exception_ptr& error) {
            const std::string line = Line(std::chrono::system_clock::now(), level, category, message, error) + "\n";
            if (level >= LogLevel::Warning)
                std::fwrite(line.data(), 1, line.size(), stderr);
            file->Write(line);
        });
    if (!file->IsOpen())
        Log("").Write(LogLevel::Warning, fmt::format("{} can't be written: this log is kept nowhere.", path.string()));
}

} // namespace Quillmere::LogManager
