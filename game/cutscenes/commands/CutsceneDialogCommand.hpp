#pragma once

#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// A single command shows dialogues, speakers and books. Its two numbers say which.
namespace Quillmere::CutsceneDialogCommand {

enum class Kind { None, Clear, BookAnimation, Display, OpenBook, DrawActor };
Kind KindOf(const FrameCommands::DialogCommand& command);

int DialogIdOf(const FrameCommands::DialogCommand& command);
/// "C12.BOK"
std::string BookOf(const FrameCommands::DialogCommand& command);

/// Whether the cut-scene waits until the player has read the entry.
bool WaitsForInput(const FrameCommands::DialogCommand& command, const DialogEntry& entry);
/// A copy of the entry. If the command decides when the text closes, the entry's own flags for that are removed.
DialogEntry WaitingEntry(const FrameCommands::DialogCommand& command, const DialogEntry& entry);
/// A copy that stays until the player has read it.
DialogEntry WaitingEntry(const DialogEntry& entry);

} // namespace Quillmere::CutsceneDialogCommand
