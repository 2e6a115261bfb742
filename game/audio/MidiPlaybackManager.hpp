#pragma once

#include "engine/audio/AudioOutput.hpp"
#include "engine/services/EntryPoints.hpp"
#include "engine/tasks/Generation.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/EffectPlayers.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/SongPlayer.hpp"
#include "game/core/preferences/IPreferencesService.hpp"

namespace Quillmere {

class MidiPlaybackManager final : public IMidiPlaybackManager, public IDispose, public OwnsFlows {
public:
    struct Settings {
        int SfxPoolSize = 2;
        SoundDriver Driver = SoundDriver::GeneralMidi;
    };

    MidiPlaybackManager(std::shared_ptr<AudioOutput> output, std::shared_ptr<IResourceProviderService> resources,
                        std::shared_ptr<IPreferencesService> preferences, Settings settings);

    Task<int> PlayTrackAsync(int track) override;
    int CurrentTrack() const override { return _track; }
    void PlaySong(std::shared_ptr<const AudioResource> song) override;
    void PlaySfx(std::shared_ptr<const AudioResource> sound, float loudness = 1) override;
    void StopSound(const std::string& id) override;
    void StopMusic();
    bool IsSfxPlaying(const std::string& id) const override { return _effects.IsPlaying(id); }

    // These are for tests and tools. SongPlaying returns the song's id, or "?" for a song without one.
    std::optional<std::string> SongPlaying() const;
    float SongVolume() const { return _song.Player()->volume; }
    float SampleVolume() const { return _effects.SampleVolume(); }
    std::vector<float> SfxPlayerVolumes() const { return _effects.PlayerVolumes(); }

    /// Plays the title's song while the player sets the volume of music, unless a song is playing already.
    void StartPreviewSong();
    void StopPreviewSong() { _song.StopPreview(); }

    void Dispose() override;

private:
    Task<> ChangeTo(int track, int outgoing, Turn turn);
    Task<> FadeOutAsync(Turn turn);
    std::shared_ptr<const AudioResource> LoadTrack(int track) const;

    const std::shared_ptr<AudioOutput> _output;
    const std::shared_ptr<IResourceProviderService> _resources;
    const std::shared_ptr<IPreferencesService> _preferences;
    const Logger _logger{"MidiPlaybackManager"};
    const std::vector<std::shared_ptr<MidiSynthPlayer>> _players; // the first one plays songs
    const std::shared_ptr<ClipPlayer> _samples;
    SongPlayer _song;
    EffectPlayers _effects;

    int _track = MusicPlayback::NoTrack; // the song that was asked for or played last
    Generation _changes;
    bool _isChanging = false;
    Connection _levelsChanged, _preferencesChanged;
};

} // namespace Quillmere
