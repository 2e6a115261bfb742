#pragma once

/// Sounds that many screens and rules play.
namespace Quillmere::SoundIds {

inline constexpr int Thing = 48; // a click on people and things in the land
inline constexpr int Press = 83; // a button, and all that works like one

} // namespace Quillmere::SoundIds
