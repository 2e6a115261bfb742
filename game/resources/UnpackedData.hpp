#pragma once

#include "engine/base/Errors.hpp"
#include "engine/base/Stream.hpp"

#include <cstring>
#include <memory>

namespace Quillmere {

/// A buffer for data that are being unpacked. It grows as needed, because a file may lie about their size.
class UnpackedData {
public:
    static constexpr std::size_t Most = 16 << 20;
    /// Callers may write this many bytes beyond what they appended: copying is fastest in steps of a fixed size.
    static constexpr std::size_t Spare = 32;

    std::size_t Size() const { return _size; }
    const std::byte* At(std::size_t offset) const { return _room.get() + offset; }

    /// Returns room for `count` more bytes. Invalidates pointers from `At`.
    std::byte* Append(std::size_t count)
    {
        if (_size + count + Spare > _capacity) [[unlikely]] {
            _capacity = std::max(_size + count, std::min(2 * (_size + count) + FirstRoom, Most)) + Spare;
            _room = Larger(_room.get(), _size, _capacity);
        }
        std::byte* room = _room.get() + _size;
        _size += count;
        return room;
    }

    /// A copy of the data from an offset to the end.
    Data From(std::size_t offset) const { return {At(offset), At(_size)}; }

private:
    /// Static, so that loops which append can keep `_size` in a register.
    static std::unique_ptr<std::byte[]> Larger(const std::byte* data, std::size_t size, std::size_t capacity)
    {
        if (capacity > Most + Spare)
            throw Errors::InvalidData(fmt::format("The packed data hold more than {} bytes.", Most));
        auto room = std::make_unique_for_overwrite<std::byte[]>(capacity);
        std::copy_n(data, size, room.get());
        return room;
    }

    static constexpr std::size_t FirstRoom = 1 << 16;

    std::unique_ptr<std::byte[]> _room;
    std::size_t _capacity = 0;
    std::size_t _size = 0;
};

} // namespace Quillmere
