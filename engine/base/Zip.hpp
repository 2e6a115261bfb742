#pragma once

#include "engine/base/Stream.hpp"

#include <functional>
#include <string>

struct zip;

namespace Quillmere {

/// The most that an archive from outside may hold. Check these limits while unpacking, too, for its headers may lie.
struct ZipLimits {
    int Entries = 20'000;
    std::int64_t EntryBytes = 256 << 20;
    std::int64_t TotalBytes = 1 << 30;
    int TextBytes = 1 << 20;

    bool operator==(const ZipLimits&) const = default;
};

/// Reads a zip file. What is damaged throws InvalidData, a disk that can't be read InputOutput.
class ZipReader {
public:
    struct Entry {
        std::string Name;                          // as stored; a folder's ends in "/"
        std::int64_t Bytes = 0;                    // unpacked, as the archive claims
        std::filesystem::file_time_type ChangedAt; // the packed file's date, up to two seconds early
    };

    explicit ZipReader(const Path& file);
    ZipReader(const ZipReader&) = delete;
    ~ZipReader();

    const std::vector<Entry>& Entries() const { return _entries; }

    /// Unpacks an entry piece by piece. `take` may throw to stop.
    void Read(std::size_t entry, const std::function<void(std::span<const std::byte>)>& take) const;
    /// The whole entry. Throws InvalidData when it is larger than `most`.
    Data Read(std::size_t entry, std::int64_t most) const;

private:
    zip* _archive = nullptr;
    std::vector<Entry> _entries;
};

/// Writes a new zip file from names and the files to pack under them. An error never leaves half a zip file.
void WriteZip(const Path& file, const std::vector<std::pair<std::string, Path>>& entries);

} // namespace Quillmere
