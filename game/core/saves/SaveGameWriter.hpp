#pragma once

#include "engine/base/Stream.hpp"
#include "game/core/saves/SaveCoverage.hpp"

namespace Quillmere {

class GameSession;

/// Writes the running game over a copy of the save that it was loaded from. Bytes without a known meaning stay.
namespace SaveGameWriter {

struct SaveGameWriteResult {
    Data Bytes; // the whole file
    SaveCoverage Coverage;
};

/// Throws Argument when GameSession::HasBackingBody is false.
SaveGameWriteResult Write(const GameSession& session, std::string_view name);

/// Letters that the code page lacks become similar ones, or '?'.
std::string EncodeCp437(std::string_view text);
/// The name as it will appear in lists of saves, after encoding and cutting.
std::string NameInLists(std::string_view name);

} // namespace SaveGameWriter

} // namespace Quillmere
