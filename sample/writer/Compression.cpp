#include "sample/writer/Compression.hpp"

#include "engine/base/ByteWriter.hpp"

namespace Quillmere::Sample {

namespace {

/// How often the byte at `from` repeats, up to a limit.
std::size_t RunLength(std::span<const std::byte> data, std::size_t from, std::size_t most)
{
    const std::size_t end = std::min(data.size(), from + most);
    std::size_t next = from + 1;
    while (next < end && data[next] == data[from])
        next++;
    return next - from;
}

/// Writes a count up to 128 and that many bytes, or 128 more than a count and the byte that is repeated.
Data PackRuns(std::span<const std::byte> data)
{
    constexpr std::size_t longestCopy = 128;
    constexpr std::size_t longestRun = 127;
    constexpr std::size_t worthARun = 3;
    ByteWriter out;
    for (std::size_t at = 0; at < data.size();) {
        if (const std::size_t run = RunLength(data, at, longestRun); run >= worthARun) {
            out.U8(static_cast<std::int64_t>(128 + run)).Bytes(data.subspan(at, 1));
            at += run;
            continue;
        }
        std::size_t end = at + 1;
        while (end < data.size() && end - at < longestCopy && RunLength(data, end, worthARun) < worthARun)
            end++;
        out.U8(static_cast<std::int64_t>(end - at)).Bytes(data.subspan(at, end - at));
        at = end;
    }
    return out.Take();
}

/// Finds earlier copies of bytes, among the first 65,536: the format can't refer to later ones.
class EarlierText {
public:
    static constexpr std::size_t Shortest = 5;
    static constexpr std::size_t Longest = 260;

    struct Match {
        std::size_t place = 0;
        std::size_t length = 0;
    };

    explicit EarlierText(std::span<const std::byte> data) : _data(data), _latest(Buckets, None), _before(Reach, None) {}

    /// The longest match for the bytes from `at` on. It ends before them, since copies don't overlap.
    Match Find(std::size_t at) const
    {
        Match best;
        if (at + Shortest > _data.size())
            return best;
        int tries = 32;
        for (auto place = _latest[Hash(at)]; place != None && tries-- > 0; place = _before[place]) {
            const std::size_t most = std::min({Longest, at - place, _data.size() - at});
            std::size_t length = 0;
            while (length < most && _data[place + length] == _data[at + length])
                length++;
            if (length > best.length)
                best = {place, length};
        }
        return best.length >= Shortest ? best : Match{};
    }

    void Remember(std::size_t at)
    {
        if (at >= Reach || at + Shortest > _data.size())
            return;
        auto& latest = _latest[Hash(at)];
        _before[at] = latest;
        latest = static_cast<std::uint32_t>(at);
    }

private:
    static constexpr std::size_t Reach = 65536;
    static constexpr std::size_t Buckets = 16384;
    static constexpr std::uint32_t None = 0xFFFFFFFF;

    std::size_t Hash(std::size_t at) const
    {
        std::uint32_t first;
        std::memcpy(&first, &_data[at], sizeof first);
        first ^= std::to_integer<std::uint32_t>(_data[at + 4]) * 0x1F35;
        return first * 2654435761u >> 18;
    }

    std::span<const std::byte> _data;
    std::vector<std::uint32_t> _latest; // latest place for each hash
    std::vector<std::uint32_t> _before; // for each place the one before with the same hash
};

/// Writes a byte of flags before each eight items: 1 is a plain byte, 0 a place in the data so far and a length less 5.
Data PackReferences(std::span<const std::byte> data)
{
    ByteWriter out;
    EarlierText earlier(data);
    std::size_t at = 0;
    while (at < data.size()) {
        int flags = 0;
        ByteWriter items;
        for (int bit = 0; bit < 8 && at < data.size(); bit++) {
            const auto match = earlier.Find(at);
            const std::size_t length = std::max<std::size_t>(match.length, 1);
            if (match.length == 0) {
                flags |= 1 << bit;
                items.Bytes(data.subspan(at, 1));
            } else {
                items.U16(static_cast<std::int64_t>(match.place));
                items.U8(static_cast<std::int64_t>(match.length - EarlierText::Shortest));
            }
            for (std::size_t i = 0; i < length; i++)
                earlier.Remember(at++);
        }
        out.U8(flags).Bytes(items.Result());
    }
    return out.Take();
}

/// Writes codes of 9 to 12 bits, lowest bit first, each for a string of bytes that was met before.
class CodeWriter {
public:
    Data Write(std::span<const std::byte> data)
    {
        if (data.empty())
            return {};
        int text = std::to_integer<int>(data[0]); // the code of the longest known string up to here
        for (const std::byte next : data.subspan(1)) {
            const int key = text << 8 | std::to_integer<int>(next);
            if (const auto known = _codes.find(key); known != _codes.end()) {
                text = known->second;
                continue;
            }
            Put(text);
            if (_free < CodeEnd)
                _codes[key] = _free++;
            else
                StartAnew();
            text = std::to_integer<int>(next);
        }
        Put(text);
        Flush();
        return _out.Take();
    }

private:
    static constexpr int Clear = 256;
    static constexpr int CodeEnd = 4096;
    static constexpr int FirstWidth = 9;
    static constexpr int LastWidth = 12;

    void Put(int code)
    {
        PutBits(code);
        // The reader learns a string with each code but the first, and widens its codes when the numbers run out.
        if (_learned++ + 1 == 1 << _width && _width < LastWidth) {
            _width++;
            _groupBits = 0;
        }
    }

    void PutBits(int code)
    {
        _bits |= static_cast<std::uint32_t>(code) << _bitCount;
        _bitCount += _width;
        // The very first code of a file isn't counted.
        _groupBits += _first ? 0 : _width;
        _first = false;
        for (; _bitCount >= 8; _bitCount -= 8, _bits >>= 8)
            _out.U8(_bits & 0xFF);
    }

    void Flush()
    {
        if (_bitCount > 0)
            _out.U8(_bits & 0xFF);
        _bits = 0;
        _bitCount = 0;
    }

    /// After a clear code the old reader skips up to the end of a group of as many bytes as a code has bits. When
    /// it stands on such an end already, it skips a whole group.
    void StartAnew()
    {
        PutBits(Clear);
        Flush();
        const int used = (_groupBits + 7) / 8;
        _out.Zeros(static_cast<std::size_t>(_width - used % _width));
        _codes.clear();
        _free = Clear + 1;
        _learned = Clear;
        _width = FirstWidth;
        _groupBits = 0;
    }

    ByteWriter _out;
    std::unordered_map<int, int> _codes; // by the code of a string and the byte after it
    int _free = Clear + 1;
    int _learned = Clear; // the code of the string that the reader learns next
    int _width = FirstWidth;
    bool _first = true;
    int _groupBits = 0; // bits written at this width
    std::uint32_t _bits = 0;
    int _bitCount = 0;
};

} // namespace

Data Pack(Packing packing, std::span<const std::byte> data)
{
    switch (packing) {
    case Packing::Rle:
        return PackRuns(data);
    case Packing::Lzw:
        return CodeWriter().Write(data);
    case Packing::Lzss:
        return PackReferences(data);
    case Packing::None:
        break;
    }
    return {data.begin(), data.end()};
}

Data CompressedBlock(Packing packing, std::span<const std::byte> data)
{
    ByteWriter out;
    out.U8(static_cast<int>(packing)).U32(static_cast<std::int64_t>(data.size())).Bytes(Pack(packing, data));
    return out.Take();
}

} // namespace Quillmere::Sample
