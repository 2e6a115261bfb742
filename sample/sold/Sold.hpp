#pragma once

#include "engine/base/Stream.hpp"

/// Makes the old game in the forms in which players have it.
namespace Quillmere::Sample {

/// Writes a zip with the game two folders deep, an installer, and a damaged one of each. `game` is a folder with the
/// made-up game.
void WriteSold(const Path& game, const Path& folder);

} // namespace Quillmere::Sample
