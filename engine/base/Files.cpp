/*
 * Reads, decodes, finds and replaces files, and looks up those compiled into the program. A write
 * goes to a ".tmp" file beside the target, which is locked, flushed and then renamed over the
 * target, so readers see either the old content or the new. WriteFile first follows links and
 * sends pipes and devices to WriteInto; ReplaceFile works on the name as given. Text that is read
 * passes through DecodeText, which picks the encoding by the first bytes and returns UTF-8.
 */
#include "engine/base/Files.hpp"

#include "engine/base/Embedded.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"

#include <cerrno>
#include <chrono>
#include <cstdio>
#include <fcntl.h>
#include <fstream>
#include <sys/file.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace Quillmere {

namespace {
/// The number that these bytes hold, low byte first or high byte first.
char32_t UnitOf(std::span<const std::byte> bytes, bool highFirst)
{
    // Each step shifts the earlier bytes up by eight bits, so the highest byte must come first.
    // Bytes 41 00 give 0x41 with the low byte first and 0x4100 with the high byte first.
    char32_t unit = 0;
    for (std::size_t i = 0; i < bytes.size(); i++)
        unit = unit << 8 | std::to_integer<char32_t>(bytes[highFirst ? i : bytes.size() - 1 - i]);
    return unit;
}

std::u32string FromUtf16(std::span<const std::byte> bytes, bool highFirst)
{
    std::u32string text;
    // A high surrogate waits here for its low half; 0 means that none waits. D83D followed by DE00
    // gives 0x10000 + (0x3D << 10) + 0x200 = 0x1F600.
    char32_t high = 0;
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) {
        const char32_t unit = UnitOf(bytes.subspan(i, 2), highFirst);
        const bool isHigh = unit >= 0xD800 && unit < 0xDC00;
        const bool isLow = unit >= 0xDC00 && unit < 0xE000;
        // The waiting half got no partner, so it becomes U+FFFD, and the present unit is still
        // handled below.
        if (high && !isLow)
            text += U'\xFFFD';
        if (isLow)
            text += high ? 0x10000 + ((high - 0xD800) << 10) + (unit - 0xDC00) : U'\xFFFD';
        else if (!isHigh)
            text += unit;
        high = isHigh ? unit : 0;
    }
    // A high half without a successor or an odd last byte ends the text with U+FFFD, just one even
    // when both occur.
    if (high || bytes.size() % 2 != 0)
        text += U'\xFFFD';
    return text;
}

std::u32string FromUtf32(std::span<const std::byte> bytes, bool highFirst)
{
    std::u32string text;
    for (; bytes.size() >= 4; bytes = bytes.subspan(4))
        text += UnitOf(bytes.first(4), highFirst);
    if (!bytes.empty())
        text += U'\xFFFD';
    return text;
}

/// The file to which a symbolic link leads, so that the link isn't replaced by a file.
Path Followed(const Path& path)
{
    // canonical fails for a file that doesn't exist yet; then the path is used as it stands.
    std::error_code error;
    const Path end = std::filesystem::canonical(path, error);
    return error ? path : end;
}

