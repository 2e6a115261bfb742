#pragma once

#include "engine/base/Stream.hpp"

/// Prepared saves, which development builds copy into the player's save folder.
namespace Quillmere::TestSaves {

/// The folder with developers' files beside the game's own: "sample-extras" for "sample".
Path ExtrasOf(const Path& gameFolder);

/// Copies the saves, if there are any, into the save folder "TESTKIT.G20". Throws nothing.
void Seed(const Path& gameFolder, const Path& dataFolder);

} // namespace Quillmere::TestSaves
