#pragma once

#include "game/audio/MidiSynthPlayer.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// The one song that plays: its number, its level, and the song by which the player tries a level out.
class SongPlayer {
public:
    SongPlayer(std::shared_ptr<MidiSynthPlayer> player, SoundDriver driver, Logger logger);

    const std::shared_ptr<MidiSynthPlayer>& Player() const { return _player; }
    const std::optional<std::string>& Id() const { return _id; }
    bool IsPlaying() const { return _player->IsPlaying(); }

    /// At once, in place of the one before. Says in the log why a song can't be played; then all stays as it was.
    void Play(const AudioResource& song);
    void Stop();

    /// While a song fades, from 1 to 0: its share of the level that the player has set.
    void SetShare(float share);
    /// The song has faded away. The next one has the whole level again.
    void EndFade();
    void ApplyLevel();

    /// A song for trying out the level. It is no song of the game: afterwards all is as before.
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
