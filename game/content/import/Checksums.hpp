#pragma once

#include <array>
#include <cstddef>
#include <span>

namespace Quillmere {

/// The checksum of zip files and of many others.
std::uint32_t Crc32(std::span<const std::byte> data);

class Sha1 {
public:
    using Digest = std::array<std::byte, 20>;

    void Add(std::span<const std::byte> data);
    Digest Result() const;

private:
    void Take(const std::byte* block);

    std::array<std::uint32_t, 5> _state{0x67452301, 0xEFCDAB89, 0x98BADCFE, 0x10325476, 0xC3D2E1F0};
    std::array<std::byte, 64> _rest{}; // of the last block
    std::uint64_t _size = 0;
};

} // namespace Quillmere
