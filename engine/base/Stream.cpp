/*
 * Reads memory or a file through one window of bytes and a position counted from the window's
 * start. For memory the window is the whole data; for a file it is a buffer that Read refills when
 * the position leaves it. Seek only moves the position, so a file isn't touched before the next
 * Read.
 */
#include "engine/base/Stream.hpp"

#include "engine/base/Errors.hpp"

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace Quillmere {

struct Stream::File {
    File(const Path& path, int handle) : path(path), handle(handle) {}
    File(const File&) = delete;
    ~File() { close(handle); }

    Path path;
    int handle;
};

Stream::Stream(Data data) : _length(static_cast<std::int64_t>(data.size())), _kept(std::move(data))
{
    _window = _kept;
}

Stream Stream::Over(std::span<const std::byte> data)
{
    Stream stream;
    stream._length = static_cast<std::int64_t>(data.size());
    stream._window = data;
    return stream;
}

Stream Stream::Open(const Path& path)
{
    const int handle = open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC); // opening a pipe may wait forever
    if (handle < 0)
        Errors::ThrowSystemError(errno, path.string());
    Stream stream;
    // From here the File owns the handle, so the throws below close it.
    stream._file = std::make_unique<File>(path, handle);
    struct stat about = {};
    if (fstat(handle, &about) != 0)
        Errors::ThrowSystemError(errno, path.string());
    if (!S_ISREG(about.st_mode))
        throw Errors::InputOutput(fmt::format("{}: not a file", path.string()));
    stream._length = about.st_size;
    return stream;
}

// A moved vector hands over its heap block, so a window into _kept stays valid in the new stream.
Stream::Stream(Stream&&) noexcept = default;
Stream& Stream::operator=(Stream&&) noexcept = default;
Stream::~Stream() = default;

void Stream::Seek(std::int64_t position)
{
    if (position < 0)
        throw Errors::InputOutput("A place before the start of the data.");
    // May fall outside the window, even below 0: with a window from 1000, a seek to 400 gives
    // -600, and the next Read refills.
    _next = position - _windowStart;
}

std::size_t Stream::ReadAt(std::int64_t position, std::span<std::byte> to)
{
    std::size_t done = 0;
    while (done < to.size()) {
        const ssize_t count =
            pread(_file->handle, to.data() + done, to.size() - done, position + static_cast<std::int64_t>(done));
        if (count < 0 && errno == EINTR)
            continue;
        if (count < 0)
            Errors::ThrowSystemError(errno, _file->path.string());
        if (count == 0)
            break;
        done += static_cast<std::size_t>(count);
    }
    return done;
}

std::size_t Stream::Read(std::span<std::byte> to)
{
    constexpr std::size_t bufferSize = 65536, jumpSize = 512;
    std::size_t done = 0;
    while (done < to.size()) {
        const std::int64_t left = static_cast<std::int64_t>(_window.size()) - _next;
        if (_next >= 0 && left > 0) {
            const std::size_t count = std::min(to.size() - done, static_cast<std::size_t>(left));
            std::memcpy(to.data() + done, Take(count), count);
            done += count;
            continue;
        }
        const std::int64_t position = Position();
        if (!_file || position >= _length)
            break;
        if (to.size() - done >= bufferSize) { // large reads go past the buffer
            const std::size_t count = ReadAt(position, to.subspan(done));
            if (count == 0)
                break;
            done += count;
            _next += static_cast<std::int64_t>(count);
            continue;
        }
        // After a jump only a little is read, as for the heads of an archive's entries.
        const bool jumped = position != _windowStart + static_cast<std::int64_t>(_window.size());
        // Emptied first, since resizing may move the bytes it shows, and a failed read must not
        // leave a stale window behind.
        _window = {};
        _windowStart = position;
        _next = 0;
        _kept.resize(jumped ? jumpSize : bufferSize);
        const std::size_t count = ReadAt(position, _kept);
        _window = std::span(_kept).first(count);
        // Without this, a file that shrank after it was opened would keep the loop running
        // forever.
        if (count == 0)
            break;
    }
    return done;
}

void Stream::ReadExactly(std::span<std::byte> to)
{
    const std::int64_t start = Position();
    if (Read(to) < to.size()) {
        // Only the position is restored: the bytes that were left have already been copied to the
        // caller.
        Seek(start);
        throw Errors::EndOfStream();
    }
}

} // namespace Quillmere
