/*
 * Reads an Inno Setup installer as plain data. Open finds the loader table, which says where
 * header and data lie, checks the signature and unpacks two header blocks: the first lists the
 * files, the second holds the data entries that those files point to by index. Extract follows
 * such an index to a chunk and decodes it from the same stream. Both move that stream's position,
 * so calls on one stream mustn't overlap. Damage and unsupported layouts end in InvalidData.
 */
#include "game/content/import/GogInstaller.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"

namespace Quillmere {

namespace {

[[noreturn]] void Refuse(const char* reason)
{
    throw Errors::InvalidData(reason);
}

bool IsAt(std::span<const std::byte> bytes, std::span<const std::uint8_t> expected)
{
    // `bytes` must be at least as long as `expected`, since first() doesn't check; the callers
    // pass a whole table or exactly the bytes of the magic.
    return std::ranges::equal(bytes.first(expected.size()), std::as_bytes(expected));
}

std::uint32_t U32At(std::span<const std::byte> bytes, std::size_t at)
{
    Stream stream = Stream::Over(bytes.subspan(at, 4));
    return BinaryReader(stream).U32();
}

Data ReadAt(Stream& program, std::int64_t offset, std::int64_t count)
{
    // Checked before the buffer is made, so a false count can't ask for more memory than the
    // installer is long.
    if (offset < 0 || offset + count > program.Length())
        Refuse("Read past the end of the installer.");
    program.Seek(offset);
    Data data(static_cast<std::size_t>(count));
    // Read may return fewer bytes than asked for, so this goes on until the buffer is full. Zero
    // means the end.
    for (std::span<std::byte> left = data; !left.empty();) {
        const std::size_t read = program.Read(left);
        if (read == 0)
            Refuse("Installer ended early.");
        left = left.subspan(read);
    }
    return data;
}

struct Offsets {
    std::int64_t header = 0, data = 0;
};

/// Finds the table with the places of header and data. Its magic may also stand elsewhere, so the checksum decides.
Offsets FindLoaderTable(Stream& program)
{
    constexpr std::int64_t scan = 1 << 20;
    constexpr std::size_t size = 44, headerAt = 32, dataAt = 36, checksumAt = 40;
    const Data start = ReadAt(program, 0, std::min(program.Length(), scan));
    // Tries each byte position in the first MiB. The last 4 of the 44 bytes hold the checksum of
    // the 40 before them.
    for (std::size_t at = 0; at + size <= start.size(); at++) {
        const auto table = std::span(start).subspan(at, size);
        if (IsAt(table, GogInstaller::LoaderMagic) && Crc32(table.first(checksumAt)) == U32At(table, checksumAt))
            return {U32At(table, headerAt), U32At(table, dataAt)};
    }
    Refuse("No Inno Setup loader table.");
}

/// Reads a packed part of the header, in pieces with a checksum each, and moves `offset` past it.
Data ReadBlock(Stream& program, std::int64_t& offset)
{
    // The head is a checksum (4 bytes), the stored size (4) and a flag for packed data (1). The
    // checksum covers the last five bytes.
    constexpr std::int64_t headBytes = 9;
    constexpr std::size_t checksumBytes = 4;
    const Data head = ReadAt(program, offset, headBytes);
    if (Crc32(std::span(head).subspan(checksumBytes)) != U32At(head, 0))
        Refuse("Block header CRC mismatch.");
    const std::int64_t stored = U32At(head, 4);
    if (stored > GogInstaller::HeaderCap)
        Refuse("Block too large.");
    const Data pieces = ReadAt(program, offset + headBytes, stored);
    // Leaves `offset` at the next block, which lets Open read two in a row.
    offset += headBytes + stored;

    Data joined;
    // A stored size of 5000 gives two pieces: 4 + 4096 bytes, then 4 + 896. A rest of 4 bytes or
    // fewer has no room for data behind its checksum and is refused.
    for (std::span<const std::byte> left = pieces; !left.empty();) {
        if (left.size() <= checksumBytes)
            Refuse("Block CRC mismatch.");
        const auto piece = left.subspan(checksumBytes, std::min(GogInstaller::PieceBytes, left.size() - checksumBytes));
        if (Crc32(piece) != U32At(left, 0))
            Refuse("Block CRC mismatch.");
        joined.insert(joined.end(), piece.begin(), piece.end());
        left = left.subspan(checksumBytes + piece.size());
    }
    if (head.back() == std::byte{})
        return joined;
    if (joined.size() < Lzma1::PropertyBytes)
        Refuse("Block too short.");
    // The joined pieces start with the 5 property bytes, and the LZMA stream follows. Its unpacked
    // size isn't stored in the head, so it is decoded to its end, with HeaderCap as the limit.
    Data unpacked;
    Stream packed = Stream::Over(std::span(joined).subspan(Lzma1::PropertyBytes));
    Lzma1::DecodeToEnd(
        packed, [&](auto block) { unpacked.insert(unpacked.end(), block.begin(), block.end()); },
        std::span(joined).first(Lzma1::PropertyBytes), GogInstaller::HeaderCap);
    return unpacked;
}

/// Walks through the setup header, most of which is skipped.
class HeaderReader {
public:
    explicit HeaderReader(const Data& header) : _stream(Stream::Over(header)), _reader(_stream) {}

