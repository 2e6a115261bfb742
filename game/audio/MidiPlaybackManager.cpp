/*
 * Plays songs on one player and effects on a pool, with their sources added to a shared output. A
 * change of track loads the new song, fades out the old one over several frames, then starts the
 * new one by PlaySong. Each change takes a Turn from _changes; after a wait the flow checks it and
 * gives up if a newer change has begun. _track names the song that is wanted, which may differ
 * from what is heard during a fade or while music is off.
 */
#include "game/audio/MidiPlaybackManager.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "game/audio/AudioLevels.hpp"
#include "game/audio/rules/MusicSelection.hpp"

#include <charconv>

namespace Quillmere {

static std::vector<std::shared_ptr<MidiSynthPlayer>> MakePlayers(AudioOutput& output, int count)
{
    constexpr int voicesOfSong = 256, voicesOfEffect = 64;
    std::vector<std::shared_ptr<MidiSynthPlayer>> players;
    for (int i = 0; i < count; i++) {
        // The first player is for songs and gets more voices; a pool of 2 makes SongPlayer,
        // SFXPlayer_0 and SFXPlayer_1.
        players.push_back(std::make_shared<MidiSynthPlayer>(output.Rate(), i == 0 ? voicesOfSong : voicesOfEffect));
        players.back()->Name = i == 0 ? "SongPlayer" : fmt::format("SFXPlayer_{}", i - 1);
        output.Add(players.back());
    }
    return players;
}

static std::shared_ptr<ClipPlayer> MakeSamplePlayer(AudioOutput& output)
{
    auto player = std::make_shared<ClipPlayer>(output.Rate());
    output.Add(player);
    return player;
}

// The order of the fields in the class matters: _song and _effects are built from _players,
// _samples and _logger, which must exist by then.
MidiPlaybackManager::MidiPlaybackManager(std::shared_ptr<AudioOutput> output,
                                         std::shared_ptr<IResourceProviderService> resources,
                                         std::shared_ptr<IPreferencesService> preferences, Settings settings)
    : _output(std::move(output)), _resources(std::move(resources)), _preferences(std::move(preferences)),
      _players(MakePlayers(*_output, 1 + settings.SfxPoolSize)), _samples(MakeSamplePlayer(*_output)),
      _song(_players.front(), settings.Driver, _logger),
      _effects({_players.begin() + 1, _players.end()}, _samples, settings.Driver, _logger)
{
    _levelsChanged = AudioLevels::Changed().Connect([this] {
        _song.ApplyLevel();
        _effects.ApplyLevel();
    });
    // Switching music on again starts nothing here; a song has to be asked for.
    _preferencesChanged = _preferences->Changed.Connect([this] {
        if (!MusicPlayback::IsAudible(_preferences->Current().GameMusic))
            StopMusic();
    });
}

void MidiPlaybackManager::Dispose()
{
    for (const auto& player : _players)
        _output->Remove(*player);
    _output->Remove(*_samples);
}

std::shared_ptr<const AudioResource> MidiPlaybackManager::LoadTrack(int track) const
{
    return _resources->Load<const AudioResource>(std::to_string(track));
}

Task<int> MidiPlaybackManager::PlayTrackAsync(int track)
{
    const auto [action, previous] = MusicPlayback::Resolve(track, _track, true);
    const int follows = LingerTarget.value_or(previous);
    // A mere query must not use up the song that is to follow a dialogue.
    if (track != MusicPlayback::QueryOnly)
        LingerTarget.reset();

    // The song may have ended by itself, or been asked for while the music was switched off.
    const bool fellSilent = track == _track && track != MusicPlayback::NoTrack && !_isChanging && !_song.IsPlaying();
    if (action == MusicPlayback::MusicAction::None && !fellSilent)
        co_return follows;

    // _track changes before the fade, so a call during the fade compares against the new song.
    // Going from 5 to 7 makes outgoing 5 and _track 7 at once.
    const int outgoing = fellSilent ? MusicPlayback::NoTrack : std::exchange(_track, track);
    const Turn turn = _changes.Next();
    _isChanging = true;
    co_await ChangeTo(track, outgoing, turn);
    // PlaySong ends the turn and does the same resetting itself, so this serves the changes that
    // end in silence or find no song.
    if (turn.IsCurrent()) {
        _isChanging = false;
        _song.SetShare(1);
    }
    co_return follows;
}

Task<> MidiPlaybackManager::ChangeTo(int track, int outgoing, Turn turn)
{
    // Loaded before the fade, so that a missing song need not silence the old one.
    const auto song = track == MusicPlayback::NoTrack ? nullptr : LoadTrack(track);
    if (!song && track != MusicPlayback::NoTrack) {
        _logger.LogWarning("No audio resource for music track {TrackId}.", track);
        if (_song.Share() == 1)
            co_return; // the old one plays on, unless it was already fading
    }
    if (outgoing != MusicPlayback::NoTrack || _song.IsPlaying()) // it may still be fading to silence
        co_await FadeOutAsync(turn);
    if (!turn.IsCurrent())
        co_return;
    if (song)
        PlaySong(song);
    else
        StopMusic();
}

Task<> MidiPlaybackManager::FadeOutAsync(Turn turn)
{
    // A fade that was replaced leaves its share behind, and this one goes on from there: a share
    // of 0.25 starts at three quarters of FadeSeconds.
    double seconds = (1 - _song.Share()) * MusicPlayback::FadeSeconds; // a fade may have been under way
    while (seconds < MusicPlayback::FadeSeconds) {
        seconds += FrameLoop::Current().Now().step;
        _song.SetShare(static_cast<float>(MusicPlayback::FadeVolumeFractionAt(seconds)));
        co_await NextUpdate();
        // Leaves the share alone, since the newer change works with it now.
        if (!turn.IsCurrent())
            co_return;
    }
    _song.EndFade();
}

void MidiPlaybackManager::PlaySong(std::shared_ptr<const AudioResource> song)
{
    if (!song) {
        _logger.LogWarning("PlaySong: audioResource is null.");
        return;
    }
    _changes.Next(); // a song that waits for the end of a fade doesn't play any more
    _isChanging = false;
    _song.SetShare(1);
    // An id that can't be read as a number leaves _track unchanged. It is set even when music is
    // off, so that asking for the same track later can start it.
    if (int track = 0; std::from_chars(song->Id.data(), song->Id.data() + song->Id.size(), track).ec == std::errc())
        _track = track;
    if (MusicPlayback::IsAudible(_preferences->Current().GameMusic))
        _song.Play(*song);
    else
        _logger.LogInformation("PlaySong suppressed: game music disabled in preferences ({Song}).", song->Name);
}

void MidiPlaybackManager::StopMusic()
{
    if (_song.Id())
        _logger.LogInformation("Stopping background music (song ID {SongId}).", *_song.Id());
    _song.Stop();
    _track = MusicPlayback::NoTrack;
}

void MidiPlaybackManager::PlaySfx(std::shared_ptr<const AudioResource> sound, float loudness)
{
    if (!sound)
        _logger.LogWarning("PlaySfx: audioResource is null.");
    else if (_preferences->Current().Sound)
        _effects.Play(*sound, loudness);
    else
        _logger.LogInformation("PlaySfx suppressed: sound disabled in preferences ({Sfx}).", sound->Name);
}

void MidiPlaybackManager::StopSound(const std::string& id)
{
    _logger.LogDebug("Attempting to stop sound with ID: {SoundId}", id);
    if (_song.Id() == id) {
        _logger.LogInformation("Stopping song: ID {SongId} (Current MIDI Name: {MidiName})", id,
                               _song.Player()->MidiName);
        _song.Stop();
        _track = MusicPlayback::NoTrack;
    } else if (!_effects.Stop(id)) {
        _logger.LogDebug("Sound ID {SoundId} not found playing as current song or active SFX. No action taken.", id);
    }
}

std::optional<std::string> MidiPlaybackManager::SongPlaying() const
{
    return _song.IsPlaying() ? std::optional(_song.Id().value_or("?")) : std::nullopt;
}

void MidiPlaybackManager::StartPreviewSong()
{
    if (_song.IsPlaying())
        return;
    // Neither _track nor the music preference plays a part here: a preview is heard even with
    // music switched off, and doesn't become the current track.
    if (const auto song = LoadTrack(MusicSelection::MainMenuTrack))
        _song.PlayPreview(*song);
}

} // namespace Quillmere
