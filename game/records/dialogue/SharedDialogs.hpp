#pragma once

/// Dialogues that several rules show.
namespace Quillmere::SharedDialogs {

inline constexpr int NothingThere = 154;
inline constexpr int NoUse = 1800003; // an item or a spell does nothing here

} // namespace Quillmere::SharedDialogs
