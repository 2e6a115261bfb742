#pragma once

#include "game/resources/IResourceProvider.hpp"

namespace Quillmere {

/// The files that a copy lacks though the game opens them by name. Those of screens aren't among them: ScreenFiles.hpp
/// finds others for these.
std::vector<std::string> FindMissingFiles(const IResourceProvider& files);

} // namespace Quillmere
