#include "game/content/import/Checksums.hpp"

#include <bit>
#include <zlib.h>

namespace Quillmere {

std::uint32_t Crc32(std::span<const std::byte> data)
{
    return static_cast<std::uint32_t>(crc32_z(0, reinterpret_cast<const Bytef*>(data.data()), data.size()));
}

void Sha1::Add(std::span<const std::byte> data)
{
    while (!data.empty()) {
        const std::size_t at = _size % _rest.size(), count = std::min(data.size(), _rest.size() - at);
        if (count == _rest.size()) {
            Take(data.data());
        } else {
            std::ranges::copy(data.first(count), _rest.begin() + static_cast<std::ptrdiff_t>(at));
            if (at + count == _rest.size())
                Take(_rest.data());
        }
        _size += count;
        data = data.subspan(count);
    }
}

auto Sha1::Result() const -> Digest
{
    Sha1 whole = *this;
    const std::uint64_t bits = _size * 8;
    const std::byte mark{0x80}, zero{};
    whole.Add({&mark, 1});
    while (whole._size % _rest.size() != _rest.size() - sizeof(bits))
        whole.Add({&zero, 1});
    std::array<std::byte, sizeof(bits)> length;
    for (std::size_t i = 0; i < length.size(); i++)
        length[i] = static_cast<std::byte>(bits >> (56 - 8 * i));
    whole.Add(length);

    Digest digest;
    for (std::size_t i = 0; i < digest.size(); i++)
        digest[i] = static_cast<std::byte>(whole._state[i / 4] >> (24 - 8 * (i % 4)));
    return digest;
}

void Sha1::Take(const std::byte* block)
{
    std::array<std::uint32_t, 80> words;
    for (std::size_t i = 0; i < 16; i++) {
        words[i] = 0;
        for (std::size_t byte = 0; byte < 4; byte++)
            words[i] = words[i] << 8 | std::to_integer<std::uint32_t>(block[4 * i + byte]);
    }
    for (std::size_t i = 16; i < words.size(); i++)
        words[i] = std::rotl(words[i - 3] ^ words[i - 8] ^ words[i - 14] ^ words[i - 16], 1);

    auto [a, b, c, d, e] = _state;
    for (std::size_t i = 0; i < words.size(); i++) {
        std::uint32_t mix = 0;
        switch (i / 20) {
        case 0:
            mix = ((b & c) | (~b & d)) + 0x5A827999;
            break;
        case 1:
            mix = (b ^ c ^ d) + 0x6ED9EBA1;
            break;
        case 2:
            mix = ((b & c) | (b & d) | (c & d)) + 0x8F1BBCDC;
            break;
        default:
            mix = (b ^ c ^ d) + 0xCA62C1D6;
            break;
        }
        const std::uint32_t next = std::rotl(a, 5) + mix + e + words[i];
        e = d;
        d = c;
        c = std::rotl(b, 30);
        b = a;
        a = next;
    }
    _state = {_state[0] + a, _state[1] + b, _state[2] + c, _state[3] + d, _state[4] + e};
}

} // namespace Quillmere
