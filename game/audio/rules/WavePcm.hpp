#pragma once

#include "engine/audio/ClipPlayer.hpp"

#include <optional>

namespace Quillmere::WavePcm {

using Pcm = Clip;

/// Reads a WAVE file of 8 or 16 bits. None for any other file.
std::optional<Pcm> Decode(std::span<const std::byte> file);

} // namespace Quillmere::WavePcm
