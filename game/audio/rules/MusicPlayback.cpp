/*
 * Works out fades and changes of song without playing anything.
 */
#include "game/audio/rules/MusicPlayback.hpp"

namespace Quillmere {

double MusicPlayback::FadeVolumeFractionAt(double seconds)
{
    // Half is left after about 0.74 seconds. The clamp keeps later times at 0.
    return std::clamp(1 - seconds / FadeSeconds, 0.0, 1.0);
}

MusicPlayback::MusicChange MusicPlayback::Resolve(int requestedTrack, int currentTrack, bool hasSoundDriver)
{
    if (requestedTrack == currentTrack || requestedTrack == QueryOnly || !hasSoundDriver)
        return {MusicAction::None, currentTrack};
    // PreviousTrack is the song before the change.
    return {requestedTrack == NoTrack ? MusicAction::Stop : MusicAction::Switch, currentTrack};
}

} // namespace Quillmere
