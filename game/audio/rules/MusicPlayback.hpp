#pragma once

#include <boost/describe/enum.hpp>

/// How songs follow each other. Songs have numbers from FirstMusicId on, sounds have lower ones.
namespace Quillmere::MusicPlayback {

inline constexpr int NoTrack = -1;
inline constexpr int QueryOnly = -999; // only asks for the current song, which goes on
inline constexpr int FirstMusicId = 1001;

inline constexpr double FadeSeconds = 1.4786931080086692; // the length of a fade in the old game

enum class MusicAction { None, Stop, Switch };
BOOST_DESCRIBE_ENUM(MusicAction, None, Stop, Switch)

struct MusicChange {
    MusicAction Action{};
    int PreviousTrack = NoTrack;

    bool operator==(const MusicChange&) const = default;
};

constexpr bool IsMusic(int soundId)
{
    return soundId >= FirstMusicId;
}

constexpr bool IsAudible(bool isMusicEnabled)
{
    return isMusicEnabled;
}

/// The share of the volume that is left after so many seconds of fading, from 1 to 0.
double FadeVolumeFractionAt(double seconds);
MusicChange Resolve(int requestedTrack, int currentTrack, bool hasSoundDriver);

} // namespace Quillmere::MusicPlayback
