/*
 * Builds a byte buffer from numbers, raw bytes, text and zeros. Number makes room at the end and
 * leaves the range check and the byte order to Put, which can also overwrite earlier places. Text
 * appends its bytes and lets Zeros fill the rest.
 */
#include "engine/base/ByteWriter.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere {

ByteWriter& ByteWriter::Number(std::int64_t value, std::size_t width)
{
    _data.resize(_data.size() + width);
    Put(_data.size() - width, value, width);
    return *this;
}

void ByteWriter::Put(std::size_t at, std::int64_t value, std::size_t width)
{
    // One range serves signed and unsigned numbers: for width 1, end is 256, so -128 to 255 pass,
    // and both -1 and 255 are stored as FF.
    const std::int64_t end = std::int64_t{1} << (8 * width);
    if (value >= end || value < -end / 2)
        throw Errors::Overflow(fmt::format("{} does not fit {} bytes", value, width));
    if (at + width > _data.size())
        throw Errors::IndexOutOfRange();
    for (std::size_t i = 0; i < width; i++)
        _data[at + i] = static_cast<std::byte>(static_cast<std::uint64_t>(value) >> (8 * i));
}

ByteWriter& ByteWriter::Bytes(std::span<const std::byte> bytes)
{
    _data.insert(_data.end(), bytes.begin(), bytes.end());
    return *this;
}

ByteWriter& ByteWriter::Text(std::string_view bytes, std::size_t length)
{
    // A text of exactly `length` bytes passes and gets no closing zero.
    if (bytes.size() > length)
        throw Errors::Overflow(fmt::format("\"{}\" does not fit {} bytes", bytes, length));
    Bytes(std::as_bytes(std::span(bytes)));
    return Zeros(length - bytes.size());
}

ByteWriter& ByteWriter::TextAndZero(std::string_view bytes)
{
    return Text(bytes, bytes.size() + 1);
}

ByteWriter& ByteWriter::Zeros(std::size_t count)
{
    _data.resize(_data.size() + count);
    return *this;
}

} // namespace Quillmere
