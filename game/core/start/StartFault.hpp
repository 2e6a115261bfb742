#pragma once

#include <exception>

/// Why a game can't start or go on.
namespace Quillmere::StartFault {

/// There is too little memory, also for a thread. Nothing else is to blame then.
bool IsMemoryFull(const std::exception_ptr& error);

/// For what needs the player's copy of the old game and has failed: what to tell him. A copy that looks whole and can't
/// be read is forgotten, or no start would ever ask for another one.
std::exception_ptr OfCopy(const std::exception_ptr& error);

} // namespace Quillmere::StartFault
