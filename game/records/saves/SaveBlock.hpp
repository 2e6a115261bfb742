#pragma once

#include <algorithm>
#include <bit>
#include <span>

/// Copies tables between memory and a save's body, which holds numbers with the low byte first and without gaps.
namespace Quillmere::SaveBlock {

static_assert(std::endian::native == std::endian::little);

/// Empty when the body is too short.
template <class Byte>
std::span<Byte> In(std::span<Byte> body, int offset, std::size_t size)
{
    const bool fits = offset >= 0 && body.size() >= static_cast<std::size_t>(offset) + size;
    return fits ? body.subspan(static_cast<std::size_t>(offset), size) : std::span<Byte>{};
}

/// False, and the table stays as it was, when the body is too short.
template <class Table>
bool Load(Table&& table, std::span<const std::byte> body, int offset)
{
    const auto to = std::as_writable_bytes(std::span(table));
    const auto from = In(body, offset, to.size());
    std::ranges::copy(from, to.begin());
    return !from.empty();
}

/// False, and nothing is written, when the body is too short.
template <class Table>
bool Save(const Table& table, std::span<std::byte> body, int offset)
{
    const auto from = std::as_bytes(std::span(table));
    const auto to = In(body, offset, from.size());
    std::ranges::copy(from.first(to.size()), to.begin());
    return !to.empty();
}

} // namespace Quillmere::SaveBlock
