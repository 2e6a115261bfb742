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

/// Whether one reads an entry before the scene goes on. Else it stays for as long as its frame.
bool WaitsForInput(const FrameCommands::DialogCommand& command, const DialogEntry& entry);
/// The entry as it is shown then: without an end of its own, unless the command leaves that to it.
DialogEntry WaitingEntry(const FrameCommands::DialogCommand& command, const DialogEntry& entry);

} // namespace Quillmere::CutsceneDialogCommand
