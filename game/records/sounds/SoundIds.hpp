#pragma once

/// Sounds that are heard in many places. Those of one thing stand beside its rules.
namespace Quillmere::SoundIds {

inline constexpr int Thing = 48; // a click on people and things in the land
inline constexpr int Press = 83; // a button, and all that works like one

} // namespace Quillmere::SoundIds
