#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere::Sample {

/// The size of an entry in the file.
int SizeOf(const DialogEntry&);

/// Writes the entries one after the other, so each must hold the offset at which it comes to lie.
Data EncodeDialog(const Dialog&);

} // namespace Quillmere::Sample
