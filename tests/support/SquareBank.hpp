#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// A sound bank with one instrument, an endless square wave. Middle A has 441 Hz, and notes begin and end at once.
Data SquareBank();

/// Puts whole tracks into a MIDI file of format 1, without a tempo.
Data SongOf(int division, std::initializer_list<std::initializer_list<int>> tracks);

} // namespace Quillmere
