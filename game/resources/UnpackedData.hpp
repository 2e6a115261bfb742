#pragma once

#include "engine/base/Errors.hpp"
#include "engine/base/Stream.hpp"

#include <cstring>

namespace Quillmere {

/// Data while they are unpacked. They grow as they come, because a file may lie about their size.
class UnpackedData {
public:
    static constexpr std::size_t Most = 16 << 20;
    /// So many bytes behind what was appended may be overwritten: pieces are quickest copied in steps of a fixed size.
    static constexpr std::size_t Spare = 32;

    std::size_t Size() const { return _size; }
    const std::byte* At(std::size_t offset) const { return _data.data() + offset; }

    /// Room for more bytes at the end. Ends what At gave before.
    std::byte* Append(std::size_t count)
    {
        if (_size + count + Spare > _data.size())
            Grow(count);
        std::byte* room = _data.data() + _size;
        _size += count;
        return room;
    }

    Data Take()
    {
        _data.resize(_size);
        return std::move(_data);
    }

private:
    void Grow(std::size_t count)
    {
        if (_size + count > Most)
            throw Errors::InvalidData(fmt::format("The packed data hold more than {} bytes.", Most));
        _data.resize(std::max<std::size_t>(2 * _data.size(), _size + count + Spare + 1024));
    }

    Data _data;
    std::size_t _size = 0;
};

} // namespace Quillmere
