#pragma once

#include <exception>

/// Why a game can't start or go on.
namespace Quillmere::StartFault {

/// Whether there is too little memory, be it for data or for a thread.
bool IsMemoryFull(const std::exception_ptr& error);

/// What to tell the player when the game has failed to read his copy of the old one. Forgets a copy that looks whole
/// and can't be read, or no start would ask for another.
std::exception_ptr OfCopy(const std::exception_ptr& error);

} // namespace Quillmere::StartFault
