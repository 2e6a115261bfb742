/*
 * Plays short sounds in one of two ways: decoded samples go to one shared ClipPlayer, notes to a
 * MidiSynthPlayer from a fixed pool. Play picks the way. Stop and IsPlaying look in both, through
 * the maps that hold the newest clip and the player by the sound's id. ApplyLevel sets the common
 * volume, apart from the loudness of a single sound.
 */
#include "game/audio/EffectPlayers.hpp"

#include "engine/base/Errors.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/audio/AudioLevels.hpp"
#include "game/audio/rules/WavePcm.hpp"

namespace Quillmere {

EffectPlayers::EffectPlayers(std::vector<std::shared_ptr<MidiSynthPlayer>> players, std::shared_ptr<ClipPlayer> samples,
                             SoundDriver driver, Logger logger)
    : _players(std::move(players)), _samples(std::move(samples)), _driver(driver), _logger(std::move(logger))
{
    ApplyLevel();
}

void EffectPlayers::Play(const AudioResource& sound, float loudness)
{
    const SfxPayload payload = SfxPayload::Of(sound, _driver);
    // A resource with both kinds of data is played as a sample, and its notes are not used.
    if (payload.Wav)
        PlaySample(sound, *payload.Wav, loudness);
    else if (payload.Midi)
        PlayNotes(sound, *payload.Midi, loudness);
    else
        _logger.LogWarning("Audio resource {AudioResourceName} (ID: {AudioId}) has no sample and no MIDI data to play.",
                           sound.Name, sound.Id);
}

void EffectPlayers::PlaySample(const AudioResource& sound, const Data& wav, float loudness)
{
    auto decoded = WavePcm::Decode(wav);
    if (!decoded || decoded->samples.empty()) {
        _logger.LogWarning(
            "Audio resource {AudioResourceName} (ID: {AudioId}) carries a sample this build cannot decode.", sound.Name,
            sound.Id);
        return;
    }
    // The loudness goes into this copy of the data, because the volume of _samples is shared by
    // clips that overlap.
    for (float& sample : decoded->samples)
        sample *= loudness;
    const auto clip = std::make_shared<const Clip>(std::move(*decoded));
    // This must come before _latest is overwritten: Stop finds the old clip there, and a loop
    // whose clip is forgotten could not be ended by its id.
    if (sound.IsLooping)
        Stop(sound.Id); // it begins again, as notes do
    _samples->Play(clip, sound.IsLooping);
    // IsPlaying goes by this computed end: a clip of 2 seconds begun at game time 10 ends at 12. A
    // loop gets infinity and counts as playing until Stop.
    _latest[sound.Id] = {clip, sound.IsLooping ? std::numeric_limits<double>::infinity()
                                               : FrameLoop::Current().Now().seconds + clip->Seconds()};
    _logger.LogInformation("Playing SAMPLE: {SfxName} (ID: {SfxId}), {Samples} samples at {Rate} Hz", sound.Name,
                           sound.Id, clip->samples.size(), clip->rate);
}

void EffectPlayers::PlayNotes(const AudioResource& sound, const Data& midi, float loudness)
{
    const auto mine = _active.find(sound.Id);
    MidiSynthPlayer* player = mine == _active.end() ? nullptr : mine->second;
    // A player that still plays this sound is used again, so the sound restarts instead of taking
    // a second player.
    if (player && player->IsPlaying()) {
        player->Stop();
    } else {
        // A silent player is the first choice, so that echoes can ring out as long as the pool
        // allows.
        auto free = std::ranges::find_if(_players, [](const auto& one) { return one->IsSilent(); });
        if (free == _players.end()) // takes one whose echo is cut off
            free = std::ranges::find_if(_players, [](const auto& one) { return !one->IsPlaying(); });
        if (free == _players.end()) {
            _logger.LogWarning(
                "No available SFX MIDI player for {SfxName} (ID: {SfxId}). Pool size {PoolSize} might be too small.",
                sound.Name, sound.Id, _players.size());
            return;
        }
        player = free->get();
    }
    try {
        // Load comes before the changes to _active, so damaged data leaves the map as it was.
        player->Load(midi);
    } catch (const Error& error) {
        _logger.LogWarning("Audio resource {AudioResourceName} (ID: {AudioId}) can't be played: {Reason}", sound.Name,
                           sound.Id, error.what());
        return;
    }
    // The sound that this player had before can't stop it any more.
    std::erase_if(_active, [player](const auto& entry) { return entry.second == player; });
    // Added after the erasing, which would otherwise remove this entry too.
    _active[sound.Id] = player;
    player->MidiName = sound.Name;
    player->Play(sound.IsLooping, loudness);
    _logger.LogDebug("Playing SFX: {SfxName} (ID: {SfxId}) on {PlayerName}", sound.Name, sound.Id, player->Name);
}

bool EffectPlayers::Stop(const std::string& id)
{
    if (const auto sample = _latest.find(id); sample != _latest.end() && IsPlaying(id)) {
        _logger.LogInformation("Stopping SAMPLE: ID {SfxId}", id);
        _samples->Stop(*sample->second.Clip);
        // The entry stays, with an end that has passed, because SampleVolume takes an empty map to
        // mean that no sample was played yet.
        sample->second.End = 0;
        return true;
    }
    const auto found = _active.find(id);
    if (found == _active.end())
        return false;
    _logger.LogInformation("Stopping SFX: ID {SfxId} (Player MIDI Name: {MidiName}) on player {PlayerName}", id,
                           found->second->MidiName, found->second->Name);
    found->second->Stop();
    _active.erase(found);
    return true;
}

bool EffectPlayers::IsPlaying(const std::string& id) const
{
    const auto notes = _active.find(id);
    if (notes != _active.end() && notes->second->IsPlaying())
        return true;
    const auto sample = _latest.find(id);
    return sample != _latest.end() && sample->second.End > FrameLoop::Current().Now().seconds;
}

void EffectPlayers::ApplyLevel()
{
    for (const auto& player : _players)
        player->volume = AudioLevels::Sound();
    _samples->volume = AudioLevels::Sound();
}

std::vector<float> EffectPlayers::PlayerVolumes() const
{
    std::vector<float> volumes;
    for (const auto& player : _players)
        volumes.push_back(player->volume);
    return volumes;
}

} // namespace Quillmere
