#pragma once

#include "engine/base/Stream.hpp"

namespace Quillmere {

/// A sound bank whose only instrument is an endless square wave: middle A at 441 times a second, at once on and off.
Data SquareBank();

/// A MIDI file of whole tracks, format 1, without a tempo.
Data SongOf(int division, std::initializer_list<std::initializer_list<int>> tracks);

} // namespace Quillmere
