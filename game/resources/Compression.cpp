#include "game/resources/Compression.hpp"

#include "game/resources/UnpackedData.hpp"

namespace Quillmere {

namespace {
constexpr std::size_t LongestItem = 129; // in run-length data: a count and 128 bytes

/// Copies within the unpacked data. Steps of a fixed size are faster, and one is nearly always enough.
void Repeat(std::byte* to, const std::byte* from, std::size_t count)
{
    std::size_t done = 0;
    do {
        std::array<std::byte, UnpackedData::Spare> step; // source and target may overlap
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

/// A count up to 128 is followed by that many bytes. A higher one is followed by a byte to repeat count - 128 times. 0
/// ends the data. Bytes that are missing at the very end read as 0xFF.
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
    return output.From(0);
}

/// Each byte of flags describes eight items, lowest bit first: 1 is a plain byte, 0 repeats an earlier piece of the
/// output, given by its offset and length. A piece may go on into its own copy, which repeats it.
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
            if (from >= output.Size())
                throw Errors::EndOfStream(
                    fmt::format("Packed data repeat byte {}, but only {} are unpacked.", from, output.Size()));
            std::byte* room = output.Append(count);
            const std::byte* piece = output.At(from);
            for (std::size_t i = 0; i < count; i++)
                room[i] = piece[i];
            at += 3;
        }
    }
    return output.From(0);
}

/// Reads codes of 9 to 12 bits, lowest bit first.
class LzwCodes {
public:
    static constexpr std::size_t FirstWidth = 9, LastWidth = 12;

    LzwCodes(std::span<const std::byte> input, std::size_t length) : _input(input), _length(length) {}

    /// None at the end. Inlining makes unpacking a fifth faster.
    [[gnu::always_inline]] std::optional<std::size_t> Next()
    {
        std::uint32_t bits = 0; // enough for 12 bits from the middle of a byte
        const std::size_t at = _bitsUsed / 8;
        if (at + sizeof bits <= std::min(_length, _input.size())) {
            std::memcpy(&bits, &_input[at], sizeof bits);
        } else {
            if (BytesFor(_bitsUsed) >= _length)
                return std::nullopt;
            if (BytesFor(_bitsUsed + _width) > _input.size())
                throw Errors::EndOfStream();
            std::memcpy(&bits, &_input[at], std::min(sizeof bits, _input.size() - at));
        }
        bits >>= _bitsUsed % 8;
        _bitsUsed += _width;
        return bits & (_count - 1);
    }

    /// How many different codes the current width allows.
    std::size_t Count() const { return _count; }

    void Widen()
    {
        if (_width == LastWidth)
            return;
        _width++;
        _count *= 2;
        _groupStart = _bitsUsed;
    }

    /// Returns to the first width. Codes of one width come in groups of `width` bytes; skips the rest of the last.
    void StartAgain()
    {
        const std::size_t lastGroup = BytesFor(_bitsUsed - _groupStart) % _width;
        _bitsUsed = 8 * (BytesFor(_bitsUsed) + _width - lastGroup);
        _width = FirstWidth;
        _count = 1 << FirstWidth;
        _groupStart = _bitsUsed;
    }

private:
    static std::size_t BytesFor(std::size_t bits) { return (bits + 7) / 8; }

    std::span<const std::byte> _input;
    std::size_t _length;
    std::size_t _width = FirstWidth, _count = 1 << FirstWidth;
    std::size_t _bitsUsed = 0;
    std::size_t _groupStart = FirstWidth; // the very first code belongs to no group
};

/// Each code stands for an earlier string: that of the previous code and one more byte. The output has these in a row,
/// so a string is stored as its start and length in the output.
Data DecompressLzw(std::span<const std::byte> input, std::size_t length)
{
    constexpr std::size_t clearCode = 256;
    // a spare entry, for strings that come after the last code
    constexpr std::size_t lastString = 1 << LzwCodes::LastWidth;
    std::array<std::uint32_t, lastString + 1> starts, counts;

    UnpackedData output;
    std::byte* alphabet = output.Append(clearCode); // lies before the output, so that single bytes are strings, too
    for (std::uint32_t i = 0; i < clearCode; i++) {
        alphabet[i] = static_cast<std::byte>(i);
        starts[i] = i;
        counts[i] = 1;
    }

    LzwCodes codes(input, length);
    auto code = codes.Next();
    if (!code)
        return {};
    *output.Append(1) = static_cast<std::byte>(*code);
    std::uint32_t start = clearCode, count = 1; // the previous string
    std::size_t learned = clearCode + 1;

    while ((code = codes.Next())) {
        if (*code == clearCode) {
            codes.StartAgain();
            learned = clearCode;
            continue;
        }
        starts[learned] = start;
        counts[learned] = ++count;
        const bool isNew = *code >= learned;
        if (!isNew) [[likely]] {
            start = starts[*code];
            count = counts[*code];
        }
        std::byte* room = output.Append(count);
        Repeat(room, output.At(start), count);
        if (isNew) // a string that isn't complete yet ends with its own first byte
            room[count - 1] = room[0];
        start = static_cast<std::uint32_t>(output.Size()) - count;

        if (learned < lastString && ++learned == codes.Count())
            codes.Widen();
    }
    return output.From(clearCode);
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
    const Data input = reader.BytesUpTo(packed + LongestItem);
    Data data = Decompress(type, input, packed);
    if (data.size() < unpackedSize)
        throw Errors::EndOfStream(
            fmt::format("A packed block holds {} bytes; its header says {}.", data.size(), unpackedSize));
    data.resize(unpackedSize);
    source.Seek(end);
    return data;
}

} // namespace Quillmere
