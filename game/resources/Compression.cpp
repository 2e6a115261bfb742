#include "game/resources/Compression.hpp"

#include "game/resources/UnpackedData.hpp"

namespace Quillmere {

namespace {
constexpr std::size_t LongestItem = 129; // of run-length data: a count and 128 bytes

/// Copies a piece within data that are being unpacked, in steps of a fixed size. Nearly always one will do.
void Repeat(std::byte* to, const std::byte* from, std::size_t count)
{
    std::size_t done = 0;
    do {
        std::array<std::byte, UnpackedData::Spare> step; // the two may meet
        std::memcpy(step.data(), from + done, step.size());
        std::memcpy(to + done, step.data(), step.size());
        done += step.size();
    } while (done < count);
}

Data Copy(std::span<const std::byte> input, std::size_t length)
{
    if (length > input.size())
        throw Errors::EndOfStream();
    return Data(input.begin(), input.begin() + static_cast<std::ptrdiff_t>(length));
}

/// A count up to 128 is followed by so many bytes; one above it by a byte to be written count - 128 times; 0 ends the
/// data. Bytes that are missing at the very end read as 0xFF.
Data DecompressRle(std::span<const std::byte> input, std::size_t length)
{
    constexpr std::size_t mostCopied = 128;
    constexpr std::byte missing{0xFF};

    UnpackedData output;
    const std::size_t end = std::min(length, input.size());
    for (std::size_t at = 0; at < end;) {
        const auto count = std::to_integer<std::size_t>(input[at++]);
        if (count == 0)
            break;
        const auto rest = input.subspan(at);
        if (count > mostCopied) {
            const std::size_t run = count - mostCopied;
            std::memset(output.Append(run), std::to_integer<int>(rest.empty() ? missing : rest[0]), run);
            at++;
        } else {
            std::byte* room = output.Append(count);
            const std::size_t there = std::min(count, rest.size());
            std::memcpy(room, rest.data(), there);
            std::fill(room + there, room + count, missing);
            at += count;
        }
    }
    return output.Take();
}

/// A byte of flags announces eight items, the lowest bit first: 1 is a byte as it is, 0 a piece of what was unpacked
/// before, by its place from the start and its length.
Data DecompressLzss(std::span<const std::byte> input, std::size_t length)
{
    constexpr std::size_t shortestPiece = 5;

    UnpackedData output;
    const std::size_t end = std::min(length, input.size());
    for (std::size_t at = 0; at < end;) {
        auto flags = std::to_integer<unsigned>(input[at++]);
        for (int item = 0; item < 8 && at < end; item++, flags >>= 1) {
            if (flags & 1) {
                *output.Append(1) = input[at++];
                continue;
            }
            if (input.size() - at < 3)
                throw Errors::EndOfStream();
            const auto from = std::to_integer<std::size_t>(input[at]) | std::to_integer<std::size_t>(input[at + 1])
                                                                            << 8;
            const auto count = std::to_integer<std::size_t>(input[at + 2]) + shortestPiece;
            if (from + count > output.Size())
                throw Errors::EndOfStream(fmt::format("Packed data repeat bytes {} to {}, but only {} are unpacked.",
                                                      from, from + count - 1, output.Size()));
            std::byte* room = output.Append(count);
            Repeat(room, output.At(from), count);
            at += 3;
        }
    }
    return output.Take();
}

/// Codes of 9 to 12 bits, the lowest first.
class LzwCodes {
public:
    static constexpr int None = -1;

    LzwCodes(std::span<const std::byte> input, std::size_t length) : _input(input), _length(length) {}

    /// None at the end. Within the loop of its caller it is a fifth quicker.
    [[gnu::always_inline]] int Next(int width)
    {
        if (BytesFor(_bitsUsed) >= _length)
            return None;
        const std::size_t end = _bitsUsed + static_cast<std::size_t>(width);
        if (BytesFor(end) > _input.size())
            throw Errors::EndOfStream();

        const std::size_t at = _bitsUsed / 8;
        std::uint32_t bits = 0; // enough for 12 bits from the middle of a byte
        if (_input.size() - at >= sizeof bits)
            std::memcpy(&bits, &_input[at], sizeof bits);
        else
            std::memcpy(&bits, &_input[at], _input.size() - at);
        bits >>= _bitsUsed % 8;
        _bitsUsed = end;
        return static_cast<int>(bits & ((1U << width) - 1));
    }

    /// Drops what is left of the current byte, and more bytes.
    void Skip(int bytes) { _bitsUsed = 8 * (BytesFor(_bitsUsed) + static_cast<std::size_t>(bytes)); }

private:
    static std::size_t BytesFor(std::size_t bits) { return (bits + 7) / 8; }

