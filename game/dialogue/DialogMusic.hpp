#pragma once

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

    /// The song to come back to after a dialogue that begins now; -1 for none.
    int MusicAtOpen() const;
    /// Brings a song back: at once in the old presentation, some seconds later in the enhanced one.
    void RestoreMusic(int track);

private:
    Task<> LingerThenRestoreAsync(int track, int song, CancelToken token);

    std::shared_ptr<IMenuSoundService> _sounds;
    std::shared_ptr<IMidiPlaybackManager> _songs;
    CancelSource _linger;
    Logger _logger = Logger::For<DialogMusic>();
};

} // namespace Quillmere
