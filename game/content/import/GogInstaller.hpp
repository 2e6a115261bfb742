#pragma once

#include "game/content/import/Checksums.hpp"
#include "game/content/import/Lzma1.hpp"

#include <string>

namespace Quillmere {

struct InstallerFile {
    std::string Destination; // "{app}\ZAZ.IR"
    std::int64_t Size = 0;   // as the installer claims
    Sha1::Digest Sha1{};
    std::size_t Location = 0; // index of its DataEntry
};

/// Takes files out of the installer in which a store sells the old game, without running it. Throws InvalidData for a
/// damaged installer or one of another kind.
class GogInstaller {
public:
    static constexpr std::string_view Signature = "Inno Setup Setup Data (5.5.0) (u)";
    static constexpr std::size_t SignatureBytes = 64;
    static constexpr std::array<std::uint8_t, 12> LoaderMagic = {0x72, 0x44, 0x6C, 0x50, 0x74, 0x53,
                                                                 0xCD, 0xE6, 0xD7, 0x7B, 0x0B, 0x2A};
    static constexpr std::array<std::uint8_t, 4> ChunkMagic = {0x7A, 0x6C, 0x62, 0x1A};
    static constexpr std::size_t PieceBytes = 4096; // header blocks have a checksum before each piece of this size
    static constexpr int Lzma2 = 4;
    static constexpr std::int64_t HeaderCap = 16 << 20;
    static constexpr std::int64_t FileCap = 256 << 20;

    struct DataEntry {
        std::uint32_t FirstSlice = 0, LastSlice = 0, ChunkOffset = 0;
        std::uint64_t FileOffset = 0, FileSize = 0, ChunkSize = 0;
        Sha1::Digest Sha1{};
        std::uint16_t Flags = 0;
    };
    static constexpr std::size_t DataEntrySize = 74;
    enum DataFlags { CallInstructionOptimized = 0x10, ChunkEncrypted = 0x40, ChunkCompressed = 0x80 };

    /// `program` must stay open as long as the installer is used.
    static GogInstaller Open(Stream& program);

    const std::vector<InstallerFile>& Files() const { return _files; }
    /// Passes the file to `take` block by block. Throws at the end when the checksum is wrong.
    void Extract(const InstallerFile& file, const Lzma1::Take& take) const;

private:
    explicit GogInstaller(Stream& program) : _program(&program) {}

    Stream* _program;
    std::int64_t _dataOffset = 0;
    std::vector<DataEntry> _entries;
    std::vector<InstallerFile> _files;
};

} // namespace Quillmere
