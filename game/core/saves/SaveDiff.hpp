#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <vector>

/// Compares two saves, for developers.
namespace Quillmere::SaveDiff {

/// A line for each field: "StateData.PartyGold: 240, then 480". Bytes that differ without any field noticing have lines
/// that begin with "Byte". `before` and `after` are whole files, or bodies without a header.
std::vector<std::string> Compare(std::span<const std::byte> before, std::span<const std::byte> after);

} // namespace Quillmere::SaveDiff
