#pragma once

#include "engine/base/Stream.hpp"
#include "game/core/saves/SaveCoverage.hpp"

namespace Quillmere {

class GameSession;

/// Writes the running game as a save: a copy of the body that it was loaded from, with all that the game owns written
/// over it. Everything else stays byte for byte.
namespace SaveGameWriter {

struct SaveGameWriteResult {
    Data Bytes; // the whole file
    SaveCoverage Coverage;
};

/// Throws Argument when the game has no whole body.
SaveGameWriteResult Write(const GameSession& session, std::string_view name);

/// A text's bytes in the old code page. Letters that this page lacks lose their marks or are spelled in others, so that
/// two names stay two; other signs become '?'.
std::string EncodeCp437(std::string_view text);
/// The name as lists of saves show it.
std::string NameInLists(std::string_view name);

} // namespace SaveGameWriter

} // namespace Quillmere
