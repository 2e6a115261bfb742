#pragma once

#include "engine/base/Stream.hpp"

#include <bit>
#include <cstring>

namespace Quillmere {

/// Reads numbers, low byte first. Every read past the end throws EndOfStream, so decoders need no checks for it.
class BinaryReader {
public:
    explicit BinaryReader(Stream& stream) : _stream(stream) {}

    std::uint8_t U8() { return Number<std::uint8_t>(); }
    std::int8_t I8() { return Number<std::int8_t>(); }
    std::uint16_t U16() { return Number<std::uint16_t>(); }
    std::int16_t I16() { return Number<std::int16_t>(); }
    std::uint32_t U32() { return Number<std::uint32_t>(); }
    std::int32_t I32() { return Number<std::int32_t>(); }

    /// Throws when fewer bytes are left, before it takes memory for them.
    Data Bytes(std::uint64_t count);
    /// Returns fewer when the data end before.
    Data BytesUpTo(std::uint64_t count) { return Bytes(std::min(count, static_cast<std::uint64_t>(Left()))); }
    void Skip(std::int64_t count) { _stream.Seek(_stream.Position() + count); }

    bool AtEnd() const { return _stream.Position() >= _stream.Length(); }
    std::int64_t Left() const { return std::max<std::int64_t>(0, _stream.Length() - _stream.Position()); }
    Stream& Source() const { return _stream; }

private:
    template <class T>
    T Number()
    {
        static_assert(std::endian::native == std::endian::little);
        T value;
        if (const std::byte* here = _stream.Take(sizeof(T)))
            std::memcpy(&value, here, sizeof(T));
        else
            _stream.ReadExactly(std::as_writable_bytes(std::span(&value, 1)));
        return value;
    }

    Stream& _stream;
};

} // namespace Quillmere
