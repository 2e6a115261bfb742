#pragma once

#include "engine/tasks/Task.hpp"
#include "game/audio/rules/MusicPlayback.hpp"

namespace Quillmere {

struct AudioResource;

class IMidiPlaybackManager {
public:
    virtual ~IMidiPlaybackManager() = default;

    /// Fades to another song, and gives the one before. -1 is silence. The newest request wins.
    virtual Task<int> PlayTrackAsync(int)
    {
        return Start([] { return -1; });
    }
    virtual int CurrentTrack() const { return -1; }
    std::optional<int> LingerTarget; // the song that comes back after a dialogue's own
    // Cut-scenes bring their own sounds
    virtual void PlaySong(std::shared_ptr<const AudioResource>) {}
    virtual void PlaySfx(std::shared_ptr<const AudioResource>) {}
    virtual void StopSound(const std::string&) {} // a song or a sound, by its id
};

/// Lets another song follow a passing one, unless the player hears something else by now.
inline Task<> FollowSongAsync(std::shared_ptr<IMidiPlaybackManager> music, int passing, int next)
{
    if (co_await music->PlayTrackAsync(MusicPlayback::QueryOnly) == passing)
        Forget(music->PlayTrackAsync(next));
}

} // namespace Quillmere
