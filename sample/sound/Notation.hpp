#pragma once

#include "sample/writer/Sounds.hpp"
#include "sample/writer/Sources.hpp"

namespace Quillmere::Sample {

/// Turns the parts of a song into tracks. Each line is an instrument and its notes, bar by bar:
///
///     lute | c4 e g8 g# a4. | c'2 -4 g,
///     drum | k4 s k8 k s4
///
/// A note names its length, such as 8 for an eighth, unless it is as long as the one before; a point adds half. ' is an
/// octave up, a comma one down, - a rest. Drums are k, s, h and t. Parts that are shorter than the longest repeat.
///
/// Throws InvalidData when a bar isn't as long as the first, or a part doesn't fill the song.
std::vector<SoundTrack> TracksOf(std::span<const Field> parts);

/// Whether a line of this name is an instrument's part.
bool IsInstrument(std::string_view name);

} // namespace Quillmere::Sample
