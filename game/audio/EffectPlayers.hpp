#pragma once

#include "engine/audio/ClipPlayer.hpp"
#include "game/audio/MidiSynthPlayer.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Plays short sounds. Those made of notes need a free player each; samples share one, and can overlap.
class EffectPlayers {
public:
    EffectPlayers(std::vector<std::shared_ptr<MidiSynthPlayer>> players, std::shared_ptr<ClipPlayer> samples,
                  SoundDriver driver, Logger logger);

    /// A sound made of notes starts again if it is playing already, and isn't heard when all players are busy.
    void Play(const AudioResource& sound, float loudness = 1);
    /// Returns false when the sound isn't playing.
    bool Stop(const std::string& id);
    bool IsPlaying(const std::string& id) const;
    void ApplyLevel();

    /// Returns -1 before the first sample.
    float SampleVolume() const { return _latest.empty() ? -1 : _samples->volume.load(); }
    std::vector<float> PlayerVolumes() const;

private:
    void PlaySample(const AudioResource& sound, const Data& wav, float loudness);
    void PlayNotes(const AudioResource& sound, const Data& midi, float loudness);

    const std::vector<std::shared_ptr<MidiSynthPlayer>> _players;
    const std::shared_ptr<ClipPlayer> _samples;
    const SoundDriver _driver;
    const Logger _logger;
    std::map<std::string, MidiSynthPlayer*> _active; // by the id of the sound that the player had last
    struct Sample {
        std::shared_ptr<const Clip> Clip;
        double End = 0; // in seconds of game time
    };
    std::map<std::string, Sample> _latest; // by the sound's id
};

} // namespace Quillmere
