#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/sounds/AudioResource.hpp"

namespace Quillmere::AudioExtractor {

/// Decodes one sound from the old game's archive. AudioResourceProvider adds its name.
AudioResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::AudioExtractor
