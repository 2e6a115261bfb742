/*
 * Plays songs and previews on a single MidiSynthPlayer. Both go through Begin, which replaces
 * nothing until the new song is loaded, so a failed request leaves the current song and its id
 * alone. The volume is the product of the music level and a share that the caller lowers step by
 * step for a fade.
 */
#include "game/audio/SongPlayer.hpp"

#include "engine/base/Errors.hpp"
#include "game/audio/AudioLevels.hpp"

namespace Quillmere {

SongPlayer::SongPlayer(std::shared_ptr<MidiSynthPlayer> player, SoundDriver driver, Logger logger)
    : _player(std::move(player)), _driver(driver), _logger(std::move(logger))
{
    ApplyLevel();
}

void SongPlayer::Play(const AudioResource& song)
{
    // Once a real song has taken over, StopPreview must do nothing. If the song fails to start, a
    // running preview remains one.
    if (Begin(song))
        _isPreview = false;
}

bool SongPlayer::Begin(const AudioResource& song)
{
    const Data* const notes = NotesOf(song);
    if (!notes) {
        _logger.LogWarning(VariantOf(song, _driver)
                               ? "Audio resource {AudioResourceName} (ID: {AudioId}) does not contain MIDI data for "
                                 "sound driver {SoundDriver}."
                               : "Audio resource {AudioResourceName} (ID: {AudioId}) does not contain variant for "
                                 "sound driver {SoundDriver}.",
                           song.Name, song.Id, _driver);
        return false;
    }
    try {
        _player->Load(*notes);
    } catch (const Error& error) {
        _logger.LogWarning("Audio resource {AudioResourceName} (ID: {AudioId}) can't be played: {Reason}", song.Name,
                           song.Id, error.what());
        return false;
    }
    // Logged before MidiName and _id are overwritten, as it names the song that is being replaced.
    if (_player->IsPlaying())
        _logger.LogInformation("Stopping currently playing song ID {PreviousSongId} (Name: {PreviousSongName}) before "
                               "playing new song ID {NewSongId} (Name: {NewSongName}).",
                               _id.value_or(""), _player->MidiName, song.Id, song.Name);
    _player->MidiName = song.Name;
    _player->Play(song.IsLooping);
    _id = song.Id;
    _logger.LogInformation("Playing song: {SongName} (ID: {SongId})", song.Name, song.Id);
    return true;
}

void SongPlayer::Stop()
{
    _player->Stop();
    _id.reset();
    _isPreview = false;
}

void SongPlayer::SetShare(float share)
{
    _share = share;
    ApplyLevel();
}

void SongPlayer::EndFade()
{
    _player->Silence(); // else the echo would be heard at the full level
    SetShare(1);
}

void SongPlayer::ApplyLevel()
{
    // With a level of 0.8 and a share of 0.5 the volume is 0.4, so a new level in mid-fade doesn't
    // undo the fade.
    _player->volume = AudioLevels::Music() * _share;
}

void SongPlayer::PlayPreview(const AudioResource& song)
{
    // Copied first, because Begin overwrites _id.
    const auto before = _id;
    if (!Begin(song))
        return;
    _idBeforePreview = before;
    _isPreview = true;
}

void SongPlayer::StopPreview()
{
    if (!std::exchange(_isPreview, false))
        return;
    _player->Stop();
    // Only the id comes back; the earlier song isn't started again.
    _id = std::exchange(_idBeforePreview, {});
}

} // namespace Quillmere
