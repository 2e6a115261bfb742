#pragma once

#include "engine/base/Stream.hpp"

#include <string_view>

namespace Quillmere {

/// Writes data that BinaryReader reads back: numbers have the low byte first.
class ByteWriter {
public:
    ByteWriter& U8(std::int64_t value) { return Number(value, 1); }
    ByteWriter& U16(std::int64_t value) { return Number(value, 2); } // takes signed numbers, too
    ByteWriter& U32(std::int64_t value) { return Number(value, 4); }
    ByteWriter& Bytes(std::span<const std::byte>);
    /// The text's bytes, filled up with zeros to the given length. Throws when it doesn't fit.
    ByteWriter& Text(std::string_view bytes, std::size_t length);
    ByteWriter& TextAndZero(std::string_view bytes);
    ByteWriter& Zeros(std::size_t count);

    std::size_t Size() const { return _data.size(); }
    /// Overwrites bytes that were written earlier, such as an offset that is known only now.
    void PutU16(std::size_t at, std::int64_t value) { Put(at, value, 2); }
    void PutU32(std::size_t at, std::int64_t value) { Put(at, value, 4); }

    const Data& Result() const { return _data; }
    Data Take() { return std::move(_data); }

private:
    ByteWriter& Number(std::int64_t value, std::size_t width);
    void Put(std::size_t at, std::int64_t value, std::size_t width);

    Data _data;
};

} // namespace Quillmere
