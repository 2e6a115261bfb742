#pragma once

#include "engine/base/Stream.hpp"

#include <string>

namespace Quillmere::Sample {

struct InstalledFile {
    std::string Destination; // "{app}\ZAZ.IR"
    Data Bytes;
};

struct InstallerFaults {
    std::string Signature;                 // the version in the file's signature; empty: the right one
    int Compression = 4;                   // the method of packing; the game reads only 4
    bool HeaderIsDamaged = false;          // a checksum of the header is wrong
    bool ChunkIsDamaged = false;           // one byte of the packed files is wrong
    bool EndIsMissing = false;             // the download was cut off
    std::int64_t ClaimedSize = -1;         // the size that the installer claims for each file; -1: the true one
    int DataFlags = 0;                     // flags of each file, such as the one for encryption
    std::optional<int> DictionaryProperty; // another property byte for the packed files; none: the right one
};

/// Packs files into a setup program as the store makes them, all in one chunk. It can't be run.
Data EncodeInstaller(const std::vector<InstalledFile>& files, const InstallerFaults& faults = {});

struct InstallerParts {
    Data Header;  // lists of what the installer installs
    Data Entries; // the place of each file in the chunk
    Data Chunk;   // the packed files
};
InstallerParts PartsOf(const std::vector<InstalledFile>& files, const InstallerFaults& faults = {});
/// Puts the parts together with their checksums, whatever they hold.
Data Assemble(const InstallerParts& parts, const InstallerFaults& faults = {});

} // namespace Quillmere::Sample
