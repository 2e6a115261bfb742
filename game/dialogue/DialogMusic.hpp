#pragma once

#include "engine/base/HoldCount.hpp"
#include "engine/tasks/Cancel.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/dialogue/Dialog.hpp"

namespace Quillmere {

/// Plays the sounds and songs of dialogues, and afterwards the song that played before.
class DialogMusic final : public OwnsFlows {
public:
    static constexpr double DialogSongLingerSeconds = 10;

    /// Both may be null.
    DialogMusic(std::shared_ptr<IMenuSoundService> sounds, std::shared_ptr<IMidiPlaybackManager> songs)
        : _sounds(std::move(sounds)), _songs(std::move(songs))
    {
    }

    void PlayDialogAudio(int audioId);
    void PlayEntryAudio(const DialogEntry& entry, PlayAudioTiming timing);
    /// Nothing begins to play while the connection lives.
    Connection Mute() { return _mutes.Begin(); }

    /// The song to come back to after a dialogue that begins now; -1 for none.
    int MusicAtOpen() const;
    /// Brings a song back: at once in the old presentation, some seconds later in the enhanced one, and in both when
    /// the dialogue's own song has just begun after a page.
    void RestoreMusic(int track);

private:
    Task<> LingerThenRestoreAsync(int track, int song, CancelToken token);

    std::shared_ptr<IMenuSoundService> _sounds;
    std::shared_ptr<IMidiPlaybackManager> _songs;
    CancelSource _linger;
    HoldCount _mutes;
    int _afterWords = 0; // what has begun to play when a page had been read
    Logger _logger = Logger::For<DialogMusic>();
};

} // namespace Quillmere
