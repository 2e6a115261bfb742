#pragma once

#include "game/log/LogValue.hpp"

/// Messages with named holes, which take the values in their order: "Zone {Zone} has {Count,4} things".
///
/// After a comma stands the least width, below 0 to fill up on the right; after a colon the form of a number: `X4` and
/// `x4` for hexadecimal digits, `0.00` for as many decimals. "{{" and "}}" are plain braces. A hole that isn't written
/// so, or has no value, stays as it is.
namespace Quillmere::MessageTemplate {

std::string Render(std::string_view message, std::span<const LogValue> values);

} // namespace Quillmere::MessageTemplate