    void Skip(std::int64_t count)
    {
        if (count > _reader.Left())
            Refuse("Header ended early.");
        _reader.Skip(count);
    }
    std::uint32_t U32()
    {
        Need(4);
        return _reader.U32();
    }
    int U8()
    {
        Need(1);
        return _reader.U8();
    }
    void SkipStrings(int count)
    {
        // A string is its length in bytes, then the bytes. An empty one is just the length.
        for (int i = 0; i < count; i++)
            Skip(U32());
    }
    std::string Utf16()
    {
        const std::uint32_t length = U32();
        Need(length);
        Data marked{std::byte{0xFF}, std::byte{0xFE}}; // byte order mark: the low byte comes first
        const Data text = _reader.Bytes(length);
        marked.insert(marked.end(), text.begin(), text.end());
        return DecodeText(marked);
    }
    /// Each entry consists of `strings` texts and then `bytes` bytes.
    void SkipEntries(std::uint32_t count, int strings, std::int64_t bytes)
    {
        for (std::uint32_t i = 0; i < count; i++) {
            SkipStrings(strings);
            Skip(bytes);
        }
    }

private:
    void Need(std::int64_t count) const
    {
        if (count > _reader.Left())
            Refuse("Header ended early.");
    }

    // The stream must stay declared before the reader: members are initialised in this order, and
    // the reader is built on the stream.
    Stream _stream;
    BinaryReader _reader;
};

std::vector<GogInstaller::DataEntry> ReadDataEntries(const Data& block)
{
    constexpr std::int64_t timeAndVersion = 16;
    std::vector<GogInstaller::DataEntry> entries;
    Stream stream = Stream::Over(block);
    BinaryReader reader(stream);
    const auto readU64 = [&] {
        const std::uint64_t low = reader.U32();
        return low | static_cast<std::uint64_t>(reader.U32()) << 32;
    };
    while (!reader.AtEnd()) {
        // Braced initialisers run from left to right, so the fields must stand in the order of the
        // stored data. An entry takes 12 + 24 + 20 + 16 + 2 = 74 bytes, which is DataEntrySize.
        GogInstaller::DataEntry entry{
            .FirstSlice = reader.U32(),
            .LastSlice = reader.U32(),
            .ChunkOffset = reader.U32(),
            .FileOffset = readU64(),
            .FileSize = readU64(),
            .ChunkSize = readU64(),
        };
        stream.ReadExactly(entry.Sha1);
        reader.Skip(timeAndVersion);
        entry.Flags = reader.U16();
        entries.push_back(entry);
    }
    return entries;
}

} // namespace

GogInstaller GogInstaller::Open(Stream& program)
{
    GogInstaller installer(program);
    const Offsets offsets = FindLoaderTable(program);
    installer._dataOffset = offsets.data;
    std::string signature = DecodeText(ReadAt(program, offsets.header, SignatureBytes));
    // The field is padded with zeros up to 64 bytes. If it holds nothing else, npos + 1 is 0 and
    // the signature becomes empty, which is refused.
    signature.resize(signature.find_last_not_of('\0') + 1);
    if (signature != Signature)
        throw Errors::InvalidData(fmt::format("Not Inno Setup data 5.5.0 (u), but \"{}\".", signature));
    std::int64_t offset = offsets.header + static_cast<std::int64_t>(SignatureBytes);
    const Data headerBlock = ReadBlock(program, offset), dataBlock = ReadBlock(program, offset);

    HeaderReader header(headerBlock);
    // The header has no marks to find one's place by, so the numbers of strings and bytes skipped
    // from here on must fit this format exactly. One wrong number shifts all later reads.
    header.SkipStrings(31);
    std::array<std::uint32_t, 16> counts;
    for (std::uint32_t& count : counts)
        count = header.U32();
    const auto [languages, messages, permissions, types, components, tasks, directories, files, dataEntries, icons, ini,
                registry, installDelete, uninstallDelete, run, uninstallRun] = counts;
    header.Skip(77);
    if (header.U8() != Lzma2)
        Refuse("Unsupported compression.");
    header.Skip(18);
    // Must come before ReadDataEntries, which reads until the block is used up. Two entries, for
    // example, need exactly 148 bytes.
    if (dataBlock.size() != dataEntries * DataEntrySize)
        Refuse("Data entry block size mismatch.");
    installer._entries = ReadDataEntries(dataBlock);

    // These lists stand before the files and have to be walked in this order, because strings make
    // their entries vary in length.
    header.SkipEntries(languages, 10, 21);
    header.SkipEntries(messages, 2, 4);
    header.SkipEntries(permissions, 1, 0);
    header.SkipEntries(types, 4, 30);
    header.SkipEntries(components, 5, 42);
    header.SkipEntries(tasks, 6, 26);
    header.SkipEntries(directories, 7, 27);
    for (std::uint32_t i = 0; i < files; i++) {
        header.SkipStrings(1);
        std::string destination = header.Utf16();
        header.SkipStrings(8);
        header.Skip(20);
        const std::uint32_t location = header.U32();
        header.Skip(19);
        // A record that points to no data entry is left out. The test comes after the whole record
        // was read, so the next one starts in the right place.
        if (location >= installer._entries.size())
            continue;
        const DataEntry& entry = installer._entries[location];
        constexpr std::uint64_t most = std::numeric_limits<std::int64_t>::max();
        installer._files.push_back({
            .Destination = std::move(destination),
            .Size = static_cast<std::int64_t>(std::min(entry.FileSize, most)),
            .Sha1 = entry.Sha1,
            .Location = location,
        });
    }
    return installer;
}

void GogInstaller::Extract(const InstallerFile& file, const Lzma1::Take& take) const
{
    constexpr int highestDictionary = 40;
    if (file.Location >= _entries.size())
        Refuse("Not a file of this installer.");
    const DataEntry& entry = _entries[file.Location];
    // Only these three flags matter, and of them just ChunkCompressed may be set: 0x80 passes,
    // 0xC0 (also encrypted) doesn't.
    constexpr int looksAt = CallInstructionOptimized | ChunkEncrypted | ChunkCompressed;
    if ((entry.Flags & looksAt) != ChunkCompressed || entry.FirstSlice != 0 || entry.LastSlice != 0)
        Refuse("Unsupported chunk.");
    // The size is tested first because the subtraction would wrap around otherwise. A file of 200
    // MiB may start at most 56 MiB into its chunk.
    if (entry.FileSize > FileCap || entry.FileOffset > FileCap - entry.FileSize)
        Refuse("File too large.");
    const std::int64_t chunk = _dataOffset + entry.ChunkOffset, length = _program->Length();
    // Comparing ChunkSize with the length first keeps the cast below from turning a huge value
    // negative.
    if (entry.ChunkSize == 0 || entry.ChunkSize > static_cast<std::uint64_t>(length) ||
        chunk + static_cast<std::int64_t>(entry.ChunkSize) + std::ssize(ChunkMagic) > length)
        Refuse("Chunk outside the installer.");
    if (!IsAt(ReadAt(*_program, chunk, std::ssize(ChunkMagic)), ChunkMagic))
        Refuse("Bad chunk magic.");
    // Starts above the limit, so it is refused too if Read delivers nothing. ReadAt has left the
    // stream just behind the magic, where this byte stands.
    std::byte property{highestDictionary + 1};
    _program->Read({&property, 1});
    const int size = std::to_integer<int>(property);
    if (size > highestDictionary)
        Refuse("Bad LZMA2 property.");
    // Even values give a power of two, odd ones half as much again: 24 gives 2 << 23 (16 MiB), 25
    // gives 3 << 23 (24 MiB). At 40 the shift would overflow to 0, hence the special case.
    const std::uint32_t dictionary = size == highestDictionary ? 0xFFFFFFFF : (2u | (size & 1)) << (size / 2 + 11);

    // Other files may stand in front of this one in the chunk.
    auto toSkip = static_cast<std::int64_t>(entry.FileOffset);
    Sha1 sum;
    Lzma1::DecodeLzma2(
        *_program,
        [&](std::span<const std::byte> block) {
            // With an offset of 100000 and blocks of 65536 bytes, the first block is dropped whole
            // and 34464 bytes of the second. `take` then gets an empty block first.
            const auto skipped = std::min<std::int64_t>(toSkip, std::ssize(block));
            toSkip -= skipped;
            block = block.subspan(static_cast<std::size_t>(skipped));
            sum.Add(block);
            take(block);
        },
        dictionary, static_cast<std::int64_t>(entry.FileOffset + entry.FileSize));
    // `take` has had all the data by now, so a caller must discard it when this throws.
    if (sum.Result() != entry.Sha1)
        Refuse("SHA-1 mismatch.");
}

} // namespace Quillmere
