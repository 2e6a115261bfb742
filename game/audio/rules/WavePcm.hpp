#pragma once

#include "engine/audio/ClipPlayer.hpp"

#include <optional>

namespace Quillmere::WavePcm {

using Pcm = Clip;

/// Reads a WAVE file of 8 or 16 bits. None when it is anything else.
std::optional<Pcm> Decode(std::span<const std::byte> file);

} // namespace Quillmere::WavePcm
