#pragma once

#include "game/audio/MidiSynthPlayer.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Plays the game's song, or another one by which the player tries out its level.
class SongPlayer {
public:
    SongPlayer(std::shared_ptr<MidiSynthPlayer> player, SoundDriver driver, Logger logger);

    const std::shared_ptr<MidiSynthPlayer>& Player() const { return _player; }
    const std::optional<std::string>& Id() const { return _id; }
    bool IsPlaying() const { return _player->IsPlaying(); }

    /// Replaces the song before at once. When the new one can't be played, the log says why.
    void Play(const AudioResource& song);
    void Stop();

    /// How much of the player's level a fading song still has, from 1 to 0.
    void SetShare(float share);
    /// Silences a faded song, and gives the next one the whole level.
    void EndFade();
    void ApplyLevel();

    /// Lets the player hear the level. StopPreview leaves all as it was.
    void PlayPreview(const AudioResource& song);
    void StopPreview();

private:
    /// False when there is nothing to play.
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
