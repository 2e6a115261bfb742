/*
 * Computes CRC-32 with zlib and SHA-1 with OpenSSL.
 */
#include "game/content/import/Checksums.hpp"

#include <openssl/evp.h>
#include <zlib.h>

namespace Quillmere {

std::uint32_t Crc32(std::span<const std::byte> data)
{
    // Unlike crc32, crc32_z takes the length as a size_t, so a long block isn't cut.
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(data.data()), data.size()));
}

Sha1::Sha1() : _state(EVP_MD_CTX_new(), EVP_MD_CTX_free)
{
    EVP_DigestInit_ex(_state.get(), EVP_sha1(), nullptr);
}

void Sha1::Add(std::span<const std::byte> data)
{
    EVP_DigestUpdate(_state.get(), data.data(), data.size());
}

auto Sha1::Result() -> Digest
{
    Digest digest;
    // Ends the digest; the context would need a new init before more data.
    EVP_DigestFinal_ex(_state.get(), reinterpret_cast<unsigned char*>(digest.data()), nullptr);
    return digest;
}

} // namespace Quillmere
