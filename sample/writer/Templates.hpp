#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/screens/UserInterface.hpp"

namespace Quillmere::Sample {

/// Writes a screen whose places are old pixels. Its texts follow in the order of its entries.
Data EncodeTemplate(const UserInterface&);

/// What stood in the file of a screen that the game has read: old pixels, and nothing that the game adds by itself.
UserInterface AsInFile(UserInterface);

} // namespace Quillmere::Sample
