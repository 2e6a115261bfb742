#pragma once

#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// What the one command for words, speakers and books means, by its two numbers.
namespace Quillmere::CutsceneDialogCommand {

enum class Kind { None, Clear, BookAnimation, Display, OpenBook, DrawActor };
Kind KindOf(const FrameCommands::DialogCommand& command);

int DialogIdOf(const FrameCommands::DialogCommand& command);
/// "C12.BOK"
std::string BookOf(const FrameCommands::DialogCommand& command);

/// Whether the scene goes on only when the player has read the entry.
bool WaitsForInput(const FrameCommands::DialogCommand& command, const DialogEntry& entry);
/// An entry for which the scene waits. Unless the command leaves that to the entry, it doesn't close by itself.
DialogEntry WaitingEntry(const FrameCommands::DialogCommand& command, const DialogEntry& entry);

} // namespace Quillmere::CutsceneDialogCommand
