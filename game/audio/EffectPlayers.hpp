#pragma once

#include "engine/audio/ClipPlayer.hpp"
#include "game/audio/MidiSynthPlayer.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// Plays short sounds: a few players are for those made of notes, and one is for samples, which overlap freely.
class EffectPlayers {
public:
    EffectPlayers(std::vector<std::shared_ptr<MidiSynthPlayer>> players, std::shared_ptr<ClipPlayer> samples,
                  SoundDriver driver, Logger logger);

    /// A sound that plays already begins again. One that finds all players busy isn't heard.
    void Play(const AudioResource& sound);
    /// False when the sound doesn't play, or is a sample: samples go on to their end.
    bool Stop(const std::string& id);
    bool IsPlaying(const std::string& id) const;
    void ApplyLevel();

    /// -1 before the first sample.
    float SampleVolume() const { return _sampleEnds.empty() ? -1 : _samples->volume.load(); }
    std::vector<float> PlayerVolumes() const;

private:
    void PlaySample(const AudioResource& sound, const Data& wav);
    void PlayNotes(const AudioResource& sound, const Data& midi);

    const std::vector<std::shared_ptr<MidiSynthPlayer>> _players;
    const std::shared_ptr<ClipPlayer> _samples;
    const SoundDriver _driver;
    const Logger _logger;
    std::map<std::string, MidiSynthPlayer*> _active; // by the sound that each player had last
    std::map<std::string, double> _sampleEnds;       // in seconds of the game's clock
};

} // namespace Quillmere
