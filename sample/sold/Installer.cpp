/*
 * Builds a setup program in memory from a list of files. PartsOf joins the files, packs them into
 * one LZMA2 chunk and records where each one lies in it; it also makes the header with the names.
 * Assemble then lays header, entries and chunk behind a small program stub and fills in a table
 * that tells where they start. EncodeInstaller runs both with the same faults, because PartsOf
 * applies some of them and Assemble the others.
 */
#include "sample/sold/Installer.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "game/content/import/GogInstaller.hpp"

#include <lzma.h>

namespace Quillmere::Sample {

namespace {

constexpr std::uint32_t Dictionary = 1 << 20;
// In LZMA2 an even value stands for 2 << (value / 2 + 11) bytes, so 16 gives 2 << 19, which is 1
// << 20. Change it together with Dictionary.
constexpr int DictionaryProperty = 16; // the byte in front of LZMA2 data that stands for this dictionary
// Each entry names this offset, and Assemble puts as many zeros before the chunk's mark, so both
// have to use the same value.
constexpr std::size_t ChunkAt = 40;    // offset in the data

Data Pack(const Data& data, lzma_vli kind, lzma_options_lzma& options)
{
    const lzma_filter filters[] = {{kind, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
    // Data that doesn't shrink needs more room than it had, and even empty data gets 4096 bytes.
    // If the room runs out, the encoder fails and this throws.
    Data packed(data.size() + data.size() / 4 + 4096);
    std::size_t size = 0;
    // The raw encoder writes no header of its own, so the callers have to store the properties
    // that unpacking needs.
    if (lzma_raw_buffer_encode(filters, nullptr, reinterpret_cast<const std::uint8_t*>(data.data()), data.size(),
                               reinterpret_cast<std::uint8_t*>(packed.data()), &size, packed.size()) != LZMA_OK)
        throw Errors::InvalidOperation("This can't be packed.");
    packed.resize(size);
    return packed;
}

lzma_options_lzma Options()
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, 1);
    // This has to follow the preset, which sets a dictionary size too.
    options.dict_size = Dictionary;
    return options;
}

/// Writes a part of the header: a head, and pieces with a checksum each.
void WriteBlock(ByteWriter& to, const Data& data, bool isDamaged)
{
    lzma_options_lzma options = Options();
    ByteWriter packed;
    // Raw LZMA1 data needs its properties in front: one byte and the dictionary size. With lc 3,
    // lp 0 and pb 2 the byte is (2 * 5 + 0) * 9 + 3 = 93.
    packed.U8((options.pb * 5 + options.lp) * 9 + options.lc).U32(options.dict_size);
    packed.Bytes(Pack(data, LZMA_FILTER_LZMA1, options));

    ByteWriter pieces;
    for (std::span<const std::byte> left = packed.Result(); !left.empty();) {
        const auto piece = left.first(std::min(left.size(), GogInstaller::PieceBytes));
        // The checksum covers the piece alone, not the checksums around it. Adding 1 makes it
        // wrong while the data stays whole.
        pieces.U32(Crc32(piece) + (isDamaged ? 1 : 0)).Bytes(piece);
        left = left.subspan(piece.size());
    }
    // The size in the head counts the checksums between the pieces as well. The head's own
    // checksum stays right even for a damaged block.
    ByteWriter head;
    head.U32(static_cast<std::int64_t>(pieces.Size())).U8(1);
    to.U32(Crc32(head.Result())).Bytes(head.Result()).Bytes(pieces.Result());
}

void WriteString(ByteWriter& to, std::string_view text = {})
{
    // The length counts bytes, not letters, and each letter takes two: "word" is written as 8 and
    // then four 16-bit numbers.
    to.U32(std::ssize(text) * 2);
    for (const char letter : text)
        to.U16(letter);
}

/// A list of entries that the import skips.
void WriteEntries(ByteWriter& to, int count, int strings, std::size_t bytes)
{
    for (int i = 0; i < count; i++) {
        for (int each = 0; each < strings; each++)
            WriteString(to, "word");
        to.Zeros(bytes);
    }
}

Data Header(const std::vector<InstalledFile>& files, int compression)
{
    constexpr int few = 2; // entries in each of the other lists
    ByteWriter header;
    for (int i = 0; i < 31; i++)
        WriteString(header, i == 0 ? "Thornwake" : "");
    // Sixteen counts precede the lists: seven of `few`, two of files and seven zeros. The first
    // seven belong to the seven WriteEntries calls below, so a list that is added or removed there
    // needs its count changed here.
    for (int i = 0; i < 7; i++)
        header.U32(few);
    header.U32(std::ssize(files)).U32(std::ssize(files));
    for (int i = 9; i < 16; i++)
        header.U32(0);
    header.Zeros(77).U8(compression).Zeros(18);
    WriteEntries(header, few, 10, 21);
    WriteEntries(header, few, 2, 4);
    WriteEntries(header, few, 1, 0);
    WriteEntries(header, few, 4, 30);
    WriteEntries(header, few, 5, 42);
    WriteEntries(header, few, 6, 26);
    WriteEntries(header, few, 7, 27);
    for (std::size_t i = 0; i < files.size(); i++) {
        WriteString(header);
        WriteString(header, files[i].Destination);
        for (int each = 0; each < 8; each++)
            WriteString(header);
        // The number i leads to the entry that PartsOf writes for the same file, so both loops
        // must go through the files in the same order.
        header.Zeros(20).U32(static_cast<std::int64_t>(i)).Zeros(19);
    }
    return header.Take();
}

} // namespace

Data EncodeInstaller(const std::vector<InstalledFile>& files, const InstallerFaults& faults)
{
    return Assemble(PartsOf(files, faults), faults);
}

InstallerParts PartsOf(const std::vector<InstalledFile>& files, const InstallerFaults& faults)
{
    Data together;
    for (const InstalledFile& file : files)
        together.insert(together.end(), file.Bytes.begin(), file.Bytes.end());
    lzma_options_lzma options = Options();
    Data packed = Pack(together, LZMA_FILTER_LZMA2, options);
    ByteWriter entries;
    std::int64_t offset = 0;
    for (const InstalledFile& file : files) {
        Sha1 sum;
        sum.Add(file.Bytes);
        // A claimed size changes what the entry says, but not the packed bytes, the checksum or
        // the offsets.
        const std::int64_t size = faults.ClaimedSize >= 0 ? faults.ClaimedSize : std::ssize(file.Bytes);
        entries.U32(0).U32(0).U32(ChunkAt);
        // Each 64-bit number is written as two halves, the low one first. The packed size is the
        // same in each entry because the files share one chunk.
        for (const std::int64_t number : {offset, size, std::ssize(packed)})
            entries.U32(number & 0xFFFFFFFF).U32(number >> 32);
        entries.Bytes(sum.Result()).Zeros(16).U16(GogInstaller::ChunkCompressed | faults.DataFlags);
        // Offsets count unpacked bytes: after files of 3000 and 500 bytes, the third starts at
        // 3500.
        offset += std::ssize(file.Bytes);
    }
    // The sums were taken from the unpacked files, so they still describe the undamaged bytes. The
    // length stays the same too, and the entries remain right.
    if (faults.ChunkIsDamaged)
        packed[packed.size() / 2] ^= std::byte{0x55};
    return {Header(files, faults.Compression), entries.Take(), std::move(packed)};
}

Data Assemble(const InstallerParts& parts, const InstallerFaults& faults)
{
    constexpr std::size_t decoyAt = 100, tableAt = 500, headerAt = 1000;
    ByteWriter program;
    program.Text("MZ", decoyAt);
    program.Bytes(std::as_bytes(std::span(GogInstaller::LoaderMagic))); // a decoy: only the table's first word
    program.Zeros(headerAt - program.Size());
    program.Text(faults.Signature.empty() ? GogInstaller::Signature : faults.Signature, GogInstaller::SignatureBytes);
    WriteBlock(program, parts.Header, faults.HeaderIsDamaged);
    WriteBlock(program, parts.Entries, false);
    // The packed blocks vary in length, so this offset is known only now. That is why the table is
    // made last and copied into the gap left for it.
    const std::size_t dataAt = program.Size();
    program.Zeros(ChunkAt).Bytes(std::as_bytes(std::span(GogInstaller::ChunkMagic)));
    program.U8(faults.DictionaryProperty.value_or(DictionaryProperty)).Bytes(parts.Chunk).Zeros(8);

    ByteWriter table;
    table.Bytes(std::as_bytes(std::span(GogInstaller::LoaderMagic))).Zeros(20);
    table.U32(headerAt).U32(static_cast<std::int64_t>(dataAt));
    // The checksum covers the table up to here: the mark, the zeros and both offsets. It must come
    // last.
    table.U32(Crc32(table.Result()));
    Data whole = program.Take();
    std::ranges::copy(table.Result(), whole.begin() + tableAt);
    // The cut also takes the 8 zeros at the end. Of a chunk of 1000 bytes, 500 bytes go: those
    // zeros and the last 492 of the chunk.
    if (faults.EndIsMissing)
        whole.resize(whole.size() - parts.Chunk.size() / 2);
    return whole;
}

} // namespace Quillmere::Sample
