#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::ResourceProviderFactory {

/// Provides all files of a game folder. Reads its archives into memory, which takes a moment.
std::shared_ptr<IResourceProvider> CreateResourceProvider(const Path& gameDirectory);

} // namespace Quillmere::ResourceProviderFactory
