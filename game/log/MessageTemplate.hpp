#pragma once

#include "game/log/LogValue.hpp"

/// Messages with named holes, which take the values in their order: "Zone {Zone} has {Count,4} things".
///
/// A number after a comma is the least width; a negative one puts the value at the left. After a colon comes the format
/// of a number: `X4` and `x4` for hexadecimal digits, `0.00` for as many decimals. "{{" and "}}" are plain braces. A
/// malformed hole, or one without a value, is written as it stands.
namespace Quillmere::MessageTemplate {

std::string Render(std::string_view message, std::span<const LogValue> values);

} // namespace Quillmere::MessageTemplate
