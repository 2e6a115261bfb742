#pragma once

#include <string>
#include <string_view>

/// The tables of chests that ask riddles, as dialogues hold them: the answer, "#", the rows of its dials, "#", and the
/// riddle.
namespace Quillmere::CipherPuzzle {

bool LooksLikeTable(std::string_view text);
/// A sentence for whoever wrote it. Empty when nobody could be stuck.
std::string ProblemWith(std::string_view table);

} // namespace Quillmere::CipherPuzzle
