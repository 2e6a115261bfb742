#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/screens/UserInterface.hpp"

namespace Quillmere::Sample {

/// Writes a screen's file. Places are old pixels, and the texts follow in the order of the entries.
Data EncodeTemplate(const UserInterface&);

/// Turns a screen that the game has read back into what its file holds: old pixels, and nothing that the game adds.
UserInterface AsInFile(UserInterface);

} // namespace Quillmere::Sample
