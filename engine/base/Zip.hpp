#pragma once

#include "engine/base/Stream.hpp"

#include <functional>
#include <string>

struct zip;

namespace Quillmere {

/// What an archive from outside may hold at most. Its headers may lie, so the same limits hold for what really comes.
struct ZipLimits {
    int Entries = 20'000;
    std::int64_t EntryBytes = 256 << 20;
    std::int64_t TotalBytes = 1 << 30;
    int TextBytes = 1 << 20;

    bool operator==(const ZipLimits&) const = default;
};

/// Reads a zip file. What is damaged throws InvalidData.
class ZipReader {
public:
    struct Entry {
        std::string Name;       // as stored; a folder's ends in "/"
        std::int64_t Bytes = 0; // unpacked, as the archive claims
    };

    explicit ZipReader(const Path& file);
    ZipReader(const ZipReader&) = delete;
    ~ZipReader();

    /// In the archive's order.
    const std::vector<Entry>& Entries() const { return _entries; }

    /// Gives an entry piece by piece. `take` stops it by throwing.
    void Read(std::size_t entry, const std::function<void(std::span<const std::byte>)>& take) const;
    /// The whole entry. Throws InvalidData when it is larger than `most`.
    Data Read(std::size_t entry, std::int64_t most) const;

private:
    zip* _archive = nullptr;
    std::vector<Entry> _entries;
};

/// Writes files into a new zip file, under the names that stand with them. Leaves a whole zip file or none.
void WriteZip(const Path& file, const std::vector<std::pair<std::string, Path>>& entries);

} // namespace Quillmere
