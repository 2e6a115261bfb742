/*
 * Declares a CRC-32 function and a SHA-1 hasher that is fed in blocks.
 */
#pragma once

#include <array>
#include <cstddef>
#include <memory>
#include <span>

struct evp_md_ctx_st;

namespace Quillmere {

std::uint32_t Crc32(std::span<const std::byte> data);

class Sha1 {
public:
    using Digest = std::array<std::byte, 20>;

    Sha1();

    void Add(std::span<const std::byte> data);
    /// Call once, after the last `Add`.
    Digest Result();

private:
    // Copies of a Sha1 share this state, so adding to one changes both.
    std::shared_ptr<evp_md_ctx_st> _state;
};

} // namespace Quillmere
