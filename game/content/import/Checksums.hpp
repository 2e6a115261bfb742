#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <span>

struct evp_md_ctx_st;

namespace Quillmere {

/// The checksum that zip files and many others use.
std::uint32_t Crc32(std::span<const std::byte> data);

class Sha1 {
public:
    using Digest = std::array<std::byte, 20>;

    Sha1();

    void Add(std::span<const std::byte> data);
    /// Ends the sum: nothing can be added afterwards.
    Digest Result();

private:
    std::shared_ptr<evp_md_ctx_st> _state;
};

} // namespace Quillmere
