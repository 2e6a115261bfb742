#pragma once

#include "engine/audio/ClipPlayer.hpp"
#include "game/audio/MidiSynthPlayer.hpp"
#include "game/audio/SoundDriver.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

/// The short sounds: a few players for those made of notes, and one for samples, which overlap freely.
class EffectPlayers {
public:
    EffectPlayers(std::vector<std::shared_ptr<MidiSynthPlayer>> players, std::shared_ptr<ClipPlayer> samples,
                  SoundDriver driver, Logger logger);

    /// Begins again when it sounds already. When all players are busy it isn't heard.
    void Play(const AudioResource& sound);
    /// False when none of the players has it. Samples sound to their end.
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
    std::map<std::string, MidiSynthPlayer*> _active; // each player for the sound that it had last
    std::map<std::string, double> _sampleEnds;       // in seconds of the game's clock
};

} // namespace Quillmere
