#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::ResourceProviderFactory {

/// All that a game folder holds. Reads the indexes of its archives, so it takes a moment.
std::shared_ptr<IResourceProvider> CreateResourceProvider(const Path& gameDirectory);

} // namespace Quillmere::ResourceProviderFactory
