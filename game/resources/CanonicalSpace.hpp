#pragma once

#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/DialogActions.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"

/// Scales places and sizes in records from 320 x 200 to 1600 x 1200, and those of books from 640 x 350 to 1280 x 960.
/// Call once, right after decoding.
namespace Quillmere::CanonicalSpace {

/// A panel without a size covers the whole screen.
void Apply(UserInterface&);
void Apply(LabelSet&);
/// Only sets `Frame`: these lengths are in pixels of 1600 x 1200 already.
void Apply(DialogStyleTable&);
void Apply(BookResource&);
/// Leaves lengths in percent and automatic ones as they are.
void Apply(ResizeDialogAction&);
/// Leaves commands without a position as they are.
void Apply(FrameCommand&);

} // namespace Quillmere::CanonicalSpace
