#pragma once

#include "engine/base/Stream.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere::Sample {

/// How many bytes an entry takes.
int SizeOf(const DialogEntry&);

/// Entries lie in their order, so each must have the offset where it comes to lie.
Data EncodeDialog(const Dialog&);

} // namespace Quillmere::Sample
