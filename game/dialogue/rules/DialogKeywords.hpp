#pragma once

#include "game/records/KeywordList.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// Looks up the words of KEYWORD.DAT: topics, answers and the names of people.
namespace Quillmere::DialogKeywords {

inline constexpr int No = 261;

/// The number of the word that a branch shows as an answer. None for a branch without a word.
std::optional<int> KeywordKeyOf(const DialogBranchBase& branch);

/// The text of a keyword. When the list has none, the keyword's number.
std::string Topic(const KeywordList* keywords, int keyword);
/// The name of a speaker outside the party. Empty for speakers 1 to 6, the party's members.
std::string SpeakerName(const KeywordList* keywords, int speaker);

} // namespace Quillmere::DialogKeywords
