#pragma once

#include <cstddef>
#include <span>
#include <string>
#include <vector>

namespace Quillmere::SaveDiff {

/// One line for each field that differs: "StateData.PartyGold: 240, then 480". Changed bytes that belong to no field
/// get a line that begins with "Byte". `before` and `after` are whole files, or bodies without a header.
std::vector<std::string> Compare(std::span<const std::byte> before, std::span<const std::byte> after);

} // namespace Quillmere::SaveDiff