    std::span<const std::byte> _input;
    std::size_t _length;
    std::size_t _bitsUsed = 0;
};

/// Each code stands for a string that was unpacked before: the string of the code before it and one byte more. Both
/// follow one another in the output, so a string is a piece of it.
Data DecompressLzw(std::span<const std::byte> input, std::size_t length)
{
    constexpr int clearCode = 256;
    constexpr int firstWidth = 9, lastWidth = 12;
    constexpr std::size_t lastString = 1 << lastWidth; // no code names it: what is learned too late ends up there
    struct Piece {
        std::uint32_t start, count;
    };
    std::array<Piece, lastString + 1> strings;

    UnpackedData output;
    std::byte* alphabet = output.Append(clearCode); // goes ahead of the output, so single bytes are pieces as well
    for (std::uint32_t i = 0; i < clearCode; i++) {
        alphabet[i] = static_cast<std::byte>(i);
        strings[i] = {i, 1};
    }

    LzwCodes codes(input, length);
    int width = firstWidth;
    int groupBits = 0; // the bits of all codes of this width, but for the very first one
    std::size_t nextFree = clearCode + 1;

    int code = codes.Next(width);
    if (code == LzwCodes::None)
        return {};
    *output.Append(1) = static_cast<std::byte>(code);
    Piece previous = {clearCode, 1};

    while ((code = codes.Next(width)) != LzwCodes::None) {
        groupBits += width;
        if (code == clearCode) {
            // The packer wrote the codes of one width in groups of `width` bytes; what is left of the last is void.
            codes.Skip(width - (groupBits + 7) / 8 % width);
            width = firstWidth;
            groupBits = 0;
            nextFree = clearCode;
            continue;
        }
        const std::size_t learned = std::min(nextFree, lastString);
        strings[learned] = {previous.start, previous.count + 1};

        const bool isNew = static_cast<std::size_t>(code) >= learned;
        const Piece string = strings[isNew ? learned : static_cast<std::size_t>(code)];
        previous = {static_cast<std::uint32_t>(output.Size()), string.count};
        std::byte* room = output.Append(string.count);
        Repeat(room, output.At(string.start), string.count);
        if (isNew) // its last byte is the first that it just wrote
            room[string.count - 1] = room[0];

        if (width < lastWidth && nextFree + 1 == std::size_t{1} << width) {
            width++;
            groupBits = 0;
        }
        nextFree++;
    }
    Data data = output.Take();
    data.erase(data.begin(), data.begin() + clearCode);
    return data;
}
} // namespace

Data Decompress(CompressionType type, std::span<const std::byte> input, std::size_t length)
{
    switch (type) {
    case CompressionType::None:
        return Copy(input, length);
    case CompressionType::Rle:
        return DecompressRle(input, length);
    case CompressionType::Lzw:
        return DecompressLzw(input, length);
    case CompressionType::Lzss:
        return DecompressLzss(input, length);
    }
    throw Errors::InvalidOperation(fmt::format("Invalid compression type '{}'", static_cast<int>(type)));
}

Data DecompressRest(CompressionType type, BinaryReader& reader)
{
    const Data input = reader.Bytes(static_cast<std::uint64_t>(reader.Left()));
    return Decompress(type, input, input.size());
}

Data ExpandNibbles(std::span<const std::byte> packed, std::size_t pixels)
{
    if (2 * packed.size() < pixels)
        throw Errors::InvalidData(fmt::format("{} pixels of four bits take {} bytes; there are {}.", pixels,
                                              (pixels + 1) / 2, packed.size()));
    Data expanded(pixels);
    for (std::size_t i = 0; i < pixels; i++)
        expanded[i] = i % 2 == 0 ? packed[i / 2] >> 4 : packed[i / 2] & std::byte{0x0F};
    return expanded;
}

Data CompressedBlock::Read(BinaryReader& reader, std::int64_t length)
{
    Stream& source = reader.Source();
    const std::int64_t end = length == 0 ? source.Length() : source.Position() + length;
    const auto type = static_cast<CompressionType>(reader.U8());
    const std::size_t unpackedSize = reader.U32();

    const auto packed = static_cast<std::size_t>(std::max<std::int64_t>(0, end - source.Position()));
    const Data input = reader.Bytes(std::min(static_cast<std::size_t>(reader.Left()), packed + LongestItem));
    Data data = Decompress(type, input, packed);
    if (data.size() < unpackedSize)
        throw Errors::EndOfStream(
            fmt::format("A packed block holds {} bytes; its header says {}.", data.size(), unpackedSize));
    data.resize(unpackedSize);
    source.Seek(end);
    return data;
}

} // namespace Quillmere
