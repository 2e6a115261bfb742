#pragma once

#include "game/records/KeywordList.hpp"
#include "game/records/dialogue/Dialog.hpp"

/// The words of KEYWORD.DAT: what one can ask about or answer, and what people are called.
namespace Quillmere::DialogKeywords {

/// What a branch stands for when the player picks it; its flag then holds 1. None for a branch without a word.
std::optional<int> KeywordKeyOf(const DialogBranchBase& branch);

/// A topic counts from 1, its place in the list from 0. Without a text it is called by its number.
std::string Topic(const KeywordList* keywords, int keyword);
/// The name of a speaker outside the party, from 7 on. Empty for the party's members.
std::string SpeakerName(const KeywordList* keywords, int speaker);

} // namespace Quillmere::DialogKeywords
