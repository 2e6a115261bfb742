#pragma once

#include "game/audio/MidiSynthPlayer.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Plays the game's song, or a preview while the player sets the volume of music.
class SongPlayer {
public:
    SongPlayer(std::shared_ptr<MidiSynthPlayer> player, SoundDriver driver, Logger logger);

    const std::shared_ptr<MidiSynthPlayer>& Player() const { return _player; }
    const std::optional<std::string>& Id() const { return _id; }
    bool IsPlaying() const { return _player->IsPlaying(); }

    /// Replaces the current song at once. One that can't be played is only logged.
    void Play(const AudioResource& song);
    void Stop();

    /// How much of its volume a fading song still has, from 1 to 0.
    void SetShare(float share);
    float Share() const { return _share; }
    /// Silences the faded song, and restores the volume for the next one.
    void EndFade();
    void ApplyLevel();

    /// Plays a song until StopPreview, after which Id is the same as before.
    void PlayPreview(const AudioResource& song);
    void StopPreview();

private:
    bool Begin(const AudioResource& song);

    const std::shared_ptr<MidiSynthPlayer> _player;
    const SoundDriver _driver;
    const Logger _logger;
    std::optional<std::string> _id;
    float _share = 1;
    bool _isPreview = false;
    std::optional<std::string> _idBeforePreview;
};

} // namespace Quillmere
