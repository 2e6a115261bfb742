#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/sounds/AudioResource.hpp"

namespace Quillmere::AudioExtractor {

/// One sound of the archive. Its name stands elsewhere: AudioResourceProvider adds it.
AudioResource Extract(std::string_view id, Stream& resourceStream);

} // namespace Quillmere::AudioExtractor
