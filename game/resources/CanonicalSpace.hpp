#pragma once

#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/DialogActions.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"

/// Converts records from old pixels to canonical ones, see AspectCorrection. Call once, right after decoding.
namespace Quillmere::CanonicalSpace {

/// A panel without a size covers the whole screen.
void Apply(UserInterface&);
void Apply(LabelSet&);
/// Sets only the frame, because these lengths are canonical already.
void Apply(DialogStyleTable&);
void Apply(BookResource&);
/// Leaves lengths in percent and automatic ones as they are.
void Apply(ResizeDialogAction&);
/// Leaves commands without a position as they are.
void Apply(FrameCommand&);

} // namespace Quillmere::CanonicalSpace
