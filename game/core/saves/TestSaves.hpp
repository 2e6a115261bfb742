#pragma once

#include "engine/base/Stream.hpp"

/// Prepared saves to try things with. Development builds find them among the player's own.
namespace Quillmere::TestSaves {

/// What lies beside a game's folder without being a part of it: "sample-extras" for "sample".
Path ExtrasOf(const Path& gameFolder);

/// Copies the prepared saves of a game, if it has any, into a save folder of their own. Throws nothing.
void Seed(const Path& gameFolder, const Path& dataFolder);

} // namespace Quillmere::TestSaves
