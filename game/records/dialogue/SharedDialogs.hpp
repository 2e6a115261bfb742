#pragma once

/// Dialogues that answer in many places. Those of one thing stand beside its rules.
namespace Quillmere::SharedDialogs {

inline constexpr int NothingThere = 154;
inline constexpr int NoUse = 1800003; // of an item or a spell

} // namespace Quillmere::SharedDialogs
