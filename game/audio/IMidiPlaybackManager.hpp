#pragma once

#include "engine/tasks/Task.hpp"
#include "game/audio/rules/MusicPlayback.hpp"

namespace Quillmere {

struct AudioResource;

class IMidiPlaybackManager {
public:
    virtual ~IMidiPlaybackManager() = default;

    /// Fades to another song and returns the number of the one before; -1 is silence. The newest call wins.
    virtual Task<int> PlayTrackAsync(int)
    {
        return Start([] { return -1; });
    }
    virtual int CurrentTrack() const { return -1; }
    /// Set while a dialogue's song plays on after the dialogue: the song that follows.
    std::optional<int> LingerTarget;
    // These are for cut-scenes, which load their sounds themselves.
    virtual void PlaySong(std::shared_ptr<const AudioResource>) {}
    virtual void PlaySfx(std::shared_ptr<const AudioResource>, float = 1) {} // with its loudness, from 0 to 1
    virtual void StopSound(const std::string&) {}                            // stops a song or a sound
    virtual bool IsSfxPlaying(const std::string&) const { return false; }
};

/// Plays the song `next` if `passing` is still the current one.
inline Task<> FollowSongAsync(std::shared_ptr<IMidiPlaybackManager> music, int passing, int next)
{
    if (co_await music->PlayTrackAsync(MusicPlayback::QueryOnly) == passing)
        Forget(music->PlayTrackAsync(next));
}

} // namespace Quillmere