/// Waits until no other program writes this file. False when that takes too long: the other may have been stopped.
bool WaitForTurn(int file, std::chrono::steady_clock::time_point end)
{
    // Only a lock held elsewhere makes this wait. Any other flock error ends the loop and counts
    // as a turn, so that writing goes on without a lock.
    while (flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        if (std::chrono::steady_clock::now() >= end)
            return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
}

/// A new file beside the one that it will replace. Deleted unless it was put in place. Another program that replaces
/// the same file waits for its turn.
class Replacement {
public:
    explicit Replacement(const Path& target) : _target(target), _path(_target.string() + ".tmp")
    {
        // The file is emptied below, which would also empty whatever a hard link shares with it.
        // So a name with more than one link, or one that is no regular file, is removed first.
        struct stat left = {};
        if (lstat(_path.c_str(), &left) == 0 && (!S_ISREG(left.st_mode) || left.st_nlink > 1))
            unlink(_path.c_str());     // somebody's link or pipe: it leads elsewhere
        constexpr int mostLooks = 100; // some systems give an open file another number at each look
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(10);
        for (int looks = 1; _file < 0; looks++) {
            // Without O_TRUNC, because another program may be writing this very file; it may be
            // emptied only once the lock is held. O_NOFOLLOW makes open fail on a symbolic link
            // that appeared after the check above.
            _file = open(_path.c_str(), O_WRONLY | O_CREAT | O_NOFOLLOW | O_CLOEXEC, 0666);
            if (_file < 0)
                Errors::ThrowSystemError(errno, target.string());
            if (!WaitForTurn(_file, end)) {
                // The destructor doesn't run when a constructor throws, so the file is closed by
                // hand here and below.
                close(_file);
                Errors::ThrowSystemError(EBUSY, target.string());
            }
            // While this program waited, the lock's holder may have renamed the file onto the
            // target or deleted it. The lock would then be on a file that _path no longer names,
            // and ftruncate could empty the finished target. Differing inode numbers show this,
            // and setting _file to -1 makes the loop open the name again. The hundredth look
            // accepts the file without comparing.
            struct stat mine = {}, there = {};
            if (looks < mostLooks &&
                (fstat(_file, &mine) != 0 || stat(_path.c_str(), &there) != 0 || mine.st_ino != there.st_ino))
                close(std::exchange(_file, -1)); // another program has put this file in place meanwhile
        }
        if (ftruncate(_file, 0) != 0) { // removes what a killed program has left
            // Kept before close, which may change errno.
            const int code = errno;
            close(_file);
            Errors::ThrowSystemError(code, target.string());
        }
    }
    Replacement(const Replacement&) = delete;
    ~Replacement()
    {
        // Deleted while the lock is still held: after close, the name could already belong to
        // another program's file.
        if (!_done)
            unlink(_path.c_str());
        close(_file); // now another program may write
    }

    void Write(std::span<const std::byte> data)
    {
        while (!data.empty()) {
            // write may take only a part of the data, so the rest is tried again. After a signal
            // (EINTR) count is -1, which max turns into 0, and the same bytes are written again.
            const ssize_t count = write(_file, data.data(), data.size());
            if (count < 0 && errno != EINTR)
                Errors::ThrowSystemError(errno, _target.string());
            data = data.subspan(static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
        }
        // The content must be on the disk before the rename, else a power cut could leave the
        // target's name on an empty or partial file.
        if (fsync(_file) != 0)
            Errors::ThrowSystemError(errno, _target.string());
    }

    void PutInPlace()
    {
        // Read before the rename, because afterwards the target's name leads to the new file. Its
        // permission bits are carried over below.
        struct stat old = {};
        const bool isThere = lstat(_target.c_str(), &old) == 0 && S_ISREG(old.st_mode);
        if (rename(_path.c_str(), _target.c_str()) != 0)
            Errors::ThrowSystemError(errno, _target.string());
        // From here on _path may be another program's new file, which the destructor must not
        // delete.
        _done = true;
        if (isThere)
            fchmod(_file, old.st_mode & 0777); // a failure is no reason not to write the file
        // Without this the old file may be back after a power cut. Some systems can't flush a folder: no harm done.
        const int folder =
            open(_target.parent_path().empty() ? "." : _target.parent_path().c_str(), O_RDONLY | O_CLOEXEC);
        if (folder >= 0) {
            fsync(folder);
            close(folder);
        }
    }

private:
    Path _target;
    std::string _path;
    int _file = -1;
    bool _done = false;
};

/// Writes into a pipe or a device, which can't be replaced by a file.
void WriteInto(const Path& device, std::span<const std::byte> data)
{
    std::ofstream stream(device, std::ios::binary);
    stream.write(reinterpret_cast<const char*>(data.data()), static_cast<std::streamsize>(data.size()));
    // The stream buffers, so a full device may show only when close flushes; the state is checked
    // after that.
    stream.close();
    if (!stream)
        Errors::ThrowSystemError(errno, device.string());
}
} // namespace

std::optional<Path> FindFile(const Path& folder, std::string_view name)
{
    std::optional<std::string> found;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        std::string here = entry->path().filename().string();
        // With "MAP.txt" and "map.txt" in the folder, "Map.txt" finds "MAP.txt", since capitals
        // come first in byte order. Once the exact name is found, no other replaces it.
        const bool isBetter = !found || here == name || (*found != name && here < *found);
        std::error_code unknown;
        if (isBetter && SameIgnoringCase(here, name) && entry->is_regular_file(unknown))
            found = std::move(here);
    }
    return found ? std::optional(folder / *found) : std::nullopt;
}

