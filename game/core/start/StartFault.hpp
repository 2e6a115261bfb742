#pragma once

#include <exception>

namespace Quillmere::StartFault {

/// Whether memory has run out, for data or for a new thread.
bool IsMemoryFull(const std::exception_ptr& error);

/// Turns an error in the player's copy of the old game into one that tells him what to do. Forgets a copy that looks
/// complete but can't be read, so that the next start asks for another.
std::exception_ptr OfCopy(const std::exception_ptr& error);

} // namespace Quillmere::StartFault
