#pragma once

#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/audio/MidiPlaybackManager.hpp"
#include "game/records/sounds/SoundIds.hpp"

namespace Quillmere {

class MenuSoundService final : public IMenuSoundService, public OwnsFlows {
public:
    static constexpr int PoundSoundId = SoundIds::Press;
    static constexpr double RepeatTimeoutSeconds = 4;

    MenuSoundService(std::shared_ptr<MidiPlaybackManager> playback, std::shared_ptr<IResourceProviderService> resources)
        : _playback(std::move(playback)), _resources(std::move(resources))
    {
    }

    Signal<int> CueRequested, CueStopped; // called with the sound's number before it plays or stops

    void Cue(int sound, int extraRepeats = 0) override;
    void CueSoftly(int sound, float loudness) override;
    Task<> CueAndWaitAsync(int sound, int extraRepeats = 0) override;
    void StopCue(int sound) override;
    void Warmup() override;

private:
    std::shared_ptr<const AudioResource> Load(int sound) const;
    Task<> PlayAsync(int sound, int extraRepeats, bool waitForTheLast, float loudness = 1) const;
    /// False when the sound goes on for longer than RepeatTimeoutSeconds. One that has no end is stopped then.
    Task<bool> WaitForQuietAsync(std::shared_ptr<const AudioResource> sound) const;

    const std::shared_ptr<MidiPlaybackManager> _playback;
    const std::shared_ptr<IResourceProviderService> _resources;
    const Logger _logger{"MenuSoundService"};
};

} // namespace Quillmere