std::optional<Path> JoinInside(const Path& root, std::string_view relative)
{
    // The length 2 is needed to include the zero byte, which would cut the path short in system
    // calls. A colon can name a drive or a stream on Windows.
    if (relative.find_first_of(std::string_view(":\0", 2)) != relative.npos)
        return {};
    Path joined = root;
    // With <=, the empty part after a final slash is seen too. So "", "/x", "a//b" and "a/" are
    // refused, and only plain names remain to be joined.
    for (std::size_t start = 0; start <= relative.size();) {
        const std::size_t end = std::min(relative.find_first_of("/\\", start), relative.size());
        const std::string_view part = relative.substr(start, end - start);
        if (part.empty() || part == "." || part == "..")
            return {};
        joined /= part;
        start = end + 1;
    }
    return joined;
}

Data ReadFile(const Path& path, std::uint64_t most)
{
    Stream stream = Stream::Open(path);
    // Checked before memory is taken for the content.
    if (static_cast<std::uint64_t>(stream.Length()) > most)
        throw Errors::InputOutput(
            fmt::format("{}: {} bytes, at most {} are allowed", path.string(), stream.Length(), most), EFBIG);
    Data data(static_cast<std::size_t>(stream.Length()));
    // Shrinks the buffer when fewer bytes came than the length promised.
    data.resize(stream.Read(data));
    return data;
}

std::string DecodeText(std::span<const std::byte> bytes)
{
    const auto starts = [&](std::initializer_list<int> mark) {
        return bytes.size() >= mark.size() &&
               std::equal(mark.begin(), mark.end(), bytes.begin(),
                          [](int expected, std::byte b) { return std::to_integer<int>(b) == expected; });
    };
    for (const bool highFirst : {false, true}) {
        // UTF-32 must be tried before UTF-16: its low-first mark FF FE 00 00 begins with the
        // UTF-16 mark FF FE.
        if (highFirst ? starts({0, 0, 0xFE, 0xFF}) : starts({0xFF, 0xFE, 0, 0}))
            return Utf8(FromUtf32(bytes.subspan(4), highFirst));
        if (highFirst ? starts({0xFE, 0xFF}) : starts({0xFF, 0xFE}))
            return Utf8(FromUtf16(bytes.subspan(2), highFirst));
    }
    if (starts({0xEF, 0xBB, 0xBF}))
        bytes = bytes.subspan(3);
    return Utf8(CodePoints({reinterpret_cast<const char*>(bytes.data()), bytes.size()}));
}

std::string ReadText(const Path& path, std::uint64_t most)
{
    return DecodeText(ReadFile(path, most));
}

void WriteFile(const Path& path, std::span<const std::byte> data)
{
    // True for pipes, sockets and devices, also behind a link. A file that doesn't exist yet is
    // not among them and goes on to ReplaceFile.
    if (std::error_code unknown; std::filesystem::is_other(path, unknown))
        return WriteInto(path, data);
    ReplaceFile(Followed(path), data);
}

void WriteFile(const Path& path, std::string_view text)
{
    WriteFile(path, std::as_bytes(std::span(text)));
}

void ReplaceFile(const Path& path, std::span<const std::byte> data)
{
    Replacement file(path);
    file.Write(data);
    file.PutInPlace();
}

void ReplaceFile(const Path& path, std::string_view text)
{
    ReplaceFile(path, std::as_bytes(std::span(text)));
}

void ReplaceUnreadable(const Path& path, std::string_view text)
{
    Replacement file(path);
    file.Write(std::as_bytes(std::span(text)));
    // The result is ignored: if there is no old file to move, the new one is still put in place.
    SetAside(path); // only now, because the disk may have been full
    file.PutInPlace();
}

std::error_code SetAside(const Path& file)
{
    std::error_code error;
    std::filesystem::rename(file, file.string() + ".failed", error);
    return error;
}

std::optional<std::string_view> FindEmbedded(std::string_view nameEnd)
{
    for (const EmbeddedFile* file = AllEmbeddedFiles; file->name; file++) {
        // Compares plain endings, not whole path parts: "menu.css" also fits "styles/submenu.css".
        // Give the folder too where that matters.
        if (std::string_view(file->name).ends_with(nameEnd))
            return std::string_view(file->begin, file->end);
    }
    return {};
}

std::vector<std::string_view> EmbeddedNames(std::string_view folder)
{
    std::vector<std::string_view> names;
    for (const EmbeddedFile* file = AllEmbeddedFiles; file->name; file++) {
        const std::string_view name = file->name;
        // The slash keeps "styles2/a.css" out of "styles", while files in deeper folders such as
        // "styles/dark/a.css" are included.
        if (name.size() > folder.size() && name.starts_with(folder) && name[folder.size()] == '/')
            names.push_back(name);
    }
    return names;
}

} // namespace Quillmere
