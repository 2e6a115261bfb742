#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere::Tools {

/// The folder with the copy, or with most of its needed files: `named` itself, or one not far below it. Throws NotFound
/// when there is no such folder.
Path FindCopy(const Path& named);

/// A page that tells the makers of this game about a player's copy of the old one: which it is, what can't be read in
/// it, and what it says to our guesses. It has names of files and numbers, but no text and no picture of the copy, so
/// that its owner can send it.
std::string DescribeCopy(const Path& folder);

} // namespace Quillmere::Tools
