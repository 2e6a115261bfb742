/*
 * Sorts audio numbers by range: up to 0 is silence, 1 to 999 a sound, 1000 and more a song.
 */
#pragma once

namespace Quillmere::DialogAudio {

enum class Kind { Silent, Sound, Song };

inline constexpr int FirstSoundId = 1;
inline constexpr int FirstSongId = 1000;

constexpr Kind KindOf(int audioId)
{
    if (audioId < FirstSoundId)
        return Kind::Silent;
    return audioId < FirstSongId ? Kind::Sound : Kind::Song;
}

} // namespace Quillmere::DialogAudio
