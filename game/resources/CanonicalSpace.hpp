#pragma once

#include "game/records/books/BookResource.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/DialogActions.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/records/screens/LabelSet.hpp"
#include "game/records/screens/UserInterface.hpp"

/// Moves what was just read from old pixels into the space that all else works in. Once for each record.
namespace Quillmere::CanonicalSpace {

/// A panel without a size covers the whole screen.
void Apply(UserInterface&);
void Apply(LabelSet&);
/// The lengths of these styles are canonical as they come.
void Apply(DialogStyleTable&);
void Apply(BookResource&);
/// Lengths in percent and automatic ones stay.
void Apply(ResizeDialogAction&);
/// Commands without a place stay as they are.
void Apply(FrameCommand&);

} // namespace Quillmere::CanonicalSpace
