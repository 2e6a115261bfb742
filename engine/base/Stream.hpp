#pragma once

#include <cstddef>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <vector>

namespace Quillmere {

using Path = std::filesystem::path;
using Data = std::vector<std::byte>;

/// Reads a file or a block of memory from any position.
///
/// Seeking past the end is fine until something is read; seeking before the start throws.
class Stream {
public:
    explicit Stream(Data);
    /// Doesn't copy the bytes: the caller keeps them alive.
    static Stream Over(std::span<const std::byte>);
    static Stream Over(Data&&) = delete; // keep it, or give it to the constructor
    static Stream Open(const Path&);

    Stream(Stream&&) noexcept;
    Stream& operator=(Stream&&) noexcept;
    ~Stream();

    std::int64_t Length() const { return _length; }
    std::int64_t Position() const { return _windowStart + _next; }
    void Seek(std::int64_t position);

    /// Reads up to as many bytes as fit, and returns how many there were.
    std::size_t Read(std::span<std::byte>);
    /// Throws EndOfStream when fewer bytes are left; the position then stays.
    void ReadExactly(std::span<std::byte>);

    /// The next bytes without a copy, a quick way for small reads. Null when they aren't all in memory.
    const std::byte* Take(std::size_t count)
    {
        if (_next < 0 || static_cast<std::int64_t>(count) > static_cast<std::int64_t>(_window.size()) - _next)
            return nullptr;
        const std::byte* here = _window.data() + _next;
        _next += static_cast<std::int64_t>(count);
        return here;
    }

private:
    struct File;

    Stream() = default;
    std::size_t ReadAt(std::int64_t position, std::span<std::byte>);

    std::int64_t _length = 0;
    std::span<const std::byte> _window; // the part in memory
    std::int64_t _windowStart = 0;
    std::int64_t _next = 0; // the position, counted from the window's start
    Data _kept;
    std::unique_ptr<File> _file;
};

} // namespace Quillmere
