/*
 * Builds byte buffers for tests from numbers or text, and shows bytes as text again.
 */
#pragma once

#include "engine/base/Stream.hpp"

#include <string_view>

namespace Quillmere {

inline Data Bytes(std::initializer_list<int> values)
{
    Data data;
    for (const int value : values)
        data.push_back(static_cast<std::byte>(value));
    return data;
}

inline Data Bytes(std::string_view text)
{
    const auto bytes = std::as_bytes(std::span(text));
    return {bytes.begin(), bytes.end()};
}

// The view borrows the bytes, so the data must outlive it.
inline std::string_view AsText(std::span<const std::byte> data)
{
    return {reinterpret_cast<const char*>(data.data()), data.size()};
}

} // namespace Quillmere
