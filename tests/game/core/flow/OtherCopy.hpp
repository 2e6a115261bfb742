#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// Writes the made-up game as other makers might have left it: nothing there is forbidden, but much is odd.
///
/// QUILLMERE_ODDITIES names those that are wanted, such as "rooms tiles", when one of them stops the story.
void WriteOtherCopy(const Path& folder);

} // namespace Quillmere
